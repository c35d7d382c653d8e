// The controls for keys and mouse: five slots with their keys, the prompt, and a legend of the other keys.
#pragma once

#include "game/battle/hud/controls/ControlsPanel.h"

namespace game {

class PVPRoleUseItemTipView : public ControlsPanel {
 public:
  FIELDS(PVPRoleUseItemTipView)

  void OnCreated() override;
  void Initial() override;
  void OnDestroyed() override;
  void Add();  // writes the keys

 private:
  void ShowPrompt() override;
  void ShowLegend();
  void UpdateCastItem(const Dictionary<int, int>& carried);
  void ShowStone(int count);
  void ShowOil(int count);
  void ShowBandage(int count);
  void ShowCd(float seconds);
};

}  // namespace game
