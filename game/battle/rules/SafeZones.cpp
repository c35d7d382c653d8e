/*
 * Moves the border between safe ground and radiation, and irradiates the living players beyond it.
 * DoInit of the circle or the line sets the range, speed and centre; DoStart must follow it,
 * because BeginStage copies the speed. PharosUpdate then waits out each stage, moves `pharosRange`
 * to the stage's target and begins the next stage until the last is done. RadiationUpdate leaves
 * the shape to the zone's own IsOutside.
 */
#include "game/battle/rules/SafeZones.h"

#include "game/battle/map/GamePVPSceneData.h"
#include "game/battle/rules/HpService.h"
#include "game/battle/rules/Hud.h"
#include "game/battle/rules/Parameters.h"
#include "game/battle/rules/PlayerService.h"
#include "game/battle/world/BattleWorld.h"

namespace game {
namespace {

// The line's speed and start, and the stretch of it that the distance panel shows.
constexpr int kLineSpeed = 3, kLineStart = 20, kLineLength = 236;

}  // namespace

void SafeZone::DoStart() {
  HOOK(&SafeZone::DoStart, this);
  BeginStage(1);
  Announce();
}

void SafeZone::Announce() const {
  HOOK(&SafeZone::Announce, this);
  PostToHud(PvP_RoleMapDisPanel::SetNextTime, pharosData.targetCdTime - pharosData.currCd);
  PostToHud(PvP_RoleMapDisPanel::SetRadioRealPosition, center.ToFloat());
  PostToHud(PvP_RoleMapDisPanel::SetMaxDis, maxDisRange);
  PostToHud(PvP_RoleMapDisPanel::SetRadioPointPercent, Progress());
}

void SafeZone::Hash(StateHash& hash) const {
  hash.Section("the zone");
  hash.Add(pharosData.workTime, pharosData.currCd, pharosRange, finishWork);
}

// `stage` counts from 1 and picks from three values, so it must lie between 1 and 3. `currCd` is
// not listed, so it falls back to zero and the new wait starts afresh.
void SafeZone::BeginStage(int stage) {
  const GamePVPSceneData& place = *BattleWorld::Current().sceneData;
  const FP waits[] = {place.firstCd, place.secondCd, place.thirdCd};
  const FP targets[] = {place.firstTarget, place.secondTarget, place.thirdTarget};
  pharosData = {stage, waits[stage - 1], targets[stage - 1], workSpeed};
}

void SafeZone::PharosUpdate(FP wait) {
  HOOK(&SafeZone::PharosUpdate, this, wait);
  if (finishWork) return;
  if (pharosData.currCd < pharosData.targetCdTime) {
    // The call that completes the wait still returns here, and the zone first moves on the next
    // one. With a wait of 1 and steps of 0.5, two calls count and the third moves.
    pharosData.currCd += wait;
    return;
  }
  const auto shortOfTarget = [&] {
    return workSpeed < 0 ? pharosRange > pharosData.targetRange : pharosRange < pharosData.targetRange;
  };
  if (!shortOfTarget()) return;
  pharosRange += workSpeed * kTick;
  go = shortOfTarget();
  // The last step may overshoot, so the range is set to the target itself: from 40.02 towards 40,
  // a step of -0.05 gives 39.97, which becomes 40.
  if (!go) pharosRange = pharosData.targetRange;
  PostToHud(PvP_RoleMapDisPanel::SetRadioPointPercent, Progress());
  if (go) return;

  // This test comes before BeginStage, so that the stage number never passes `stages`.
  finishWork = pharosData.workTime == stages;
  if (finishWork) return PostToHud(PvP_RoleBatteryShowPanel::HideWarning);
  BeginStage(pharosData.workTime + 1);
  PostToHud(PvP_RoleMapDisPanel::SetNextTime, pharosData.targetCdTime);
}

void SafeZone::RadiationUpdate() {
  HOOK(&SafeZone::RadiationUpdate, this);
  // Rooms lie elsewhere on the map, so a player in a room counts as standing at its door.
  for (PlayerEntity* player : AllPlayers())
    if (!player->isDead() && IsOutside(player->truth().roomId ? player->truth().portalPos : player->position()))
      Service<HpService>().Irradiate(*player);
}

void WorldLogicPharosService::DoInit(const ServiceTable& table) {
  HOOK(&WorldLogicPharosService::DoInit, this, table);
  const BattleWorld& world = BattleWorld::Current();
  // The parameter is in thousandths and the sign is turned so that the circle shrinks: 500 becomes
  // -0.5.
  workSpeed = -FP::FromFloat(float(Whole(Parameter::CircleSpeed)) / 1000.0f);
  stages = world.sceneId == GameSceneID::PVP_Pharos_Wsl ? 3 : 2;
  maxDisRange = initPharosRange = pharosRange = world.sceneData->defaultPharosTarget;
  InitPharosObj(world.sceneData->worldCenter);
}

void WorldLogicPharosService::InitPharosObj(FPVec3 middle) {
  HOOK(&WorldLogicPharosService::InitPharosObj, this, middle);
  center = middle;
}

FP WorldLogicPharosService::pharosRangePercent() const {
  HOOK(&WorldLogicPharosService::pharosRangePercent, this);
  return pharosRange / initPharosRange;
}

FP WorldLogicPharosService::realSafeDis() const {
  HOOK(&WorldLogicPharosService::realSafeDis, this);
  return pharosRange * (maxDisRange / initPharosRange);
}

bool WorldLogicPharosService::IsOutside(FPVec3 position) const {
  return (position - center).SqrLength() > realSafeDis() * realSafeDis();
}

void WorldLogicZPharosService::DoInit(const ServiceTable& table) {
  HOOK(&WorldLogicZPharosService::DoInit, this, table);
  workSpeed = kLineSpeed;
  initPharosRange = maxDisRange = kLineLength;
  pharosRange = BattleWorld::Current().sceneData->defaultPharosTarget;
  InitZPharosObj({0, 0, pharosRange});
}

void WorldLogicZPharosService::InitZPharosObj(FPVec3 start) {
  HOOK(&WorldLogicZPharosService::InitZPharosObj, this, start);
  center = start;
}

FP WorldLogicZPharosService::pharosRangePercent() const {
  HOOK(&WorldLogicZPharosService::pharosRangePercent, this);
  // The share runs from the line's start, not from zero: at z 138 it is (138 - 20) / 236, or one
  // half.
  return (pharosRange - kLineStart) / maxDisRange;
}

FP WorldLogicZPharosService::realSafeDis() const {
  HOOK(&WorldLogicZPharosService::realSafeDis, this);
  return pharosRange;
}

bool WorldLogicZPharosService::IsOutside(FPVec3 position) const {
  // Only z counts, and a player exactly on the line is outside, whereas one exactly on the
  // circle's edge is still inside.
  return position.z <= realSafeDis();
}

SafeZone* CurrentZone() {
  if (SafeZone* circle = CurrentServices().GetService<WorldLogicPharosService>()) return circle;
  return CurrentServices().GetService<WorldLogicZPharosService>();
}

}  // namespace game
