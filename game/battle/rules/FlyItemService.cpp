#include "game/battle/rules/FlyItemService.h"

#include "game/battle/lockstep/Edges.h"
#include "game/battle/lockstep/LagService.h"
#include "game/battle/map/PVPSceneMap.h"
#include "game/battle/rules/AttackService.h"
#include "game/battle/rules/HpService.h"
#include "game/battle/rules/Hud.h"
#include "game/battle/rules/ItemService.h"
#include "game/battle/rules/Parameters.h"
#include "game/battle/rules/PlayerService.h"
#include "game/battle/world/BattleWorld.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BattleGear.h"

namespace game {
namespace {

constexpr FPVec3 kThrowingHand{0, FP::FromFloat(1.5), 0};

}  // namespace

void FlyItemService::DoInit(const ServiceTable& table) {
  HOOK(&FlyItemService::DoInit, this, table);
  if (const WeaponRangedFix* stone = StaticData::Current().StaticFix<WeaponRangedFix>(kStone))
    defaultFlyUseVit = stone->useVit;
  defaultVit = Hundredths(Parameter::GuardStoneVit);
  defaultHp = Hundredths(Parameter::GuardStoneHp);
}

void FlyItemService::Hash(StateHash& hash) const {
  hash.Section("stones");
  for (const auto& stone : flyItemList)
    hash.Add(stone->tsTrans.position, stone->dir, stone->liveTime, stone->dmg, stone->needDes);
}

void FlyItemService::CreateFlyItem(PlayerEntity& master, int id, FPVec3 pos, FPVec3 forward) {
  HOOK(&FlyItemService::CreateFlyItem, this, master, id, pos, forward);
  const WeaponRangedFix* row = StaticData::Current().StaticFix<WeaponRangedFix>(id);
  if (!row) return;
  Service<VitService>().AddCurrVitToBoth(master, -defaultFlyUseVit);
  Service<ItemService>().SetArms(master, -1, master.role().maxStoneNum);

  const auto stone = flyItemList.emplace_back(std::make_shared<FlyItemWeapon>());
  stone->id = id;
  stone->master = &master;
  stone->liveTime = Hundredths(row->maxFlyTime);
  stone->flySpeed = Hundredths(row->flySpeed);
  stone->dmg = master.role().bioLevel * row->baseAtk + master.role().stoneDmg;
  stone->dir = forward;
  stone->tsTrans.position = pos + kThrowingHand;
  Service<IViewService>().StoneThrown(stone);
}

void FlyItemService::UpdateFlyItems_Lock() {
  HOOK(&FlyItemService::UpdateFlyItems_Lock, this);
  for (const auto& stone : std::vector(flyItemList)) stone->needDes ? DesFlyItem(stone) : FlyCollCheck(*stone);
}

void FlyItemService::FlyCollCheck(FlyItemWeapon& stone) {
  HOOK(&FlyItemService::FlyCollCheck, this, stone);
  CountDown(stone.liveTime);
  stone.needDes = stone.liveTime == 0;
  if (stone.needDes) return;

  const FPVec3 step = stone.dir * stone.flySpeed * kTick;
  const auto isThrower = [&](TSColliderQuad* body) { return stone.master == body->OwnerAs<PlayerEntity>(); };
  TSColliderQuad* met = nullptr;
  if (BattleWorld::Current().map->TSQuadMove(stone.tsBoxColl, step, met, isThrower)) return;
  if (PlayerEntity* victim = met ? met->OwnerAs<PlayerEntity>() : nullptr) HitPlayer(stone, *victim, step);
  stone.hit = stone.needDes = true;
}

void FlyItemService::HitPlayer(FlyItemWeapon& stone, PlayerEntity& victim, FPVec3 step) {
  HOOK(&FlyItemService::HitPlayer, this, stone, victim, step);
  const ExtraCmd seen = Service<LagService>().GetExtraCmd(victim);
  if (stone.master == &victim || victim.isDead() || seen.state == PlayerBehaviorState::Dead) return;
  if (const auto* tree = victim.Find<BehaviorComponent>()) tree->value->OnDamaged(*stone.master);
  if (seen.state == PlayerBehaviorState::Defence && MeetsTheFace(stone.dir, seen.rotation))
    return HitGuard(stone, victim);

  HpService& health = Service<HpService>();
  health.AddPlayerCurrHp(victim, -Floor(stone.dmg));
  ShowHit(*stone.master, victim, stone.dmg);
  const FPVec3 heading = step.Normalized();
  const FP offLine = Abs(Dot(seen.position - stone.tsTrans.position, FPVec3{heading.z, 0, -heading.x}));
  if (!health.IsDeadHp(victim) && offLine >= stunAngle) return;
  Service<PlayerService>().OPStateChange(victim);
  health.IsDeadHp(victim) ? health.Kill(*stone.master, victim) : victim.Request(PlayerBehaviorState::Stun);
}

void FlyItemService::HitGuard(FlyItemWeapon& stone, PlayerEntity& victim) {
  const FP hpLost = Floor(stone.dmg * defaultHp), vitLost = victim.Value(Prop_PVP::ENERGY) * defaultVit;
  ShowGuarded(*stone.master, victim, hpLost, vitLost);
  Service<AttackService>().GuardedHit(*stone.master, victim, hpLost, vitLost);
}

void FlyItemService::DesFlyItem(const std::shared_ptr<FlyItemWeapon>& stone) {
  HOOK(&FlyItemService::DesFlyItem, this, stone);
  Service<IViewService>().StoneEnded(stone);
  std::erase(flyItemList, stone);
}

}  // namespace game
