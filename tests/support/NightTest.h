// NightTest leads a player through nights by clicks. The steps throw if they do not reach their goal.
#pragma once

#include "game/base/night/UnitManager.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/framework/ui/UIWindows.h"
#include "services/motel/DayClock.h"
#include "services/motel/Player.h"
#include "tests/support/MotelTest.h"
#include "tests/support/engine/Player.h"

namespace game {

class NightTest : public MotelTest {
 protected:
  static constexpr double kLongFrame = 0.1;  // keeps the number of frames small

  static UnitManager& Units() { return *Ref<UnitManager>(UnitManager::Instance()); }
  static int Owned(IdentityValueType resource) { return model::Player().currAssestsData.Get(resource); }

  void Await(const char* what, FunctionRef<bool()> condition) { MotelTest::Await(what, condition, kLongFrame); }

  void AwaitWindow(WindowID window) {
    Await("a window", [window] { return UIWindows::IsVisible(window); });
  }

  // The day waits while the player does not look, or reads the report of a night. The servers hear a moment later that
  // this is over.
  void AwaitThatTheServersDayWaits(bool waits = true) {
    Await("the servers to hear whether the day waits", [this, waits] {
      bool looks = waits;
      OnServer([&looks](const services::Player& player) { looks = player.isLooking; });
      return looks != waits;
    });
  }

  // ReachDusk skips the time again if the line has broken just before: the day then waits, and only the rest goes on.
  void ReachDusk() {
    Await("the servers' dusk", [this] {
      bool looks = false, isDusk = false;
      OnServer([&](const services::Player& player) {
        looks = player.isLooking;
        isDusk = !services::IsNight(player) && player.account.day.pause && player.account.day.leftTime == 0;
      });
      if (looks && !isDusk) servers->SkipTime(model::Player().endTime);
      return isDusk;
    });
    AwaitWindow(WindowID::NightBeginePanel);
  }

  void HaveSupper(const char* button = "CostFood") {
    ui::Player::Click(button);
    AwaitWindow(WindowID::NightDefenceModelPanel);
  }

  void BeginFight() {
    ReachDusk();
    HaveSupper();
    ui::Player::Click("StartOKButton");
    Await("the night", [] { return model::Player().dayType == DayType::Night; });
  }

  void AwaitResult() { AwaitWindow(WindowID::NightDefenceResultPanel); }

  void GreetTheMorning() {
    AwaitResult();
    ui::Player::Click("EndOKButton");
    Await("the day", [] { return Units().stage == NightStage::Day; });
    AttendTheMeeting();
  }
};

}  // namespace game
