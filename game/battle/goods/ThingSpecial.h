// Special things are those whose row chooses a behaviour: plain triggers, bait, lairs that wake, exits, and the borders
// of robots' levels.
#pragma once

#include "game/battle/goods/ThingState.h"

namespace game {

class PlayerEntity;
class ThingStatePVPSpecial;
struct Thing_80SpFix;

class ThingSpecial : public Entry {
 public:
  GTSpecialID type{};
  std::string extraId;  // the `extraId` of the thing's record
  FIELDS(ThingSpecial, type, extraId)
};

class ThingSpecialPVP : public ThingSpecial {
 public:
  Ref<ThingStatePVPSpecial> state;
  std::vector<GridNodePVP*> Nodes;  // the cells under the thing's trigger
  FIELDS(ThingSpecialPVP, state, Nodes)

  virtual void InitState(ThingStatePVPSpecial& thing, GTSpecialID kind, const std::string& extra);
  virtual void StateTriggerEnter(TSColliderQuad& other);
  virtual void StateTriggerExit(TSColliderQuad& other);
  virtual void StateAssociateNode(GridNodePVP& node);
  virtual void StateDisassociateNode(GridNodePVP& node);
  virtual void Hash(StateHash&) const {}
};

class ThingStatePVPSpecial : public ThingStatePVP {
 public:
  std::shared_ptr<ThingSpecialPVP> tspvp;  // null for a row without a behaviour
  FIELDS(ThingStatePVPSpecial, tspvp)

  void InitSpecial(const Thing_80SpFix& row, const std::string& extraId);
  void OnQuadTriggerEnter(TSColliderQuad& other) override;
  void OnQuadTriggerExit(TSColliderQuad& other) override;
  void AssociateNode(GridNodePVP& node) override;
  void DisassociateNode(GridNodePVP& node) override;
  void Hash(StateHash& hash) const override;
};

class TSPVP_Trigger : public ThingSpecialPVP {
 public:
  Signal<TSColliderQuad&, TSPVP_Trigger&> TriggerEnter, TriggerExit;
  FIELDS(TSPVP_Trigger)

  void StateTriggerEnter(TSColliderQuad& other) override;
  void StateTriggerExit(TSColliderQuad& other) override;
};

// TSPVP_TrapMeat is a bait.
class TSPVP_TrapMeat : public ThingSpecialPVP {
 public:
  FP meatLife;  // how many seconds one monster takes to eat the bait; `extraId` may set it
  Ref<PlayerEntity> creator;
  // The arc in which the bait's figure is thrown.
  FPVec3 pointStart, pointEnd;
  float time = 1, g = -1;
  FIELDS(TSPVP_TrapMeat, meatLife, creator, pointStart, pointEnd, time, g)

  void InitState(ThingStatePVPSpecial& thing, GTSpecialID kind, const std::string& extra) override;
  void Hash(StateHash& hash) const override;
};

// TSPVP_SpawnMonster wakes the spawn group that its `extraId` names when the first human comes near.
class TSPVP_SpawnMonster : public ThingSpecialPVP {
 public:
  int spawnId = 0;
  FIELDS(TSPVP_SpawnMonster, spawnId)

  void InitState(ThingStatePVPSpecial& thing, GTSpecialID kind, const std::string& extra) override;
  void StateTriggerEnter(TSColliderQuad& other) override;
};

// TSPVP_TransmitExit is an exit. It lets out humans only.
class TSPVP_TransmitExit : public ThingSpecialPVP {
 public:
  FIELDS(TSPVP_TransmitExit)

  void StateTriggerEnter(TSColliderQuad& other) override;
};

// ILevelExplorer is what a robot's tree must implement to heed level boundaries.
class ILevelExplorer {
 public:
  virtual ~ILevelExplorer() = default;
  virtual int* ExploreLevel() = 0;  // null if the tree does not explore
  virtual void SendLevelEvent(const std::string& name) = 0;
};

class TSPVP_LevelBoundary : public ThingSpecialPVP {
 public:
  FIELDS(TSPVP_LevelBoundary)

  void StateTriggerEnter(TSColliderQuad& other) override;
  void StateTriggerExit(TSColliderQuad& other) override;
  void LevelChanged(ILevelExplorer& tree);
};

}  // namespace game
