#include "game/facilities/strengthen/BuildingInteractivePanelOnlyOne.h"

#include "game/base/yard/BuildingKind.h"

namespace game {

void BuildingInteractivePanelOnlyOne::OpenWindow() {
  HOOK_OVER(&BuildingInteractivePanelOnlyOne::OpenWindow, UIPanel::OpenWindow, this);
  BuildingKind::CloseWindowsBut(WindowID(Fix()->UIID));
  UIView::OpenWindow();
}

}  // namespace game
