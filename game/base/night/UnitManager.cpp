/*
 * Keeps the register of the night's units and leads the motel from day through dusk into the
 * fight. Units enter the maps by themselves when they start, and the maps then tell what still
 * stands and whom to strike. Once a second OnSecondJudgmentLogic reads the player's flags and
 * finishes a kept night, begins dusk or asks for the day. The stage guards these steps: dusk
 * begins only by day, and the figures of TakeNightHealth are fixed once the fight has begun.
 */
#include "game/base/night/UnitManager.h"

#include "engine/core/Random.h"
#include "engine/navigation/PathFollower.h"
#include "engine/scene/World.h"
#include "game/base/heroes/Departure.h"
#include "game/base/night/MonsterGenerateFactory.h"
#include "game/base/night/NightCourier.h"
#include "game/base/night/NightScene.h"
#include "game/data/Model.h"
#include "game/data/buildings/NightResultInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/data/outings/RelayInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/ConfigExtensions.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/framework/CenterTimer.h"
#include "game/framework/ui/kit/Arrivals.h"
#include "game/framework/ui/kit/Front.h"
#include "game/net/handlers/NightNews.h"
#include "game/net/handlers/TellAtHome.h"

namespace game {
namespace {

// There is one entry for each world, so Instance returns null where no manager has been created.
// Callers have to check for that.
struct CurrentUnitManager {
  Ref<UnitManager> manager;
};

}  // namespace

UnitManager* UnitManager::Instance() {
  HOOK(&UnitManager::Instance);
  return PerWorld<CurrentUnitManager>().manager.Get();
}

NightCourier& UnitManager::Courier() {
  // The courier is made at its first use and lives on the manager's own object.
  return Owner().GetOrAdd<NightCourier>();
}

void UnitManager::OnCreated() {
  PerWorld<CurrentUnitManager>().manager = this;
  On<&UnitManager::TakeNightHealth>(NightNews::DayRanOut);
}

// The server's message about the day sets canStartNight or reconnect2Day only once. For a player who has been away from
// the motel since, they are set again by the clock.
void UnitManager::OnStarted() {
  lastTargetPoint = World::Current().FindByTag("TargetPoint");
  PlayerInfo& player = model::Player();
  // A flag that is set already stays set; the clock can only add to it.
  player.canStartNight |= model::Player().DayHasRunOut();
  player.reconnect2Day |= player.dayType == DayType::Night;
  Watch();
}

void UnitManager::OnDestroyed() {
  MsgProcess::OnDestroyed();
  // Watch has hung this action on the CenterTimer, which is not part of this object, so it must be
  // taken off when the manager goes.
  CenterTimer::RemoveTimerAction(TimerAction::OneSecond, Act<&UnitManager::OnSecondJudgmentLogic>(this));
}

void UnitManager::Watch() {
  CenterTimer::AttachTimerAction(TimerAction::OneSecond, Act<&UnitManager::OnSecondJudgmentLogic>(this));
}

Routine UnitManager::DelayedStart() {
  HOOK_ROUTINE(&UnitManager::DelayedStart, this);
  AWAIT(Seconds(8));
  Watch();
}

Routine UnitManager::IsMainMotelJudge() {
  HOOK_ROUTINE(&UnitManager::IsMainMotelJudge, this);
  while (!night::InMotel()) AWAIT(Seconds(1));
  Watch();
}

void UnitManager::RegistUint(UnitType type, const std::string& name, UnitBase* unit) {
  HOOK(&UnitManager::RegistUint, this, type, name, unit);
  // The object's name is the key in these maps, so RemoveUnit has to be given the name under which
  // the unit was entered.
  if (type == UnitType::Building) buildingUnit.Add(name, unit);
  if (type == UnitType::Monster) monsterUnit.Add(name, unit);
  if (type == UnitType::None) Log::Warning("the unit {} has no type yet", name);
}

void UnitManager::RegistBuildingUnit(UnitType type, const std::string& name, UnitBase* unit) {
  HOOK(&UnitManager::RegistBuildingUnit, this, type, name, unit);
  // A unit of type Building that is not a BuildingUnit is found in buildingUnit only.
  auto* building = dynamic_cast<BuildingUnit*>(unit);
  if (type == UnitType::Building && building) allBuildingUnit.Add(name, building);
}

void UnitManager::RegistNewBuildingUnit(const std::string& name, BuildingUnit* unit) {
  HOOK(&UnitManager::RegistNewBuildingUnit, this, name, unit);
  newBuildingUnit.Add(name, unit);
}

void UnitManager::RegistDestroyedBuildingUnit(const std::string& name, BuildingUnit* unit) {
  HOOK(&UnitManager::RegistDestroyedBuildingUnit, this, name, unit);
  // The record is kept instead of the unit, because the unit's object does not outlast its
  // destruction. RaiseTheFallen makes a new object from the record in the morning.
  if (unit && unit->Record()) destroyedBuildingUnit.Add(name, unit->Record());
}

void UnitManager::RemoveUnit(UnitType type, const std::string& name) {
  HOOK(&UnitManager::RemoveUnit, this, type, name);
  if (type == UnitType::Building) buildingUnit.Remove(name);
  if (type == UnitType::Monster) monsterUnit.Remove(name);
}

void UnitManager::RemoveDontSetBuilding(const std::string& name, BuildingHitProperty hitProperty) {
  HOOK(&UnitManager::RemoveDontSetBuilding, this, name, hitProperty);
  // Buildings with another hit property stay in allBuildingUnit after they have fallen. Whoever
  // walks that map must therefore ask HasFallen, as Standing does.
  if (hitProperty == BuildingHitProperty::Destroable) allBuildingUnit.Remove(name);
}

void UnitManager::RemoveNewBuildingUnit(const std::string& name) {
  HOOK(&UnitManager::RemoveNewBuildingUnit, this, name);
  newBuildingUnit.Remove(name);
}

BuildingUnit* UnitManager::Standing(BuildType type) const {
  for (const auto& [name, unit] : allBuildingUnit) {
    if (unit && unit->Is(type) && !unit->HasFallen()) return unit.Get();
  }
  return nullptr;
}

void UnitManager::TakeNightHealth() {
  // The health falls during the fight, so a message about the day's end that arrives then must not
  // replace the figures from its beginning.
  if (stage == NightStage::Fight) return;
  asleep_ = night::LostAsleep();
  for (const auto& [name, unit] : allBuildingUnit) unit->TakeNightHealth();
}

int UnitManager::MostLost(const BuildingNet& building) const {
  // The door's damage is kept apart from the yard's list. A building that is not in the list loses
  // nothing.
  if (building.Kind() == BuildType::DefenseDoor) return asleep_.doorDamage;
  const auto damage = std::ranges::find(asleep_.yard, building.buildingGUID, &rules::YardDamage::guid);
  return damage == asleep_.yard.end() ? 0 : damage->hitPoints;
}

// True as soon as no building has anything exposed, and so also if no building is registered. The
// monsters may then leave.
bool UnitManager::HaveWhatTheyCameFor() const {
  for (const auto& [name, unit] : allBuildingUnit)
    if (unit->Exposed() > 0) return false;
  return true;
}

// The health is taken anew, because a job may have repaired a building since the day ran out.
void UnitManager::BeginFight() {
  // This has to come before the stage is set, since TakeNightHealth does nothing during the fight.
  TakeNightHealth();
  stage = NightStage::Fight;
  model::Player().endDefenceModule = false;
  model::Player().useFuel = 0;
}

int UnitManager::GetMonsterWavesFixIDFunction(int dayCount) {
  HOOK(&UnitManager::GetMonsterWavesFixIDFunction, dayCount);
  return rules::WaveRowOf(dayCount, ConfigExtensions::Value<int>(Config::NightMonsterMaxDays));
}

// Every reconnection sets canStartNight or reconnect2Day again. They count only during the day; in the other stages,
// the courier brings the server up to date.
void UnitManager::OnSecondJudgmentLogic() {
  HOOK(&UnitManager::OnSecondJudgmentLogic, this);
  PlayerInfo& player = model::Player();
  // Until the data is loaded and the motel is the current scene, the flags are left as they are,
  // so that they still count later.
  if (player.loadIsDone && night::InMotel()) {
    const bool byDay = stage == NightStage::Day;
    // Done once in the life of this manager, and before FinishKeptNight, so that an outdated night
    // is not sent.
    if (!std::exchange(hasLookedBack_, true)) NightCourier::DropOutdatedNight();
    // A kept night goes first. If there is one, both flags are cleared, so that this second starts
    // neither a new dusk nor a new day.
    if (byDay && (player.canStartNight || player.reconnect2Day) && Courier().FinishKeptNight())
      player.canStartNight = player.reconnect2Day = false;
    // The exchange stands before the test of the stage, so the flag is cleared in the other stages
    // too. Otherwise a flag set during the fight would begin another dusk as soon as it was day
    // again.
    if (std::exchange(player.canStartNight, false) && byDay) BeginDusk();
    // This is repeated, because the answer that puts the hero into the queue may come after the day's end.
    if (stage == NightStage::Dusk) StopPvPLineUp();
    if (std::exchange(player.reconnect2Day, false) && byDay) Courier().StartDay();
  }
  TargetPointCtrl();
  const bool mayLeave = generateMonsterModelState && HaveWhatTheyCameFor();
  if (auto* factory = mayLeave ? Owner().Get<MonsterGenerateFactory>() : nullptr) factory->DistoryAllMonsterCtrl();
}

void UnitManager::BeginDusk() {
  // The stage changes first, so that the next second no longer takes this for the day and begins
  // dusk again.
  stage = NightStage::Dusk;
  StopPvPLineUp();
  StopOfflineLineUp();
  if (model::Dungeon().IsInPVE()) model::Dungeon().DungeoFinish(int(PVEFinishStatus::Night));
  // The counts of the previous night must not run into this one.
  useSweepingCount = beatenCount = supper = 0;
  supperMoney.reset();
  kit::LeaveWindows();               // so that nothing but the supper is open
  kit::Arrivals::PutBack();          // what this has closed has not been read
  SendMsgEasy(BuildShowTime::Hide);  // at a low frame rate the evening's banner may still be there
  SendMsgEasy(UIBuildConstruction::Hide);
  SendMsgEasy(BuildSceneBuilding::CancelConstrucion);
  // A player who has eaten already is not asked for supper again, and goes straight on to the
  // process.
  const bool haveEaten = model::Player().needFood == 0;  // true if the player has eaten, and then left and come back
  SendMsgEasy(haveEaten ? NightBeginUI::ShowProcress : NightBeginUI::Show);
}

void UnitManager::StopPvPLineUp() {
  HOOK(&UnitManager::StopPvPLineUp, this);
  constexpr TxT kNightCameFirst_f1{20092};
  const RelayInfo& match = model::Relay();
  if (!match.role_pvpe || match.isDisconnect) return;
  // The message is tied to the day on which the match was called off. If that was day 12, the
  // condition no longer holds on day 13.
  const auto isThatEvening = [day = model::Player().currDays] { return model::Player().currDays == day; };
  if (const auto* hero = StaticData::Current().StaticFix<RoleFix>(match.roleId_pvpe))
    TellAtHome(TxTExtensions::txt_f(kNightCameFirst_f1, hero->defaultName), "", isThatEvening);
  // The match is called off even if the hero has no table row; only the message needs the name.
  Departure::CallOff(TaskType::PVPTask, match.roleId_pvpe);
}

void UnitManager::StopOfflineLineUp() {
  HOOK(&UnitManager::StopOfflineLineUp, this);
  for (const auto& [id, hero] : model::Heroes().allHeroNet) {
    if (hero->currNpcState != NpcAiState::GoPVE) continue;
    model::Dungeon().recordOfflineMapCancel = true;
    model::Dungeon().isMap = false;
    model::Heroes().StopNpcWork(id);
    SendMsgEasy(NpcEvent::StopNpcWork, id);
    SendMsgEasy(BuildObj::SetPortal, true);
    SendMsgEasy(UIRoleStatePanel::Show);
    // At most one hero is called back in a call.
    return;
  }
}

void UnitManager::TargetPointCtrl() {
  HOOK(&UnitManager::TargetPointCtrl, this);
  for (const auto& [name, monster] : monsterUnit) {
    auto* agent = monster->Owner().Get<PathFollower>();
    if (!agent) continue;
    const bool hasNoBuilding = agent->target && lastTargetPoint && agent->target->IsInside(*lastTargetPoint);
    // While buildings are registered, all agents run. Once there are none, only those bound for
    // lastTargetPoint, or for something within it, are stopped; an agent with another target is
    // left as it is.
    if (!buildingUnit.Empty() || hasNoBuilding) agent->SetEnabled(!buildingUnit.Empty());
  }
}

void UnitManager::RomdomDistroyOneMonster() {
  HOOK(&UnitManager::RomdomDistroyOneMonster, this);
  const std::vector<Ref<UnitBase>> monsters = monsterUnit.Values();
  // The health is set directly, without Hurt, so the monster does not flinch. Without monsters
  // nothing happens.
  if (!monsters.empty()) monsters[Random::Range(0, int(monsters.size()))]->health = 0;
}

TYPES(UnitManager, NightStage, NightNews::Id);
LIVE_FIELDS(UnitManager, monsterUnit, buildingUnit, newBuildingUnit, allBuildingUnit, fullEnemyUnit,
            destroyedBuildingUnit);

}  // namespace game
