/*
 * Moves and turns the players in both passes. The behaviours set gait and animation, then MakeStep
 * carries the player through a door or along the ground, and MakeTurn changes the facing. Both
 * write their result into the command's Extra, which the lag check later uses. The truth pass also
 * moves the physics body. Figures do not jump to the new pose, except at doors, but glide from a
 * ViewAnchor. Jogging and the recovery of breath are counted down here too.
 */
#include "game/battle/systems/Movement.h"

#include "game/battle/goods/SceneGoods.h"
#include "game/battle/rules/Hud.h"
#include "game/battle/rules/Reach.h"
#include "game/battle/rules/ToolsService.h"
#include "game/battle/world/BattleWorld.h"

namespace game {
namespace {

struct Gait {
  PlayerBehaviorState state;
  PlayerAnimState animation;
  Parameter speed{};  // none for standing still
};
constexpr Gait kGaits[] = {
    {PlayerBehaviorState::Move_Normal, PlayerAnimState::Move_Normal, Parameter::WalkSpeed},
    {PlayerBehaviorState::Move_Sneak, PlayerAnimState::Move_Sneak, Parameter::SneakSpeed},
    {PlayerBehaviorState::Move_GhostRun, PlayerAnimState::Move_Sprint, Parameter::SprintSpeed},
    {PlayerBehaviorState::Move_Jogging, PlayerAnimState::Move_Jogging, Parameter::JoggingSpeed},
    {PlayerBehaviorState::Idle_Normal, PlayerAnimState::Idle_Normal},
    {PlayerBehaviorState::Idle_Sneak, PlayerAnimState::Idle_Sneak},
    {PlayerBehaviorState::Idle_Jogging, PlayerAnimState::Idle_Injurny},
};

// The search stops before the last row, so a state that is not in the table gets that row,
// Idle_Jogging, and the result can be used without a check. Mind this when adding rows at the end.
const Gait& GaitIn(PlayerBehaviorState state) {
  return *std::find_if(std::begin(kGaits), std::end(kGaits) - 1, [&](const Gait& gait) { return gait.state == state; });
}

// Callers test `to` alone: it is set only if `from` is, and stays null if the command is for no
// door or the target is missing.
struct Doorway {
  const ThingStatePVPPortal* from = nullptr;
  const ThingStatePVPPortal* to = nullptr;
};

Doorway DoorwayOf(const InputCmd& cmd) {
  const auto* from =
      cmd.Uses(InputCmdUseType::Portal) ? dynamic_cast<ThingStatePVPPortal*>(FindThing(cmd.useID)) : nullptr;
  return {from, from ? BattleWorld::Current().goods->allThingStatePortal.Get(from->targetID).Get() : nullptr};
}

// StartGlide makes the figure glide from `from`. Only the first change within a frame of the engine starts a glide. The
// local player's figure follows the prediction alone.
void StartGlide(const Turn& turn, ViewAnchor& anchor, FPVec3 from) {
  const BattleWorld& world = BattleWorld::Current();
  // After a start, frameNum equals shownFrame, so further changes in the same engine frame are not
  // first. If two true ticks fall into one engine frame, the second renews the start time but
  // keeps the first one's value, and the figure glides over both steps.
  const bool first = anchor.frameNum < world.shownFrame;
  if (turn.predicted ? !first : turn.player.isMain()) return;
  (turn.predicted ? anchor.isAhead : anchor.isBehind) = true;
  anchor.startTime = world.shownTime;
  if (!first) return;
  anchor.value = from;
  anchor.frameNum = world.shownFrame;
}

void PlaceBody(Turn& turn) {
  PhysicScript& body = *turn.truth.Phycis;
  body.quadTrans.position = turn.position;
  // The collider is shaped after the move and before the grid is brought up to date, so that both
  // follow the new position.
  body.quadCollider->ColliderShape();
  if (Service<ToolsService>().SyncNowGrid(body, turn.position)) RefreshPrompts(turn.player);
}

void PassDoor(Turn& turn, Doorway door) {
  BattleStage& stage = *BattleWorld::Current().stage;
  turn.position = door.to->portalPosition;
  // The prediction changes just the position and closes the camera on the room being left; body,
  // room and map wait for the truth.
  if (turn.predicted) return stage.CameraClose(door.from->roomID);

  PlaceBody(turn);
  ViewAnchor& anchor = turn.player.Get<ABPositionComponent>();
  // Stops any glide, or the figure would slide from one door to the other.
  anchor.isAhead = anchor.isBehind = false;
  anchor.value = turn.position;  // the walk to an exit starts from here
  turn.player.view().PortalPosition(turn.position.ToFloat());

  // Room ids from 1 up are indoors. A door to room 3 stores 3 and the place of the door used,
  // while one to room 0 or below stores 0 and clears that place.
  const bool indoors = door.to->roomID >= 1;
  turn.truth.roomId = indoors ? door.to->roomID : 0;
  turn.truth.portalPos = indoors ? door.from->quadTrans.position : FPVec3();
  indoors ? Tell(turn.player, PvP_RoleMapDisPanel::SetRoleTrans, turn.truth.portalPos)
          : Tell(turn.player, PvP_RoleMapDisPanel::SetRoleTrans);
  turn.player.view().ChangeSound(door.to->roomID);
  if (turn.player.isMain()) stage.CameraOpen(door.to->roomID);
}

void Walk(Turn& turn) {
  // Must come before the step, because the glide starts from the old position.
  StartGlide(turn, turn.player.Get<ABPositionComponent>(), turn.position);
  turn.position = ToolsService::Transform(turn.position, turn.player.Value(Prop_PVP::MOVE_SPEED),
                                          turn.motion.moveSpeedFactor, turn.truth.moveSpeedWeightFacotr, turn.cmd);
  if (turn.predicted) return;
  turn.player.view().LeftPortal();
  PlaceBody(turn);
}

void FaceTowards(Turn& turn, FPVec3 direction) {
  // The exchange stores the new direction and returns the old one, so the body is turned only when
  // the facing has really changed.
  if (std::exchange(turn.facing, direction) == direction || turn.predicted) return;
  turn.truth.Phycis->quadTrans.Forward(direction);
}

}  // namespace

void MoveBehavior::Enter(Turn& turn) {
  const Gait& gait = GaitIn(turn.State());
  turn.motion.moveSpeedFactor = Hundredths(gait.speed);
  turn.Play(gait.animation);
}

void MoveBehavior::Update(Turn& turn) {
  // Sprinting is the one gait that costs breath. A cost of 10 and a multiple of 1.5 take 15 *
  // kTick in each tick.
  if (turn.State() == PlayerBehaviorState::Move_GhostRun)
    turn.AddVit(-(sprintCost_ * turn.player.Value(Prop_PVP::ENERGY_MULTIPLE) * kTick));
}

void IdleBehavior::Enter(Turn& turn) {
  turn.Play(GaitIn(turn.State()).animation);
}

void MakeStep(Turn& turn) {
  // A door command does not fall through to walking, even if the door leads nowhere.
  if (turn.cmd.Uses(InputCmdUseType::Portal)) {
    if (const Doorway door = DoorwayOf(turn.cmd); door.to) PassDoor(turn, door);
  } else if (turn.cmd.Has(CmdKey::Move) && turn.cmd.HasDirection()) {
    Walk(turn);
  }
  // Written even if the player stood still, so the lag check gets a position for every command.
  turn.cmd.Extra.position = turn.position;
}

void MakeTurn(Turn& turn) {
  ViewAnchor& anchor = turn.player.Get<ABRotationComponent>();
  // A door that does not set lookLocal leaves the turn to the right stick.
  if (const Doorway door = DoorwayOf(turn.cmd); door.to && door.to->lookLocal) {
    if (!turn.predicted) anchor.isAhead = anchor.isBehind = false;
    FaceTowards(turn, door.to->quadTrans.forward());
  } else if (turn.cmd.Has(CmdKey::Look) && turn.cmd.HasJoyStickRightInput()) {
    StartGlide(turn, anchor, turn.facing);
    FaceTowards(turn, ToolsService::Rotate(turn.cmd));
  }
  turn.cmd.Extra.rotation = turn.facing;
}

void CatchBreath(Turn& turn) {
  if (!turn.motion.IsJogging()) return;
  JoggingStateBase& jogging = turn.motion.jogging;
  CountDown(jogging.joggingTime);
  if (jogging.joggingTime == 0) jogging.SetJoggingState(JoggingState::Normal, 0);
  // `heard` remembers what the sound was last told, so the view is called only on a change. The
  // end is caught in the tick that sets the state to Normal, before the early return above
  // applies.
  if (!turn.predicted && std::exchange(jogging.heard, turn.motion.IsJogging()) != turn.motion.IsJogging())
    turn.player.view().JoggingSound(jogging.heard);
}

void RecoverBreath(Turn& turn) {
  MotionData& motion = turn.motion;
  if (motion.IsJogging()) return;
  // The wait comes first and its last tick restores nothing: after a wait of two ticks, breath
  // returns in the third.
  if (motion.recoverVitCd > 0)
    motion.recoverVitCd -= kTick;
  else if (motion.currVit != turn.player.Value(Prop_PVP::ENERGY))
    turn.AddVit(turn.player.Value(Prop_PVP::ENERGY_RECOVER) * kTick);
}

}  // namespace game
