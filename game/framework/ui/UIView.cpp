#include "game/framework/ui/UIView.h"

#include "game/Common.h"

namespace game {
namespace {

// The three functions below have the hooks for NewCtrl, ListMsgs and HandleEvent, because most windows write these
// methods in a line of their header.
std::shared_ptr<UICtrl> NewCtrlOf(UIView* view) {
  HOOK_AS("UIView.NewCtrl", &UIView::NewCtrl, view);
  return view->NewCtrl();
}

std::vector<MsgId> ListMsgsOf(ICtrl* ctrl) {
  HOOK_AS("ICtrl.ListMsgs", &ICtrl::ListMsgs, ctrl);
  return ctrl->ListMsgs();
}

void HandleEventOf(ICtrl* ctrl, MsgBase* msg) {
  HOOK_AS("ICtrl.HandleEvent", &ICtrl::HandleEvent, ctrl, msg);
  ctrl->HandleEvent(msg);
}

}  // namespace

UICtrl::UICtrl(UIView* viewComponent) : ViewComponent(viewComponent) {}

std::vector<MsgId> UICtrl::ListMsgs() {
  return handlers_.Ids();
}

void UICtrl::HandleEvent(MsgBase* msg) {
  handlers_.Deliver(this, msg, typeid(*this));
}

void UICtrl::Activate(const script::Values& args) {
  HOOK(&UICtrl::Activate, this, args);
}

void UICtrl::FillAnew() {
  HOOK(&UICtrl::FillAnew, this);
}

void UICtrl::Deactivate() {
  HOOK(&UICtrl::Deactivate, this);
}

void UIView::Initial() {
  HOOK_OVER(&UIView::Initial, UIPanel::Initial, this);
  UIPanel::Initial();
  ctrlComponent = NewCtrlOf(this);
  if (!ctrlComponent) return;
  UnRegistSelf();  // from the ids in msgIds, to which On has begun to listen
  for (const MsgId id : ListMsgsOf(ctrlComponent.get()))
    if (std::count(msgIds.begin(), msgIds.end(), id) == 0) msgIds.push_back(id);
  RegistSelf();
  Face::facade().RegisterCtrl(ctrlComponent);
}

void UIView::ProcessEvent(MsgBase* msg) {
  HOOK_OVER(&UIView::ProcessEvent, MsgProcess::ProcessEvent, this, msg);
  UIPanel::ProcessEvent(msg);
  if (ctrlComponent) HandleEventOf(ctrlComponent.get(), msg);
}

std::vector<const MsgKind*> UIView::KindsOf(MsgId id) const {
  std::vector<const MsgKind*> kinds = UIPanel::KindsOf(id);
  if (ctrlComponent) std::ranges::copy(ctrlComponent->KindsOf(id), std::back_inserter(kinds));
  return kinds;
}

void UIView::Activate(const script::Values& args) {
  HOOK_OVER(&UIView::Activate, UIPanel::Activate, this, args);
  UIPanel::Activate(args);
  if (ctrlComponent) ctrlComponent->Activate(args);
}

void UIView::FillAnew() {
  HOOK_OVER(&UIView::FillAnew, UIPanel::FillAnew, this);
  UIPanel::FillAnew();
  if (ctrlComponent) ctrlComponent->FillAnew();
}

void UIView::Deactivate() {
  HOOK_OVER(&UIView::Deactivate, UIPanel::Deactivate, this);
  UIPanel::Deactivate();
  if (ctrlComponent) ctrlComponent->Deactivate();
}

void UIView::Delete() {
  HOOK_OVER(&UIView::Delete, UIPanel::Delete, this);
  UIPanel::Delete();
  if (ctrlComponent) Face::facade().RemoveCtrl(ctrlComponent.get());
}

// OnDestroyed removes the controller of a view that was destroyed without Delete, because the view's successor could
// not register its own otherwise.
void UIView::OnDestroyed() {
  UIPanel::OnDestroyed();
  if (ctrlComponent) Face::facade().RemoveCtrl(ctrlComponent.get());
}

TYPES(UIView, UICtrl);
LIVE_FIELDS(UIView, ctrlComponent);

}  // namespace game
