// The sweeping robots. The player arms one on the night's HUD, and taps a monster. The game then asks the server for
// the robot, and with the answer the robot sets out, runs to the monster and blows up.
#pragma once

#include "engine/navigation/PathFollower.h"
#include "game/base/night/UnitBase.h"
#include "game/input/camera/Taps.h"

namespace game {

// SweepingRobotAI steers one robot. The first child of its object is the model, the second the blast.
class SweepingRobotAI : public Component {
 public:
  Ref<UnitBase> target;
  Ref<Object> originPoint;  // where the robot waits while there is no monster
  Ref<PathFollower> agent;
  int hitPercentage = 0;  // of the target's full health; all monsters within the radius lose it
  int attackPower = 3000, attackRadius = 3, startAttackDistance = 1;
  float robotAgentSpeed = 5, robotMoveSpeed = 5;
  bool targetIsMiss = false;
  bool startSelfPathFinding = false;  // the robot was stuck, and now moves in a straight line
  float lastDistance = 0, currentDistance = 0;
  FIELDS(SweepingRobotAI, target, originPoint, agent, hitPercentage, attackPower, attackRadius, startAttackDistance,
         robotAgentSpeed, robotMoveSpeed, targetIsMiss, startSelfPathFinding, lastDistance, currentDistance)

  void SetTarget();
  void RobotHitJudgment(int radius, int startDistance, int power, UnitBase* victim, Object* robot);
  void DelayedProcess();
  void GetPathFindingState(Object* robot, Object* goal);

  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;

 private:
  void BlowUp();
};

// SweepingRobotGenerateFactory makes the robots of one night. It is a component of the UnitManager's object.
class SweepingRobotGenerateFactory : public Component {
 public:
  Ref<Object> textTra;      // where robots set out
  Ref<SweepingRobotAI> ai;  // the robot that was made last
  FIELDS(SweepingRobotGenerateFactory, textTra, ai)

  SweepingRobotAI* CreateRobot();
  SweepingRobotAI* CreateSweepingRobot(const std::string& path, const std::string& name, Object* spawn);
  void SetRobotAIParameter(SweepingRobotAI* robot);

  void OnCreated() override;
  void OnFrame() override;

 private:
  void SendToTheMonsterInView();

  Taps taps_;
};

// MouseSelectMonster is a component of every monster, beside a collider on the layer "MouseRay".
class MouseSelectMonster : public Component {
 public:
  FIELDS(MouseSelectMonster)

  void OnSelectThisMonster();
};

}  // namespace game
