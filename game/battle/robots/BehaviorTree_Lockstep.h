// BehaviorTree_Lockstep is a tree that plays one player by writing ordinary commands: a robot's mind, or the local
// player's way to an exit.
#pragma once

#include "game/battle/robots/Blackboards.h"
#include "game/battle/trees/BehaviorTree.h"

namespace game {

class PVPSceneMap;

enum class MoveFlags : uint16_t { Null = 0, Failure = 1, Success = 2, NoPath = 4, PathLimit = 8, NotLook = 16 };
ENUM(MoveFlags, Null, Failure, Success, NoPath, PathLimit, NotLook)

constexpr MoveFlags operator|(MoveFlags a, MoveFlags b) {
  return MoveFlags(int(a) | int(b));
}

constexpr bool Holds(MoveFlags set, MoveFlags flag) {
  return (int(set) & int(flag)) != 0;
}

class BehaviorTree_Lockstep : public BehaviorTree, public ILevelExplorer {
 public:
  struct QuadTrans {
    FPVec3 position{}, Forward{};
    FIELDS(QuadTrans, position, Forward)
  };

  BehaviorTree_Lockstep();
  ~BehaviorTree_Lockstep() override;

  // ForRobot and ForRetreat add the tree to the current battle's runner for its kind. The retreat does nothing until it
  // is switched on.
  static std::shared_ptr<BehaviorTree_Lockstep> ForRobot(PlayerEntity& player);
  static std::shared_ptr<BehaviorTree_Lockstep> ForRetreat(PlayerEntity& player);

  void SetEntity(PlayerEntity& player);  // also sets the command's actor
  void SetGlobal(GlobalVar& value);
  void SetChase(std::shared_ptr<ChaseVar> value);
  void SetEscape(std::shared_ptr<EscapeVar> value);
  void SetExplore(std::shared_ptr<ExploreVar> value);
  void SetRetreat(std::shared_ptr<RetreatVar> value);

  // OnDamaged tells a robot that another player has hit it: it now hates the attacker, and gets the event "IsDamaged".
  void OnDamaged(PlayerEntity& attacker);

  // A walking task rehearses its step on `quadTrans`, and turns the result into a stick of the command. In the call
  // that plans a path, Move makes no step.
  void ResetQuadTrans(FPVec3 position, FPVec3 forward);
  MoveFlags Move(FPVec3 aim, FP speed, const Action<>& noPath = {});
  static bool TooClose(FPVec3 a, FPVec3 b);
  // DropClaim frees the cell that the latest step has claimed, if the player never came there.
  void DropClaim();

  std::string OwnerName() const override;
  int* ExploreLevel() override { return explore ? &explore->level : nullptr; }
  void SendLevelEvent(const std::string& name) override { SendEvent(name); }

  Ref<PlayerEntity> entity;
  InputCmd Cmd;  // the command of this tick
  Ref<GlobalVar> global;
  std::shared_ptr<ChaseVar> chase;
  std::shared_ptr<EscapeVar> escape;
  std::shared_ptr<ExploreVar> explore;
  std::shared_ptr<RetreatVar> retreat;

  QuadTrans quadTrans;
  FPVec3 offset;               // the latest step
  std::vector<Int2> pathList;  // from the goal back to the next cell
  int complex = 0;             // how many more searches for a path are refused
  FIELDS(BehaviorTree_Lockstep, entity, Cmd, global, chase, escape, explore, retreat, quadTrans, offset, pathList,
         complex)

 private:
  void Move_SelfGrid(FPVec3 aim, FP speed);
  void Move_NineSquare(FP speed);
  void Move_CanEasy(FPVec3 aim, FP speed);
  std::optional<MoveFlags> Move_PathList(FP speed);
  bool PathStillFits() const;
  MoveFlags PlanPath(const Action<>& noPath);
  void AimAt(FPVec3 point, FP speed);
  void AimAcross(const GridNodePVP& neighbour, FP speed);
  bool ClaimStep();
  void SlideAlongWalls();
  void TakeStep();

  Ref<PVPSceneMap> map;
  GridNodePVP *aimGrid = nullptr, *move_grid = nullptr, *move_selfNode = nullptr;
  GridNodePVP* claimed_ = nullptr;
};

}  // namespace game
