// Menu_Key shows the keys that a player may bind. Apply stores them. Defaults puts the usual keys into effect at once,
// without storing them, and Cancel restores the player's own.
#pragma once

#include "game/menus/KeyBind.h"
#include "game/menus/MenuCtrl.h"

namespace game {

class Menu_Key_View : public UIView {
 public:
  Signal<> Act_close, Act_default, Act_cancel, Act_apply;
  KeyRows keys;
  FIELDS(Menu_Key_View, keys)

  void InitKeys(const std::vector<KeyBtn>& btns);

  PanelTables Tables() override;
  std::shared_ptr<UICtrl> NewCtrl() override;
  void Show() override;
  void ReShow() override;
  void Hide() override;
  void OnLate() override;

 private:
  void ShowNote() const;

  Ref<Object> keysGrid;  // inactive while the window is hidden, so that no row listens
};

class Menu_Key_Ctrl : public MenuCtrl {
 public:
  std::vector<KeyBtn> btns{std::begin(kBoundByPlayers), std::end(kBoundByPlayers)};
  FIELDS(Menu_Key_Ctrl, btns)

  explicit Menu_Key_Ctrl(Menu_Key_View* view);

  void OnRegister() override;
  void Deactivate() override;
  void ReadKeys();
  void WriteKeys();
  void btn_close();
  void btn_default();
  void btn_apply();
};

}  // namespace game
