#include "game/battle/hud/match/RoleKillsLivesPanelView.h"

namespace game {

void RoleKillsLivesPanelView::OnCreated() {
  HOOK(&RoleKillsLivesPanelView::OnCreated, this);
  OpensAndClosesOn(PVP_RoleKillsLivesPanel::Show, PVP_RoleKillsLivesPanel::Hide);
  On<&RoleKillsLivesPanelView::SetLive>(PVP_RoleKillsLivesPanel::SetLive);
  On<&RoleKillsLivesPanelView::SetKill>(PVP_RoleKillsLivesPanel::SetKill);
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
