/*
 * Handles what players do with their own things. Eating, making, mending and changing weapons are
 * timed behaviours: Enter sets stateDelayTime, Update runs the clock and End leaves the state.
 * Items and weapons change in the truth pass alone, so a wrong prediction has nothing to give
 * back; the prediction shows the progress bar instead. Oil and tonics are no states but steps of
 * the truth pass, and so can work while the player does something else.
 */
#include "game/battle/systems/Handwork.h"

#include "game/battle/goods/SceneGoods.h"
#include "game/battle/rules/Buffs.h"
#include "game/battle/rules/CastItems.h"
#include "game/battle/rules/ComposeService.h"
#include "game/battle/rules/HpService.h"
#include "game/battle/rules/Hud.h"
#include "game/battle/rules/ItemService.h"
#include "game/battle/rules/Parameters.h"
#include "game/battle/rules/Reach.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Items.h"

namespace game {
namespace {

// SetItem with -1 takes one pill and reports whether that worked, so the buff is given only for a
// pill that was really spent. An id that is no Item_1PiFix does nothing.
void SwallowPill(PlayerEntity& player, int id) {
  const auto* pill = dynamic_cast<const Item_1PiFix*>(StaticData::Current().FindItem(ItemType::Pills, id));
  if (pill && Service<ItemService>().SetItem(player, ItemType::Pills, id, -1))
    Service<PVPBuffService>().AddBuff(player, pill->buffId);
}

// TickTonic carries out one tick of a tonic, and shows its glow from the command that drank it until its time is over.
// False if no tonic is working.
bool TickTonic(Turn& turn, FP& timeLeft, InputCmdUseType drinking, FxEnum glow) {
  if (timeLeft <= 0) return false;
  if (turn.cmd.Uses(drinking)) turn.player.view().SetFx(glow, SetFxState::Play);
  CountDown(timeLeft);
  // The tick that brings the clock to zero still returns true and so still restores. A tonic with
  // three ticks left restores three times.
  if (timeLeft == 0) turn.player.view().SetFx(glow, SetFxState::Stop);
  return true;
}

}  // namespace

void ChoreBehavior::Enter(Turn& turn) {
  // Whatever is neither UseItem nor MakeWeapon is treated as a repair here.
  const bool making = turn.State() == PlayerBehaviorState::MakeWeapon;
  if (turn.State() == PlayerBehaviorState::UseItem) {
    turn.Play(PlayerAnimState::UseItem);
    turn.working.stateDelayTime = Service<ItemService>().GetEatTime(turn.player, turn.motion.usePillsId);
  } else {
    turn.Play(PlayerAnimState::MakeStuff);
    turn.working.stateDelayTime = Hundredths(making ? Parameter::MakeTime : Parameter::RepairTime);
    if (turn.predicted) TellLine(turn.player, making ? TxT::MakingWeapon : TxT::ReaperingWeapon);
  }
  turn.HoldStill();
  if (turn.predicted) TellProgress(turn.player, turn.working.stateDelayTime);
}

void ChoreBehavior::Exit(Turn& turn, PlayerBehaviorState) {
  if (turn.predicted) PostToHud(PvP_RoleCollectBarPanel::Hide);
}

void ChoreBehavior::End(Turn& turn) {
  // Read before EndState, because the choice of effect below depends on the state that is being
  // left.
  const PlayerBehaviorState done = turn.State();
  turn.EndState();
  if (turn.predicted) return;
  if (done == PlayerBehaviorState::UseItem) SwallowPill(turn.player, turn.truth.usePillsId);
  if (done == PlayerBehaviorState::MakeWeapon)
    Service<ComposeService>().ComposeWeapon(turn.player, turn.truth.composeWeaponId);
  if (done == PlayerBehaviorState::RepairWeapon)
    Service<ComposeService>().RepairWeapon(turn.player, turn.truth.repairWeaponId);
}

void ChangeWeaponBehavior::Enter(Turn& turn) {
  turn.Play(PlayerAnimState::ChangeWeapon);
  turn.working.stateDelayTime = Hundredths(Parameter::ChangeWeaponTime);
}

// Holds the player still in each tick, where ChoreBehavior does so only on entry.
void ChangeWeaponBehavior::Update(Turn& turn) {
  RunClock(turn);
  turn.HoldStill();
}

void ChangeWeaponBehavior::End(Turn& turn) {
  turn.EndState();
  if (turn.predicted) return;
  ComposeService& weapons = Service<ComposeService>();
  const int wanted = turn.truth.changeWeaponId;
  // Asking for the weapon in use puts it away. With weapon 7 in hand, a request for 7 leads to
  // defaultEmptyWeaponId and a request for 8 to 8.
  weapons.ChangeWeapon(turn.player, weapons.IsUseWeaponId(turn.player, wanted) ? weapons.defaultEmptyWeaponId : wanted);
}

void PourOil(Turn& turn) {
  if (!turn.cmd.Uses(InputCmdUseType::UseOil)) return;
  turn.truth.thornId = turn.cmd.useID;
  auto* bush = WithinReachAs<ThingStatePVPThorn>(turn.position, turn.truth.thornId);
  // All conditions are checked before any oil is spent, so a bush that is out of reach or already
  // burning costs nothing.
  if (!bush || bush->burnData.inBurn || CastItemCount(turn.player, CastItem::Oil) < 1) return;
  SpendCastItem(turn.player, CastItem::Oil);
  bush->StartBurn(turn.player.role().firePower);
  RefreshPrompts(turn.player);
}

void WorkHealthTonic(Turn& turn) {
  if (!TickTonic(turn, turn.motion.recoverHpTime, InputCmdUseType::CastHp, FxEnum::HpRe)) return;
  // Radiation lowers the amount that the share is taken of. With 100 HP and 20 radiation, a share
  // of 0.01 restores 0.8 in a tick.
  const FP full = turn.player.Value(Prop_PVP::HP) - turn.player.Value(Prop_PVP::RADIATION);
  Service<HpService>().AddPlayerCurrHp(turn.player, RestoredInATick(CastItem::Health) * full);
}

void WorkBreathTonic(Turn& turn) {
  if (!TickTonic(turn, turn.motion.recoverVitTime, InputCmdUseType::CastVit, FxEnum::VitRe)) return;
  Service<VitService>().AddCurrVitToBoth(turn.player,
                                         RestoredInATick(CastItem::Breath) * turn.player.Value(Prop_PVP::ENERGY));
}

}  // namespace game
