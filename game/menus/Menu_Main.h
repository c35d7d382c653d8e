// Menu_Main is the menu of every scene, opened by the menu key and the main screen's button: back, keys, settings,
// quit.
#pragma once

#include "game/menus/MenuCtrl.h"

namespace game {

class Menu_Main_View : public UIView {
 public:
  Signal<> Act_back, Act_setKey, Act_setSys, Act_exit, Act_close;
  FIELDS(Menu_Main_View)

  PanelTables Tables() override;
  std::shared_ptr<UICtrl> NewCtrl() override;
  void Ready() override;
  void Activate(const script::Values& args) override;
  void FillAnew() override;
};

class Menu_Main_Ctrl : public MenuCtrl {
 public:
  FIELDS(Menu_Main_Ctrl)

  explicit Menu_Main_Ctrl(Menu_Main_View* view);

  void btn_back();
  void btn_setKey();
  void btn_setSys();
  void btn_exit();
  void btn_close();
};

}  // namespace game
