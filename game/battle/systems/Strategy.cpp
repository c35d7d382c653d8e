#include "game/battle/systems/Strategy.h"

#include "game/battle/lockstep/Edges.h"
#include "game/battle/lockstep/LagService.h"
#include "game/battle/rules/AttackService.h"
#include "game/battle/rules/CastItems.h"
#include "game/battle/rules/ComposeService.h"
#include "game/battle/rules/FlyItemService.h"
#include "game/battle/rules/Hud.h"
#include "game/battle/rules/ItemService.h"
#include "game/battle/rules/Parameters.h"
#include "game/battle/rules/Reach.h"
#include "game/battle/rules/ToolsService.h"
#include "game/battle/world/BattleWorld.h"
#include "game/data/tables/TxTExtensions.h"

namespace game {
namespace {

constexpr TxT kNoneInBag{18001};
constexpr TxT kTonicStillWorks{18002};
constexpr TxT kNoNeedOfTonic{18003};

void ShowRefusal(const PlayerEntity& player, TxT why) {
  Tell(player, PVP_RoleShowLogPanel::ShowStringHaveCD, TxTExtensions::txt(why));
}

// MayAttack shows a refusal only for a new press, because the key is still held after the blow, which has used up the
// breath and started the cool-down.
bool MayAttack(const Turn& turn, PlayerAtkType type) {
  const AttackService& attacks = Service<AttackService>();
  const bool tired = !attacks.CanAtkVitCheck(turn.player, type, turn.predicted);
  const bool cooling = type == PlayerAtkType::AttackSkill && !attacks.AtkSkillCdCheck(turn.player, turn.predicted);
  if (turn.predicted && (tired || cooling) && Service<IInputService>().blowIsNew)
    ShowRefusal(turn.player, tired ? TxT::pvpTip_vitDeficiency : TxT::Cool_Down);
  return !tired && !cooling && turn.truth.noAtkCd <= 0;
}

bool MayThrow(Turn& turn) {
  if (turn.motion.currVit >= Service<FlyItemService>().defaultFlyUseVit && turn.truth.currArmsNum > 0 &&
      turn.motion.throwStoneCd <= 0)
    return true;
  turn.cmd.ClearJoyStickRight();
  if (turn.predicted) ShowRefusal(turn.player, TxT::pvpTip_vitDeficiency);
  return false;
}

bool MayEat(const Turn& turn, int pill) {
  const bool may = Service<ItemService>().EatCheck(turn.player, pill);
  if (turn.predicted && !may) ShowRefusal(turn.player, kNoneInBag);
  return may;
}

// MayDrink leaves the check to the truth, because a prediction does not know how long a tonic works.
bool MayDrink(const Turn& turn, CastItem tonic, FP timeLeft, bool full) {
  if (turn.predicted) return true;
  const bool none = CastItemCount(turn.player, tonic) == 0;
  const bool working = timeLeft > 0;
  if (none || working || full)
    ShowRefusal(turn.player, none ? kNoneInBag : working ? kTonicStillWorks : kNoNeedOfTonic);
  return !none && !working && !full;
}

// MayUse checks what a command names, because commands come from other clients too: it must exist, be in stock and be
// within reach.
bool MayUse(Turn& turn) {
  using enum InputCmdUseType;
  PlayerEntity& player = turn.player;
  const int id = turn.cmd.useID;
  switch (turn.cmd.useType) {
    case Pills:
      return MayEat(turn, id);
    case WeaponMake:
      return Service<ComposeService>().ComposeCheck(player) && id == Service<ComposeService>().NextWeapon(player);
    case WeaponRepair:
      return Service<ComposeService>().RepairCheck(player);
    case ThrowStone:
      return MayThrow(turn);
    case Collect:
    case Portal:
      return ThingWithinReach(turn.position, id) != nullptr;
    case CastHp:
      return MayDrink(turn, CastItem::Health, turn.motion.recoverHpTime, turn.truth.currHp >= player.MaxHp());
    case CastVit:
      return MayDrink(turn, CastItem::Breath, turn.motion.recoverVitTime,
                      turn.motion.currVit >= player.Value(Prop_PVP::ENERGY));
    default:
      return true;
  }
}

// RefuseUse also unlocks the local player's input, which a predicted step through a door has locked and only the truth
// unlocks.
void RefuseUse(Turn& turn) {
  const bool lockedIn =
      !turn.predicted && turn.player.isMain() && turn.cmd.Uses(InputCmdUseType::Portal) && !turn.truth.scoreData;
  if (lockedIn) BattleWorld::Current().stage->CameraOpen(turn.truth.roomId);
  turn.cmd.ClearUse();
}

// Shorten turns the command's step into a shorter one. It needs the stick, because keys always make whole steps.
void Shorten(InputCmd& cmd, FP share) {
  cmd.SetJoyStickLeft(cmd.Direction());
  cmd.ClearKeyBoardInput();
  for (int8_t* axis : {&cmd.js_lx, &cmd.js_lz}) *axis = int8_t((*axis * share).ToInt());
}

void CheckStep(Turn& turn) {
  ToolsService& tools = Service<ToolsService>();
  const FP speed = turn.player.Value(Prop_PVP::MOVE_SPEED);
  const FP factor = turn.motion.moveSpeedFactor, burden = turn.truth.moveSpeedWeightFacotr;
  const auto leadsIntoAThing = [&] {
    return tools.LeadsIntoAThing(turn.position,
                                 ToolsService::Transform(turn.position, speed, factor, burden, turn.cmd));
  };
  // A command that was sent must stay as it is, also when it is predicted again.
  if (!turn.predicted || Service<LagService>().Recorded(turn.cmd.inputIndex)) {
    tools.TransformReconciliation(turn.position, speed, factor, burden, turn.cmd);
    // Robots are exempt: they choose each step from where they are, and squeeze past things.
    const bool isHuman = turn.player.role().roleControl == RoleControl::Manual;
    if (isHuman && turn.cmd.Has(CmdKey::Move) && leadsIntoAThing()) turn.cmd.Set(CmdKey::Move, false);
    return;
  }
  Service<IInputService>().UpdateTrigger(turn.position + turn.facing / 2);
  if (!turn.cmd.HasDirection()) return;
  // If a whole step does not fit, a half or a quarter may: many gaps are hardly wider than a player.
  const InputCmd wanted = turn.cmd;
  for (const FP share : {FP(1), FP(1) / 2, FP(1) / 4}) {
    turn.cmd = wanted;
    tools.TransformPrediction(turn.position, turn.facing, *turn.truth.Phycis->quadCollider, speed * share, factor,
                              burden, turn.cmd);
    if (share < 1 && turn.cmd.HasDirection()) Shorten(turn.cmd, share);
    if (turn.cmd.HasDirection() && !leadsIntoAThing()) return;
  }
  turn.cmd = wanted;
  tools.PassBy(turn.position, turn.facing, *turn.truth.Phycis->quadCollider, speed, factor, burden, turn.cmd);
  if (!turn.cmd.HasDirection()) {
    constexpr FP kSqueezed = FP(1) / 4;
    turn.cmd = wanted;
    tools.SqueezePast(turn.position, turn.facing, *turn.truth.Phycis->quadCollider, speed * kSqueezed, factor, burden,
                      turn.cmd);
    if (turn.cmd.HasDirection()) Shorten(turn.cmd, kSqueezed);
  }
  if (turn.cmd.HasDirection() && leadsIntoAThing()) turn.cmd.ClearDirection();
}

void AskFor(Turn& turn, PlayerBehaviorState state) {
  if (turn.data.nextRequest.ChangeStateAndCheckTrigger(state) && !turn.predicted) RefreshPrompts(turn.player);
}

// Insist asks for a state whatever the priorities are, but not if the player is about to die.
void Insist(Turn& turn, PlayerBehaviorState state) {
  if (turn.data.nextRequest.state() != PlayerBehaviorState::Dead) turn.data.nextRequest.SetState(state);
}

void AskToCollect(Turn& turn) {
  using enum GoodsType;
  const ThingStatePVP* thing = ThingWithinReach(turn.position, turn.cmd.useID);
  if (!thing) return;
  turn.motion.sID = turn.cmd.useID;
  const auto isOneOf = [&](auto... kinds) { return ((thing->goods.type == kinds) || ...); };
  if (isOneOf(ThingPharos, ThingSearch, ThingSearchList, ThingDeadDrop, PVPShop))
    AskFor(turn, PlayerBehaviorState::SearchItem);
  if (isOneOf(ThingArms, ThingEquip, ThingPick, ThingPickDrop)) AskFor(turn, PlayerBehaviorState::CollectItem);
  if (isOneOf(ThingPortal)) Insist(turn, PlayerBehaviorState::Idle_Normal);
}

// NoteUse keeps what the behaviours will need to know of the command when they end.
void NoteUse(Turn& turn) {
  using enum InputCmdUseType;
  const int id = turn.cmd.useID;
  switch (turn.cmd.useType) {
    case Pills:
      turn.truth.usePillsId = id;
      break;
    case WeaponUse:
      turn.truth.changeWeaponId = Service<ComposeService>().GetChangeId(turn.player, id);
      break;
    case WeaponMake:
      turn.truth.composeWeaponId = id;
      break;
    case WeaponRepair:
      turn.truth.repairWeaponId = id;
      break;
    case CastHp:
      turn.motion.recoverHpTime = SpendCastItem(turn.player, CastItem::Health);
      break;
    case CastVit:
      turn.motion.recoverVitTime = SpendCastItem(turn.player, CastItem::Breath);
      break;
    case AllListItem:
    case CloseListItem:
      RefreshPrompts(turn.player);
      break;
    default:
      break;
  }
}

void AskToUse(Turn& turn) {
  using enum InputCmdUseType;
  if (!turn.predicted) NoteUse(turn);
  switch (turn.cmd.useType) {
    case Pills:
      turn.motion.usePillsId = turn.cmd.useID;
      return AskFor(turn, PlayerBehaviorState::UseItem);
    case WeaponUse:
      return AskFor(turn, PlayerBehaviorState::ChangeWeapon);
    case WeaponMake:
      return AskFor(turn, PlayerBehaviorState::MakeWeapon);
    case WeaponRepair:
      return AskFor(turn, PlayerBehaviorState::RepairWeapon);
    case ThrowStone:
      return AskFor(turn, PlayerBehaviorState::ThrowStone);
    case TrapMeat:
    case TrapHole:
      return AskFor(turn, PlayerBehaviorState::SetTrap);
    case Collect:
      return AskToCollect(turn);
    case AllListItem:
    case CloseListItem:
      return Insist(turn, PlayerBehaviorState::None);
    default:
      return;
  }
}

PlayerBehaviorState GaitOf(const Turn& turn) {
  using enum PlayerBehaviorState;
  const bool moving = turn.cmd.Has(CmdKey::Move);
  const bool sneaking = turn.cmd.Has(CmdKey::Sneak);
  if (turn.motion.IsJogging()) return moving ? Move_Jogging : Idle_Jogging;
  if (sneaking) return moving ? Move_Sneak : Idle_Sneak;
  return !moving ? Idle_Normal : turn.cmd.Has(CmdKey::GhostRun) ? Move_GhostRun : Move_Normal;
}

}  // namespace

void Strategy::Step(Turn& turn) {
  turn.data.nextRequest.ChangeState(turn.State());
  if (!Check_Net(turn.player)) return;
  Check_Dead(turn.player);
  Check_Front(turn.player);
  CheckStep(turn);
  Check_After(turn.player);
}

bool Strategy::Check_Net(PlayerEntity& player) {
  Turn turn(player, pass_);
  const bool leaves = turn.cmd.Has(CmdKey::Off_Line);
  const bool lost = !turn.predicted && turn.cmd.Has(CmdKey::Disconnect) && turn.truth.lineState == 0;
  if (!leaves && !lost) return true;
  if (leaves && !turn.predicted) turn.truth.lineState = 1;
  turn.cmd.ClearUse();
  AskFor(turn, PlayerBehaviorState::Dead);
  return false;
}

void Strategy::Check_Dead(PlayerEntity& player) {
  Turn turn(player, pass_);
  if (!turn.truth.isDead) return;
  RefuseUse(turn);
  turn.cmd.useNum = 0;
  // A player who has left by an exit is in no state that would hold them still, so the whole command is cleared.
  if (turn.data.nextRequest.state() != PlayerBehaviorState::Dead) turn.cmd.Clear();
}

void Strategy::Check_Front(PlayerEntity& player) {
  Turn turn(player, pass_);
  InputCmd& cmd = turn.cmd;
  if (cmd.Has(CmdKey::Attack_Light)) cmd.Set(CmdKey::Attack_Light, MayAttack(turn, PlayerAtkType::AttackLight));
  if (cmd.Has(CmdKey::Attack_Hight)) cmd.Set(CmdKey::Attack_Hight, MayAttack(turn, PlayerAtkType::AttackSkill));
  if (cmd.Has(CmdKey::UseThings) && !MayUse(turn)) RefuseUse(turn);
}

void Strategy::Check_After(PlayerEntity& player) {
  using enum PlayerBehaviorState;
  Turn turn(player, pass_);
  const InputCmd& cmd = turn.cmd;
  if (cmd.useType == InputCmdUseType::TestDead) AskFor(turn, Dead);
  if (turn.motion.isStun) return AskFor(turn, Stun);
  if (turn.motion.isLayDown) return AskFor(turn, LayDown);
  if (turn.motion.isHurt) return AskFor(turn, Hurt);
  if (cmd.Has(CmdKey::Attack_Hight)) return AskFor(turn, Attack_Height);
  if (cmd.Has(CmdKey::Attack_Light)) return AskFor(turn, Attack_Light);
  if (cmd.Has(CmdKey::Define)) return AskFor(turn, Defence);
  cmd.Has(CmdKey::UseThings) ? AskToUse(turn) : AskFor(turn, GaitOf(turn));
}

void Promotion::Step(Turn& turn) {
  BehaviorWorking& working = turn.working;
  const PlayerBehaviorState next = turn.data.nextRequest.state();
  if (next == turn.State()) {
    working.stateTime += kTick;
  } else {
    working = BehaviorWorking();
    working.exit = turn.State();
    working.enter = next;
    turn.data.currentRequest.SetState(next);
  }
  turn.cmd.Extra.state = turn.State();
  turn.data.nextRequest.Clear();

  if (turn.predicted || !turn.player.isMain() || !turn.cmd.IsOwnTick()) return;
  Service<IInputService>().HearTruth(turn.cmd.inputIndex, turn.State(), turn.JustEntered());
  if (!Service<LagService>().ContrastBehavior(turn.cmd)) Service<StateService>().IsNeedRollback = true;
}

}  // namespace game
