/*
 * Reckons the figures for the coming night and changes the motel's scene for it: light, camera,
 * walking grid, waiting place and health bars. The lookups of table rows feed LostAsleep, which
 * works out what an unwatched night would cost. Most of the rest is done and undone in pairs, and
 * RestoreDay takes the changes back together at the end. No state is kept here; what is needed of
 * the yard, the unit manager or the scene is looked up at the call.
 */
#include "game/base/night/NightScene.h"

#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "game/audio/AudioController.h"
#include "game/base/day/SunRiseView.h"
#include "game/base/heroes/NpcMgr.h"
#include "game/base/night/UnitHPBars.h"
#include "game/base/night/UnitManager.h"
#include "game/base/yard/BuildSceneMapGaEv.h"
#include "game/base/yard/Yard.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/rules/NightRules.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/data/tables/rows/Defence.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/input/camera/CameraRange.h"
#include "game/input/camera/SceneCamera.h"

namespace game::night {
namespace {

constexpr int kFirstTurretRow = 2901;
constexpr float kDuskGrey = 0.99f, kDuskLight = 0.3f;
constexpr float kGateViewDistance = 35;
constexpr int kFieldNodes = 64;  // rows of the walking grid; half of them lie beyond the gate

void SetLight(float intensity) {
  const Object* light = World::Current().FindByName("SunLight");
  const auto* sun = light ? light->Get<SunRiseView>() : nullptr;
  if (sun && sun->ctrl) sun->ctrl->light.strength = intensity;
}

// The range is switched off while the camera looks at the gate, and TakeCameraBack switches it on
// again.
void KeepCameraInRange(bool keep) {
  const Camera* camera = Camera::Main();
  if (auto* range = camera ? camera->Owner().Get<CameraRange>() : nullptr) range->SetEnabled(keep);
}

// RaiseTheFallen makes new objects for the buildings that were destroyed in the fight. Their records show them as
// wrecks.
void RaiseTheFallen(Yard& motel, UnitManager& units) {
  for (const auto& [name, building] : units.destroyedBuildingUnit) {
    // A record that is no longer the one in the model under its GUID gets no object. One that has
    // a cell already is passed over too, so that no building is made twice.
    const bool stillOwned = model::Buildings().Find(building->buildingGUID) == building;
    if (stillOwned && !BuildCell::Of(*building)) motel.buildMap->build->BuildCreateCell(building);
  }
  // The map is emptied only after the loop that walks it. A second call then finds nothing to
  // raise.
  units.destroyedBuildingUnit.Clear();
  for (Object* rubble : World::Current().FindAllByTag("Rubble")) Destroy(rubble);
}

}  // namespace

bool InMotel() {
  return GameScene::CurrentGSID() == GameSceneID::Main_Motel;
}

const MonsterWavesFix* Waves() {
  const int row = UnitManager::GetMonsterWavesFixIDFunction(model::Player().currDays);
  return StaticData::Current().StaticFix<MonsterWavesFix>(row);
}

const MonsterLevelFix* Monsters() {
  // A motel without a tower counts as level 1, so the row is at least kMonsterLevelRows + 1. A
  // tower of level 3 gives kMonsterLevelRows + 3.
  const int tower = std::max(1, model::Buildings().SignalTowerLevel());
  return StaticData::Current().StaticFix<MonsterLevelFix>(rules::kMonsterLevelRows + tower);
}

const DefenseGateFix* Turret() {
  const auto door = model::Buildings().GetDefenseDoor();
  const int row = door ? rules::WeaponRowOf(door->buildingLvID, door->skillLvID) : kFirstTurretRow;
  return StaticData::Current().StaticFix<DefenseGateFix>(row);
}

rules::NightCosts LostAsleep() {
  const auto door = model::Buildings().GetDefenseDoor();
  // The rows are dereferenced below, so each is checked here. Without a door, or if a row is
  // missing, the result is an empty NightCosts.
  if (!door || !door->Level() || !Monsters() || !Waves() || !Turret()) return {};
  rules::NightSides sides{.monsters = *Monsters(),
                          .waves = *Waves(),
                          .door = *door->Level(),
                          .turret = *Turret(),
                          .doorHitPoints = door->curHp,
                          .fuel = model::Player().currAssestsData.Get(IdentityValueType::Energy),
                          .day = model::Player().currDays};
  // The door is passed in fields of its own and must not be counted again in the yard. Buildings
  // that are unfinished or have no level row take no part.
  for (const auto& [guid, building] : model::Buildings().allBuildings)
    if (building != door && building->IsFinished() && building->Level())
      sides.yard.push_back({guid, building->Level(), building->curHp});
  rules::NightCosts costs = rules::ReckonNight(sides, StaticData::Current().AllStaticFix<ConfigFix>());
  // The door cannot lose more than it has: with 300 points left and a reckoned damage of 450, the
  // cost is 300.
  costs.doorDamage = std::min(costs.doorDamage, door->curHp);
  return costs;
}

BuildingUnit* UnitOf(const std::shared_ptr<BuildingNet>& building) {
  const BuildCell* cell = building ? BuildCell::Of(*building) : nullptr;
  return cell ? cell->Owner().Get<BuildingUnit>() : nullptr;
}

void SoundAt(std::string_view clip, Vec3 place, float volume) {
  constexpr float kEarshot = 80;
  AudioController::Instance().SoundPlayAt(fmt::format("Sound/{}", clip), place, kEarshot, volume);
}

void SetGrey(float amount) {
  if (Yard* motel = Yard::Current()) motel->camera()->CameraEffect_GrayScale(amount);
}

void Darken() {
  SetGrey(kDuskGrey);
  SetLight(kDuskLight);
}

void LookAtTheGate() {
  Yard* motel = Yard::Current();
  Object* view = World::Current().FindByName("GateView");
  // This is checked before the range is switched off, so that a scene without a GateView keeps its
  // limits on the camera.
  if (!motel || !view || !Camera::Main()) return;
  KeepCameraInRange(false);
  motel->camera()->SetCameraRotation(view->Rotation().EulerAngles());
  motel->camera()->SetFollowTarget(view, -view->Forward() * kGateViewDistance, true);
}

void HandCameraToPlayer() {
  LookAtTheGate();
  if (Yard* motel = Yard::Current()) motel->camera()->CameraGesture_PanZoom(true);
}

void TakeCameraBack() {
  Yard* motel = Yard::Current();
  if (!motel) return;
  // This is noted before the calls below can change the target. A camera that follows oldMan
  // already is not set on him a second time.
  const bool wasAway = motel->camera()->followTarget != motel->oldMan;
  KeepCameraInRange(true);
  motel->CameraRole();
  if (wasAway) motel->camera()->SetFollowTarget(motel->oldMan.Get(), true);
}

void AddBuildingBars(bool shown) {
  for (const auto& [guid, building] : model::Buildings().allBuildings) {
    BuildingUnit* unit = UnitOf(building);
    if (!unit) continue;
    // A second call finds the bar that is there and adds no other. If `shown` is false, the bar is
    // only attached, and appears with the first change of health.
    auto& bar = unit->Owner().GetOrAdd<BuildingUnitHPBar>();
    if (shown) bar.HpBarConstruct();
  }
}

void RemoveBuildingBars() {
  for (const auto& [guid, building] : model::Buildings().allBuildings)
    if (const BuildingUnit* unit = UnitOf(building)) Destroy(unit->Owner().Get<BuildingUnitHPBar>());
}

void OpenTheField(bool open) {
  Object* bar = World::Current().FindByName("Obstacles");
  bar = bar ? bar->FindChild("GateBar") : nullptr;
  NavGrid* grid = NavGrid::Active();
  // The bar's active flag is the record of the present state: an active bar means a closed field.
  // A call that asks for the present state must stop here, or the depth would change by another 64
  // rows each time.
  if (!bar || !grid || bar->IsActiveSelf() != open) return;
  bar->SetActive(!open);
  grid->depth += open ? kFieldNodes : -kFieldNodes;
  // The scan comes last, because it has to see both the new depth and the changed bar.
  grid->Scan();
}

void LetThemWaitInTheYard(bool inTheYard) {
  UnitManager* units = UnitManager::Instance();
  Object* ground = units ? units->lastTargetPoint.Get() : nullptr;
  if (!ground) return;
  const Vec3 place = ground->LocalPosition();  // from the middle of the door
  // The sign depends on the argument alone, so repeated calls do not flip the point back. A z of 4
  // or of -4 becomes -4 in the yard and 4 before the gate.
  ground->SetLocalPosition({place.x, place.y, std::abs(place.z) * (inTheYard ? -1.f : 1.f)});
}

void RestoreDay() {
  Yard* motel = Yard::Current();
  UnitManager* units = UnitManager::Instance();
  if (!motel || !units) return;
  SetGrey(0);
  SetLight(1);
  RaiseTheFallen(*motel, *units);
  OpenTheField(false);
  // The figures are sent back only if oldMan was hidden, so a call that finds him active does not
  // disturb them. He is active again before the camera is told to follow him.
  if (!motel->oldMan->IsActiveSelf()) {
    NpcMgr::Instance()->NpcToBorn();
    motel->oldMan->SetActive(true);
  }
  RemoveBuildingBars();
  TakeCameraBack();
}

}  // namespace game::night
