/*
 * Runs the fighting states of a player: swings, throws, flinches, stuns, falls and death. Enter
 * plays the animation and sets stateDelayTime, Update runs the clock and limits movement, and Exit
 * and End undo what Enter left on the animation or effects. The code runs in a predicted pass and
 * a true one; strikes, damage and deaths are settled only in the true one. A swing schedules
 * StateNodeAction_ZERO, which later looks for targets in the arc. The Cool functions count down
 * the waits between actions.
 */
#include "game/battle/systems/Combat.h"

#include "game/battle/goods/SceneGoods.h"
#include "game/battle/lockstep/LagService.h"
#include "game/battle/rules/AttackService.h"
#include "game/battle/rules/ComposeService.h"
#include "game/battle/rules/FlyItemService.h"
#include "game/battle/rules/Hud.h"
#include "game/battle/rules/LiveService.h"
#include "game/battle/rules/MonsterService.h"
#include "game/battle/rules/PlayerService.h"
#include "game/battle/world/BattleWorld.h"

namespace game {
namespace {

constexpr FP kReleaseTime = FP::FromFloat(0.1f);
// This is only the number that the HUD is given. The wait itself is motion.throwStoneCd, which
// CoolThrow counts down.
constexpr FP kShownStoneCooldown = 5;

// Every state but Attack_Height counts as a light attack, so callers must pass an attacking state
// for the answer to mean anything.
PlayerAtkType AttackTypeIn(PlayerBehaviorState state) {
  return state == PlayerBehaviorState::Attack_Height ? PlayerAtkType::AttackSkill : PlayerAtkType::AttackLight;
}

// The animations of a weapon's swings, by WeaponCommonType.
struct SwingClips {
  PlayerAnimState first, second;
  std::optional<PlayerAnimState> skill;
};
// The value of WeaponCommonType is the index, so the rows must keep the order of that enum. Bare
// fists, in the first row, have no clip for the skill.
constexpr SwingClips kSwingClips[] = {
    {PlayerAnimState::Atk_Quan_1, PlayerAnimState::Atk_Quan_2, std::nullopt},
    {PlayerAnimState::Atk_Bat_1, PlayerAnimState::Atk_Bat_2, PlayerAnimState::Atk_Skill_Bat_1},
    {PlayerAnimState::Atk_Axe_1, PlayerAnimState::Atk_Axe_2, PlayerAnimState::Atk_Skill_Axe_1},
    {PlayerAnimState::Atk_Knife_1, PlayerAnimState::Atk_Knife_2, PlayerAnimState::Atk_Skill_Dao_1},
};

// The cast to an unsigned type turns a negative kind into a huge one, so one comparison catches
// both ends of the range. A kind without a row swings like an axe.
const SwingClips& ClipsOf(PlayerEntity& player) {
  const auto kind = size_t(Service<ComposeService>().GetWeaponType(player));
  return kSwingClips[kind < std::size(kSwingClips) ? kind : size_t(WeaponCommonType::Axe)];
}

// NextSwing alternates the light swings, and returns true for the first of a pair.
bool NextSwing(Turn& turn) {
  using enum NormalAtkType;
  // Any last swing other than the first of the present kind leads to the first. After WeaponFist_1
  // comes WeaponFist_2, then WeaponFist_1 again; a player who changes from fists to a weapon
  // starts at WeaponFist_1.
  const bool bare = Service<ComposeService>().IsUseEmpty(turn.player);
  const bool first = turn.motion.fistAtkType != (bare ? Fist_1 : WeaponFist_1);
  turn.motion.fistAtkType = bare ? (first ? Fist_1 : Fist_2) : (first ? WeaponFist_1 : WeaponFist_2);
  return first;
}

// TrailOf returns the effect behind a swing. Fists leave no trail. A weapon has two, which alternate with its swings:
// the local player's own figure begins with the first, all others with the second.
std::optional<FxEnum> TrailOf(const Turn& turn, PlayerAtkType type) {
  // The answer depends on fistAtkType, so NextSwing must have run for this swing. Exit asks again
  // with the same value, and so stops the trail that Enter started. For WeaponFist_1 the predicted
  // pass gets AtkLight1 and the true pass AtkLight2.
  if (type == PlayerAtkType::AttackSkill) return FxEnum::AtkSkill;
  if (turn.motion.fistAtkType < NormalAtkType::WeaponFist_1) return std::nullopt;
  return (turn.motion.fistAtkType == NormalAtkType::WeaponFist_1) == turn.predicted ? FxEnum::AtkLight1
                                                                                    : FxEnum::AtkLight2;
}

struct SwingArc {
  FPVec3 from, facing;
  FP reach, angle;

