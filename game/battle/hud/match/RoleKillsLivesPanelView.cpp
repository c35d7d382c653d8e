#include "game/battle/hud/match/RoleKillsLivesPanelView.h"

#include "engine/ui/Rectangle.h"
#include "game/scene/GameScene.h"

namespace game {

void RoleKillsLivesPanelView::OnCreated() {
  HOOK_OVER(&RoleKillsLivesPanelView::OnCreated, Component::OnCreated, this);
  OpensAndClosesOn(PVP_RoleKillsLivesPanel::Show, PVP_RoleKillsLivesPanel::Hide);
  On<&RoleKillsLivesPanelView::SetLive>(PVP_RoleKillsLivesPanel::SetLive);
  On<&RoleKillsLivesPanelView::SetKill>(PVP_RoleKillsLivesPanel::SetKill);
}

// Initial moves the two numbers together in matches without a clock between them.
void RoleKillsLivesPanelView::Initial() {
  HOOK_OVER(&RoleKillsLivesPanelView::Initial, HudPanel::Initial, this);
  HudPanel::Initial();
  if (!IDExtensions::IsZPharosPVP(GameScene::CurrentGSID())) return;
  constexpr float kToTheMiddle = 72;
  for (const auto& [name, x] : {std::pair{"Lives", -kToTheMiddle}, {"Kills", kToTheMiddle}}) {
    auto& chip = Child(name).As<ui::Rectangle>();
    chip.SetAnchoredPosition({x, chip.AnchoredPosition().y});
  }
}

void RoleKillsLivesPanelView::SetLive(int count) {
  HOOK(&RoleKillsLivesPanelView::SetLive, this, count);
  lives = count;
  ShowCounts();
}

void RoleKillsLivesPanelView::SetKill(int count) {
  HOOK(&RoleKillsLivesPanelView::SetKill, this, count);
  kills = count;
  ShowCounts();
}

void RoleKillsLivesPanelView::ShowCounts() {
  const std::string both = TxTExtensions::txt_f(TxT::KillLives_ShowNum, lives, kills);
  Child("Lives").Text(lives).Tip(both);
  Child("Kills").Text(kills).Tip(both);
}

TYPES(RoleKillsLivesPanelView);

}  // namespace game
