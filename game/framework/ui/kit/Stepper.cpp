#include "game/framework/ui/kit/Stepper.h"

#include "engine/ui/controls/Button.h"

namespace game::kit {
namespace {

constexpr double kFirstRepeat = 0.45, kLaterRepeats = 0.08;

int HeldDown(const Ref<Object>& button) {
  return button && Node(button).As<ui::Button>().State() == ui::ControlState::Pressed;
}

}  // namespace

void Stepper::Show(int value, int least, int most, const Action<int>& changed, std::function<bool(int)> mayHold) {
  least_ = least;
  most_ = std::max(least, most);
  value_ = std::clamp(value, least_, most_);
  changed_ = changed;
  mayHold_ = std::move(mayHold);
  Node(minus).OnClick([this] { Click(-1); });
  Node(plus).OnClick([this] { Click(1); });
  Write();
}

// Click ignores the release that ends a hold.
void Stepper::Click(int direction) {
  if (!std::exchange(repeated_, false)) Step(direction);
}

void Stepper::OnFrame() {
  const int direction = HeldDown(plus) - HeldDown(minus);
  if (direction == 0) {
    nextRepeat_ = 0;
    repeated_ = false;
  } else if (nextRepeat_ == 0) {
    nextRepeat_ = Clock::RealTime() + kFirstRepeat;
  } else if (Clock::RealTime() >= nextRepeat_) {
    nextRepeat_ = Clock::RealTime() + kLaterRepeats;
    if (direction > 0 && mayHold_ && !mayHold_(value_ + 1)) return;
    repeated_ = true;
    Step(direction);
  }
}

void Stepper::Step(int direction) {
  if (value_ == (direction < 0 ? least_ : most_)) return;
  value_ += direction;
  Write();
  changed_(value_);
}

void Stepper::Write() {
  Node(label).Text(value_);
  Node(minus).Enable(value_ > least_);
  Node(plus).Enable(value_ < most_);
}

TYPES(Stepper);

}  // namespace game::kit
