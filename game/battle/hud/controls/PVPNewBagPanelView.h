// PVPNewBagPanelView has the buttons for the bag, the hero's figures, the chat, the menu and the way out. At most one
// of the bag and the figures is open.
#pragma once

#include "game/battle/hud/HudPanel.h"

namespace game {

enum class BagShowType { Close, Bag, Info };
ENUM(BagShowType, Close, Bag, Info)

class PVPNewBagPanelView : public HudPanel {
 public:
  BagShowType currShow{};
  FIELDS(PVPNewBagPanelView, currShow)

  PanelTables Tables() override;
  void OnCreated() override;
  void Initial() override;
  void OnFrame() override;

  void BagDo();
  void InfoDo();
  void CloseAll();
  void BackBtnCallBack();
  void BackOriginPosBtnCallBack();
  void ShowPvpDraftTip();

 private:
  void Toggle(BagShowType side);
  void SwitchTo(BagShowType side);
  void ShowBackMenu();
  void HideBackMenu();
  void OpenChat();
  void MarkUnread();
};

}  // namespace game
