// These tasks are about what a robot takes, carries, uses and throws away. The battle's rules check each use as they
// check a human's.
#pragma once

#include "game/battle/robots/Targets.h"
#include "game/battle/rules/ItemService.h"

namespace game {

// SearchThing finds something worth taking, which is not always the nearest thing.
class SearchThing : public CellSearch {
 public:
  TaskStatus OnUpdate() override;
  bool CollectCheck(ThingStatePVP& thing) const;

  Var<SharedFloat> sarRate{0.8f};  // a robot with this share of its load opens no more containers
  FIELDS(SearchThing, sarRate)

 private:
  bool LookInto(GridNodePVP& cell);

  std::vector<ThingStatePVP*> searchThing, exceptThing;
};

// CollectThing waits for the search that ApproachThing has begun, and empties a container. It must start one tick after
// ApproachThing.
class CollectThing : public RobotAction {
 public:
  void OnStart() override;
  TaskStatus OnUpdate() override;
  void OnEnd() override;

  static FP GetSearchTime(PlayerEntity& searcher, ThingStatePVP& thing);
  FIELDS(CollectThing)

 private:
  bool IsAtAList() const;

  FP startTime, waitDuration;
  bool abort = false;  // true until the search is complete: a task that ends before was cut off
};

// DiscardThing drops one whole stack of the first of `itemTypes` that the robot has.
struct DiscardThing : RobotAction {
  TaskStatus OnUpdate() override;
  ItemDeserializationData GetOneThing() const;

  std::vector<ItemType> itemTypes{ItemType::Material_Rubbish, ItemType::Material_Chip, ItemType::OriginalMatOfFood};
  FIELDS(DiscardThing, itemTypes)
};

struct WeightOver : RobotCondition {
  TaskStatus OnUpdate() override;

  Var<SharedFloat> sarRate{0.6f};
  FIELDS(WeightOver, sarRate)
};

enum class MaterialOptions { MakeOrUpgradeWeapon, RepairWeapon };
ENUM(MaterialOptions, MakeOrUpgradeWeapon, RepairWeapon)

struct HasMaterial : RobotCondition {
  TaskStatus OnUpdate() override;

  MaterialOptions option{};
  FIELDS(HasMaterial, option)
};

struct UseMaterial : RobotAction {
  TaskStatus OnUpdate() override;
  int ComposeID() const;
  int RepairID() const;

  MaterialOptions option{};
  FIELDS(UseMaterial, option)
};

enum class ConsumableOptions { Pill_HP, Pill_AP };
ENUM(ConsumableOptions, Pill_HP, Pill_AP)

// HasConsumable chooses the first pill of its list that the robot has, for UseConsumable.
struct HasConsumable : RobotCondition {
  TaskStatus OnUpdate() override;

  ConsumableOptions option{};
  std::vector<int> hps{1001, 1002, 1003}, aps{2001, 2002, 2003};
  FIELDS(HasConsumable, option, hps, aps)
};

struct UseConsumable : RobotAction {
  TaskStatus OnUpdate() override;
  FIELDS(UseConsumable)
};

}  // namespace game
