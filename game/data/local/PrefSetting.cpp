#include "game/data/local/PrefSetting.h"

#include "engine/core/Preferences.h"
#include "game/bundles/LocalManager.h"

namespace game {
namespace {

constexpr const char* kTextureKey = "q_texture";
constexpr const char* kShadowKey = "q_shadow";
constexpr const char* kVolumeKey = "v_main";
constexpr const char* kAdviceKey = "g_advice";

PrefSetting* PS() {
  return &PrefSetting::PS();
}

const bool kPrefSettingExposed = script::Expose<&PS>("PrefSetting");

}  // namespace

PrefSetting::PrefSetting() {
  HOOK_NEW();
  Reset();
}

void PrefSetting::Reset() {
  HOOK(&PrefSetting::Reset, this);
  const PictureDefaults& device = PerWorld<PictureDefaults>();
  texture_ = device.texture;
  shadow_ = device.shadow;
  volume_ = 0.7f;
  advice_ = 1;
  language_ = StrToLang(scriptframe::LocalManager::Instance().lang);
}

void PrefSetting::Load() {
  HOOK(&PrefSetting::Load, this);
  Reset();
  texture_ = Preferences::GetInt(kTextureKey, texture_);
  shadow_ = Preferences::GetInt(kShadowKey, shadow_);
  volume_ = Preferences::GetFloat(kVolumeKey, volume_);
  advice_ = Preferences::GetInt(kAdviceKey, advice_);
}

void PrefSetting::Save() {
  HOOK(&PrefSetting::Save, this);
  Preferences::SetInt(kTextureKey, texture_);
  Preferences::SetInt(kShadowKey, shadow_);
  Preferences::SetFloat(kVolumeKey, volume_);
  Preferences::SetInt(kAdviceKey, advice_);
  Preferences::Flush();  // at once, because a game whose terminal is closed has no time to do it at its end
}

void PrefSetting::Set_Q_Texture(int quality) {
  HOOK(&PrefSetting::Set_Q_Texture, this, quality);
  if (quality >= 1 && quality <= 3) texture_ = quality;
}

void PrefSetting::Set_Q_Shadow(int quality) {
  HOOK(&PrefSetting::Set_Q_Shadow, this, quality);
  if (quality >= 1 && quality <= 3) shadow_ = quality;
}

void PrefSetting::Set_V_Main(float value) {
  HOOK(&PrefSetting::Set_V_Main, this, value);
  if (value >= 0 && value <= 1) volume_ = value;
}

void PrefSetting::Set_G_Advice(int guide) {
  HOOK(&PrefSetting::Set_G_Advice, this, guide);
  if (guide == 1 || guide == 2) advice_ = guide;
}

Routine PrefSetting::L_Main_Reset(LANG language) {
  HOOK(&PrefSetting::L_Main_Reset, this, language);
  return SwitchLanguage(language);
}

Routine PrefSetting::SwitchLanguage(LANG language) {
  AWAIT(scriptframe::LocalManager::Instance().ResetLang(LangToStr(language)));
  language_ = language;
}

LANG PrefSetting::StrToLang(const std::string& name) {
  HOOK(&PrefSetting::StrToLang, name);
  return EnumValue<LANG>(name).value_or(LANG::ZH_CN);
}

std::string PrefSetting::LangToStr(LANG language) {
  HOOK(&PrefSetting::LangToStr, language);
  return EnumName(language);
}

int PrefSetting::Q_Texture() const {
  HOOK(&PrefSetting::Q_Texture, this);
  return texture_;
}

int PrefSetting::Q_Shadow() const {
  HOOK(&PrefSetting::Q_Shadow, this);
  return shadow_;
}

float PrefSetting::V_Main() const {
  HOOK(&PrefSetting::V_Main, this);
  return volume_;
}

int PrefSetting::G_Advice() const {
  HOOK(&PrefSetting::G_Advice, this);
  return advice_;
}

LANG PrefSetting::L_Main() const {
  HOOK(&PrefSetting::L_Main, this);
  return language_;
}

TYPES(PrefSetting, LANG);
LIVE_FIELDS(PrefSetting, volume_, advice_);

}  // namespace game
