// MonsterEntity is one monster of a battle. Replacing its FrameNumberComponent, once a frame, wakes its mind.
#pragma once

#include "engine/fixed/FPVector.h"
#include "game/battle/entities/SharedComponents.h"
#include "game/battle/geometry/ToolsUtil.h"
#include "game/battle/monsters/MonsterType.h"
#include "game/data/tables/rows/Battle.h"

namespace game {

class Monster;
class PlayerEntity;
class MonsterEntity;

enum class MonsterAI { Empty, Search, GetTarget, TakeFood, Tame };
ENUM(MonsterAI, Empty, Search, GetTarget, TakeFood, Tame)

struct FrameNumberComponent {
  int number = 0;
  FIELDS(FrameNumberComponent, number)
};

// The spawn group that the monster came from.
struct KindComponent {
  int value = 0;
  FIELDS(KindComponent, value)
};

// The monster's row of its table at the match's level, in metres and seconds. Only `HP`, `attack`, `attackCD` and
// `lifeTime` change.
struct MonsDataComponent {
  std::shared_ptr<MonsterFix> fix{};
  int monsterId = 0;
  MonsterType monsterType{};
  int dropDeadAID = 0;
  FP runSpeed{};
  int HP = 0, listenRange = 0;
  FP walkSpeed{};
  bool canTame = false;
  int patrolRadius = 0;
  FP attackCD{};
  int attack = 0;
  FP attackSpeed{};
  int viewRange = 0;
  FP lifeTime{};
  int curious = 0, defence = 0;
  std::string monsterName{};
  FP atkDis{};
  int atkAngle = 0, tameSpeed = 0, tameTime = 0;
  FP interDis{};
  int maxFollow = 0, searchTimeMin = 0, searchTimeMax = 0;
  PatrolType patrolType{};
  std::vector<FPVec3> patrolPoints{};
  FIELDS(MonsDataComponent, fix, monsterId, monsterType, dropDeadAID, runSpeed, HP, listenRange, walkSpeed, canTame,
         patrolRadius, attackCD, attack, attackSpeed, viewRange, lifeTime, curious, defence, monsterName, atkDis,
         atkAngle, tameSpeed, tameTime, interDis, maxFollow, searchTimeMin, searchTimeMax, patrolType, patrolPoints)
};

struct MonsStateComponent {
  MonsterAI nowState = MonsterAI::Empty, nextState = MonsterAI::Search;
  bool isDead = false, hateLight = false, canBeAttack = true;
  Ref<PlayerEntity> threatPlayerTarget{};
  Ref<MonsterEntity> threatMonsterTarget{};
  Ref<Entry> foodTarget{};  // a bait among the things
  FPVec3 born_Pos{}, move_Pos{};
  PatrolType patrolType{};
  int nowPatrolPoint = 0;
  std::vector<FPVec3> patrolPointList{};
  FP idelTime{}, searchTime{};
  Ref<PlayerEntity> attakerPlayer{};
  Ref<MonsterEntity> attakerMonster{};
  Ref<PlayerEntity> master{};  // the player who tamed the monster
  Ref<PlayerEntity> enemyPlayer{};
  Ref<MonsterEntity> enemyMonster{};
  FP keepTameTime{};
  FIELDS(MonsStateComponent, nowState, nextState, isDead, hateLight, canBeAttack, threatPlayerTarget,
         threatMonsterTarget, foodTarget, born_Pos, move_Pos, patrolType, nowPatrolPoint, patrolPointList, idelTime,
         searchTime, attakerPlayer, attakerMonster, master, enemyPlayer, enemyMonster, keepTameTime)
};

class MonsterEntity : public EntityOf<DestroyComponent, FrameNumberComponent, KindComponent, MonsDataComponent,
                                      MonsStateComponent, NumberComponent, ViewComponent> {
 public:
  // `body` knows where the monster stands, and how it walks and strikes.
  std::shared_ptr<Monster> body;
  FIELDS(MonsterEntity)

  int number() const { return Get<NumberComponent>().value; }
  MonsDataComponent& monsData() { return Get<MonsDataComponent>(); }
  MonsStateComponent& monsState() { return Get<MonsStateComponent>(); }

  // view() is null for a monster without a figure.
  IView* view() { return Has<ViewComponent>() ? Get<ViewComponent>().value.Get() : nullptr; }
};

}  // namespace game
