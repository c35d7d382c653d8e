#include "game/framework/ui/UIPanel.h"

#include "game/Common.h"

namespace game {
namespace {

const bool kUIPanelExposed = script::Expose<&UIPanel::Fix, &UIPanel::SetFix>();

}  // namespace

void ShowByScale(Object* object, bool shown) {
  if (object) object->SetLocalScale(shown ? Vec3::One() : Vec3{});
}

bool IsShownByScale(const Object& object) {
  return object.WorldScale().x != 0;
}

std::shared_ptr<UIAtlas> UIPanel::Atals(const std::string& atlasName) {
  HOOK(&UIPanel::Atals, atlasName);
  return AtlasCache::GetAtals(atlasHead + atlasName);
}

ui::SpritePtr UIPanel::Sprite(const std::string& atlasName, const std::string& spriteName) {
  HOOK(&UIPanel::Sprite, atlasName, spriteName);
  return AtlasCache::GetAtalsSprite(atlasHead + atlasName, spriteName);
}

bool UIPanel::IsVisible() const {
  HOOK(&UIPanel::IsVisible, this);
  return fix_ && UIWindows::IsVisible(WindowID(fix_->UIID));
}

// A deleted window's object lives until the end of the frame. If it still calls OpenWindow, its successor must not be
// opened.
void UIPanel::OpenWindow() {
  HOOK(&UIPanel::OpenWindow, this);
  if (fix_ && UIWindows::Loaded(WindowID(fix_->UIID)) == this) UIWindows::OpenWindow(WindowID(fix_->UIID));
}

void UIPanel::CloseWindow() {
  HOOK(&UIPanel::CloseWindow, this);
  if (fix_) UIWindows::CloseWindow(WindowID(fix_->UIID));
}

void UIPanel::Initial() {
  HOOK(&UIPanel::Initial, this);
  InitialBases();
  ShowByScale(&Owner(), false);
}

void UIPanel::Ready() {
  HOOK(&UIPanel::Ready, this);
}

void UIPanel::Activate(const script::Values& args) {
  HOOK(&UIPanel::Activate, this, args);
}

void UIPanel::FillAnew() {
  HOOK(&UIPanel::FillAnew, this);
}

void UIPanel::Deactivate() {
  HOOK(&UIPanel::Deactivate, this);
}

// Delete unregisters the window at once, because its object lives until the end of the frame, and a successor may be
// loaded before then.
void UIPanel::Delete() {
  HOOK(&UIPanel::Delete, this);
  UnRegistSelf();
  UnregisterNames();
  Destroy(&Owner());
}

void UIPanel::Show() {
  HOOK(&UIPanel::Show, this);
  ShowByScale(&Owner(), true);
}

void UIPanel::ReShow() {
  HOOK(&UIPanel::ReShow, this);
  ShowByScale(&Owner(), true);
}

void UIPanel::Hide() {
  HOOK(&UIPanel::Hide, this);
  ShowByScale(&Owner(), false);
}

void UIPanel::OnShow() {
  HOOK(&UIPanel::OnShow, this);
}

void UIPanel::OnHide() {
  HOOK(&UIPanel::OnHide, this);
}

const bool kUIPanelConstants = script::Expose<&UIPanel::atlasHead>();
TYPES(UIPanel);

}  // namespace game
