// The controls for keys and mouse: five slots with their keys, the prompt, and a legend of the other keys. A line of
// the legend goes once the player has shown that he knows it.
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
  void Add();  // writes the keys

 private:
  void ShowPrompt() override;
  struct LegendLine {
    std::vector<KeyBtn> keys{};
    TxT meaning{};
    int presses = 0;
  };

  void GiveBricksPlaceAway();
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
