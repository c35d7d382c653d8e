// What LNPCGlobalInfo does for the sensor-driven units: it runs their sensors, notices their arrivals, and finds
// enemies and boxes for them.
#include "engine/script/Conversion.h"
#include "game/offline/Offline.h"

namespace game::offline {
namespace {

// Searches that make a unit act on what it finds use kSensorRange with GroundDistance;
// TestSearchEnemyBattle uses kCloseRange with Distance.
constexpr float kSensorRange = 5, kCloseRange = 3;

// Returns the first match in list order, not the nearest one, and null if there is none. Empty
// references are skipped before the test sees them.
template <class T, class Test>
T* FirstOf(const std::vector<Ref<T>>& list, Test test) {
  const auto found = std::find_if(list.begin(), list.end(), [&](const Ref<T>& each) { return each && test(*each); });
  return found == list.end() ? nullptr : found->Get();
}

// Ends a unit's walk and reports it according to the purpose of the walk. The type is an index
// into the table: 1 picks the second row, which sets arrivedTarget and calls
// ArriveCurrTargetPoint. A new row must keep the order of PathfindingTypeEnum. The caller must
// have checked that Walker() is not null.
void Arrive(IPathFinding& unit) {
  struct Arrival {
    const char* line;
    bool IPathFinding::*flag;
    void (IPathFinding::*handler)();
  };
  // By PathfindingTypeEnum.
  constexpr Arrival kArrivals[] = {
      {"停止寻路_巡逻", &IPathFinding::arrivedPatrol, &IPathFinding::ArrivePatrolPoint},
      {"停止寻路_采集", &IPathFinding::arrivedTarget, &IPathFinding::ArriveCurrTargetPoint},
      {"停止寻路_攻击", &IPathFinding::arrivedBattle, &IPathFinding::ArriveBattlePoint}};
  unit.Walker()->StopAgent();
  Log::Info("停止寻路");
  // The cast also turns a negative type into a huge number, so one comparison covers both ends of
  // the table. Such a unit has its agent stopped, but no flag is set and no handler runs.
  if (size_t(unit.pathfindingType) >= std::size(kArrivals)) return;
  const Arrival& arrival = kArrivals[size_t(unit.pathfindingType)];
  Log::Info("{}", arrival.line);
  // Both flags change before the handler runs, so a handler that starts another walk does not have
  // its isPathfinding cleared afterwards.
  unit.Walker()->lifeData.isPathfinding = false;
  unit.*arrival.flag = true;
  (unit.*arrival.handler)();
}

SCRIPTED(ISensor, SensorUpdete, ());
SCRIPTED(INpcNotice, OnNotice, (UnitsBase * target), target);

}  // namespace

// Sensors run before the arrival check, so a walk that a sensor starts or ends is already visible
// to the check in the same frame.
void NpcUpdateGlobalInfo::OnFrame() {
  LNPCGlobalInfo::Manager().TestExecuteSensor();
  LNPCGlobalInfo::Manager().UpateExecute();
}

void LNPCGlobalInfo::OpenSensor(bool open) {
  HOOK(&LNPCGlobalInfo::OpenSensor, this, open);
  sensorIsOpen = open;
}

void LNPCGlobalInfo::TestExecuteSensor() {
  HOOK(&LNPCGlobalInfo::TestExecuteSensor, this);
  // This switch stops the sensors of the whole world but not the arrival checks. A direct call to
  // ExecuteSensor passes it by, and there only each sensor's own startSensor counts.
  if (sensorIsOpen) ExecuteSensor();
}

void LNPCGlobalInfo::ExecuteSensor() {
  HOOK(&LNPCGlobalInfo::ExecuteSensor, this);
  Walk(_ListSensor, [](ISensor& sensor) {
    if (sensor.startSensor) sensor.SensorUpdete();
  });
}

void LNPCGlobalInfo::UpateExecute() {
  HOOK(&LNPCGlobalInfo::UpateExecute, this);
  PathFindingJudge();
}

// Compares the position of each walking unit with its target. Units without an NPC, or whose
// isPathfinding is off, are passed over, so Arrive normally runs once per walk: it clears that
// flag for the types in its table.
void LNPCGlobalInfo::PathFindingJudge() {
  HOOK(&LNPCGlobalInfo::PathFindingJudge, this);
  Walk(_ListPathFinding, [](IPathFinding& unit) {
    const NPCOfflineView* npc = unit.Walker();
    if (!npc || !npc->lifeData.isPathfinding) return;
    const OffLineNpcLifeCycleData& life = npc->lifeData;
    if (LNPCDecisionTools::OverPathJudge(npc->m_Agent.Get(), npc->Position(), life.currTargetPoint, life.endReachedDis))
      Arrive(unit);
  });
}

// One attack hurts every enemy within the sender's distance and angle, not just its battle target.
// The sender itself and the dead are ruled out first, then the camps are compared, and the
// geometry is tested last.
void LNPCGlobalInfo::Attack(IBattleAgent* sender) {
  HOOK(script::overload<void(IBattleAgent*)>(&LNPCGlobalInfo::Attack), this, sender);
  Walk(_ListBattleAgent, [&](IBattleAgent& victim) {
    if (&victim == sender || victim.state() == Behaviour::Die || !AtkCampCheck(sender, &victim)) return;
    if (Reaches(*sender->Pos(), *victim.Pos(), sender->atkDis(), sender->atkAngle()))
      victim.BeHurt(sender, HurtSendType::Hurt);
  });
}

bool LNPCGlobalInfo::AtkCampCheck(IBattleAgent* sender, IBattleAgent* receiver) {
  HOOK(script::overload<bool(IBattleAgent*, IBattleAgent*)>(&LNPCGlobalInfo::AtkCampCheck), this, sender, receiver);
  return NpcCampTools::JudgeWhetherEnemy(sender, receiver);
}

bool LNPCGlobalInfo::AtkCampCheck(IBattleAgent* sender, Camp camp) {
  HOOK(script::overload<bool(IBattleAgent*, Camp)>(&LNPCGlobalInfo::AtkCampCheck), this, sender, camp);
  // This overload reads the sender's own list of enemy camps, so an agent with an empty list has
  // no enemies here. The overload for two agents leaves the decision to NpcCampTools.
  return std::count(sender->enemyCamp.begin(), sender->enemyCamp.end(), camp) > 0;
}

// Returns true only when a new enemy has been found. An agent that already has a target gets false
// without a search, so its target is not replaced. The range is exclusive: an enemy exactly 5 away
// is not noticed.
bool LNPCGlobalInfo::SearchEnemyBattleUnit(IBattleAgent* agent) {
  HOOK(&LNPCGlobalInfo::SearchEnemyBattleUnit, this, agent);
  if (agent->BattleTarget()) return false;
  IBattleAgent* enemy = FirstOf(_ListBattleAgent, [&](IBattleAgent& other) {
    return &other != agent && AtkCampCheck(agent, other.camp) &&
           GroundDistance(agent->Pos()->Position(), other.Pos()->Position()) < kSensorRange;
  });
  if (!enemy) return false;
  // The enemy is recorded first so that the callback can already use it.
  agent->SetRecordBT(enemy);
  agent->OnSearchBattleUnit();
  return true;
}

bool LNPCGlobalInfo::TestSearchEnemyBattle(IBattleAgent* agent, Ref<IBattleAgent>& target) {
  HOOK(&LNPCGlobalInfo::TestSearchEnemyBattle, this, agent, target);
  // The target is overwritten on every call and becomes null when nobody is close enough. Unlike
  // SearchEnemyBattleUnit, this neither looks at the agent's present target nor calls it back.
  target = FirstOf(_ListBattleAgent, [&](IBattleAgent& other) {
    return AtkCampCheck(agent, other.camp) && Distance(agent->Pos()->Position(), other.Pos()->Position()) < kCloseRange;
  });
  return bool(target);
}

// Works like the enemy search, but for boxes that still hold something. A searcher that has a
// searchTargetUnit is left alone; a find is stored in searchedUnit before the callback runs.
bool LNPCGlobalInfo::SearchCollection(ISearchCollection* searcher) {
  HOOK(&LNPCGlobalInfo::SearchCollection, this, searcher);
  if (searcher->searchTargetUnit) return false;
  ICollectableUnit* found = FirstOf(_ListCollectableUnit, [&](ICollectableUnit& box) {
    return !box.isEmpty && GroundDistance(searcher->Pos()->Position(), box.Pos()->Position()) < kSensorRange;
  });
  if (!found) return false;
  searcher->searchedUnit = found;
  searcher->OnSearchCollectUnit();
  return true;
}

void LNPCGlobalInfo::TestExecuteNotice(UnitsBase* target) {
  HOOK(&LNPCGlobalInfo::TestExecuteNotice, this, target);
  Log::Info("INotice长度 {}", _ListNotice.size());
  Walk(_ListNotice, [target](INpcNotice& listener) { listener.OnNotice(target); });
}

void LNPCGlobalInfo::TestAddNotice(INpcNotice* unit) {
  HOOK(&LNPCGlobalInfo::TestAddNotice, this, unit);
  // Nothing checks for duplicates here or in the next two methods. A listener added twice is
  // notified twice, so callers should add a unit once.
  _ListNotice.push_back(unit);
}

void LNPCGlobalInfo::TestAddBattleUnit(IBattleAgent* unit) {
  HOOK(&LNPCGlobalInfo::TestAddBattleUnit, this, unit);
  _ListBattleAgent.push_back(unit);
}

void LNPCGlobalInfo::TestAddSensor(ISensor* unit) {
  HOOK(&LNPCGlobalInfo::TestAddSensor, this, unit);
  _ListSensor.push_back(unit);
}

void LNPCGlobalInfo::TestRemoveBattleUnit(IBattleAgent* unit) {
  HOOK(&LNPCGlobalInfo::TestRemoveBattleUnit, this, unit);
  // Removes every entry of the unit, and logs once however many there were.
  if (std::erase(_ListBattleAgent, unit) > 0) Log::Info("a battle agent has been removed");
}

void LNPCGlobalInfo::DestroyUnit(IUnitBehavior* unit) {
  HOOK(&LNPCGlobalInfo::DestroyUnit, this, unit);
  // The unit is looked up by address before it is used, so OnDestroy is called only on a unit that
  // is still listed.
  if (unit && Contains(_ListBaseBehav, unit)) unit->OnDestroy();
}

void LNPCGlobalInfo::LoadUnit(const std::string& kind, Object* object) {
  HOOK(script::overload<void(const std::string&, Object*)>(&LNPCGlobalInfo::LoadUnit), this, kind, object);
  auto* unit = dynamic_cast<UnitsBase*>(object->Add(kind));
  AddOnce(_ListUnit, unit);
  // The cast asks the component's real type, so one component can be entered both as a unit and as
  // a fighter. A unit that cannot fight gives null.
  auto* fighter = dynamic_cast<IBattleAgent*>(unit);
  if (fighter) Log::Info("包含IBattleAgent接口_2");
  AddOnce(_ListBattleAgent, fighter);
}

void LNPCGlobalInfo::UnloadUnit(const std::string& kind, Object* object) {
  HOOK(&LNPCGlobalInfo::UnloadUnit, this, kind, object);
  Component* unit = object->Get(kind);
  // Each list holds a different base type, hence a cast for each. Only the lists forget the unit;
  // the component stays on its object.
  std::erase(_ListUnit, dynamic_cast<UnitsBase*>(unit));
  std::erase(_ListBattleAgent, dynamic_cast<IBattleAgent*>(unit));
}

void LNPCGlobalInfo::LoadUnit() {
  HOOK(script::overload<void()>(&LNPCGlobalInfo::LoadUnit), this);
}

void LNPCGlobalInfo::Attack(UnitsBase* target, UnitsBase* unit) {
  HOOK(script::overload<void(UnitsBase*, UnitsBase*)>(&LNPCGlobalInfo::Attack), this, target, unit);
}

TYPES(NpcUpdateGlobalInfo, TestUpdateGlobalInfo);

}  // namespace game::offline
