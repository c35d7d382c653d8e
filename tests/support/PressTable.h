// PressTable presses every key or button during every action that keeps the hero busy. It names the presses that get
// lost or count twice, and those that are carried out although the player has taken them back.
#pragma once

#include <gtest/gtest.h>

#include <map>

#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "game/core/GlobalConfig.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/Thumb.h"

namespace game {

struct PressTable {
  struct Deed {
    const char* name;
    std::function<void()> press;
    std::function<int()> done;  // how often it has been done up to now
  };
  struct Busy {
    const char* name;
    std::function<void()> begin;
    std::vector<std::string_view> apart{};  // deeds that mean nothing during this state
  };

  std::function<std::pair<int, float>()> doing;  // the hero's state, and for how long
  std::function<void()> renew;                   // makes the hero free, with all that the deeds need
  double frameLength = 1.0 / 60;
  std::vector<Busy> states;
  std::vector<Deed> deeds;

  // Use presses the key or, on a phone, the button.
  std::function<void()> Use(Key key, const char* button) {
    return [this, key, button] {
      if (GlobalConfig::IsOnPhone()) return ui::Thumb::Tap(button);
      ui::Player::Hold(key, true);
      Live(0.1);
      ui::Player::Hold(key, false);
    };
  }

  template <class State>
  std::function<int()> Entered(State state) {
    return [this, state] { return entered_[int(state)]; };
  }

  bool Until(FunctionRef<bool()> condition, double seconds) {
    for (double passed = 0; passed < seconds && !condition(); passed += frameLength) {
      World::Current().Frame(frameLength);
      const auto now = doing();
      if (now.first != last_.first || now.second < last_.second) ++entered_[now.first];
      last_ = now;
    }
    return condition();
  }
  void Live(double seconds) {
    Until([] { return false; }, seconds);
  }

  void Play() {
    constexpr double kStillHeld = 1, kPatience = 4, kForASecond = 0.7;
    for (const Busy& busy : states) {
      for (const Deed& deed : deeds) {
        if (std::ranges::count(busy.apart, deed.name)) continue;
        renew();
        busy.begin();
        const int before = deed.done();
        const auto isDone = [&] { return deed.done() > before; };
        deed.press();
        Until(isDone, kStillHeld);
        Input::FeedReleaseOfAll();
        Until(isDone, kPatience);
        Live(kForASecond);
        EXPECT_EQ(deed.done() - before, 1) << deed.name << " during " << busy.name;
      }
    }
  }

  // PlayChangesOfMind calls `change` after each press, while the hero is still busy. The deed must then not be done.
  void PlayChangesOfMind(const char* how, const std::function<void()>& change) {
    for (const Busy& busy : states) {
      for (const Deed& deed : deeds) {
        renew();
        busy.begin();
        const int before = deed.done();
        deed.press();
        change();
        Live(3);
        Input::FeedReleaseOfAll();
        EXPECT_EQ(deed.done(), before) << deed.name << " during " << busy.name << ", and then " << how;
      }
    }
  }

 private:
  std::map<int, int> entered_;
  std::pair<int, float> last_;
};

}  // namespace game
