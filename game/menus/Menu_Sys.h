// Menu_Sys has the settings. A change takes effect at once, but only Apply stores it.
#pragma once

#include "game/menus/MenuCtrl.h"

namespace game {

class Menu_Sys_View : public UIView {
 public:
  Signal<> Act_close, Act_default, Act_cancel, Act_apply;
  Signal<int> Act_texture, Act_shadow, Act_advice;  // raised with the setting's value, from 1
  Signal<float> Act_voice_main;
  FIELDS(Menu_Sys_View)

  void LoadSetting(int texture, int shadow, float volume, int advice);

  PanelTables Tables() override;
  std::shared_ptr<UICtrl> NewCtrl() override;
  void Initial() override;
  void Hide() override;
};

class Menu_Sys_Ctrl : public MenuCtrl {
 public:
  FIELDS(Menu_Sys_Ctrl)

  explicit Menu_Sys_Ctrl(Menu_Sys_View* view);

  void OnRegister() override;
  void Deactivate() override;
  void LoadSetting();
  void GiveUpWhatIsNotKept();
  void ResetSetting();
  void SetShadow();

  void btn_close();
  void btn_default();
  void btn_apply();
  void tog_texture(int quality);
  void tog_shadow(int quality);
  void sld_voice_main(float volume);
  void tog_advice(int advice);

 private:
  void ShowSettings();
  void PutIntoEffect();
};

}  // namespace game
