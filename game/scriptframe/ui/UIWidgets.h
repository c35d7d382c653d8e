// UIWidgets.h has the wrappers of single widgets. Each finds its widget on its object or below it. Without a widget,
// reading returns an empty value and writing does nothing.
#pragma once

#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/Slider.h"
#include "game/scriptframe/BaseEffect.h"
#include "game/scriptframe/ui/UIBaseComponent.h"

namespace game::scriptframe {

class UIText : public UIBaseComponent {
 public:
  Ref<ui::Text> engine_uitext;
  FIELDS(UIText, engine_uitext)

  void OnCreate(const Values& args) override;
  void OnDestroy() override;
  std::optional<std::string> GetText() const;
  void SetText(const std::string& text);
};

class UIInput : public UIBaseComponent {
 public:
  Ref<ui::InputField> engine_uiinput;
  FIELDS(UIInput, engine_uiinput)

  void OnCreate(const Values& args) override;
  void OnDestroy() override;
  std::optional<std::string> GetText() const;
  void SetText(const std::string& text);
};

class UISlider : public UIBaseComponent {
 public:
  Ref<ui::Slider> engine_uislider;
  FIELDS(UISlider, engine_uislider)

  void OnCreate(const Values& args) override;
  void OnDestroy() override;
  float GetValue() const;  // 0 to 1; -1 without a slider
  void SetValue(float value);
};

// A UIImage is created with an AtlasConfig::Config and a sprite's name; either may be nil.
class UIImage : public UIBaseComponent {
 public:
  Ref<ui::Image> engine_uiimage;
  std::optional<AtlasConfig::Config> atlas_config;
  FIELDS(UIImage, engine_uiimage, atlas_config)

  void OnCreate(const Values& args) override;
  void OnDestroy() override;
  const std::string& GetSpriteName() const { return spriteName_; }
  void SetSpriteName(const std::string& sprite_name);  // the last request wins, in whatever order the sprites arrive

 private:
  void OnSpriteLoaded(const std::shared_ptr<const ui::Sprite>& sprite, const std::string& name);

  std::string spriteName_;
};

// A UIEffect is created with its order, counted from its window's; an EffectConfig::Config; and an action that is
// called when its object has arrived. All may be left out.
class UIEffect : public UIBaseComponent {
 public:
  FIELDS(UIEffect)

  void OnCreate(const Values& args) override;
  void OnEnable() override;
  void OnDestroy() override;
  BaseEffect* Effect() const { return effect_.get(); }
  int GetOrder() const { return relativeOrder_; }
  void SetOrder(int relative_order);

 private:
  int relativeOrder_ = 0;
  Owned<BaseEffect> effect_;
};

}  // namespace game::scriptframe
