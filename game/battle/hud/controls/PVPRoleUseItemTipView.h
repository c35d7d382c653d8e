// PVPRoleUseItemTipView has the controls for keys and mouse: five slots with their keys, the prompt, and a legend of
// the other keys. A line of the legend disappears when the player has used its keys a few times.
#pragma once

#include "game/battle/hud/controls/ControlsPanel.h"
#include "game/input/KeyBindings.h"

namespace game {

class PVPRoleUseItemTipView : public ControlsPanel {
 public:
  FIELDS(PVPRoleUseItemTipView)

  void OnCreated() override;
  void Initial() override;
  void OnDestroyed() override;
  void OnLate() override;
  void Add();  // writes the keys onto the panel

 private:
  void ShowPrompt() override;
  struct LegendLine {
    std::vector<KeyBtn> keys{};
    TxT meaning{};
    int presses = 0;
  };

  void ShowLegend();
  void UseKeyForTheRest();
  void UpdateCastItem(const Dictionary<int, int>& carried);
  void ShowStone(int count);
  void ShowOil(int count);
  void ShowBandage(int count);
  void ShowCd(float seconds);

  std::vector<LegendLine> legend_;
  bool hadPrompt_ = false, armed_ = false;
};

}  // namespace game
