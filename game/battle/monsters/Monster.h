// A monster's body: where it stands, how it walks from cell to cell, and how it strikes. Its mind is in
// MonsterSystems.h. Scripts find it at `monster.body`, and all of it also in the figure, ViewMonster.
#pragma once

#include "game/battle/entities/MonsterEntity.h"
#include "game/battle/map/GridNodePVP.h"
#include "game/battle/monsters/MonsAnimFsmManager.h"

namespace game {

class PVPSceneMap;
class StateHash;

class IMonsterView : public virtual IView {
 public:
  virtual void RePosRot() {}  // a tick begins; the monster has not moved yet
  virtual void SetAnimParameter(MonsterAnimParameters, int /*value*/) {}
  virtual void SetHpRate(float) {}
  virtual void DoHitParticle() {}
  virtual void PlayEffect_Hurt() {}
};

class Monster : public Entry {
 public:
  enum class Target : uint8_t { ThreatPlayer, EnemyPlayer, EnemyMonster };

  // `model` is a row of the model table, with lengths in 1 / precision.
  Monster(MonsterEntity& owner, int monsterId, FPVec3 position, FPVec3 forward, int model, int precision = 100);

  IMonsterView& View();  // without a figure, one that does nothing
  void Hash(StateHash& hash) const;

  // Walking.

  // One tick towards the aim. False if it has arrived, is blocked or knows no way.
  bool Move(FPVec3 aim, FP speed, const Action<>& noPath = {});
  bool MoveForce(FPVec3 aim, FP speed, const Action<>& noPath = {});  // straight, through anything
  bool CanMove(FPVec3 position) const;
  void SyncNowGrid();
  void ClearNowGrid();

  // Asks for the plain moving state and then for the finer one, since a kind may have either.
  void ShowWalking();
  void ShowRunning();
  void ShowStanding();
  void Face(FPVec3 point);
  bool IsWithin(FPVec3 point, FP distance) const {
    return ToolsUtil::ContainDistance(quadTrans.position, point, distance);
  }

  // Fighting.

  void Chase(Target target);
  void RunTo(FPVec3 aim);
  void Attack();
  void Hurt();
  void UpdateStateNode();
  void Attack_Damage();
  void Attack_End();
  void Hurt_End();
  std::vector<PlayerEntity*> AttackPlayers();
  std::vector<MonsterEntity*> AttackMonsters();
  PlayerEntity* ThreatPlayer();
  MonsterEntity* ThreatMonster();

  // While it eats, the players within its reach may tame it.
  void UpdateTame();
  void AddTameToPlayer(PlayerEntity& player);
  void RemoveTameFromPlayer(PlayerEntity& player);
  void ClearTame();

  MonsterEntity& entity;
  TSTransformQuad quadTrans;
  std::unique_ptr<TSColliderQuad> quadSphere;
  AnimClipsTime clips;

  FPVec3 offset;               // the last step
  std::vector<Int2> pathList;  // from the goal back to the first step
  int currentWayPoint = 0;
  GridNodePVP* aimGrid = nullptr;  // what the path leads to
  std::optional<Int2> nowGrid;
  int complex = 0;  // searches to sit out

  FP stateTime;  // since the blow or flinch began
  bool stateNodeExist = false;
  std::vector<FP> stateNodeTimes;  // 0: done
  std::vector<Action<>> stateNodeActions;

  MonsAnimFsmManager animFsms{*this};
  FIELDS(Monster, quadTrans, clips, offset, pathList, currentWayPoint, nowGrid, complex, stateTime, stateNodeExist,
         stateNodeTimes, animFsms)

 private:
  bool IsMoving() const;
  void AimAt(FPVec3 point, FP speed);
  void AimAcross(const GridNodePVP& own, const GridNodePVP& neighbour, FP speed);
  bool Reserve(const GridNodePVP& own);
  bool TakeStep();
  void ApplyStep();
  bool StepWithinCell(FPVec3 aim, FP speed);
  bool StepStraight(FPVec3 aim, FP speed, const GridNodePVP& own);
  bool StepAlongPath(FP speed, const GridNodePVP& own);
  bool PathStillLeadsTo(const GridNodePVP& goal) const;
  bool PlanPath(const GridNodePVP& own, GridNodePVP& goal);
  bool Begin(MonsterState state, std::vector<FP> times, std::vector<Action<>> actions);
  FPVec3 PositionOf(Target target);

  PVPSceneMap& map_;
};

}  // namespace game
