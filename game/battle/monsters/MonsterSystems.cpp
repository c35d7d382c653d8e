#include "game/battle/monsters/MonsterSystems.h"

#include "game/battle/goods/SceneGoods.h"
#include "game/battle/monsters/Monster.h"
#include "game/battle/rules/MonsterService.h"
#include "game/battle/rules/Parameters.h"
#include "game/battle/rules/RandomService.h"
#include "game/battle/world/BattleWorld.h"

namespace game {
namespace {

constexpr FP kFirstPause = FP(1) / 10;
constexpr FP kPauseBetweenWalks = 1;

bool Hunts(MonsterEntity& monster) {
  const MonsterType type = monster.monsData().monsterType;
  return type == MonsterType::Normal || type == MonsterType::HateLight;
}

bool FightsBack(MonsterEntity& monster) {
  return Hunts(monster) || monster.monsData().monsterType == MonsterType::Tame;
}

// RunDown takes a tick off a time. False if the time had run out already.
bool RunDown(FP& seconds) {
  if (seconds <= 0) return false;
  seconds -= kTick;
  return true;
}

bool WalkTo(MonsterEntity& monster, FPVec3 aim) {
  const bool walks = monster.body->Move(aim, monster.monsData().walkSpeed);
  if (walks) monster.body->ShowWalking();
  return walks;
}

void Wither(MonsterEntity& monster) {
  MonsDataComponent& data = monster.monsData();
  data.lifeTime -= kTick;
  if (data.lifeTime >= 0) return monster.body->View().SetHpRate(float(data.HP) / float(monster.body->FullHp()));
  data.HP = 0;
  monster.monsState().isDead = true;
  monster.body->animFsms.ChangeAnimState(MonsterState::Dead, 1, true);
}

// StayWith is for a monster that no longer chases its prey. Beside prey that has fallen, it leaves everybody alone
// until it is hit. It is shown at its meal then, because it would otherwise look frozen.
void StayWith(MonsterEntity& monster, const PlayerEntity& prey) {
  MonsAnimFsmManager& shown = monster.body->animFsms;
  const bool eats = prey.isDead() && monster.body->IsWithin(prey.position(), monster.monsData().interDis);
  shown.ChangeAnimState(eats && shown.HasAnimState(MonsterState::Eat) ? MonsterState::Eat : MonsterState::Idle);
}

// IsNearMaster says whether a tamed monster may fight there. It would otherwise never return from a foe who runs or who
// is too strong for it.
bool IsNearMaster(MonsterEntity& monster, FPVec3 foe) {
  return ToolsUtil::ContainDistance(monster.monsState().master->position(), foe, monster.monsData().maxFollow);
}

// EndChase sends a monster back to what it did before. A tamed one forgets who hit it and returns to its master.
void EndChase(MonsStateComponent& mind) {
  mind.nextState = mind.master ? MonsterAI::Tame : MonsterAI::Search;
  if (mind.master) mind.attakerPlayer = mind.threatPlayerTarget = nullptr;
}

}  // namespace

bool MonsLiveSystem::Filter(MonsterEntity& monster) {
  HOOK(&MonsLiveSystem::Filter, this, monster);
  return !monster.monsState().isDead;
}

void MonsLiveSystem::Execute(const Batch& monsters) {
  HOOK(&MonsLiveSystem::Execute, this, monsters);
  for (MonsterEntity* monster : monsters) {
    Monster& body = *monster->body;
    body.View().RePosRot();
    body.UpdateStateNode();
    body.SyncNowGrid();
    if (monster->monsState().hateLight) Wither(*monster);
    if (FightsBack(*monster)) AttakerToThreat(*monster);
  }
}

// AttakerToThreat ignores an attacker beyond `maxFollow`. Such a target would be lost again in the same tick and taken
// again in the next, so the monster would stand there for the rest of the match, blind to all other players.
void MonsLiveSystem::AttakerToThreat(MonsterEntity& monster) {
  HOOK(&MonsLiveSystem::AttakerToThreat, this, monster);
  MonsStateComponent& mind = monster.monsState();
  if (!mind.attakerPlayer || mind.attakerPlayer == mind.threatPlayerTarget) return;
  if (!monster.body->IsWithin(mind.attakerPlayer->position(), monster.monsData().maxFollow)) return;
  mind.threatPlayerTarget = mind.attakerPlayer;
  monster.body->ClearTame();
  if (mind.nowState != MonsterAI::GetTarget) mind.nextState = MonsterAI::GetTarget;
}

bool MonsDeadSystem::Filter(MonsterEntity& monster) {
  HOOK(&MonsDeadSystem::Filter, this, monster);
  return monster.monsState().isDead;
}

void MonsDeadSystem::Execute(const Batch& monsters) {
  HOOK(&MonsDeadSystem::Execute, this, monsters);
  for (MonsterEntity* monster : monsters) {
    MonsStateComponent& mind = monster->monsState();
    mind.nowState = mind.nextState = MonsterAI::Empty;
    monster->body->GoFree();
    monster->body->ClearTame();
    monster->body->ClearNowGrid();
    monster->SetFlag<DestroyComponent>(true);
    BattleWorld::Current().stage->MonsterDead(*monster);
  }
}

bool MonsAISystem::Filter(MonsterEntity& monster) {
  HOOK(&MonsAISystem::Filter, this, monster);
  return monster.monsState().nowState == state_ || monster.monsState().nextState == state_;
}

void MonsAISystem::Execute(const Batch& monsters) {
  HOOK(&MonsAISystem::Execute, this, monsters);
  for (MonsterEntity* monster : monsters)
    if (!AIEnter(*monster)) AIUpdate(*monster);
}

bool MonsAISystem::AIEnter(MonsterEntity& monster) {
  HOOK(&MonsAISystem::AIEnter, this, monster);
  MonsStateComponent& mind = monster.monsState();
  if (mind.nextState != state_) return false;
  mind.nowState = std::exchange(mind.nextState, MonsterAI::Empty);
  return true;
}

bool MonsAISearchSystem::AIEnter(MonsterEntity& monster) {
  HOOK_OVER(&MonsAISearchSystem::AIEnter, MonsAISystem::AIEnter, this, monster);
  MonsStateComponent& mind = monster.monsState();
  const bool isNew = mind.nowState == MonsterAI::Empty;
  if (!MonsAISystem::AIEnter(monster)) return false;
  mind.attakerPlayer = nullptr;
  SetSearchTime(monster);
  SetPoint(monster);
  if (isNew) mind.idelTime = kFirstPause;
  return true;
}

void MonsAISearchSystem::AIUpdate(MonsterEntity& monster) {
  HOOK(&MonsAISearchSystem::AIUpdate, this, monster);
  SearchPoint(monster);
  SearchTarget(monster);
}

void MonsAISearchSystem::SetSearchTime(MonsterEntity& monster) {
  HOOK(&MonsAISearchSystem::SetSearchTime, this, monster);
  const MonsDataComponent& data = monster.monsData();
  if (data.searchTimeMin >= 0 && data.searchTimeMax >= data.searchTimeMin)
    monster.monsState().searchTime = Service<RandomService>().monster.Int(data.searchTimeMin, data.searchTimeMax + 1);
}

void MonsAISearchSystem::SetPoint(MonsterEntity& monster) {
  HOOK(&MonsAISearchSystem::SetPoint, this, monster);
  if (WalkTo(monster, monster.monsState().move_Pos)) return;
  monster.monsState().nowPatrolPoint = 0;
  GoOnOrWander(monster);
}

// GoOnOrWander lets a monster wander from now on if all points of its route are taken.
void MonsAISearchSystem::GoOnOrWander(MonsterEntity& monster) {
  if (monster.monsState().patrolType != PatrolType::Random && GoTOPoint(monster)) return;
  monster.monsState().patrolType = PatrolType::Random;
  GetPoint(monster);
}

bool MonsAISearchSystem::GoTOPoint(MonsterEntity& monster) {
  HOOK(&MonsAISearchSystem::GoTOPoint, this, monster);
  MonsStateComponent& mind = monster.monsState();
  const int count = int(mind.patrolPointList.size());
  if (mind.nowPatrolPoint < 0 || mind.nowPatrolPoint >= count) return false;
  for (int tried = 0; tried < count; ++tried) {
    mind.move_Pos = mind.patrolPointList[mind.nowPatrolPoint];
    mind.nowPatrolPoint = (mind.nowPatrolPoint + 1) % count;
    if (monster.body->CanMove(mind.move_Pos)) return true;
  }
  return false;
}

void MonsAISearchSystem::GetPoint(MonsterEntity& monster) {
  HOOK(&MonsAISearchSystem::GetPoint, this, monster);
  MonsStateComponent& mind = monster.monsState();
  const int radius = std::abs(monster.monsData().patrolRadius), side = 2 * radius + 1;
  const int drawn = Service<RandomService>().monster.Int(0, side * side);
  mind.move_Pos = mind.born_Pos + FPVec3{drawn / side - radius, 0, drawn % side - radius};
  mind.idelTime = kPauseBetweenWalks;
}

void MonsAISearchSystem::SearchPoint(MonsterEntity& monster) {
  HOOK(&MonsAISearchSystem::SearchPoint, this, monster);
  MonsStateComponent& mind = monster.monsState();
  const bool patrols = mind.patrolType != PatrolType::Random;
  if (!patrols && RunDown(mind.idelTime)) return monster.body->ShowStanding();
  if (WalkTo(monster, mind.move_Pos)) return;
  GoOnOrWander(monster);
  const bool findsNoWay = monster.body->EndOfWay() == WayEnd::NoWay;
  if (findsNoWay) monster.body->PlanLongWay(mind.move_Pos);
  if (patrols) findsNoWay ? monster.body->ShowStanding() : monster.body->ShowWalking();
}

void MonsAISearchSystem::SearchTarget(MonsterEntity& monster) {
  HOOK(&MonsAISearchSystem::SearchTarget, this, monster);
  MonsStateComponent& mind = monster.monsState();
  if (monster.monsData().monsterType == MonsterType::Tame) {
    // A monster that has just been hit ignores bait.
    ThingStatePVPSpecial* bait = mind.nextState == MonsterAI::GetTarget ? nullptr : GetMeatTarget(monster);
    if (!bait) return;
    mind.foodTarget = bait;
    mind.nextState = MonsterAI::TakeFood;
  } else if (Hunts(monster) && !RunDown(mind.searchTime)) {
    PlayerEntity* prey = monster.body->ThreatPlayer();
    if (!prey) return SetSearchTime(monster);
    mind.threatPlayerTarget = prey;
    mind.nextState = MonsterAI::GetTarget;
  }
}

ThingStatePVPSpecial* MonsAISearchSystem::GetMeatTarget(MonsterEntity& monster) {
  HOOK(&MonsAISearchSystem::GetMeatTarget, this, monster);
  ThingStatePVPSpecial* nearest = nullptr;
  FP least = monster.monsData().viewRange;
  for (const Ref<ThingSpecial>& entry : BattleWorld::Current().goods->sPackage.ItemsType(GTSpecialID::TrapMeat)) {
    const auto* bait = dynamic_cast<ThingSpecialPVP*>(entry.Get());
    if (!bait || !monster.body->IsWithin(bait->state->quadTrans.position, least)) continue;
    nearest = bait->state.Get();
    least = ToolsUtil::GetDistance(monster.body->quadTrans.position, nearest->quadTrans.position);
  }
  return nearest;
}

void MonsAIGetTargetSystem::AIUpdate(MonsterEntity& monster) {
  HOOK(&MonsAIGetTargetSystem::AIUpdate, this, monster);
  MonsStateComponent& mind = monster.monsState();
  RunDown(monster.monsData().attackCD);
  const PlayerEntity* prey = mind.threatPlayerTarget.Get();
  if (!prey || (mind.master && (prey->isDead() || !IsNearMaster(monster, prey->position())))) return EndChase(mind);
  const bool isLost = !monster.body->IsWithin(prey->position(), monster.monsData().maxFollow);
  if (isLost) mind.threatPlayerTarget = nullptr;
  if (isLost || prey->isDead()) return StayWith(monster, *prey);  // the monster would otherwise run on the spot
  if (monster.body->animFsms.currentState != MonsterState::Attack) ChaseTarget(monster);
}

void MonsAIGetTargetSystem::ChaseTarget(MonsterEntity& monster) {
  HOOK(&MonsAIGetTargetSystem::ChaseTarget, this, monster);
  if (FightsBack(monster)) monster.body->Chase(Monster::Target::ThreatPlayer);
}

void MonsAITakeFoodSystem::AIUpdate(MonsterEntity& monster) {
  HOOK(&MonsAITakeFoodSystem::AIUpdate, this, monster);
  Monster& body = *monster.body;
  const auto* bait = dynamic_cast<ThingStatePVPSpecial*>(monster.monsState().foodTarget.Get());
  auto* meat = bait ? dynamic_cast<TSPVP_TrapMeat*>(bait->tspvp.get()) : nullptr;
  if (!meat) {
    body.ClearTame();
    monster.monsState().nextState = MonsterAI::Search;
    return;
  }
  const FPVec3 at = bait->quadTrans.position;
  if (!body.IsWithin(at, monster.monsData().interDis)) {
    if (!WalkTo(monster, at)) body.ShowStanding();
    return;
  }
  body.animFsms.ChangeAnimState(MonsterState::Eat);
  body.Face(at);
  if (!RunDown(meat->meatLife)) {
    BattleWorld::Current().goods->RemoveThingState(bait->goods.SID);
  } else if (monster.monsData().canTame) {
    body.UpdateTame();
    if (PlayerEntity* player = body.TrustedPlayer()) body.Follow(*player);
  }
}

void MonsAITameSystem::AIUpdate(MonsterEntity& monster) {
  HOOK(&MonsAITameSystem::AIUpdate, this, monster);
  MonsStateComponent& mind = monster.monsState();
  Monster& body = *monster.body;
  if (mind.enemyPlayer && mind.enemyPlayer->isDead()) mind.enemyPlayer = nullptr;
  if (mind.enemyMonster && mind.enemyMonster->monsState().isDead) mind.enemyMonster = nullptr;
  const bool orphaned = !mind.master || mind.master->isDead();
  const bool atPeace = !mind.enemyPlayer && !mind.enemyMonster;
  if (!orphaned) RunDown(mind.keepTameTime);
  const bool findsNoWay = body.EndOfWay() == WayEnd::NoWay;  // a foe may stay out of reach for ever
  if (orphaned || (mind.keepTameTime <= 0 && (atPeace || findsNoWay))) {
    body.GoFree();
    mind.nextState = MonsterAI::Search;
    return;
  }

  RunDown(monster.monsData().attackCD);
  body.FollowFar();                            // first, because a foe may stand beside the master there
  const bool staysOn = mind.keepTameTime > 0;  // else it only ends its fight
  // Whoever fights its master comes before a rival who only passes.
  if (staysOn && !mind.enemyMonster) mind.enemyMonster = body.ThreatMonster();
  if (mind.enemyMonster && !IsNearMaster(monster, PositionOf(*mind.enemyMonster))) mind.enemyMonster = nullptr;
  if (mind.enemyMonster) return body.Chase(Monster::Target::EnemyMonster);
  if (staysOn && !mind.enemyPlayer) mind.enemyPlayer = body.ThreatPlayer();
  if (mind.enemyPlayer && !IsNearMaster(monster, mind.enemyPlayer->position())) mind.enemyPlayer = nullptr;
  if (mind.enemyPlayer) return body.Chase(Monster::Target::EnemyPlayer);
  const FPVec3 master = mind.master->position();
  body.IsWithin(master, monster.monsData().interDis) ? body.ShowStanding() : body.RunTo(master);
}

}  // namespace game
