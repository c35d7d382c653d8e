#include "game/menus/Menu_Key.h"

#include "game/input/KeyInput.h"

namespace game {

PanelTables Menu_Key_View::Tables() {
  PanelTables tables = DefaultCancelApply(*this, TxT::menu_setKey);
  tables.children = {{"KeysGrid", keysGrid}};
  return tables;
}

std::shared_ptr<UICtrl> Menu_Key_View::NewCtrl() {
  HOOK(&Menu_Key_View::NewCtrl, this);
  return std::make_shared<Menu_Key_Ctrl>(this);
}

void Menu_Key_View::InitKeys(const std::vector<KeyBtn>& btns) {
  HOOK(&Menu_Key_View::InitKeys, this, btns);
  keys = {};
  for (const KeyBtn button : btns) keys.Add(*this, {.keyBtn = button});
}

void Menu_Key_View::Show() {
  HOOK_OVER(&Menu_Key_View::Show, UIPanel::Show, this);
  UIPanel::Show();
  keysGrid->SetActive(true);
}

void Menu_Key_View::ReShow() {
  HOOK_OVER(&Menu_Key_View::ReShow, UIPanel::ReShow, this);
  UIPanel::ReShow();
  keysGrid->SetActive(true);
}

void Menu_Key_View::Hide() {
  HOOK_OVER(&Menu_Key_View::Hide, UIPanel::Hide, this);
  UIPanel::Hide();
  keysGrid->SetActive(false);
}

Menu_Key_Ctrl::Menu_Key_Ctrl(Menu_Key_View* view) : MenuCtrl(view) {
  HOOK_NEW(view);
  HearDefaultCancelApply(*view, *this);
}

void Menu_Key_Ctrl::OnRegister() {
  HOOK_OVER(&Menu_Key_Ctrl::OnRegister, ICtrl::OnRegister, this);
  ViewAs<Menu_Key_View>().InitKeys(btns);
  ReadKeys();
}

void Menu_Key_Ctrl::ReadKeys() {
  HOOK(&Menu_Key_Ctrl::ReadKeys, this);
  ViewAs<Menu_Key_View>().keys.Read();
}

void Menu_Key_Ctrl::WriteKeys() {
  HOOK(&Menu_Key_Ctrl::WriteKeys, this);
  ViewAs<Menu_Key_View>().keys.WriteAndSave();
}

void Menu_Key_Ctrl::btn_close() {
  HOOK(&Menu_Key_Ctrl::btn_close, this);
  if (ViewAs<Menu_Key_View>().keys.AreWaiting()) return;
  UIWindows::CloseWindow(WindowID::Menu_Key);
  ReadKeys();
}

void Menu_Key_Ctrl::btn_default() {
  HOOK(&Menu_Key_Ctrl::btn_default, this);
  KeyInput::ResetKey();
  ReadKeys();
}

void Menu_Key_Ctrl::btn_apply() {
  HOOK(&Menu_Key_Ctrl::btn_apply, this);
  WriteKeys();
  UIWindows::CloseWindow(WindowID::Menu_Key);
}

TYPES(Menu_Key_View, Menu_Key_Ctrl);
LIVE_FIELDS(Menu_Key_View, Act_close, Act_default, Act_cancel, Act_apply, keysGrid);

}  // namespace game
