#include "game/framework/ui/dialogs/HoverView.h"

#include "engine/input/Input.h"
#include "engine/scene/Layers.h"
#include "engine/ui/Widgets.h"
#include "game/Common.h"
#include "game/core/GlobalConfig.h"
#include "game/framework/tools/GOTools.h"
#include "game/framework/ui/kit/Focus.h"

namespace game {
namespace {

Ref<HoverView>& Registered() {
  return PerWorld<Ref<HoverView>>();
}

// BesideWidget returns a place above the widget, or below it if there is no room above. It is for players without a
// mouse: on a phone the pointer may be another finger, and with the keyboard there is no pointer.
Vec2 BesideWidget(const ui::Area& widget, const ui::Area& frame, float height) {
  constexpr float kGap = 8;
  const float above = widget.max.y + kGap + height;
  return {widget.min.x, above <= frame.max.y ? above : widget.min.y - kGap};
}

}  // namespace

PanelTables HoverView::Tables() {
  return {.children = {{"ImageText", imageText}, {"Image", image_}, {"Text", text_}}};
}

void HoverView::OnCreated() {
  HOOK_OVER(&HoverView::OnCreated, Component::OnCreated, this);
  HoverCtrl::RegistView(this);
}

void HoverView::Initial() {
  HOOK_OVER(&HoverView::Initial, UIPanel::Initial, this);
  UIPanel::Initial();
  nullSprite = image_->GetSprite();
  HideView();
}

void HoverView::Delete() {
  HOOK_OVER(&HoverView::Delete, UIPanel::Delete, this);
  HideView();  // otherwise the card would stay behind in another window
  UIPanel::Delete();
}

void HoverView::ShowViewOnUI(const std::string& text, ui::SpritePtr sprite, Vec2 offset, ui::Rectangle* parent,
                             bool lockPoint) {
  HOOK(&HoverView::ShowViewOnUI, this, text, sprite, offset, parent, lockPoint);
  if (!parent) return;
  Present(text, std::move(sprite), parent->Owner(), lockPoint ? std::nullopt : std::optional(offset));
  if (lockPoint) imageText->SetLocalPosition({offset.x, offset.y, 0});
}

void HoverView::ShowViewOnWorld(const std::string& text, ui::SpritePtr sprite, Vec2 offset) {
  HOOK(&HoverView::ShowViewOnWorld, this, text, sprite, offset);
  Show();  // the panel itself is loaded hidden, and no code opens it
  Present(text, std::move(sprite), Owner(), offset);
}

void HoverView::Present(const std::string& text, ui::SpritePtr sprite, Object& parent, std::optional<Vec2> fromMouse) {
  imageText->SetParent(&parent, Keep::Local);
  UpdateImageText(text, std::move(sprite));
  fromMouse_ = fromMouse;
  OnFrame();
}

void HoverView::UpdateImageText(const std::string& text, ui::SpritePtr sprite) {
  HOOK(&HoverView::UpdateImageText, this, text, sprite);
  text_->SetText(text);
  image_->SetSprite(sprite ? sprite : nullSprite);
  imageText->SetActive(true);
  ui::Rectangle::Of(*imageText).ForceLayout();
}

void HoverView::HideView() {
  HOOK(&HoverView::HideView, this);
  fromMouse_.reset();
  if (!imageText) return;
  imageText->SetActive(false);
  imageText->SetParent(&Owner(), Keep::Local);  // while all windows are being deleted, this destroys the card
}

// OnFrame hangs the card to the lower right of its point, and keeps it out of the bands around the picture.
void HoverView::OnFrame() {
  HOOK_OVER(&HoverView::OnFrame, Component::OnFrame, this);
  if (!fromMouse_ || !imageText) return;
  const Vec2 size = ui::Rectangle::Of(*imageText).Size() * imageText->WorldScale().x;
  const ui::Area frame = ui::Rectangle::Of(*Owner().Parent()).ScreenArea();
  Object* shownFor = imageText->Parent();
  const bool isForNoMouse = (GlobalConfig::IsOnPhone() && shownFor != &Owner()) || shownFor == kit::Focus();
  const Vec2 wanted = isForNoMouse ? BesideWidget(ui::Rectangle::Of(*shownFor).ScreenArea(), frame, size.y)
                                   : Input::PointerPosition() + *fromMouse_;
  const Vec3 point{std::min(wanted.x, frame.max.x - size.x), std::max(wanted.y, frame.min.y + size.y), 0};
  imageText->SetPosition(UIWindows::ScreenToCanvasPoint(point));
}

HoverView* HoverCtrl::HV() {
  HOOK(&HoverCtrl::HV);
  // The card is a child of the widget that it was last shown for, so it may have been destroyed with that widget's
  // window.
  if (Registered() && !Registered()->GetGameObject("ImageText")) UIWindows::DeleteWindow(WindowID::Hover);
  if (!Registered() || Registered()->Owner().IsDoomed()) UIWindows::ReadyWindow(WindowID::Hover);
  return Registered().Get();
}

void HoverCtrl::RegistView(HoverView* view) {
  HOOK(&HoverCtrl::RegistView, view);
  if (!Registered() || Registered()->Owner().IsDoomed()) {
    Registered() = view;
    return;
  }
  Log::Warning("There is already an HoverView created ({}). Destroying new one.", Registered()->Owner().name);
  Destroy(&view->Owner());
}

void HoverCtrl::AttachActions(Object* object, const Action<>& enter, const Action<>& exit, const Action<>& down) {
  HOOK(&HoverCtrl::AttachActions, object, enter, exit, down);
  if (!GOTools::InLayerMask(object, Layers::Mask({"UI", "Event"}))) return;
  const auto attach = [object](ui::EventKind kind, const Action<>& action) {
    if (action) GOTools::AddEvent(object, kind, [action](const ui::Event&) { action(); });
  };
  attach(ui::EventKind::Enter, enter);
  attach(ui::EventKind::Exit, exit);
  attach(ui::EventKind::Down, down);
}

void HoverCtrl::Show(const std::string& text, ui::SpritePtr sprite, Vec2 offset, ui::Rectangle* parent,
                     bool lockPoint) {
  HOOK(&HoverCtrl::Show, text, sprite, offset, parent, lockPoint);
  HoverView* view = HV();
  if (view && parent) view->ShowViewOnUI(text, sprite, offset, parent, lockPoint);
  if (view && !parent) view->ShowViewOnWorld(text, sprite, offset);
}

void HoverCtrl::Hide() {
  HOOK(&HoverCtrl::Hide);
  if (Registered()) Registered()->HideView();
}

TYPES(HoverView);
LIVE_FIELDS(HoverView, imageText, image_, text_, nullSprite);

}  // namespace game
