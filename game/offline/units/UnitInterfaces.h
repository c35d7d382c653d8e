// A unit is a component that registers itself with LNPCGlobalInfo. These interfaces tell the registry what the unit can
// do. An interface has fields for what every implementation would store in the same way.
#pragma once

#include "game/offline/characters/CharactorEnums.h"
#include "game/offline/houses/LootHolder.h"
#include "game/offline/units/PatrolRoute.h"

namespace game::offline {

enum class Camp { Green = 1, Yellow = 2, Red = 4 };
ENUM(Camp, Green, Yellow, Red)

enum class PathfindingTypeEnum { Patrol, Collect, Pursuit };
ENUM(PathfindingTypeEnum, Patrol, Collect, Pursuit)

class UnitsBase : public Component {
 public:
  FIELDS(UnitsBase)
  void OnCreated() override;
};

// The low four bits of selfCamp and campInfo are camps. The high four mark enmity for the time being.
class INpcCamp {
 public:
  virtual ~INpcCamp() = default;

  Camp camp = Camp::Green;
  std::vector<Camp> enemyCamp, friendCamp;
  uint8_t selfCamp = 0, campInfo = 0;  // the unit's own camp, and its enemies'

  void InitialByteCamp();
};

class IBattleAgent : public INpcCamp {
 public:
  virtual Object* Pos() const = 0;
  virtual OffLineCharactorView* view() const = 0;
  virtual float atkDis() const;  // these three come from the view, unless overridden
  virtual float atkAngle() const;
  virtual float senderDmg() const;
  virtual void BeHurt(IBattleAgent* sender, HurtSendType hurtType) = 0;

  // For units that look for enemies themselves.
  virtual IBattleAgent* BattleTarget() const { return nullptr; }
  virtual void SetRecordBT(IBattleAgent* /*found*/) {}
  virtual void OnSearchBattleUnit() {}

  float HP() const;
  void SetHP(float value);
  Behaviour state() const;
};

// IPathFinding is a unit that walks with an agent. The registry tells it when it has arrived.
class IPathFinding {
 public:
  virtual ~IPathFinding() = default;

  NpcPatrolType patrolType{};
  PathfindingTypeEnum pathfindingType{};  // of the walk under way
  std::vector<Ref<Object>> patrolPoints;
  bool isPatrol = false, arrivedTarget = false, arrivedPatrol = false, arrivedBattle = false;

  virtual NPCOfflineView* Walker() const = 0;  // the view whose life data hold the target
  virtual void RePath() {}
  virtual void ArriveCurrTargetPoint() {}
  virtual void ArrivePatrolPoint() {}
  virtual void ArriveBattlePoint() {}
};

class INpcContent : public IContentBase {
 public:
  bool isUnfixedContent = false;
  int fixedContentID = 0;

  const std::shared_ptr<LootList>& Content();  // empty until something is added
};

class ICollectableUnit : public LootHolder {
 public:
  bool isSpecial = false;                         // looting NPCs take it though it is not on their list
  std::vector<Ref<ISearchCollection>> focusList;  // NPCs that have it in sight

  virtual Object* Pos() const = 0;
  virtual void OpenLid() {}
  void AddToFocusList(ISearchCollection* unit);
  void RemoveFocusList(ISearchCollection* unit);
};

class ISearchCollection {
 public:
  virtual ~ISearchCollection() = default;

  Ref<ICollectableUnit> searchedUnit, searchTargetUnit;  // the unit found last, and the one being searched

  virtual Object* Pos() const = 0;
  virtual void SearchOfCollect() {}
  virtual void OnSearchCollectUnit() {}
  virtual void OnTargetCollectUnitDestroy(ICollectableUnit* /*unit*/) {}
};

class ISensor {
 public:
  virtual ~ISensor() = default;

  bool startSensor = true;
  virtual void SensorUpdete() = 0;  // every frame
};

class IUnitBehavior {
 public:
  virtual ~IUnitBehavior() = default;
  virtual void OnCreate() = 0;
  virtual void OnDestroy() = 0;
};

class INpcNotice {
 public:
  virtual ~INpcNotice() = default;
  virtual void OnNotice(UnitsBase* target) = 0;
};

class SensorUnit : public UnitsBase, public IUnitBehavior, public ISensor {
 public:
  FIELDS(SensorUnit, startSensor)
  void OnCreate() override;
  void OnDestroy() override;
  void SensorUpdete() override;
};

// For lists of Refs.

template <class T>
bool Contains(const std::vector<Ref<T>>& list, const std::type_identity_t<T>* member) {
  return std::find(list.begin(), list.end(), member) != list.end();
}

template <class T>
bool AddOnce(std::vector<Ref<T>>& list, std::type_identity_t<T>* member) {
  if (!member || Contains(list, member)) return false;
  list.push_back(member);
  return true;
}

// Nearest returns the first of several that are equally near.
template <class T, class Measure>
Ref<T> Nearest(const std::vector<Ref<T>>& list, Measure distanceOf) {
  Ref<T> nearest;
  for (const Ref<T>& each : list)
    if (each && (!nearest || distanceOf(*each) < distanceOf(*nearest))) nearest = each;
  return nearest;
}

}  // namespace game::offline
