/*
 * Wraps single engine widgets as components for scripts. Each widget wrapper looks its widget up
 * once in OnCreate, tests the reference before every use and clears it in OnDestroy. UIImage also
 * requests sprites that arrive later, and UIEffect owns a BaseEffect whose sorting order it
 * derives from a stored offset.
 */
#include "game/scriptframe/ui/UIWidgets.h"

#include "game/scriptframe/ResourcesManager.h"
#include "game/scriptframe/ui/UIClasses.h"
#include "game/scriptframe/ui/UILayer.h"
#include "game/scriptframe/ui/UIUtil.h"

namespace game::scriptframe {
namespace {

const bool kUIWidgetsExposed =
    script::Expose<&UIText::GetText, &UIText::SetText, &UIInput::GetText, &UIInput::SetText, &UISlider::GetValue,
                   &UISlider::SetValue, &UIImage::GetSpriteName, &UIImage::SetSpriteName, &UIEffect::Effect,
                   &UIEffect::GetOrder, &UIEffect::SetOrder>();

}  // namespace

void UIText::OnCreate(const Values& args) {
  UIBaseComponent::OnCreate(args);
  engine_uitext = UIUtil::FindText(Transform());
}

void UIText::OnDestroy() {
  engine_uitext = nullptr;
  UIBaseComponent::OnDestroy();
}

std::optional<std::string> UIText::GetText() const {
  // An empty optional means that there is no widget, which a caller can tell from a widget with
  // empty text.
  return engine_uitext ? std::optional(engine_uitext->GetText()) : std::nullopt;
}

void UIText::SetText(const std::string& text) {
  if (engine_uitext) engine_uitext->SetText(text);
}

void UIInput::OnCreate(const Values& args) {
  UIBaseComponent::OnCreate(args);
  engine_uiinput = UIUtil::FindInput(Transform());
}

void UIInput::OnDestroy() {
  engine_uiinput = nullptr;
  UIBaseComponent::OnDestroy();
}

std::optional<std::string> UIInput::GetText() const {
  return engine_uiinput ? std::optional(engine_uiinput->GetText()) : std::nullopt;
}

void UIInput::SetText(const std::string& text) {
  if (engine_uiinput) engine_uiinput->SetText(text);
}

void UISlider::OnCreate(const Values& args) {
  UIBaseComponent::OnCreate(args);
  engine_uislider = UIUtil::FindSlider(Transform());
}

void UISlider::OnDestroy() {
  engine_uislider = nullptr;
  UIBaseComponent::OnDestroy();
}

float UISlider::GetValue() const {
  return engine_uislider ? engine_uislider->NormalizedValue() : -1;
}

void UISlider::SetValue(float value) {
  if (engine_uislider) engine_uislider->SetNormalizedValue(value);
}

void UIImage::OnCreate(const Values& args) {
  // Both arguments must be present even when they are nil, and this is checked before the base
  // class sets anything up.
  if (args.size() < 2) throw std::invalid_argument("a UIImage is created with an atlas and a sprite's name");
  UIBaseComponent::OnCreate(args);
  atlas_config = args[0].As<std::optional<AtlasConfig::Config>>();
  // The name is only remembered here; no sprite is requested until SetSpriteName is called.
  spriteName_ = args[1].As<std::string>();
  engine_uiimage = UIUtil::FindImage(Transform());
}

void UIImage::OnDestroy() {
  engine_uiimage = nullptr;
  UIBaseComponent::OnDestroy();
}

void UIImage::SetSpriteName(const std::string& sprite_name) {
  // Stored before the request, because OnSpriteLoaded compares each arriving sprite with it.
  spriteName_ = sprite_name;
  if (!engine_uiimage) return;
  if (!atlas_config) throw std::invalid_argument("this UIImage has no atlas");
  AtlasManager::Instance().LoadImageAsync(*atlas_config, sprite_name, Act<&UIImage::OnSpriteLoaded>(this),
                                          {sprite_name});
}

void UIImage::OnSpriteLoaded(const ui::SpritePtr& sprite, const std::string& name) {
  // If "a" and then "b" are requested and "a" arrives last, its name no longer matches and it is
  // dropped. A null sprite leaves the present picture, and after OnDestroy there is no image left
  // to set.
  if (engine_uiimage && sprite && name == spriteName_) engine_uiimage->SetSprite(sprite);
}

void UIEffect::OnCreate(const Values& args) {
  UIBaseComponent::OnCreate(args);
  relativeOrder_ = Argument(args, 0).As<int>();
  const auto config = Argument(args, 1).As<BaseEffect::Config>();
  // Runs when the effect's object has arrived. It reads relativeOrder_ at that moment, so a
  // SetOrder made during loading still counts, and the caller's action comes after the order is
  // set.
  const auto created = [this, then = Callable(Argument(args, 2))](Object* go) {
    if (auto* rectangle = UIUtil::FindComponent<ui::Rectangle>(go)) rectangle->SetOffsets({}, {});
    SetOrder(relativeOrder_);
    then();
  };
  // Assigned before __init, so that SetOrder finds the effect even if the callback runs within
  // __init.
  effect_.reset(new BaseEffect());
  effect_->__init(Transform(), config, {this, created});
  // With a config, the callback above sets the order.
  if (!config) SetOrder(relativeOrder_);
}

void UIEffect::OnEnable() {
  UIBaseComponent::OnEnable();
  // BaseOrder is asked again on each enabling, so the effect follows a base that has changed
  // meanwhile.
  SetOrder(relativeOrder_);
}

void UIEffect::OnDestroy() {
  if (effect_) effect_->Delete();
  effect_.reset();
  UIBaseComponent::OnDestroy();
}

// Keeps the offset even without an effect. With a base of 100 and an offset of 3, the effect sorts
// at 103.
void UIEffect::SetOrder(int relative_order) {
  relativeOrder_ = relative_order;
  if (!effect_) return;
  effect_->SetSortingOrder(BaseOrder() + relative_order);
  effect_->SetSortingLayerName(kSortingLayer);
}

TYPES_BY(UIClasses::AddAll<UIText, UIImage, UIInput, UISlider, UIEffect>);
LIVE_FIELDS(UIEffect, effect_);

}  // namespace game::scriptframe
