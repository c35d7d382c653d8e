#include "game/battle/rules/Hud.h"

#include "game/battle/entities/PhysicScript.h"
#include "game/battle/lockstep/Edges.h"
#include "game/core/LevelScene.h"
#include "game/data/rules/Situations.h"
#include "game/data/tables/TxTExtensions.h"

namespace game {

void TellLine(const PlayerEntity& player, TxT text) {
  if (player.isMain()) PostToHud(PVP_RoleShowLogPanel::ShowStringData, TxTExtensions::txt(text));
}

void TellNote(const PlayerEntity& player, std::function<std::string()> words) {
  constexpr float kAhead = 3;  // metres
  if (!player.isMain()) return;
  const auto place = [](const PlayerEntity& of) { return of.Get<OPPositionComponent>().value.ToFloat(); };
  TellOfPlace(player, [=, from = place(player), own = Ref<const PlayerEntity>(&player)] {
    return own && (place(*own) - from).Length() < kAhead ? words() : "";
  });
}

void TellNote(const PlayerEntity& player, const std::string& words) {
  TellNote(player, [words] { return words; });
}

void TellOfPlace(const PlayerEntity& player, std::function<std::string()> words) {
  const std::function<std::string()> whileThere = [words = std::move(words)] {
    return AnswersFor(LevelScene::Here()).isDangerous ? words() : "";
  };
  Tell(player, UIMsgBoxTip::Show, whileThere);
}

void TellCastItems(const PlayerEntity& player) {
  Tell(player, PvP_RoleUseItemTip::UpdateCastItem, player.role().castItemDic);
  Tell(player, PvP_RoleSkillPanel::Mobile_UpdateCastItem, player.role().castItemDic);
}

void TellProgress(PlayerEntity& player, FP seconds) {
  Tell(player, PvP_RoleCollectBarPanel::Show);
  Tell(player, PvP_RoleCollectBarPanel::UpdatePos, player.view().position());
  Tell(player, PvP_RoleCollectBarPanel::UpdateData, seconds.ToFloat());
}

bool IsAtWork(const PlayerEntity& player) {
  using enum PlayerBehaviorState;
  return player.isMain() && BelongTo(player.Get<OperateDataComponent>().currentRequest.state(),
                                     SearchItem | UseItem | MakeWeapon | RepairWeapon);
}

void HideProgressWithoutWork(const PlayerEntity& player) {
  const bool isTaming = player.Get<PlayTameComponent>().currentTameMonster != nullptr;
  if (!IsAtWork(player) && !isTaming) Tell(player, PvP_RoleCollectBarPanel::Hide);
}

void TellNoTouch(const PlayerEntity& player) {
  Tell(player, PvP_RoleUseItemTip::SetTouch, false);
  Tell(player, PvP_RoleSkillPanel::Mobile_SetTouch, false);
}

void RefreshPrompts(PlayerEntity& player) {
  if (player.isMain())
    Guarded("the prompts", [&] { Service<IInputService>().ResetTrigger(player.truth().Phycis->nowGrid); });
}

void ShowLoss(const PlayerEntity& viewer, DamageInfoType type, IView* victim, FP lost, bool critical) {
  Tell(viewer, PVP_RoleDamageInfoPanel::SetDamage,
       RoleDamageInfo{type, victim ? victim->Bar() : nullptr, critical, -lost.ToInt()});
}

void ShowHit(const PlayerEntity& attacker, PlayerEntity& victim, FP lost, bool critical) {
  ShowLoss(attacker, DamageInfoType::PlayerDmg, &victim.view(), lost, critical);
  ShowLoss(victim, DamageInfoType::Hurt, &victim.view(), lost, critical);
}

void ShowGuarded(const PlayerEntity& attacker, PlayerEntity& victim, FP hpLost, FP vitLost) {
  for (const PlayerEntity* viewer : {&attacker, &std::as_const(victim)})
    ShowLoss(*viewer, DamageInfoType::Define_Normal, &victim.view(), vitLost);
  ShowHit(attacker, victim, hpLost);
}

}  // namespace game
