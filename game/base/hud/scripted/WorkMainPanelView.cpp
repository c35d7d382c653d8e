#include "game/base/hud/scripted/WorkMainPanelView.h"

namespace game {

void WorkMainPanelView::OnCreated() {
  On<&UIPanel::OpenWindow>(UIWorkMainPanel::Show);
  On<&UIPanel::CloseWindow>(UIWorkMainPanel::Hide);
}

void WorkMainPanelView::OnStarted() {
  if (simpleModel) Initial();
}

TYPES(WorkMainPanelView);

}  // namespace game
