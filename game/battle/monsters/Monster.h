// Monster is a monster's body: where it stands, how it walks from cell to cell, and how it strikes. Its mind is in
// MonsterSystems.h. Scripts find the body at `monster.body`, and all its members also at the figure, ViewMonster.
#pragma once

#include "engine/navigation/WayEnd.h"
#include "game/battle/entities/MonsterEntity.h"
#include "game/battle/map/GridNodePVP.h"
#include "game/battle/monsters/MonsAnimFsmManager.h"

namespace game {

class PVPSceneMap;
class StateHash;

class IMonsterView : public virtual IView {
 public:
  virtual void RePosRot() {}  // comes at the start of a tick, before the monster moves
  virtual void SetAnimParameter(MonsterAnimParameters, int /*value*/) {}
  virtual void SetHpRate(float) {}
  virtual void DoHitParticle() {}
  virtual void PlayEffect_Hurt() {}
};

class Monster : public Entry {
 public:
  enum class Target : uint8_t { ThreatPlayer, EnemyPlayer, EnemyMonster };

  // `model` is a row of the model table, whose lengths are in 1 / `precision`.
  Monster(MonsterEntity& owner, int monsterId, FPVec3 position, FPVec3 forward, int model, int precision = 100);

  IMonsterView& View();  // does nothing for a monster without a figure
  void Hash(StateHash& hash) const;

  // Walking.

  // Move walks one tick towards `aim`. It returns false if the way is over, and EndOfWay then says why.
  bool Move(FPVec3 aim, FP speed, const Action<>& noPath = {});
  WayEnd EndOfWay() const { return endOfWay_; }
  // PlanLongWay is for a monster that a chase has led too far from home for the short searches of Move. Every fifth
  // time in a row that Move has found no way, it searches the whole map, and Move then follows the path to `aim`.
  void PlanLongWay(FPVec3 aim);
  bool MoveForce(FPVec3 aim, FP speed, const Action<>& noPath = {});  // goes straight, through anything
  bool CanMove(FPVec3 position) const;
  void SyncNowGrid();
  void ClearNowGrid();

  // ShowWalking and ShowRunning ask for the plain moving state and then for the finer one, because a kind of monster
  // may have either.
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

  // Taming.

  // While the monster eats, UpdateTame lets the players within its reach tame it.
  void UpdateTame();
  void AddTameToPlayer(PlayerEntity& player);
  void RemoveTameFromPlayer(PlayerEntity& player);
  void ClearTame();
  // TrustedPlayer comes once a tick after UpdateTame, and returns the player who has kept still for long enough.
  PlayerEntity* TrustedPlayer();
  void Follow(PlayerEntity& player);
  void FollowFar();
  void GoFree();
  // FullHp is the health of an unhurt monster. A tamed one has more, because it would fall at a rival's first blow.
  int FullHp() const;

  MonsterEntity& entity;
  TSTransformQuad quadTrans;
  std::unique_ptr<TSColliderQuad> quadSphere;
  AnimClipsTime clips;

  FPVec3 offset;               // the last step
  std::vector<Int2> pathList;  // from the goal back to the first step
  int currentWayPoint = 0;
  GridNodePVP* aimGrid = nullptr;  // the cell to which the path leads
  std::optional<Int2> nowGrid;
  int complex = 0;  // how many more searches for a path are refused

  FP stateTime;  // seconds since the blow or flinch began
  bool stateNodeExist = false;
  std::vector<FP> stateNodeTimes;  // seconds; 0 once fired
  std::vector<Action<>> stateNodeActions;

  MonsAnimFsmManager animFsms{*this};
  FIELDS(Monster, quadTrans, clips, offset, pathList, currentWayPoint, nowGrid, complex, stateTime, stateNodeExist,
         stateNodeTimes, animFsms)

 private:
  WayEnd Step(FPVec3 aim, FP speed, const Action<>& noPath);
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
  bool GainTrustIn(PlayerEntity& player);
  void BeginToTrust(PlayerEntity& player);
  void LoseTrustIn(PlayerEntity& player);
  void Invite(const PlayerEntity& player);

  PVPSceneMap& map_;
  WayEnd endOfWay_ = WayEnd::GoesOn;
  int movesWithoutWay_ = 0;  // in a row
  bool hasInvited_ = false;  // for the local player's eyes; decides nothing
};

ENUM(Monster::Target, ThreatPlayer, EnemyPlayer, EnemyMonster)

}  // namespace game
