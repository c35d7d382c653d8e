#include "game/battle/rules/MonsterService.h"

#include "game/battle/goods/SceneGoods.h"
#include "game/battle/lockstep/Edges.h"
#include "game/battle/map/PVPSceneMap.h"
#include "game/battle/monsters/Monster.h"
#include "game/battle/world/BattleWorld.h"
#include "game/data/tables/StaticData.h"

namespace game {
namespace {

// Each constant is the first of two rows that scale a figure: the factor, and then what each level adds to the factor.
constexpr int kHealthScale = 1001, kAttackScale = 1003, kAttackSpeedScale = 1005, kSpeedScale = 1007;

int MonsterParameter(int id) {
  const MonsterParmFix* row = StaticData::Current().StaticFix<MonsterParmFix>(id);
  return row ? row->parmCount : 0;
}

struct MonsterOrder {
  MonsterType type{};
  std::string assetName{};
  FPVec3 position{}, forward{};
  int model = 0, precision = GoodsWrapper::kUsualPrecision;
  int group = 0, searchTimeMin = 0, searchTimeMax = 0;
  PatrolType patrolType{};
  std::vector<FPVec3> patrolPoints{};
};

MonsDataComponent FiguresOf(const std::shared_ptr<MonsterFix>& row, const MonsterOrder& order) {
  return {.fix = row,
          .monsterId = row->MonsterId,
          .monsterType = order.type,
          .dropDeadAID = row->ThingAID,
          .runSpeed = FP(row->RunSpeed) / 100,
          .HP = row->HP,
          .listenRange = row->ListenRange,
          .walkSpeed = FP(row->WalkSpeed) / 100,
          .canTame = row->CanTame == 1,
          .patrolRadius = row->PatrolRadius,
          .attackCD = FP(row->AttackCD) / 100,
          .attack = row->Attack,
          .attackSpeed = FP(row->AttackSpeed) / 100,
          .viewRange = row->ViewRange,
          .lifeTime = row->LifeTime,
          .curious = row->Curious,
          .defence = row->Defence,
          .monsterName = row->MonsterName,
          .atkDis = FP(row->AtkDis) / 100,
          .atkAngle = row->AtkAngle,
          .tameSpeed = row->TameSpeed,
          .tameTime = row->TameTime,
          .interDis = FP(row->InterDis) / 100,
          .maxFollow = row->MaxFollow,
          .searchTimeMin = order.searchTimeMin,
          .searchTimeMax = order.searchTimeMax,
          .patrolType = order.patrolType,
          .patrolPoints = order.patrolPoints};
}

void ShowMonster(MonsterEntity& monster, const MonsterOrder& order) {
  const std::string asset =
      order.assetName.empty() ? fmt::format("Monster_{}_", monster.monsData().monsterId) : order.assetName;
  IView* view = Service<IViewService>().MakeMonsterView(monster, asset);
  if (!view) return;
  monster.Add(ViewComponent{view});
  view->set_position(order.position.ToFloat());
  view->set_rotation(order.forward.ToFloat());
  view->Link(monster);
}

MonsterEntity* MakeMonster(const std::shared_ptr<MonsterFix>& row, const MonsterOrder& order, int& nextNumber) {
  BattleWorld& world = BattleWorld::Current();
  if (!row || !world.map->IsOnMap(order.position)) return nullptr;
  MonsterEntity& monster = world.contexts.monster.CreateEntity();
  monster.Add(NumberComponent{nextNumber++});
  if (order.group > 0) monster.Add(KindComponent{order.group});
  monster.Add(FiguresOf(row, order));
  monster.Add(MonsStateComponent{.hateLight = order.type == MonsterType::HateLight,
                                 .canBeAttack = order.type != MonsterType::Mother,
                                 .born_Pos = order.position,
                                 .move_Pos = order.position,
                                 .patrolType = order.patrolType,
                                 .patrolPointList = ToolsUtil::SortPatrol(order.patrolPoints, order.patrolType)});
  monster.body =
      std::make_shared<Monster>(monster, row->MonsterId, order.position, order.forward, order.model, order.precision);
  ShowMonster(monster, order);
  return &monster;
}

void MarkDead(MonsterEntity& monster) {
  monster.monsState().isDead = true;
  monster.body->animFsms.ChangeAnimState(MonsterState::Dead, 1, true);
}

template <class E>
int NumberOrNone(const Ref<E>& entity) {
  return entity ? entity->number() : -1;
}

}  // namespace

FPVec3 PositionOf(const MonsterEntity& monster) {
  return monster.body->quadTrans.position;
}

void MonsterService::Hash(StateHash& hash) const {
  hash.Section("monsters");
  hash.Add(monsterIndex);
  for (MonsterEntity* monster : Contexts::sharedInstance().monster.GetEntities()) {
    const MonsDataComponent& figures = monster->monsData();
    const MonsStateComponent& mind = monster->monsState();
    hash.Add(monster->number(), figures.HP, figures.attackCD, figures.lifeTime, mind.nowState, mind.nextState,
             mind.isDead, mind.move_Pos, mind.nowPatrolPoint, mind.idelTime, mind.searchTime,
             NumberOrNone(mind.threatPlayerTarget), NumberOrNone(mind.threatMonsterTarget), NumberOrNone(mind.master),
             NumberOrNone(mind.enemyPlayer), NumberOrNone(mind.enemyMonster), mind.keepTameTime);
    monster->body->Hash(hash);
  }
}

std::shared_ptr<MonsterFix> MonsterService::GetLevelFix(int id, int atLevel) {
  HOOK(&MonsterService::GetLevelFix, this, id, atLevel);
  const MonsterFix* row = StaticData::Current().StaticFix<MonsterFix>(id);
  if (!row || atLevel < 1 || atLevel > kLevels) return nullptr;
  std::shared_ptr<MonsterFix>& scaled = monsterLevelFixs[atLevel - 1][id];
  if (!scaled) scaled = CloneFix(*row, atLevel);
  return scaled;
}

std::shared_ptr<MonsterFix> MonsterService::CloneFix(const MonsterFix& row, int atLevel) const {
  HOOK(&MonsterService::CloneFix, this, row, atLevel);
  const auto factor = [&](int scale) { return MonsterParameter(scale) + atLevel * MonsterParameter(scale + 1); };
  auto scaled = std::make_shared<MonsterFix>(row);
  scaled->HP *= factor(kHealthScale);
  scaled->Attack *= factor(kAttackScale);
  scaled->AttackSpeed *= factor(kAttackSpeedScale);
  scaled->RunSpeed *= factor(kSpeedScale);
  scaled->WalkSpeed *= factor(kSpeedScale);
  return scaled;
}

MonsterEntity* MonsterService::CreateMonster(const CharacterWrapper& entry) {
  HOOK(script::overload<MonsterEntity*(const CharacterWrapper&)>(&MonsterService::CreateMonster), this, entry);
  MonsterOrder order{MonsterType(entry.type), entry.modelRoot + entry.modelName,
                     entry.Position(),        entry.Forward(),
                     entry.modelFixCollider,  entry.precision,
                     entry.extraId,           entry.searchTimeMin,
                     entry.searchTimeMax,     entry.patrolType};
  for (Int3 point : entry.GetPatrolPoints()) order.patrolPoints.push_back(entry.InMetres(point));
  return MakeMonster(GetLevelFix(entry.id, level), order, monsterIndex);
}

MonsterEntity* MonsterService::CreateMonster(int id, MonsterType type, FPVec3 position, FPVec3 forward,
                                             int searchTimeMin, int searchTimeMax, PatrolType patrolType,
                                             const std::vector<FPVec3>& patrolPoints) {
  using Signature = MonsterEntity*(int, MonsterType, FPVec3, FPVec3, int, int, PatrolType, const std::vector<FPVec3>&);
  HOOK(script::overload<Signature>(&MonsterService::CreateMonster), this, id, type, position, forward, searchTimeMin,
       searchTimeMax, patrolType, patrolPoints);
  const std::shared_ptr<MonsterFix> row = GetLevelFix(id, level);
  return MakeMonster(row,
                     {.type = type,
                      .position = position,
                      .forward = forward,
                      .model = row ? row->modelFixPVP : 0,
                      .searchTimeMin = searchTimeMin,
                      .searchTimeMax = searchTimeMax,
                      .patrolType = patrolType,
                      .patrolPoints = patrolPoints},
                     monsterIndex);
}

void MonsterService::AfterHit(MonsterEntity& monster) {
  HOOK(&MonsterService::AfterHit, this, monster);
  const MonsDataComponent& figures = monster.monsData();
  Monster& body = *monster.body;
  if (figures.HP > 0) {
    body.Hurt();
  } else if (!monster.monsState().isDead) {
    MarkDead(monster);
    BattleWorld::Current().goods->AddThingStatePVP(figures.dropDeadAID, body.quadTrans.position,
                                                   body.quadTrans.forward());
  }
  body.View().SetHpRate(float(figures.HP) / float(body.FullHp()));
  body.View().PlayEffect_Hurt();
}

void MonsterService::DestroyMonster(int number) {
  HOOK(&MonsterService::DestroyMonster, this, number);
  if (MonsterEntity* monster = Contexts::sharedInstance().monster.GetEntityWithNumber(number)) MarkDead(*monster);
}

bool MonsterService::MonsterDeadOrNull(int number) const {
  HOOK(&MonsterService::MonsterDeadOrNull, this, number);
  MonsterEntity* monster = Contexts::sharedInstance().monster.GetEntityWithNumber(number);
  return !monster || monster->monsState().isDead;
}

void MonsterService::AddSpawnMonster(const CharacterWrapper& entry) {
  HOOK(&MonsterService::AddSpawnMonster, this, entry);
  spawnWrappers[entry.extraId].push_back(entry);
}

void MonsterService::CreateSpawnMonster(int group) {
  HOOK(&MonsterService::CreateSpawnMonster, this, group);
  if (!spawnWrappers.Contains(group) || !spawnNumbers.Add(group, {})) return;
  for (const CharacterWrapper& entry : spawnWrappers[group])
    if (const MonsterEntity* monster = CreateMonster(entry)) spawnNumbers[group].push_back(monster->number());
}

void MonsterService::DestroySpawnMonster(int group) {
  HOOK(&MonsterService::DestroySpawnMonster, this, group);
  for (int number : spawnNumbers.Get(group)) {
    MonsterEntity* monster = Contexts::sharedInstance().monster.GetEntityWithNumber(number);
    if (monster && !monster->monsState().master) DestroyMonster(number);
  }
  spawnNumbers.Remove(group);
}

bool MonsterService::SpawnMonsterAllDead(int group) {
  HOOK(&MonsterService::SpawnMonsterAllDead, this, group);
  for (std::vector<int>* wave = spawnNumbers.Find(group); wave && !wave->empty(); wave->pop_back())
    if (!MonsterDeadOrNull(wave->back())) return false;
  spawnNumbers.Remove(group);
  return true;
}

LIVE_FIELDS(MonsterService, monsterLevelFixs);

}  // namespace game
