#include "game/base/construction/BuildingCare.h"

#include "game/base/building/BuildCell.h"
#include "game/base/construction/Construct_Model.h"
#include "game/base/work/BuildCI.h"
#include "game/base/work/BuildingCheck.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/framework/ui/kit/Node.h"

namespace game {
namespace {

void OfferRepair(kit::Node offer, const BuildingNet& building) {
  const int full = BuildCI::GetMaxHp(building);
  offer.Show(BuildingCheck::Instance().IsNeedRepair(building));
  offer["txt_ConditionKey"].Text(TxT::Construct_BuildHp);
  offer["txt_Condition"].Text(Format("{0}/{1}", building.curHp, full)).Tint(kit::Ink::Short);
  offer["ConditionBar"].Fill(InverseLerp(0, float(full), float(building.curHp)));
  offer["RepairBtn"].Text(TxT::building_base_Repair);
}

}  // namespace

void OfferCare(UIPanel& window, const std::shared_ptr<BuildingNet>& building) {
  BindTo(window, building);
  const auto* type = building ? StaticData::Current().StaticFix<BuildingFix>(building->buildingID) : nullptr;
  const bool offers = type && building->IsFinished();
  const kit::Node parts(&window);
  parts["RepairOffer"].Show(offers);
  parts.Find("CareButtons").Show(offers);
  if (!offers) return;  // nor may a button remember the building before
  OfferRepair(parts["RepairOffer"], *building);
  parts.Find("txt_Raise").Text(TxT::building_base_lvUp);
  parts.Find("txt_Shift").Text(TxT::building_base_Move);
  parts.Find("ShiftBtn").Show(type->CanBeMoved);
  parts.Find("TakeDownBtn").Show(type->CanBeRemoved).Tip(TxTExtensions::txt(TxT::building_base_TakeDown));

  const auto lead = [&](const char* button, auto go) {
    parts.Find(button).Enable(!building->inTaskWork).OnClick([&window, building, go] {
      window.CloseWindow();
      Construct_Model::Current().InteractTarget = building;
      go(*building);
    });
  };
  lead("RepairBtn", [](const auto&) { Construct_Model::Current().Begin(BuildFunc::Repair); });
  lead("RaiseBtn", [](const auto&) { Construct_Model::Current().Begin(BuildFunc::LevelUp); });
  lead("TakeDownBtn", [](const auto&) { Construct_Model::Current().Begin(BuildFunc::TakeDown); });
  lead("ShiftBtn", [](const BuildingNet& moved) {
    MsgCenter::SendMsgEasy(BuildSceneBuilding::SelectConstruction, BuildCell::Of(moved));
  });
}

}  // namespace game
