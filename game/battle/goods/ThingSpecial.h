// Things whose row chooses a behaviour: plain triggers, bait, lairs that wake, exits, and the borders of robots'
// levels.
#pragma once

#include "game/battle/goods/ThingState.h"

namespace game {

class PlayerEntity;
class ThingStatePVPSpecial;
struct Thing_80SpFix;

class ThingSpecial : public Entry {
 public:
  GTSpecialID type{};
  std::string extraId;  // from the thing's record
  FIELDS(ThingSpecial, type, extraId)
};

class ThingSpecialPVP : public ThingSpecial {
 public:
  Ref<ThingStatePVPSpecial> state;
  std::vector<GridNodePVP*> Nodes;  // the cells under its trigger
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
  std::shared_ptr<ThingSpecialPVP> tspvp;  // none for a row without a behaviour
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

// Its `extraId`, if it has one, is its life.
class TSPVP_TrapMeat : public ThingSpecialPVP {
 public:
  FP meatLife;  // the seconds that one monster takes to eat it
  Ref<PlayerEntity> creator;
  // The arc in which its figure is thrown.
  FPVec3 pointStart, pointEnd;
  float time = 1, g = -1;
  FIELDS(TSPVP_TrapMeat, meatLife, creator, pointStart, pointEnd, time, g)

  void InitState(ThingStatePVPSpecial& thing, GTSpecialID kind, const std::string& extra) override;
  void Hash(StateHash& hash) const override;
};

// The first human to come near wakes the spawn group that its `extraId` names.
class TSPVP_SpawnMonster : public ThingSpecialPVP {
 public:
  int spawnId = 0;
  FIELDS(TSPVP_SpawnMonster, spawnId)

  void InitState(ThingStatePVPSpecial& thing, GTSpecialID kind, const std::string& extra) override;
  void StateTriggerEnter(TSColliderQuad& other) override;
};

// Robots never leave.
class TSPVP_TransmitExit : public ThingSpecialPVP {
 public:
  FIELDS(TSPVP_TransmitExit)

  void StateTriggerEnter(TSColliderQuad& other) override;
};

// What a player's tree must also be to heed level boundaries.
class ILevelExplorer {
 public:
  virtual ~ILevelExplorer() = default;
  virtual int* ExploreLevel() = 0;  // none if it does not explore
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
