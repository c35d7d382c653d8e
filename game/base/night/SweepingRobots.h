// The sweeping robots. The night's HUD arms one, a tap on a monster asks the server for it, and with the answer it sets
// out, runs the monster down and blows up.
#pragma once

#include <map>

#include "engine/navigation/PathFollower.h"
#include "game/base/night/UnitBase.h"

namespace game {

// Its first child is the model, its second the blast.
class SweepingRobotAI : public Component {
 public:
  Ref<UnitBase> target;
  Ref<Object> originPoint;  // where it waits while no monster is left
  Ref<PathFollower> agent;
  int hitPercentage = 0;  // of the target's full health, taken from all within the radius
  int attackPower = 3000, attackRadius = 3, startAttackDistance = 1;
  float robotAgentSpeed = 5, robotMoveSpeed = 5;
  bool targetIsMiss = false;
  bool startSelfPathFinding = false;  // it has been stuck, and now goes straight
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

// On the UnitManager's object, for one night.
class SweepingRobotGenerateFactory : public Component {
 public:
  Ref<Object> textTra;      // where robots set out
  Ref<SweepingRobotAI> ai;  // the latest
  FIELDS(SweepingRobotGenerateFactory, textTra, ai)

  SweepingRobotAI* CreateRobot();
  SweepingRobotAI* CreateSweepingRobot(const std::string& path, const std::string& name, Object* spawn);
  void SetRobotAIParameter(SweepingRobotAI* robot);

  void OnCreated() override;
  void OnFrame() override;

 private:
  std::optional<Vec2> TapOfThisFrame();
  void SendToTheMonsterInView();

  std::map<int, Vec2> pressedAt_;  // by the fingers that went down beside all windows
};

// On every monster, beside a collider on the layer "MouseRay".
class MouseSelectMonster : public Component {
 public:
  FIELDS(MouseSelectMonster)

  void OnSelectThisMonster();
};

}  // namespace game
