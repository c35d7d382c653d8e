/*
 * Carries the settings between the controls of the window, PrefSetting, and the sound and picture
 * of the game. A choice raises a signal with its value; the controller puts it into PrefSetting
 * and, except for the advice, passes it on to the sound or the picture. In the other direction
 * PrefSetting is loaded or reset first, and ShowSettings then copies it into the controls.
 * PrefSetting therefore holds values that are not yet stored until btn_apply saves them, and Hide
 * and Deactivate load the stored ones again.
 */
#include "game/menus/Menu_Sys.h"

#include "engine/ui/Widgets.h"
#include "game/audio/AudioController.h"
#include "game/core/GlobalConfig.h"
#include "game/data/local/PrefSetting.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/framework/ui/kit/WayBack.h"
#include "game/menus/PictureSettings.h"

namespace game {
namespace {

constexpr TxT kFullScreenKeys{10507};

constexpr std::pair<const char*, TxT> kSettingLabels[] = {
    {"txt_FullScreen", kFullScreenKeys},        {"Texture_c/txt_Name", TxT::menu_texture},
    {"Texture_c/txt_Low", TxT::menu_low},       {"Texture_c/txt_Middle", TxT::menu_middle},
    {"Texture_c/txt_High", TxT::menu_high},     {"Shadow_c/txt_Name", TxT::menu_shadow},
    {"Shadow_c/txt_Low", TxT::advicekey_close}, {"Shadow_c/txt_High", TxT::advicekey_open},
    {"Voice_Main_c/txt_Name", TxT::menu_voice}, {"Advice_c/txt_Name", TxT::advicekey},
    {"Advice_c/txt_True", TxT::advicekey_open}, {"Advice_c/txt_False", TxT::advicekey_close}};

// The signal also tells which setting a toggle belongs to, and LoadSetting compares it for that. A
// toggle with a new signal needs a case there, or it would be set by the advice.
constexpr struct SettingToggle {
  const char* path;
  Signal<int> Menu_Sys_View::*act;
  int value;
} kSettingToggles[] = {
    {"Texture_c/tog_Low", &Menu_Sys_View::Act_texture, 1},  {"Texture_c/tog_Middle", &Menu_Sys_View::Act_texture, 2},
    {"Texture_c/tog_High", &Menu_Sys_View::Act_texture, 3}, {"Shadow_c/tog_True", &Menu_Sys_View::Act_shadow, 1},
    {"Shadow_c/tog_False", &Menu_Sys_View::Act_shadow, 2},  {"Advice_c/tog_True", &Menu_Sys_View::Act_advice, 1},
    {"Advice_c/tog_False", &Menu_Sys_View::Act_advice, 2}};

constexpr const char* kVolumeSlider = "Voice_Main_c/sld_Voice";

// A stored value may be one that has no toggle. So SetToggle may leave the group without a choice, which the player
// cannot.
void SetToggle(ui::Toggle& toggle, bool on) {
  // The toggle must belong to a group.
  ui::ToggleGroup& group = *toggle.FindGroup();
  // With a stored texture of 5, for example, all three toggles go off, which the group accepts
  // only while allowsNone is true.
  group.allowsNone = true;
  toggle.SetOn(on);
  group.allowsNone = false;
}

}  // namespace

PanelTables Menu_Sys_View::Tables() {
  return DefaultCancelApply(*this, TxT::menu_setSys);
}

std::shared_ptr<UICtrl> Menu_Sys_View::NewCtrl() {
  HOOK(&Menu_Sys_View::NewCtrl, this);
  return std::make_shared<Menu_Sys_Ctrl>(this);
}

void Menu_Sys_View::Initial() {
  HOOK_OVER(&Menu_Sys_View::Initial, UIView::Initial, this);
  UIView::Initial();
  const kit::Node window(this);
  for (const auto& [path, text] : kSettingLabels) window[path].Text(text);
  window["txt_FullScreen"].Show(!GlobalConfig::IsOnPhone());
  for (const SettingToggle& toggle : kSettingToggles) {
    // The handler keeps a reference to the entry, which is valid because the table is static.
    Listen::ToToggle(window[toggle.path].Get(), [this, &toggle](bool on) {
      // A change in a group turns one toggle off and another on. Only the one that goes on counts,
      // so a step from Low to High raises 3 and nothing for Low.
      if (on) (this->*toggle.act).Raise(toggle.value);
    });
  }
  Listen::ToSlider(window[kVolumeSlider].Get(), [this](float volume) { Act_voice_main.Raise(volume); });
}

// Hide undoes changes that were not applied, because the window may also be closed by the game, for instance when the
// hero is brought home.
void Menu_Sys_View::Hide() {
  HOOK_OVER(&Menu_Sys_View::Hide, UIPanel::Hide, this);
  UIView::Hide();
  // The cast holds because NewCtrl makes a Menu_Sys_Ctrl. After Apply this does no harm to the new
  // settings, as they were saved before the window closed.
  static_cast<Menu_Sys_Ctrl&>(*ctrlComponent).GiveUpWhatIsNotKept();
}

// The four values are copies taken before the first control is set. So a control that raises its
// signal on the way cannot alter what the others receive.
void Menu_Sys_View::LoadSetting(int texture, int shadow, float volume, int advice) {
  HOOK(&Menu_Sys_View::LoadSetting, this, texture, shadow, volume, advice);
  const kit::Node window(this);
  for (const auto& [path, act, value] : kSettingToggles) {
    const int setting = act == &Menu_Sys_View::Act_texture  ? texture
                        : act == &Menu_Sys_View::Act_shadow ? shadow
                                                            : advice;
    // Each toggle is set, not just the chosen one: a texture of 2 turns Middle on and both Low and
    // High off.
    SetToggle(window[path].As<ui::Toggle>(), value == setting);
  }
  window[kVolumeSlider].As<ui::Slider>().SetValue(volume);
}

Menu_Sys_Ctrl::Menu_Sys_Ctrl(Menu_Sys_View* view) : MenuCtrl(view) {
  HOOK_NEW(view);
  HearDefaultCancelApply(*view, *this);
  view->Act_texture.Add([this](int quality) { tog_texture(quality); });
  view->Act_shadow.Add([this](int quality) { tog_shadow(quality); });
  view->Act_voice_main.Add([this](float volume) { sld_voice_main(volume); });
  view->Act_advice.Add([this](int advice) { tog_advice(advice); });
}

void Menu_Sys_Ctrl::OnRegister() {
  HOOK_OVER(&Menu_Sys_Ctrl::OnRegister, ICtrl::OnRegister, this);
  LoadSetting();
}

// If the player is called away before pressing a button, the changes are not applied.
void Menu_Sys_Ctrl::Deactivate() {
  HOOK_OVER(&Menu_Sys_Ctrl::Deactivate, UICtrl::Deactivate, this);
  // A hidden window has nothing to undo, since Hide has already done it.
  if (!UIWindows::IsVisible(WindowID::Menu_Sys)) return;
  PrefSetting::PS().Load();
  // This reads PrefSetting, so it must come after Load. The controls are left as they are.
  PutIntoEffect();
}

void Menu_Sys_Ctrl::LoadSetting() {
  HOOK(&Menu_Sys_Ctrl::LoadSetting, this);
  PrefSetting::PS().Load();
  ShowSettings();
}

// LoadSetting brings back only the stored values and the controls. The sound and the picture still
// follow the rejected choice until PutIntoEffect.
void Menu_Sys_Ctrl::GiveUpWhatIsNotKept() {
  LoadSetting();
  PutIntoEffect();
}

// This changes the values and the controls, not yet the sound or the picture, which btn_default
// sees to afterwards.
void Menu_Sys_Ctrl::ResetSetting() {
  HOOK(&Menu_Sys_Ctrl::ResetSetting, this);
  PrefSetting::PS().Reset();
  ShowSettings();
}

void Menu_Sys_Ctrl::ShowSettings() {
  const PrefSetting& now = PrefSetting::PS();
  ViewAs<Menu_Sys_View>().LoadSetting(now.Q_Texture(), now.Q_Shadow(), now.V_Main(), now.G_Advice());
}

// The value is not passed along: ApplyPictureSettings reads it from PrefSetting, so it must be set
// there before this call.
void Menu_Sys_Ctrl::SetShadow() {
  HOOK(&Menu_Sys_Ctrl::SetShadow, this);
  ApplyPictureSettings();
}

// SetShadow covers the texture setting as well, because ApplyPictureSettings applies both. The
// advice needs no step here.
void Menu_Sys_Ctrl::PutIntoEffect() {
  AudioController::Instance().Set_DefaultVolue(PrefSetting::PS().V_Main());
  SetShadow();
}

void Menu_Sys_Ctrl::btn_close() {
  HOOK(&Menu_Sys_Ctrl::btn_close, this);
  // Nothing is undone here, because Hide does that however the window is closed.
  kit::LeaveWindow(*ViewComponent);
}

void Menu_Sys_Ctrl::btn_default() {
  HOOK(&Menu_Sys_Ctrl::btn_default, this);
  ResetSetting();
  PutIntoEffect();
}

void Menu_Sys_Ctrl::btn_apply() {
  HOOK(&Menu_Sys_Ctrl::btn_apply, this);
  // Save must come before the closing, or Hide would load the old settings over the new ones.
  PrefSetting::PS().Save();
  UIWindows::CloseWindow(WindowID::Menu_Sys);
}

void Menu_Sys_Ctrl::tog_texture(int quality) {
  HOOK(&Menu_Sys_Ctrl::tog_texture, this, quality);
  // ApplyPictureSettings takes the quality from PrefSetting, so the new value has to be there
  // first.
  PrefSetting::PS().Set_Q_Texture(quality);
  ApplyPictureSettings();
}

void Menu_Sys_Ctrl::tog_shadow(int quality) {
  HOOK(&Menu_Sys_Ctrl::tog_shadow, this, quality);
  Log::Info("shadows: {}", quality);
  PrefSetting::PS().Set_Q_Shadow(quality);
  SetShadow();
}

void Menu_Sys_Ctrl::sld_voice_main(float volume) {
  HOOK(&Menu_Sys_Ctrl::sld_voice_main, this, volume);
  PrefSetting::PS().Set_V_Main(volume);
  // The sound gets the volume directly, so the player hears the change while moving the slider.
  AudioController::Instance().Set_DefaultVolue(volume);
}

void Menu_Sys_Ctrl::tog_advice(int advice) {
  HOOK(&Menu_Sys_Ctrl::tog_advice, this, advice);
  // Only PrefSetting learns of the advice. There is nothing to refresh, unlike with the picture
  // and the sound.
  PrefSetting::PS().Set_G_Advice(advice);
}

TYPES(Menu_Sys_View, Menu_Sys_Ctrl);
LIVE_FIELDS(Menu_Sys_View, Act_close, Act_default, Act_cancel, Act_apply, Act_texture, Act_shadow, Act_advice,
            Act_voice_main);

}  // namespace game
