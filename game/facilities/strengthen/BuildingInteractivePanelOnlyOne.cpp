#include "game/facilities/strengthen/BuildingInteractivePanelOnlyOne.h"

namespace game {

void BuildingInteractivePanelOnlyOne::OpenWindow() {
  HOOK_OVER(&BuildingInteractivePanelOnlyOne::OpenWindow, UIPanel::OpenWindow, this);
  using enum WindowID;
  std::vector<WindowID> others{DeskEnterPanel, TrainEnterPanel, TreatMentEnterPanel, VegetationPoolEnterPanel,
                               WaterPumpEnterPanel};
  constexpr int kControlPanels = 10;
  for (int i = 0; i < kControlPanels; ++i) others.push_back(WindowID(int(ConstructControl) + i));
  std::erase(others, WindowID(Fix()->UIID));
  for (const WindowID other : others) UIWindows::CloseWindow(other);
  UIView::OpenWindow();
}

}  // namespace game
