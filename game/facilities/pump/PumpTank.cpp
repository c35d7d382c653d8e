#include "game/facilities/pump/PumpTank.h"

#include "game/audio/AudioController.h"
#include "game/base/work/BuildingCheck.h"
#include "game/data/buildings/DispelInfo.h"
#include "game/data/depot/Stock.h"
#include "game/data/rules/Strength.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/framework/ui/kit/Talk.h"
#include "game/net/RequestLock.h"
#include "game/net/handlers/JobSteps.h"
#include "game/net/handlers/SharedReaders.h"
#include "game/net/requests/FieldRequests.h"

namespace game {

PumpTank PumpTank::Of(const BuildingNet* pump) {
  if (!pump || pump->Kind() != BuildType::WaterPump || !pump->Level()) return {};
  const auto* special = StaticData::Current().StaticFix<BuildingLvSpecialFix>(pump->buildingLvID);
  const int capacity = special ? special->MaxFuel : 0;
  const DispelNet* record = model::Dispel().allDispel.Find(pump->buildingGUID);
  const auto* facility = StaticData::Current().StaticFix<OfflineBuildingFixedData>(pump->buildingID);
  const float flow = facility ? rules::StrengthEffect(*facility, pump->enhanceLevel, pump->enhanceValue) : 1;
  return {record ? record->fuel : capacity, capacity, float(pump->Level()->ProductSpeed) * flow};
}

bool Refuel(Object* button, const BuildingNet& pump) {
  if (kit::Refused(BuildingCheck::Instance().WhatBarsUse(pump))) return false;
  const PumpTank tank = PumpTank::Of(&pump);
  const ItemInfo price = Stock::Of(IdentityValueType::Energy, tank.capacity - tank.fuel);
  if (kit::Refused(Stock::CanPay(price) ? 0 : int(TxT::AddFuel_NotEnoughFuel))) return false;
  AddFuel request;
  request.buildingGUID = pump.buildingGUID;
  return RequestLock::Buy(button, {price}, request);
}

NET_HANDLER(AddFuelResponse, StopWithTip) {
  const auto tank = reply.As<DispelNet>();
  if (reply.Has("buildingGUID")) model::Dispel().AddDispelNetData(tank.buildingGUID, tank);
  if (const auto pump = model::Buildings().Find(tank.buildingGUID)) {
    SetStatus(*pump, tank.status);
    if (IBuildingFigure* figure = pump->BuildGO()) figure->StartUpdateWaterTime();
    Post(UIBuildInfo::UpdateShow, pump);
    Post(UIBuildInfo::UpdatePumpMakeProcess, BuildHelper::GetWaterPumpLeftTime(*pump, true), pump);
    AudioController::Instance().SoundPlay("Sound/fuel");
  }
  TakeRadiationStatuses(reply.Get<std::vector<BuildingNet>>("buildings"));
  AnalysisResouce(reply);
  Post(UIFuelDevice::Update);
}

}  // namespace game
