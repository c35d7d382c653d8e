/*
 * Sells the player a robot against a monster and runs it until it blows up. A tap, or the middle
 * of the view for a player without a mouse, leads to OnSelectThisMonster, which sends the
 * purchase. SendOut follows from the server's reply, or from the callback if the line was lost
 * after the price was paid. The factory then makes a robot, which steers itself from frame to
 * frame. The steps share the UnitManager, which holds the chosen target, the count of robots and
 * the registered monsters.
 */
#include "game/base/night/SweepingRobots.h"

#include "engine/animation/ParticleSystem.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "game/base/night/NightScene.h"
#include "game/base/night/UnitManager.h"
#include "game/data/tables/ConfigExtensions.h"
#include "game/framework/Resources.h"
#include "game/framework/ui/kit/Focus.h"
#include "game/net/RequestLock.h"
#include "game/net/handlers/SharedReaders.h"
#include "game/net/requests/DayRequests.h"

namespace game {
namespace {

constexpr float kStuckCheckSeconds = 0.3f;
constexpr float kLeastRobotProgress = 0.1f;
constexpr float kBlastSeconds = 0.5f;

// A robot whose monster has died in the meantime chooses another one.
void SendOut() {
  UnitManager* units = UnitManager::Instance();
  if (!units) return;
  // The robot is counted before it is made, so the count covers each robot that was paid for, even
  // if the factory returns none.
  ++units->useSweepingCount;
  auto* factory = units->Owner().Get<SweepingRobotGenerateFactory>();
  if (SweepingRobotAI* robot = factory ? factory->CreateRobot() : nullptr) robot->target = units->sweepingRobotTarget;
}

// The monster nearest to the middle of the view: a player without a mouse chooses a monster by turning the camera.
MouseSelectMonster* MonsterInView() {
  // There must be a main camera and a UnitManager here. OnFrame checks both before it takes this
  // way.
  const Object& eye = Camera::Main()->Owner();
  MouseSelectMonster* found = nullptr;
  // No angle between two directions reaches 360, so the first monster that can be chosen always
  // replaces this value.
  float least = 360;
  for (const auto& [name, monster] : UnitManager::Instance()->monsterUnit) {
    const float aside = Angle(eye.Forward(), monster->Owner().Position() - eye.Position());
    auto* choice = monster->Owner().Get<MouseSelectMonster>();
    if (choice && aside < least) found = choice, least = aside;
  }
  return found;
}

// The cool-down is skipped, because no robot has come.
void OfferAnother() {
  const UnitManager* units = UnitManager::Instance();
  if (!units || !units->generateMonsterModelState) return;
  Post(NightDefenceMainUI::RecoveActiveAttackState);
  Post(NightDefenceMainUI::ShowData);
}

}  // namespace

// The reply has the amount that is left after the price was paid.
NET_HANDLER(UseSweepingRobotResponse, StopWithTip) {
  AnalysisResouce(reply);
  SendOut();
}

void MouseSelectMonster::OnSelectThisMonster() {
  HOOK(&MouseSelectMonster::OnSelectThisMonster, this);
  UnitManager* units = UnitManager::Instance();
  auto* factory = units ? units->Owner().Get<SweepingRobotGenerateFactory>() : nullptr;
  if (!factory || !units->canSetSweepingTarget) return;
  const ItemInfo price =
      Stock::Of(IdentityValueType::PB, ConfigExtensions::Value<int>(Config::SweepingRobotPBCostAmount));
  // The stock is noted before the request goes out. After a lost line it shows whether the server
  // took the price: if it was 50 and is now 40, the robot sets out, and if it is still 50, another
  // is offered. A success needs nothing here, because the reply's handler sends the robot.
  const auto answered = [purse = Stock::Count(IdentityValueType::PB)](const NetMessage& outcome) {
    if (outcome.OK()) return;
    const bool isPaid = outcome.code == NetCode::LINE_LOST && Stock::Count(IdentityValueType::PB) < purse;
    isPaid ? SendOut() : OfferAnother();
  };
  // If Buy refuses, the target and the HUD are left as they were. SendToTheMonsterInView
  // recognises a refusal by canSetSweepingTarget, which is then still set.
  if (!RequestLock::Buy(factory->textTra.Get(), {price}, UseSweepintRobotRequest(), answered)) return;
  units->sweepingRobotTarget = Owner().Get<UnitBase>();
  Post(NightDefenceMainUI::RecoveActiveAttackState);
  Post(NightDefenceMainUI::StartSweepingTimer);
}

void SweepingRobotGenerateFactory::OnCreated() {
  textTra = Owner().ChildCount() > 0 ? &Owner().Child(0) : &Owner();
}

// SendToTheMonsterInView sends the robot as soon as there is a monster. After a refusal the robot is offered anew, so
// that the request is not sent again in each frame.
void SweepingRobotGenerateFactory::SendToTheMonsterInView() {
  MouseSelectMonster* monster = MonsterInView();
  if (!monster) return;
  monster->OnSelectThisMonster();
  if (UnitManager::Instance()->canSetSweepingTarget) OfferAnother();
}

void SweepingRobotGenerateFactory::OnFrame() {
  constexpr float kRayLength = 500;
  // The tap is read ahead of the early returns, so that OfThisFrame is asked in each frame,
  // whatever follows.
  const std::optional<Vec2> tap = taps_.OfThisFrame();
  if (!Camera::Main()) return;
  const UnitManager* units = UnitManager::Instance();
  if (units && units->canSetSweepingTarget && kit::IsWithoutMouse()) return SendToTheMonsterInView();
  if (!tap) return;
  // The ray meets only the layer "MouseRay", so that things on other layers do not block a tap on
  // a monster behind them.
  const auto hit = Physics::Raycast(Camera::Main()->ScreenToRay(*tap), kRayLength, {Layers::Mask({"MouseRay"})});
  if (auto* monster = hit ? hit->collider->Owner().Get<MouseSelectMonster>() : nullptr) monster->OnSelectThisMonster();
}

SweepingRobotAI* SweepingRobotGenerateFactory::CreateRobot() {
  HOOK(&SweepingRobotGenerateFactory::CreateRobot, this);
  return CreateSweepingRobot("Character/Robot/", "boomrobat", textTra.Get());
}

SweepingRobotAI* SweepingRobotGenerateFactory::CreateSweepingRobot(const std::string& path, const std::string& name,
                                                                   Object* spawn) {
  HOOK(&SweepingRobotGenerateFactory::CreateSweepingRobot, this, path, name, spawn);
  // Without a place to set out from, nothing is loaded. SendOut accepts the null result.
  Object* robot = spawn ? Resources::LoadGO(name, path) : nullptr;
  if (!robot) return nullptr;
  robot->SetPosition(spawn->Position());
  robot->SetRotation(spawn->Rotation());
  // Only the latest robot is kept in `ai`. Earlier ones that are still running do not depend on
  // it.
  ai = &robot->GetOrAdd<SweepingRobotAI>();
  SetRobotAIParameter(ai.Get());
  return ai.Get();
}

void SweepingRobotGenerateFactory::SetRobotAIParameter(SweepingRobotAI* robot) {
  HOOK(&SweepingRobotGenerateFactory::SetRobotAIParameter, this, robot);
  robot->originPoint = textTra;
}

void SweepingRobotAI::OnCreated() {
  agent = &Owner().GetOrAdd<PathFollower>();
  agent->speed = robotAgentSpeed;
}

void SweepingRobotAI::OnStarted() {
  hitPercentage = ConfigExtensions::Value<int>(Config::SweepingRobotAttackPower);
  CallAfter(kStuckCheckSeconds, Act<&SweepingRobotAI::DelayedProcess>(this), kStuckCheckSeconds);
}

void SweepingRobotAI::OnFrame() {
  const UnitManager* units = UnitManager::Instance();
  // Once generateMonsterModelState is off, the robot is removed at once and without a blast.
  if (!units || !units->generateMonsterModelState) return Destroy(&Owner());
  // SetTarget may end in BlowUp. That removes the object only after a delay, so the owner and the
  // agent can still be used below.
  SetTarget();
  if (!startSelfPathFinding || !agent->target) return;
  TurnTowards(Owner(), agent->target->Position());
  Owner().SetPosition(MoveTowards(Owner().Position(), agent->target->Position(), robotMoveSpeed * Clock::Delta()));
}

void SweepingRobotAI::SetTarget() {
  HOOK(&SweepingRobotAI::SetTarget, this);
  const auto& monsters = UnitManager::Instance()->monsterUnit;
  // A target counts only while its name is registered. The substitute is the first monster in the
  // map's order, not the nearest one.
  if (!target || !monsters.Contains(target->Owner().name))
    target = monsters.Empty() ? nullptr : monsters.begin()->second;
  targetIsMiss = !target;
  agent->target = target ? &target->Owner() : originPoint.Get();
  if (!target) return;
  // The division drops the fraction: 30 percent of a full health of 99 is 29. The power is worked
  // out anew in each frame, since the target may have changed, so the field's initial 3000 is
  // never used for a blow.
  attackPower = hitPercentage * target->maxHealth / 100;
  RobotHitJudgment(attackRadius, startAttackDistance, attackPower, target.Get(), &Owner());
}

void SweepingRobotAI::RobotHitJudgment(int radius, int startDistance, int power, UnitBase* victim, Object* robot) {
  HOOK(&SweepingRobotAI::RobotHitJudgment, this, radius, startDistance, power, victim, robot);
  // The distance to the victim only sets off the blast; the damage goes by the radius. With a
  // start distance of 1 and a radius of 3, a monster 2.5 away is hurt too when the robot reaches
  // its target.
  if (GroundDistance(victim->Owner(), *robot) > float(startDistance)) return;
  for (const auto& [name, monster] : UnitManager::Instance()->monsterUnit) {
    if (GroundDistance(monster->Owner(), *robot) < float(radius)) monster->Hurt(power);
  }
  BlowUp();
}

void SweepingRobotAI::BlowUp() {
  night::SoundAt("robot_blast", Owner().Position());
  if (Owner().ChildCount() > 1) {
    Owner().Child(0).SetActive(false);
    Owner().Child(1).SetActive(true);
    for (ParticleSystem* blast : ParticleSystem::Group(Owner().Child(1))) blast->Play();
  }
  // The object stays for half a second so that the blast can be seen. Its movement, its frames and
  // the check for being stuck end now, or it would strike again in the next frame.
  agent->SetEnabled(false);
  SetEnabled(false);
  CancelCalls();
  Destroy(&Owner(), kBlastSeconds);
}

void SweepingRobotAI::DelayedProcess() {
  HOOK(&SweepingRobotAI::DelayedProcess, this);
  // A robot without a target is not checked, because one that waits at its origin would look
  // stuck.
  if (target) GetPathFindingState(&Owner(), &target->Owner());
}

void SweepingRobotAI::GetPathFindingState(Object* robot, Object* goal) {
  HOOK(&SweepingRobotAI::GetPathFindingState, this, robot, goal);
  // The former distance moves to lastDistance. If it was 8 and is now 7.95, the change of 0.05 is
  // below 0.1 and the robot counts as stuck. At the first check the former distance is 0, so a
  // robot far from its goal passes. Within 1 of the goal, standing still is no sign of trouble.
  lastDistance = std::exchange(currentDistance, GroundDistance(*robot, *goal));
  if (std::abs(currentDistance - lastDistance) >= kLeastRobotProgress || currentDistance <= 1) return;
  // Nothing here turns the agent on again. Its target is still kept up to date by SetTarget, and
  // OnFrame uses it for the straight way.
  agent->SetEnabled(false);
  startSelfPathFinding = true;
}

TYPES(SweepingRobotAI, SweepingRobotGenerateFactory, MouseSelectMonster);

}  // namespace game
