#include "game/battle/rules/AttackService.h"

#include "game/battle/geometry/TSVectorExtensions.h"
#include "game/battle/lockstep/LagService.h"
#include "game/battle/monsters/Monster.h"
#include "game/battle/rules/Buffs.h"
#include "game/battle/rules/HpService.h"
#include "game/battle/rules/Hud.h"
#include "game/battle/rules/ItemService.h"
#include "game/battle/rules/MonsterService.h"
#include "game/battle/rules/Parameters.h"
#include "game/battle/rules/PlayerService.h"
#include "game/battle/rules/RandomService.h"
#include "game/battle/world/BattleWorld.h"
#include "game/data/tables/StaticData.h"

namespace game {
namespace {

constexpr int kDamageSpread = 5;
constexpr FP kHitTime = FP::FromFloat(0.05f);
constexpr FP kHitShareOnTheIsland = FP::FromFloat(0.33f);
constexpr int kStacksKnockedLoose = 2;

// The figures of a weapon that the table lacks.
constexpr int kUnlistedAngle = 60, kUnlistedReach = 5, kUnlistedCost = 10;

const WeaponCommonFix* LoadoutWeapon(const PlayerEntity& player) {
  const RoleNetEquipData* worn = player.role().allRoleEquips.Find(EquipShowType::Weapon);
  return worn ? StaticData::Current().StaticFix<WeaponCommonFix>(worn->id) : nullptr;
}

WeaponSkillType SkillInHand(const PlayerEntity& player) {
  const WeaponCommonFix* weapon = StaticData::Current().StaticFix<WeaponCommonFix>(player.weaponInHand());
  return weapon ? weapon->skillType : WeaponSkillType::None;
}

const MotionData* MotionOf(PlayerEntity& player, bool predicted) {
  if (!predicted) return &player.sync().motionData;
  return player.Has<OperateDataComponent>() ? &player.Get<OperateDataComponent>().motionData : nullptr;
}

// ReactionTo returns the state that a blow puts its victim into. The weapon's skill, if triggered, stuns with a bat,
// and leaves the victim of an axe standing.
PlayerBehaviorState ReactionTo(const PlayerEntity& attacker, bool triggered) {
  using enum PlayerBehaviorState;
  if (!BelongTo(attacker.state(), Attack)) return None;
  if (attacker.state() == Attack_Light || !triggered || SkillInHand(attacker) == WeaponSkillType::Knife) return Hurt;
  return SkillInHand(attacker) == WeaponSkillType::Bat ? Stun : None;
}

}  // namespace

bool MeetsTheFace(FPVec3 heading, FPVec3 facing) {
  // This is the same as an angle of at least 90 degrees between the two directions, without the rounding of an arc
  // cosine.
  return Dot(OnGround(heading), OnGround(facing)) <= 0;
}

void AttackService::DoInit(const ServiceTable& table) {
  HOOK(&AttackService::DoInit, this, table);
  defaultAtkForwardFactor = Hundredths(Parameter::FrontalHit);
  defaultAtkBehindFactor = Hundredths(Parameter::HitFromBehind);
  defaultAtkPureFactror = Hundredths(Parameter::PureHit);
  defaultAtkHeadShotFactor = Hundredths(Parameter::CriticalHit);
  defaultAtkDefineFactor = Hundredths(Parameter::GuardedHit);
  defaultDefenceUseVit_Lgt = Hundredths(Parameter::GuardLightVit);
  defaultDefenceUseVit_Skl = Hundredths(Parameter::GuardSkillVit);
  defaultDefenceUseHP_Lgt = Hundredths(Parameter::GuardLightHp);
  defaultDefenceUseHP_Skl = Hundredths(Parameter::GuardSkillHp);
}

FP AttackService::SetAtkDmg(PlayerEntity& player, PlayerAtkType type) {
  HOOK(&AttackService::SetAtkDmg, this, player, type);
  const FP blow = player.Value(Prop_PVP::ATTACK) + Service<RandomService>().hero.Int(-kDamageSpread, kDamageSpread + 1);
  const WeaponCommonFix* weapon = LoadoutWeapon(player);
  return type == PlayerAtkType::AttackSkill && weapon ? blow * (FP(weapon->SkillDmgPercent) / 100) : blow;
}

FP AttackService::SetAtkTime(PlayerEntity& player, PlayerAtkType type) const {
  HOOK(&AttackService::SetAtkTime, this, player, type);
  return 1 / player.Value(Prop_PVP::ATTACK_SPPED);
}

FP AttackService::SetAtkVoteTime(PlayerEntity& player, FP atkTime, PlayerAtkType type) const {
  HOOK(&AttackService::SetAtkVoteTime, this, player, atkTime, type);
  if (!IDExtensions::IsBeachPVE(BattleWorld::Current().sceneId)) return kHitTime;
  const FP time = SetAtkTime(player, type) * kHitShareOnTheIsland;
  return time < 0 || time > 1 ? kHitShareOnTheIsland : time;
}

FP AttackService::GetAtkAngle(PlayerEntity& player, PlayerAtkType type) const {
  HOOK(&AttackService::GetAtkAngle, this, player, type);
  const WeaponCommonFix* weapon = LoadoutWeapon(player);
  return !weapon ? kUnlistedAngle : type == PlayerAtkType::AttackSkill ? weapon->SkillAngle : weapon->AtkAngle;
}

FP AttackService::GetAtkDis(PlayerEntity& player, PlayerAtkType type) const {
  HOOK(&AttackService::GetAtkDis, this, player, type);
  const WeaponCommonFix* weapon = LoadoutWeapon(player);
  return !weapon ? kUnlistedReach : FP(type == PlayerAtkType::AttackSkill ? weapon->SkillDis : weapon->AtkDis) / 100;
}

FP AttackService::GetAtkUseVit(PlayerEntity& player, PlayerAtkType type) const {
  HOOK(&AttackService::GetAtkUseVit, this, player, type);
  const WeaponCommonFix* weapon = LoadoutWeapon(player);
  if (!weapon) return kUnlistedCost;
  return (type == PlayerAtkType::AttackSkill ? weapon->SkillUseVit : weapon->AtkUseVit) *
         player.Value(Prop_PVP::ENERGY_MULTIPLE);
}

bool AttackService::CanAtkVitCheck(PlayerEntity& player, PlayerAtkType type, bool predicted) const {
  HOOK(&AttackService::CanAtkVitCheck, this, player, type, predicted);
  const MotionData* motion = MotionOf(player, predicted);
  return motion && motion->currVit >= GetAtkUseVit(player, type);
}

bool AttackService::AtkSkillCdCheck(PlayerEntity& player, bool predicted) const {
  HOOK(&AttackService::AtkSkillCdCheck, this, player, predicted);
  const MotionData* motion = MotionOf(player, predicted);
  return motion && motion->atkSkillCd <= 0;
}

void AttackService::Attack_PlayerToPlayer(PlayerEntity& attacker, PlayerEntity& target) {
  HOOK(&AttackService::Attack_PlayerToPlayer, this, attacker, target);
  NormalDamage(attacker, target, GetDamageState(attacker, target));
  if (!attacker.isDead() && !target.isDead()) {
    for (const SkillNetData& skill : attacker.role().weaponSkillList)
      if (Service<RandomService>().hero.Bool(skill.probability))
        Service<PVPBuffService>().AddBattleBuff(target, skill.id);
  }
  if (const auto* tree = target.Find<BehaviorComponent>()) tree->value->OnDamaged(attacker);
}

DamageState AttackService::GetDamageState(PlayerEntity& attacker, PlayerEntity& target) {
  HOOK(&AttackService::GetDamageState, this, attacker, target);
  if (Service<RandomService>().hero.Bool(attacker.Value(Prop_PVP::CRITICAL))) return DamageState::HeadShot;
  return IsForwardCheck(attacker, target) ? DamageState::Forward : DamageState::Behind;
}

bool AttackService::IsForwardCheck(PlayerEntity& attacker, PlayerEntity& target) const {
  HOOK(&AttackService::IsForwardCheck, this, attacker, target);
  return MeetsTheFace(attacker.facing(), Service<LagService>().GetExtraCmd(target).rotation);
}

FP AttackService::DamageOf(FP blow, DamageState state, FP defence) const {
  switch (state) {
    case DamageState::HeadShot:
      return blow * defaultAtkHeadShotFactor * (1 - defence);
    case DamageState::Forward:
      return blow * defaultAtkForwardFactor * (1 - defence);
    case DamageState::Behind:
      return blow * defaultAtkBehindFactor * (1 - defence);
    case DamageState::Pure:
      return blow * defaultAtkPureFactror;
    default:
      return blow;
  }
}

void AttackService::NormalDamage(PlayerEntity& attacker, PlayerEntity& target, DamageState state) {
  HOOK(script::overload<void(PlayerEntity&, PlayerEntity&, DamageState)>(&AttackService::NormalDamage), this, attacker,
       target, state);
  HpService& health = Service<HpService>();
  const WeaponCommonFix* weapon = LoadoutWeapon(attacker);
  const FP blow = attacker.truth().atkDamage;
  health.AddPlayerCurrHp(attacker, blow * attacker.Value(Prop_PVP::SuckHp));
  const bool triggered = Service<RandomService>().hero.Bool(FP(weapon ? weapon->SkillTriggerPercent : 0) / 100);
  const FP damage = DamageOf(blow, state, target.Value(Prop_PVP::DEFENCE));
  health.AddPlayerCurrHp(attacker, damage * target.Value(Prop_PVP::FillperDmg));

  const bool twice = triggered && attacker.state() == PlayerBehaviorState::Attack_Height &&
                     weapon->skillType == WeaponSkillType::Knife;
  target.view().SetFx(FxEnum::Hurt, SetFxState::Play);
  for (int cut = 0; cut <= int(twice); ++cut) {
    health.AddPlayerCurrHp(target, -damage);
    ShowHit(attacker, target, damage, state == DamageState::HeadShot);
  }
  Service<PlayerService>().OPStateChange(target);
  health.IsDeadHp(target) ? health.Kill(attacker, target) : target.Request(ReactionTo(attacker, triggered));
}

void AttackService::GuardedHit(PlayerEntity& attacker, PlayerEntity& target, FP hpLost, FP vitLost) {
  HOOK(&AttackService::GuardedHit, this, attacker, target, hpLost, vitLost);
  HpService& health = Service<HpService>();
  Service<VitService>().AddCurrVitToBoth(target, -vitLost);
  health.AddPlayerCurrHp(target, -hpLost);
  target.view().SetFx(FxEnum::DefineHurt, SetFxState::Play);
  if (health.IsDeadHp(target)) return health.Kill(attacker, target);
  if (target.sync().motionData.currVit > 0) return;
  target.truth().layDownType = LayDownStateType::Forward;
  target.Request(PlayerBehaviorState::LayDown);
}

void AttackService::DefenceDamage(PlayerEntity& attacker, PlayerEntity& target) {
  HOOK(&AttackService::DefenceDamage, this, attacker, target);
  const bool light = attacker.state() == PlayerBehaviorState::Attack_Light,
             skill = attacker.state() == PlayerBehaviorState::Attack_Height;
  const FP blow = attacker.truth().atkDamage * defaultAtkDefineFactor * (1 - target.Value(Prop_PVP::DEFENCE));
  const FP hpLost = blow * (light ? defaultDefenceUseHP_Lgt : skill ? defaultDefenceUseHP_Skl : 0);
  const FP vitLost = (light   ? defaultDefenceUseVit_Lgt
                      : skill ? defaultDefenceUseVit_Skl
                              : 0) *
                     target.Value(Prop_PVP::ENERGY);
  ShowGuarded(attacker, target, hpLost, vitLost);
  GuardedHit(attacker, target, hpLost, vitLost);
}

void AttackService::PureDamge(PlayerEntity& attacker, PlayerEntity& target) {
  HOOK(&AttackService::PureDamge, this, attacker, target);
  HpService& health = Service<HpService>();
  const FP damage = DamageOf(attacker.truth().atkDamage, DamageState::Pure, 0);
  health.AddPlayerCurrHp(target, -damage);
  ShowHit(attacker, target, damage);
  target.view().SetFx(FxEnum::Hurt, SetFxState::Play);
  if (health.IsDeadHp(target)) return health.Kill(attacker, target);
  if (attacker.state() == PlayerBehaviorState::Attack_Height && SkillInHand(attacker) == WeaponSkillType::Knife)
    Service<ItemService>().RandomDropItem(target, kStacksKnockedLoose);
}

void AttackService::Attack_PlayerToMonster(PlayerEntity& attacker, MonsterEntity& target) {
  HOOK(&AttackService::Attack_PlayerToMonster, this, attacker, target);
  MonsStateComponent& mind = target.monsState();
  if (mind.isDead || mind.master == &attacker) return;
  mind.attakerPlayer = &attacker;
  target.body->View().DoHitParticle();
  ShowLoss(attacker, DamageInfoType::PlayerDmg, target.view(), attacker.truth().atkDamage);
  MonsterGetDamage(target, -attacker.truth().atkDamage);
}

void AttackService::MonsterGetDamage(MonsterEntity& monster, FP change) {
  HOOK(&AttackService::MonsterGetDamage, this, monster, change);
  if (change > 0) return;
  int& hp = monster.monsData().HP;
  hp = std::max(hp + change.ToInt(), 0);
  Service<MonsterService>().AfterHit(monster);
}

void AttackService::Attack_MonsterToPlayer(MonsterEntity& attacker, PlayerEntity& target) {
  HOOK(&AttackService::Attack_MonsterToPlayer, this, attacker, target);
  NormalDamage(attacker, target);
  target.Get<PlayTameComponent>().attakerMonster = &attacker;
}

void AttackService::NormalDamage(MonsterEntity& attacker, PlayerEntity& target) {
  HOOK(script::overload<void(MonsterEntity&, PlayerEntity&)>(&AttackService::NormalDamage), this, attacker, target);
  const FP damage = attacker.monsData().attack;
  Service<HpService>().AddPlayerCurrHp(target, -damage);
  target.view().SetFx(FxEnum::Hurt, SetFxState::Play);
  ShowLoss(target, DamageInfoType::Hurt, &target.view(), damage);
  Service<HpService>().PerishIfSpent(target);
}

void AttackService::Attack_MonsterToMonster(MonsterEntity& attacker, MonsterEntity& target) {
  HOOK(&AttackService::Attack_MonsterToMonster, this, attacker, target);
  const Ref<PlayerEntity> master = attacker.monsState().master;
  if (target.monsState().isDead || (master && master == target.monsState().master)) return;
  target.monsState().attakerMonster = &attacker;
  MonsterGetDamage(target, target.monsData().defence - attacker.monsData().attack);
}

void AttackService::UseWeaponHp(PlayerEntity& player, PlayerAtkType type) {
  HOOK(&AttackService::UseWeaponHp, this, player, type);
}

void AttackService::PassiveHurt(PlayerEntity& attacker, PlayerEntity& target) {
  HOOK(&AttackService::PassiveHurt, this, attacker, target);
}

}  // namespace game
