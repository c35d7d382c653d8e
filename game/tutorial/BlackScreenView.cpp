#include "game/tutorial/BlackScreenView.h"

#include "engine/ui/WidgetTweens.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

// No message opens this window. It is shown from the start, with its bands off the screen.
void BlackScreenView::Initial() {
  HOOK_OVER(&BlackScreenView::Initial, UIPanel::Initial, this);
  InitialBases();
  ctrl = std::make_shared<BlackScreenCtrl>(this);
  On<&BlackScreenView::SlideIn>(UIBlackScreen::Show);
  On<&BlackScreenView::SlideOut>(UIBlackScreen::Hide);
}

void BlackScreenView::OnStarted() {
  if (isSimple) Initial();
}

BlackScreenCtrl::BlackScreenCtrl(UIPanel* panel)
    : uiBase(panel),
      up(&kit::Node(panel)["Up_n"].As<ui::Rectangle>()),
      down(&kit::Node(panel)["Down_n"].As<ui::Rectangle>()) {}

void BlackScreenCtrl::ShowBlack() {
  HOOK(&BlackScreenCtrl::ShowBlack, this);
  SlideTo(270);
}

void BlackScreenCtrl::HideBlack() {
  HOOK(&BlackScreenCtrl::HideBlack, this);
  SlideTo(370);
}

void BlackScreenCtrl::SlideTo(float y) {
  constexpr float kSeconds = 0.5f;
  Tween::Sequence(*uiBase)
      .Append(tween::MoveAnchored(*up, {0, y}, kSeconds))
      .Join(tween::MoveAnchored(*down, {0, -y}, kSeconds))
      .OnComplete([] { MsgCenter::SendMsgEasy(QuestEvent::QuestDo); });
}

TYPES(BlackScreenView, BlackScreenCtrl);
LIVE_FIELDS(BlackScreenView, ctrl);

}  // namespace game
