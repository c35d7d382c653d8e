// LNPCGlobalInfo is the registry of the characters and units of the running scene. It also finds the victims of each
// blow. Walk visits them in the order of registration, and a search returns the first that qualifies, not the nearest.
#pragma once

#include "game/data/tables/rows/ArmTypes.h"
#include "game/offline/units/UnitInterfaces.h"

namespace game::offline {

class LNPCGlobalInfo : public Hookable {
 public:
  std::vector<Ref<OffLineCharactorView>> _ListView;
  std::vector<Ref<UnitsBase>> _ListUnit;
  std::vector<Ref<IBattleAgent>> _ListBattleAgent;
  std::vector<Ref<ISensor>> _ListSensor;
  std::vector<Ref<INpcNotice>> _ListNotice;
  std::vector<Ref<IUnitBehavior>> _ListBaseBehav;
  std::vector<Ref<IPathFinding>> _ListPathFinding;
  std::vector<Ref<ICollectableUnit>> _ListCollectableUnit;
  bool sensorIsOpen = true;
  Ref<PlayerOffLineView> playerView;
  FIELDS(LNPCGlobalInfo, _ListView, _ListUnit, _ListBattleAgent, _ListSensor, _ListNotice, _ListBaseBehav,
         _ListPathFinding, _ListCollectableUnit, sensorIsOpen, playerView)

  static LNPCGlobalInfo& Manager();
  PlayerOffLineView* _PlayerView() const;

  // The hero's view and the hero's unit each send OffLineSceneCheck::InfoReady to the scene when they register.
  void RegisterView(OffLineCharactorView* view);
  void RegisterUnit(UnitsBase* unit);
  void UnRegisterUnit(UnitsBase* unit);

  // A character's blow hits every enemy within the character's reach and angle. Attack and SkillAttack return true if
  // there was one.
  bool Attack(OffLineCharactorView* sender);
  bool SkillAttack(OffLineCharactorView* sender, WeaponSkillType skill);
  Object* Target(OffLineCharactorView* sender);  // the nearest living character of any camp
  bool CampValueCheck(const OffLineCharactorView* sender, const OffLineCharactorView* receiver);

  // For the sensor-driven units: LNPCGlobalInfoUnits.cpp.
  void OpenSensor(bool open);
  void TestExecuteSensor();
  void ExecuteSensor();
  void UpateExecute();
  void PathFindingJudge();
  void Attack(IBattleAgent* sender);
  bool AtkCampCheck(IBattleAgent* sender, IBattleAgent* receiver);
  bool AtkCampCheck(IBattleAgent* sender, Camp camp);
  bool SearchEnemyBattleUnit(IBattleAgent* agent);
  bool TestSearchEnemyBattle(IBattleAgent* agent, Ref<IBattleAgent>& target);
  bool SearchCollection(ISearchCollection* searcher);
  void TestExecuteNotice(UnitsBase* target);
  void TestAddNotice(INpcNotice* unit);
  void TestAddBattleUnit(IBattleAgent* unit);
  void TestAddSensor(ISensor* unit);
  void TestRemoveBattleUnit(IBattleAgent* unit);
  void DestroyUnit(IUnitBehavior* unit);
  void LoadUnit(const std::string& kind, Object* object);  // adds a component by the name of its class
  void UnloadUnit(const std::string& kind, Object* object);
  void LoadUnit();
  void Attack(UnitsBase* target, UnitsBase* unit);

 private:
  // Walk skips what is removed meanwhile, and does not visit what is added meanwhile.
  template <class T, class Visit>
  static void Walk(std::vector<Ref<T>>& list, Visit visit) {
    std::erase(list, nullptr);
    for (const Ref<T>& each : std::vector(list))
      if (each && Contains(list, each.Get())) visit(*each);
  }

  static bool Reaches(const Object& from, const Object& to, float distance, float angle);
  bool HitAll(OffLineCharactorView& sender, FunctionRef<void(OffLineCharactorView&)> hit);
};

// A scene with sensor-driven units holds an NpcUpdateGlobalInfo or a TestUpdateGlobalInfo.
struct NpcUpdateGlobalInfo : Component {
  static constexpr int kOrder = -10;
  FIELDS(NpcUpdateGlobalInfo)
  void OnFrame() override;
};

struct TestUpdateGlobalInfo : NpcUpdateGlobalInfo {
  FIELDS(TestUpdateGlobalInfo)
};

}  // namespace game::offline
