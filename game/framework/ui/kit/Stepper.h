// Stepper is a part of the theme: a number between a minus and a plus button. A button that is held goes on stepping.
#pragma once

#include "game/framework/ui/kit/Node.h"

namespace game::kit {

class Stepper : public Component {
 public:
  Ref<Object> minus, plus, label;
  FIELDS(Stepper, minus, plus, label)

  // `changed` is called only for the player's steps. A hold stops below the first value that `mayHold` refuses, and
  // only single clicks lead further.
  void Show(int value, int least, int most, const Action<int>& changed, std::function<bool(int)> mayHold = {});
  int Value() const { return value_; }

  void OnFrame() override;

 private:
  void Click(int direction);
  void Step(int direction);
  void Write();

  int value_ = 0, least_ = 0, most_ = 0;
  Action<int> changed_;
  std::function<bool(int)> mayHold_;
  double nextRepeat_ = 0;  // 0 while no button is held
  bool repeated_ = false;
};

}  // namespace game::kit
