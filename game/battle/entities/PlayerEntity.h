// PlayerEntity is one participant of a battle, human or robot. "TS" and "Sync" stand for the truth, which all clients
// work out alike from the relay's frames; "OP" and "Operate" stand for the local player's prediction, which runs ahead
// of it.
#pragma once

#include "game/battle/entities/SharedComponents.h"
#include "game/battle/entities/TruthData.h"
#include "game/battle/lockstep/InputCmd.h"

namespace game {

class BehaviorTree_Lockstep;
class MonsterEntity;

// ViewAnchor is where a glide of the player's figure starts. Views read it; no rule does.
struct ViewAnchor {
  int frameNum = -1;     // the engine's frame
  float startTime = 0;   // real time
  bool isAhead = false;  // the glide leads towards the prediction
  bool isBehind = false;
  FPVec3 value{};
  FIELDS(ViewAnchor, frameNum, startTime, isAhead, isBehind, value)
};
struct ABPositionComponent : ViewAnchor {
  FIELDS(ABPositionComponent)
};
struct ABRotationComponent : ViewAnchor {
  FIELDS(ABRotationComponent)
};

// A pose's value is a position, or the direction in which the player faces.
struct PoseVector {
  FPVec3 value{};
  FIELDS(PoseVector, value)
};
struct OPPositionComponent : PoseVector {
  FIELDS(OPPositionComponent)
};
struct OPRotationComponent : PoseVector {
  FIELDS(OPRotationComponent)
};
struct TSPositionComponent : PoseVector {
  FIELDS(TSPositionComponent)
};
struct TSRotationComponent : PoseVector {
  FIELDS(TSRotationComponent)
};

struct OperateDataComponent : PassData {
  FIELDS(OperateDataComponent)
};
struct SyncDataComponent : PassData {
  FIELDS(SyncDataComponent)
};

// Replacing an OperateCmdComponent wakes the prediction, and replacing a SyncCmdComponent wakes the truth pass.
struct OperateCmdComponent {
  InputCmd cmd{};
  FIELDS(OperateCmdComponent, cmd)
};

struct SyncCmdComponent {
  int netFrameNum = 0;
  InputCmd cmd{};
  FIELDS(SyncCmdComponent, netFrameNum, cmd)
};

// The behaviour tree of a robot, or the one that takes the local player to an exit.
struct BehaviorComponent {
  std::shared_ptr<BehaviorTree_Lockstep> value{};
  FIELDS(BehaviorComponent, value)
};

// MainComponent marks the local player.
struct MainComponent {
  FIELDS(MainComponent)
};

struct PlayTameComponent {
  std::vector<Ref<MonsterEntity>> tameMonsters{};  // the monsters that are close enough to be tamed
  Ref<MonsterEntity> currentTameMonster{};         // the one that is getting used to the player
  FP currentTameTime{}, tameMonsterFullTime{};     // for how long it has, and how long it takes; in seconds
  Ref<MonsterEntity> currentAlreadyTamedMonster{};
  Ref<MonsterEntity> attakerMonster{};  // the last monster that hit the player
  FP tameSpeed{}, tameLiveTime{};       // percent a second; the seconds for which a tamed monster stays
  FIELDS(PlayTameComponent, tameMonsters, currentTameMonster, currentTameTime, tameMonsterFullTime,
         currentAlreadyTamedMonster, attakerMonster, tameSpeed, tameLiveTime)
};

struct UniqueDataComponent {
  TruthData truthData{};
  FIELDS(UniqueDataComponent, truthData)
};

class PlayerEntity
    : public EntityOf<ABPositionComponent, ABRotationComponent, AssetComponent, BehaviorComponent, DestroyComponent,
                      MainComponent, NumberComponent, OperateCmdComponent, OperateDataComponent, OPPositionComponent,
                      OPRotationComponent, PlayTameComponent, SyncCmdComponent, SyncDataComponent, TSPositionComponent,
                      TSRotationComponent, UniqueDataComponent, ViewAnimComponent, ViewAnimListenerComponent,
                      ViewAnimSpeedComponent, ViewAnimSpeedListenerComponent, ViewComponent, ViewEquipBodyIdComponent,
                      ViewEquipBodyIdListenerComponent, ViewEquipHandIdComponent, ViewEquipHandIdListenerComponent,
                      ViewEquipHeadIdComponent, ViewEquipHeadIdListenerComponent, ViewWeaponBagIdComponent,
                      ViewWeaponBagIdListenerComponent, ViewWeaponUseIdComponent, ViewWeaponUseIdListenerComponent> {
 public:
  FIELDS(PlayerEntity)

  // number() to weaponInHand() are short ways to the player's true values.
  int number() const { return Get<NumberComponent>().value; }
  bool isMain() const { return Has<MainComponent>(); }
  TruthData& truth() { return Get<UniqueDataComponent>().truthData; }
  const TruthData& truth() const { return Get<UniqueDataComponent>().truthData; }
  RelayRoleNet& role() const { return *truth().roleNet; }
  bool isDead() const { return truth().isDead; }
  PassData& sync() { return Get<SyncDataComponent>(); }
  PlayerBehaviorState state() const { return Get<SyncDataComponent>().currentRequest.state(); }
  FPVec3 position() const { return Get<TSPositionComponent>().value; }
  FPVec3 facing() const { return Get<TSRotationComponent>().value; }
  int weaponInHand() const { return Get<ViewWeaponUseIdComponent>().value; }

  // Value returns an attribute with all its buffs; 0 if the role lacks it.
  FP Value(Prop_PVP prop) const;
  // MaxHp is the full health less the share that radiation takes.
  FP MaxHp() const;

  // Request asks for a state, from the next tick of the truth on.
  void Request(PlayerBehaviorState wanted) { sync().nextRequest.ChangeState(wanted); }

  // view() of a player without a figure is one that does nothing.
  IPlayerView& view();
};

}  // namespace game
