#include "game/base/night/DefenceModuleProcess.h"

#include "game/audio/AudioController.h"
#include "game/base/night/MonsterGenerateFactory.h"
#include "game/base/night/NightCourier.h"
#include "game/base/night/NightScene.h"
#include "game/base/night/SweepingRobots.h"
#include "game/base/night/UnitManager.h"
#include "game/base/yard/Yard.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/framework/CenterTimer.h"
#include "game/framework/Resources.h"

namespace game {
namespace {

constexpr float kRescanAfterDoorChange = 0.2f;

void ShowDayDoor(bool shown) {
  const BuildingUnit* unit = night::UnitOf(model::Buildings().GetDefenseDoor());
  if (unit && unit->Owner().ChildCount() > 0) unit->Owner().Child(0).SetActive(shown);
}

}  // namespace

Object* NightDoorKeeper::NightDoorOf(const BuildingUnit& unit) {
  const auto* type = StaticData::Current().StaticFix<BuildingFix>(int(BuildType::DefenseDoor));
  if (!type) return nullptr;
  const int level = unit.Record()->buildingLvID % 10;
  Object* armed = Resources::LoadGO(fmt::format("Scene/Build/{}/Nightmode{}", type->Prefab, level));
  if (armed) armed->SetParent(&unit.Owner(), Keep::Local);
  return armed;
}

void NightDoorKeeper::LoadNightDefenseDoor() {
  HOOK(&NightDoorKeeper::LoadNightDefenseDoor, this);
  const BuildingUnit* unit = UnitManager::Instance()->Standing(BuildType::DefenseDoor);
  if (!unit || door) return;
  door = NightDoorOf(*unit);
  if (!door) return;
  ShowDayDoor(false);
  AudioController::Instance().SoundPlay("Sound/gate_close");
  CallAfter(kRescanAfterDoorChange, Act<&NightDoorKeeper::AStarUpdataBuildScene>(this));
}

void NightDoorKeeper::LoadDayDefenseDoor() {
  HOOK(&NightDoorKeeper::LoadDayDefenseDoor, this);
  Destroy(door.Get());
  ShowDayDoor(true);
  night::LetThemWaitInTheYard(false);
  if (Yard* motel = Yard::Current()) motel->DelayScanAstar(1);
}

// DoorDestroyedJudgment notices the fall of the door. A door that has been raised to its next level during the night is
// a new object, and is armed again.
void NightDoorKeeper::DoorDestroyedJudgment() {
  HOOK(&NightDoorKeeper::DoorDestroyedJudgment, this);
  if (doorDestroyed) return;
  if (UnitManager::Instance()->Standing(BuildType::DefenseDoor)) return LoadNightDefenseDoor();
  const BuildingUnit* unit = night::UnitOf(model::Buildings().GetDefenseDoor());
  const auto record = model::Buildings().GetDefenseDoor();
  const bool isBeingReplaced = record && BuildCell::Of(*record) && (!unit || !unit->HasFallen());
  if (isBeingReplaced) return;
  doorDestroyed = true;
  DMDoorDestroyedDispose();
}

void NightDoorKeeper::DMDoorDestroyedDispose() {
  HOOK(&NightDoorKeeper::DMDoorDestroyedDispose, this);
  Destroy(door.Get());
  ShowDayDoor(false);
  night::LetThemWaitInTheYard(true);
  CallAfter(kRescanAfterDoorChange, Act<&NightDoorKeeper::AStarUpdataBuildScene>(this));
}

void NightDoorKeeper::AStarUpdataBuildScene() {
  HOOK(&NightDoorKeeper::AStarUpdataBuildScene, this);
  if (Yard* motel = Yard::Current()) motel->ScanAStar();
}

void NightDoorKeeper::CleanBuildUnitHPBar() {
  HOOK(&NightDoorKeeper::CleanBuildUnitHPBar, this);
  night::RemoveBuildingBars();
}

void NightDoorKeeper::StartCameraGestureCtrl() {
  HOOK(&NightDoorKeeper::StartCameraGestureCtrl, this);
  night::HandCameraToPlayer();
}

void NightDoorKeeper::EndCameraGestureCtrl() {
  HOOK(&NightDoorKeeper::EndCameraGestureCtrl, this);
  night::TakeCameraBack();
}

void DefenceModuleProcess::OnCreated() {
  UnitManager::Instance()->BeginFight();
}

void DefenceModuleProcess::OnStarted() {
  Owner().GetOrAdd<MonsterGenerateFactory>();
  Owner().GetOrAdd<SweepingRobotGenerateFactory>();
  if (Yard* motel = Yard::Current()) motel->UpdateBgm();
  CenterTimer::AttachTimerAction(TimerAction::OneSecond, Act<&DefenceModuleProcess::OnSecondJudgmentLogic>(this));
}

void DefenceModuleProcess::OnDestroyed() {
  CenterTimer::RemoveTimerAction(TimerAction::OneSecond, Act<&DefenceModuleProcess::OnSecondJudgmentLogic>(this));
}

void DefenceModuleProcess::OnSecondJudgmentLogic() {
  HOOK(&DefenceModuleProcess::OnSecondJudgmentLogic, this);
  if (std::exchange(model::Player().endDefenceModule, false)) return EndNight();
  DoorDestroyedJudgment();
}

void DefenceModuleProcess::EndNight() {
  MsgCenter::SendMsgEasy(NightDefenceMainUI::ShowMaskPanel);
  MsgCenter::SendMsgEasy(NightDefenceMainUI::SendNightResult);
  UnitManager::Instance()->Courier().StartDay();
  MsgCenter::SendMsgEasy(NightDefenceUI::Hide);
  LoadDayDefenseDoor();
  night::RestoreDay();
  Destroy(Owner().Get<MonsterGenerateFactory>());
  Destroy(Owner().Get<SweepingRobotGenerateFactory>());
  Destroy(this);
}

TYPES(NightDoorKeeper, DefenceModuleProcess);

}  // namespace game
