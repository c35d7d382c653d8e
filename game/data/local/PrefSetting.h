// PrefSetting holds the player's settings on this device. A change stays in memory until Save; Load and Reset discard
// it.
#pragma once

#include "game/Common.h"

namespace game {

// PictureDefaults are the settings at the first start and after Reset. These values suit a phone; the launcher sets
// better ones if its computer can afford them.
struct PictureDefaults {
  int texture = 2, shadow = 1;
};

class PrefSetting : public Hookable {
 public:
  enum class LANG { ZH_CN, ZH_TW, EN_US };

  static PrefSetting& PS() { return PerWorld<PrefSetting>(); }
  PrefSetting();

  int Q_Texture() const;  // 1 to 3
  int Q_Shadow() const;   // 1 none, 2 hard, 3 as the engine has them
  float V_Main() const;   // 0 to 1
  int G_Advice() const;   // 1 on, 2 off
  LANG L_Main() const;    // only mirrored: the localisation manager keeps it

  // The setters ignore a value outside the range.
  void Set_Q_Texture(int quality);
  void Set_Q_Shadow(int quality);
  void Set_V_Main(float value);
  void Set_G_Advice(int guide);

  void Reset();
  void Load();
  void Save();
  // L_Main_Reset switches the language. L_Main changes once the new texts are in place.
  Routine L_Main_Reset(LANG language);

  FIELDS(PrefSetting)

 private:
  static LANG StrToLang(const std::string& name);
  static std::string LangToStr(LANG language);
  Routine SwitchLanguage(LANG language);

  int texture_ = 0, shadow_ = 0, advice_ = 0;
  float volume_ = 0;
  LANG language_ = LANG::ZH_CN;
};

using LANG = PrefSetting::LANG;
ENUM(LANG, ZH_CN, ZH_TW, EN_US)

}  // namespace game
