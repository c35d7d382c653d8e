// LoginView is the login window: a field for a name, a button for each account system on offer, and the choice of
// language.
#pragma once

#include "game/data/local/PrefSetting.h"
#include "game/framework/ui/UIPanel.h"
#include "game/net/AppConfig.h"

namespace engine::ui {
class Dropdown;
class InputField;
class Text;
}  // namespace engine::ui

namespace game {

class LoginView : public UIPanel {
 public:
  bool simpleModel = false;  // the window sets itself up, without the window manager
  FIELDS(LoginView, simpleModel)

  void Initial() override;
  void Show() override;
  void GoToNextView(LoginChannel provider);
  void SetButtonState(bool enabled);
  void LangChanged(int index);

  PanelTables Tables() override;
  void OnCreated() override;
  void OnStarted() override;
  void ProcessEvent(MsgBase* msg) override;

 private:
  void InitSub(UISubManager* sub, LoginChannel provider);
  void InitNameField();
  void NameChanged(const std::string& name);
  void FocusName();
  void TakeTyping();
  void InitLanguages();
  Routine ResetLang(PrefSetting::LANG language);
  Routine SwitchLanguage(PrefSetting::LANG language);

  Ref<ui::Text> text_ver, textTip, nameLength_;
  Ref<ui::InputField> username;
  Ref<ui::Dropdown> dpd_lang;
  std::vector<Ref<UISubManager>> btnSubs;
  bool locked_ = false;
};

}  // namespace game
