// Whom a monster attacks, and how its blows land.
#include "game/battle/geometry/TSVectorExtensions.h"
#include "game/battle/lockstep/LagService.h"
#include "game/battle/monsters/Monster.h"
#include "game/battle/rules/AttackService.h"
#include "game/battle/rules/PlayerService.h"
#include "game/battle/rules/RandomService.h"
#include "game/core/GlobalConfig.h"

namespace game {
namespace {

const std::vector<MonsterEntity*>& EveryMonster() {
  return Contexts::sharedInstance().monster.GetEntities();
}

}  // namespace

FPVec3 Monster::PositionOf(Target target) {
  const MonsStateComponent& mind = entity.monsState();
  if (target == Target::EnemyMonster) return mind.enemyMonster->body->quadTrans.position;
  return (target == Target::EnemyPlayer ? mind.enemyPlayer : mind.threatPlayerTarget)->position();
}

void Monster::Chase(Target target) {
  HOOK_AS("ViewMonster.Chase", &Monster::Chase, this, target);
  const FPVec3 aim = PositionOf(target);
  if (!IsWithin(aim, entity.monsData().interDis)) return RunTo(aim);
  Face(aim);
  entity.monsData().attackCD <= 0 ? Attack() : ShowStanding();
}

void Monster::RunTo(FPVec3 aim) {
  Move(aim, entity.monsData().runSpeed) ? ShowRunning() : ShowStanding();
}

// Begin starts a blow or a flinch, or starts the current one again. False if the body is busy.
bool Monster::Begin(MonsterState state, std::vector<FP> times, std::vector<Action<>> actions) {
  animFsms.ChangeAnimState(state);
  if (animFsms.currentState != state) return false;
  stateTime = 0;
  stateNodeExist = true;
  stateNodeTimes = std::move(times);
  stateNodeActions = std::move(actions);
  return true;
}

void Monster::Attack() {
  HOOK_AS("ViewMonster.Attack", &Monster::Attack, this);
  const FP length = clips.GetClipTime(AnimClips::Attack);
  if (Begin(MonsterState::Attack, {length * clips.GetClipRate(AnimClips::Attack), length},
            {Act<&Monster::Attack_Damage>(this), Act<&Monster::Attack_End>(this)}))
    entity.monsData().attackCD = FP(entity.monsData().fix->AttackCD) / 100 + length;
}

void Monster::Hurt() {
  HOOK_AS("ViewMonster.Hurt", &Monster::Hurt, this);
  Begin(MonsterState::Hurt, {clips.GetClipTime(AnimClips::Hit)}, {Act<&Monster::Hurt_End>(this)});
}

void Monster::UpdateStateNode() {
  HOOK_AS("ViewMonster.UpdateStateNode", &Monster::UpdateStateNode, this);
  if (!stateNodeExist) return;
  stateTime += GlobalConfig::LockTime;
  for (size_t i = 0; i < stateNodeTimes.size() && stateTime >= stateNodeTimes[i]; ++i) {
    if (std::exchange(stateNodeTimes[i], 0) == 0) continue;
    if (i + 1 == stateNodeTimes.size()) stateNodeExist = false;
    if (const Action<> action = i < stateNodeActions.size() ? stateNodeActions[i] : Action<>()) action();
  }
}

void Monster::Attack_Damage() {
  HOOK_AS("ViewMonster.Attack_Damage", &Monster::Attack_Damage, this);
  if (animFsms.currentState != MonsterState::Attack) return;
  for (PlayerEntity* player : AttackPlayers()) Service<AttackService>().Attack_MonsterToPlayer(entity, *player);
  for (MonsterEntity* other : AttackMonsters()) Service<AttackService>().Attack_MonsterToMonster(entity, *other);
}

void Monster::Attack_End() {
  HOOK_AS("ViewMonster.Attack_End", &Monster::Attack_End, this);
  if (animFsms.currentState == MonsterState::Attack) animFsms.ChangeAnimState(MonsterState::Idle, 1, true);
}

void Monster::Hurt_End() {
  HOOK_AS("ViewMonster.Hurt_End", &Monster::Hurt_End, this);
  if (animFsms.currentState == MonsterState::Hurt) animFsms.ChangeAnimState(MonsterState::Idle, 1, true);
}

std::vector<PlayerEntity*> Monster::AttackPlayers() {
  HOOK_AS("ViewMonster.AttackPlayers", &Monster::AttackPlayers, this);
  const MonsDataComponent& data = entity.monsData();
  std::vector<PlayerEntity*> hit;
  for (PlayerEntity* player : AllPlayers()) {
    const FPVec3 at = Service<LagService>().GetExtraCmd(*player).position;
    if (player->isDead() || entity.monsState().master == player || !IsWithin(at, data.atkDis)) continue;
    const FP cosine = Dot(quadTrans.forward(), (at - quadTrans.position).Normalized());
    if (ToDegrees(Acos(cosine)) <= data.atkAngle) hit.push_back(player);
  }
  return hit;
}

std::vector<MonsterEntity*> Monster::AttackMonsters() {
  HOOK_AS("ViewMonster.AttackMonsters", &Monster::AttackMonsters, this);
  const MonsDataComponent& data = entity.monsData();
  std::vector<MonsterEntity*> hit;
  if (data.monsterType != MonsterType::Tame) return hit;
  for (MonsterEntity* other : EveryMonster()) {
    const FPVec3 at = other->body->quadTrans.position;
    if (other != &entity && other->monsState().canBeAttack && IsWithin(at, data.atkDis) &&
        ToolsUtil::ContainAngle(quadTrans.forward(), at - quadTrans.position, data.atkAngle))
      hit.push_back(other);
  }
  return hit;
}

PlayerEntity* Monster::ThreatPlayer() {
  HOOK_AS("ViewMonster.ThreatPlayer", &Monster::ThreatPlayer, this);
  const MonsDataComponent& data = entity.monsData();
  PlayerEntity* best = nullptr;
  int bestScore = 0;
  for (PlayerEntity* player : AllPlayers()) {
    if (entity.monsState().master == player || player->isDead()) continue;
    const FPVec3 at = player->position();
    const int score = data.curious * (IsWithin(at, data.viewRange) ? 2 : IsWithin(at, data.listenRange) ? 1 : 0);
    if (score > bestScore) std::tie(best, bestScore) = std::tuple(player, score);
  }
  // This draw decides nothing, but must be made, because all later draws depend on it.
  if (best) Service<RandomService>().monster.Int(0, 100);
  return best;
}

MonsterEntity* Monster::ThreatMonster() {
  HOOK_AS("ViewMonster.ThreatMonster", &Monster::ThreatMonster, this);
  const Ref<PlayerEntity> master = entity.monsState().master;
  if (!master) return nullptr;
  for (MonsterEntity* other : EveryMonster())
    if (other != &entity && other->monsState().attakerPlayer == master) return other;
  Ref<MonsterEntity>& attacker = master->Get<PlayTameComponent>().attakerMonster;
  if (attacker && attacker->monsState().isDead) attacker = nullptr;
  return attacker == &entity ? nullptr : attacker.Get();  // it may have bitten the player who has tamed it since
}

}  // namespace game
