#include "game/battle/rules/HpService.h"

#include "game/battle/rules/Hud.h"
#include "game/battle/rules/LiveService.h"
#include "game/battle/rules/Parameters.h"
#include "game/battle/world/BattleWorld.h"

namespace game {
namespace {

constexpr int kLethalRadiation = 100;
constexpr int kLoadForKill = 2000;  // grams, and as many for each of the victim's own kills

}  // namespace

void HpService::DoInit(const ServiceTable& table) {
  HOOK(&HpService::DoInit, this, table);
  if (const auto own = table.relayInfo->RoleNetMain())
    radi = own->allRoleProps.Get(Prop_PVP::RADIATION).GetValue().ToInt();
}

void HpService::AddPlayerCurrHp(PlayerEntity& player, FP change) {
  HOOK(&HpService::AddPlayerCurrHp, this, player, change);
  if (player.isDead()) return;  // a bandage works on after death, but must not revive anybody
  FP& hp = player.truth().currHp;
  hp = std::min(std::max(hp + change, FP()), player.MaxHp());
  if (player.isMain()) player.role().UI.SetHp(hp);
}

void HpService::AddPlayerRadiation(PlayerEntity& player, FP change) {
  HOOK(&HpService::AddPlayerRadiation, this, player, change);
  player.view().PlayRadiation(0.5f);
  RoleValueDataBase& radiation = player.role().allRoleProps[Prop_PVP::RADIATION];
  radiation.SetValue(RoleValueDataBase::kBase, change, true);
  if (radiation.GetValue() > kLethalRadiation) radiation.ReplaceValue(RoleValueDataBase::kBase, kLethalRadiation, true);

  if (player.isMain() && radiation.GetValue().ToInt() != radi) {
    radi = radiation.GetValue().ToInt();
    BattleWorld::Current().reports.SetPlayerRadiation.Raise(radi);
  }
  const FP most = player.MaxHp();
  if (player.truth().currHp > most) AddPlayerCurrHp(player, most - player.truth().currHp);
  if (player.isMain()) player.role().UI.SetHpMax(most);
  PerishIfSpent(player);
}

void HpService::Irradiate(PlayerEntity& player) {
  AddPlayerRadiation(player, player.Value(Prop_PVP::RADIATION_DEFENCE) * kTick);
}

bool HpService::IsDeadHp(PlayerEntity& player) const {
  HOOK(&HpService::IsDeadHp, this, player);
  return player.truth().currHp <= 0;
}

void HpService::PerishIfSpent(PlayerEntity& player) {
  HOOK(&HpService::PerishIfSpent, this, player);
  if (!IsDeadHp(player) || player.isDead()) return;
  player.truth().playerMurder = nullptr;
  player.Request(PlayerBehaviorState::Dead);
}

void HpService::Kill(PlayerEntity& killer, PlayerEntity& victim) {
  HOOK(&HpService::Kill, this, killer, victim);
  victim.truth().isDead = true;
  victim.truth().playerMurder = &killer;
  Service<LiveService>().KillInfoUpDate(killer);
  victim.Request(PlayerBehaviorState::Dead);

  RoleValueDataBase& load = killer.role().allRoleProps[Prop_PVP::LOAD];
  load.SetValue(RoleValueDataBase::kBase, kLoadForKill * (victim.role().kill + 1), true);
  killer.role().UI.SetMaxWeight(load.GetValue());
  Tell(killer, PVP_RoleKillBlood::Die);
  Tell(killer, PvP_RoleCollectItemBagPanel::SetMaxWeight, load.GetValue().ToInt());
}

void VitService::DoInit(const ServiceTable& table) {
  HOOK(&VitService::DoInit, this, table);
  joggingTime = Hundredths(Parameter::JoggingTime);
  recoverCd = Hundredths(Parameter::BreathDelay);
}

void VitService::AddCurrVit_TS(PlayerEntity& player, FP change) {
  HOOK(&VitService::AddCurrVit_TS, this, player, change);
  MotionData& motion = player.sync().motionData;
  Change(motion, change, player.Value(Prop_PVP::ENERGY));
  if (motion.currVit == 0) TellLine(player, TxT::HaveNoStrength);
}

void VitService::AddCurrVit_OP(PlayerEntity& player, FP change) {
  HOOK(&VitService::AddCurrVit_OP, this, player, change);
  PassData* predicted = player.Find<OperateDataComponent>();
  if (!predicted) return;
  Change(predicted->motionData, change, player.Value(Prop_PVP::ENERGY));
  player.role().UI.SetVit(predicted->motionData.currVit);
}

void VitService::AddCurrVitToBoth(PlayerEntity& player, FP change) {
  AddCurrVit_OP(player, change);
  AddCurrVit_TS(player, change);
}

void VitService::Change(MotionData& motion, FP change, FP most) const {
  motion.currVit = std::min(motion.currVit + change, most);
  if (motion.currVit <= 0) {
    motion.jogging.SetJoggingState(JoggingState::Jogging, joggingTime);
    motion.currVit = 0;
  }
  if (change < 0) motion.recoverVitCd = recoverCd;
}

}  // namespace game