  bool Covers(FPVec3 target) const {
    return ToolsUtil::ContainDistance(from, target, reach) &&
           ToolsUtil::GetAngle(facing, ToolsUtil::GetRelative(from, target)) <= angle;
  }
};

// StrikePlayers, StrikeThings and StrikeMonsters return whether they hit anything.
bool StrikePlayers(PlayerEntity& attacker, const SwingArc& arc) {
  bool hit = false;
  for (PlayerEntity* target : AllPlayers()) {
    // The target is tested at the position that LagService gives for it, not at its current one.
    if (target == &attacker || target->isDead() || !arc.Covers(Service<LagService>().GetExtraCmd(*target).position))
      continue;
    Service<AttackService>().Attack_PlayerToPlayer(attacker, *target);
    BattleWorld::Current().stage->Attack_PlayerToPlayer(attacker, *target);
    hit = true;
  }
  return hit;
}

// StrikeThings copies the list first, because a box that breaks leaves it, and may add what was in the box.
bool StrikeThings(PlayerEntity& attacker, const SwingArc& arc) {
  std::vector<Ref<ICanBreakbleThing>> covered;
  for (const auto& [SID, thing] : BattleWorld::Current().goods->allCanBreakbleThing)
    if (thing && arc.Covers(thing->currPos())) covered.push_back(thing);
  for (const auto& thing : covered)
    if (thing) thing->Hurt(attacker, attacker.truth().atkDamage);
  return !covered.empty();
}

bool StrikeMonsters(PlayerEntity& attacker, const SwingArc& arc) {
  bool hit = false;
  // The loop runs over a copy of the list, because a blow may remove a monster from the group
  // while it is being walked.
  for (MonsterEntity* target : std::vector(Contexts::sharedInstance().monster.GetEntities())) {
    const MonsStateComponent& mind = target->monsState();
    // A monster whose master is the attacker is spared.
    if (mind.master == &attacker || !mind.canBeAttack || !arc.Covers(PositionOf(*target))) continue;
    Service<AttackService>().Attack_PlayerToMonster(attacker, *target);
    hit = true;
  }
  return hit;
}

}  // namespace

// Both passes spend breath, choose the clip and start the trail, so that the local figure reacts
// at once. Only the true pass goes on to schedule the blow and store its damage.
void AttackBehavior::Enter(Turn& turn) {
  AttackService& attacks = Service<AttackService>();
  PlayerEntity& player = turn.player;
  const PlayerAtkType type = AttackTypeIn(turn.State());
  turn.AddVit(-attacks.GetAtkUseVit(player, type));

  const SwingClips& clips = ClipsOf(player);
  if (type == PlayerAtkType::AttackLight) {
    turn.Play(NextSwing(turn) ? clips.first : clips.second);
  } else {
    // The wait begins with the swing, whether or not it hits, and even if the weapon has no skill
    // clip to play.
    turn.motion.atkSkillCd = defaultAtkSkillCdTime;
    if (!turn.predicted) Tell(player, PvP_RoleSkillPanel::SetAttackHightCD, defaultAtkSkillCdTime);
    if (clips.skill) turn.Play(*clips.skill);
  }
  const FP pace = player.Value(Prop_PVP::ATTACK_SPPED);
  turn.PlayAt(pace);
  if (const std::optional<FxEnum> trail = TrailOf(turn, type)) {
    turn.Fx(*trail, SetFxState::SetSpeed, pace);
    turn.Fx(*trail, SetFxState::Play);
  }

  // The length of the swing must be set first, because the moment of the blow is worked out from
  // it.
  turn.working.stateDelayTime = attacks.SetAtkTime(player, type);
  if (turn.predicted) return;
  At(turn, attacks.SetAtkVoteTime(player, turn.working.stateDelayTime, type),
     [&player] { StateNodeAction_ZERO(player); });
  // The damage waits here until the blow lands, when StrikeThings reads it.
  turn.truth.atkDamage = attacks.SetAtkDmg(player, type);
}

// The turn already holds the new state here, so the one that ended comes in as left and decides
// which trail to stop.
void AttackBehavior::Exit(Turn& turn, PlayerBehaviorState left) {
  // A flinch has just set its own speed of the animation, which must stay.
  if (turn.State() != PlayerBehaviorState::Hurt) turn.PlayAt(1);
  if (const std::optional<FxEnum> trail = TrailOf(turn, AttackTypeIn(left))) {
    turn.Fx(*trail, SetFxState::RealeaseSpeed, turn.player.Value(Prop_PVP::ATTACK_SPPED));
    turn.Fx(*trail, SetFxState::Stop);
  }
}

void AttackBehavior::Update(Turn& turn) {
  RunClock(turn);
  turn.HoldStillButAimOnce();
}

// The attack is still the current state at this point, so it is passed as the one being left. Exit
// must therefore come before EndState.
void AttackBehavior::End(Turn& turn) {
  Exit(turn, turn.State());
  turn.EndState();
}

void AttackBehavior::StateNodeAction_ZERO(PlayerEntity& attacker) {
  HOOK_AS("TSAttackSystem.StateNodeAction_ZERO", &AttackBehavior::StateNodeAction_ZERO, attacker);
  // Type, position, facing and reach are read when the blow lands, not when the swing began, so
  // turning in between moves the arc.
  const AttackService& attacks = Service<AttackService>();
  const PlayerAtkType type = AttackTypeIn(attacker.state());
  const SwingArc arc{attacker.position(), attacker.facing(), attacks.GetAtkDis(attacker, type),
                     attacks.GetAtkAngle(attacker, type)};
  // The results are joined with |= and not with ||, which would skip things and monsters once a
  // player was hit. One swing strikes everything in its arc, but the attacker gets a single sign
  // of success.
  bool hit = StrikePlayers(attacker, arc);
  hit |= StrikeThings(attacker, arc);
  hit |= StrikeMonsters(attacker, arc);
  if (!hit) return;
  attacker.view().BlowLanded();
  Tell(attacker, MainPVPView::Damage);
}

// One behaviour serves both states: ThrowStone releases a stone, and SetTrap lays meat only if the
// command's useType is TrapMeat. Position and facing are read at the release, so the stone leaves
// from where the player is then.
void TossBehavior::Enter(Turn& turn) {
  PlayerEntity& player = turn.player;
  turn.Play(PlayerAnimState::ThrowStone);
  turn.working.stateDelayTime = duration_;
  if (turn.State() == PlayerBehaviorState::ThrowStone) {
    if (turn.predicted) PostToHud(PvP_RoleSkillPanel::SetStoneCD, kShownStoneCooldown);
    At(turn, kReleaseTime, [&player] {
      Service<FlyItemService>().CreateFlyItem(player, FlyItemService::kStone, player.position(), player.facing());
    });
  } else if (turn.cmd.useType == InputCmdUseType::TrapMeat) {
    At(turn, kReleaseTime, [&player] { Service<PlayerService>().CreateMeat(player); });
  }
}

void TossBehavior::Update(Turn& turn) {
  RunClock(turn);
  turn.HoldStillButAimOnce();
}

void HurtBehavior::Enter(Turn& turn) {
  const FP length = turn.working.stateDelayTime = turn.player.Value(Prop_PVP::HURT);
  turn.Play(PlayerAnimState::Hurt);
  // The clip is stretched or squeezed to fill the flinch: a clip of 0.6 in a flinch of 0.3 plays
  // at speed 2. A length of zero keeps the normal speed and avoids a division by zero.
  turn.PlayAt(length > 0 ? defaultAnimTime / length : 1);
}

void HurtBehavior::End(Turn& turn) {
  turn.PlayAt(1);
  turn.motion.isHurt = false;
  turn.EndState();
}

void StunBehavior::Enter(Turn& turn) {
  if (!turn.predicted) TellLine(turn.player, TxT::Vertigo);
  turn.player.view().SetFx(FxEnum::Stun, SetFxState::Play);
  turn.Play(PlayerAnimState::Stun);
  turn.working.stateDelayTime = defaultAnimTime;
}

void StunBehavior::Exit(Turn& turn, PlayerBehaviorState) {
  turn.player.view().SetFx(FxEnum::Stun, SetFxState::Stop);
}

void StunBehavior::Update(Turn& turn) {
  RunClock(turn);
  turn.HoldStill();
}

// Going through Exit stops the effect when the stun runs its course, just as when another state
// cuts it short.
void StunBehavior::End(Turn& turn) {
  Exit(turn, turn.State());
  turn.EndState();
}

void LayDownBehavior::Enter(Turn& turn) {
  // The two passes choose opposite clips for the same fall: for Forward, the predicted pass plays
  // LayDown_Forward and the true pass LayDown_Back.
  const bool forward = (turn.truth.layDownType == LayDownStateType::Forward) == turn.predicted;
  turn.Play(forward ? PlayerAnimState::LayDown_Forward : PlayerAnimState::LayDown_Back);
  turn.working.stateDelayTime = defaultAnimTime;
}

void LayDownBehavior::Update(Turn& turn) {
  RunClock(turn);
  turn.HoldStill();
}

// No clock is set, so this state does not end by itself. The death is settled once, on entry, and
// only in the true pass.
void DeadBehavior::Enter(Turn& turn) {
  turn.Play(PlayerAnimState::Die);
  if (!turn.predicted) Service<LiveService>().SettleDeath(turn.player);
}

void CoolSkill(Turn& turn) {
  FP& left = turn.motion.atkSkillCd;
  // The test comes before the countdown, so the turn in which the wait runs out still reports its
  // last value to the panels. After that nothing more is sent.
  if (left <= 0) return;
  CountDown(left);
  if (turn.predicted) return;
  Tell(turn.player, PvP_RoleUseItemTip::ShowCd, left.ToFloat());
  Tell(turn.player, PvP_RoleSkillPanel::Mobile_ShowCd, left.ToFloat());
}

void CoolThrow(Turn& turn) {
  CountDown(turn.motion.throwStoneCd);
}

// This wait is kept in truth and not in motion, and the header registers its system for the true
// pass alone.
void CoolAttackLock(Turn& turn) {
  CountDown(turn.truth.noAtkCd);
}

}  // namespace game
