// The sweep shows every window, filled with real data and in both languages. It fails on faults that a player would
// notice (Inspection.h), also in a phone's larger print, on a text that the tables lack, on any warning, and if the
// window shows something else once it has been filled anew. In the motel, the servers then change all that there is to
// show, and the open window must show the same as after it is opened again. A window joins from a file named
// "…Sweep.cpp" in its area's folder of tests:
//
//   SWEEP(BaseBuild, MotelTest) {             // a WindowID or a constant of one, and any fixture that is a WorldTest
//     MsgCenter::SendMsgEasy(UIBaseBuild::Show);
//     Look("first");                          // a state on the way; the last one is looked at by itself
//     ui::Player::Click("RightBtn");
//   }
//
// Its tests are WindowSweep.<File>_<Window>_en and _zh, so `./check -R Sweep.Construction` runs one file's and
// `./check -R _BaseBuild` one window's. With SHOTS=folder a picture is kept of every look.
#pragma once

#include <gtest/gtest.h>

#include "game/framework/MsgCenter.h"
#include "game/framework/ui/UIWindows.h"
#include "tests/support/engine/Player.h"

namespace services {
class Services;
}

namespace game {

class GameTest;

// Sweeper is the first base of a sweep's test, so that the fixture starts the game in the sweep's language.
class Sweeper {
 public:
  struct Entry {
    WindowID window{};
    std::string name{};
    std::string language{};
  };

  using Factory = testing::Test* (*)(const Entry&);
  static bool List(WindowID window, const char* name, const char* file, int line, Factory make);  // before main starts
  static const std::vector<WindowID>& Listed();

 protected:
  explicit Sweeper(Entry entry);
  ~Sweeper();

  void Look(const std::string& state = {});
  // Excuse accepts all findings that contain these words, for example a name that stays Latin, or a text that ends in
  // an ellipsis.
  void Excuse(const std::string& words) { excuses_.push_back(words); }
  bool InChinese() const { return entry_.language == "zh"; }

  using Patience = FunctionRef<bool(FunctionRef<bool()> condition)>;

  void Begin(bool gameHasStarted);
  void FollowTheServers(services::Services& servers, Patience await);

 private:
  bool IsExcused(const std::string& finding) const;
  bool IsFollowed() const;  // in one language only, because the other would add nothing

  Entry entry_;
  std::vector<std::string> excuses_;
  std::shared_ptr<std::vector<std::string>> missingTexts_ = std::make_shared<std::vector<std::string>>();
};

template <class Fixture>
class Sweep : public Sweeper, public Fixture {
 public:
  explicit Sweep(const Sweeper::Entry& entry) : Sweeper(entry) {}

 private:
  virtual void Present() = 0;

  void TestBody() final {
    constexpr bool kWithServers = std::is_base_of_v<GameTest, Fixture>;
    Begin(kWithServers);
    Present();
    if (!this->HasFatalFailure()) Look();
    if constexpr (kWithServers) {
      const auto await = [this](FunctionRef<bool()> condition) { return this->WaitUntil(condition); };
      if (!this->HasFatalFailure()) FollowTheServers(*this->servers, await);
    }
    EXPECT_EQ(this->TakeComplaints(), std::vector<std::string>{});
  }
};

}  // namespace game

#define SWEEP(Window, Fixture)                                                                 \
  class Window##Sweep : public Sweep<Fixture> {                                                \
    using Sweep<Fixture>::Sweep;                                                               \
    void Present() override;                                                                   \
  };                                                                                           \
  [[maybe_unused]] const bool kListed##Window##Sweep = Sweeper::List(                          \
      [] {                                                                                     \
        using enum WindowID;                                                                   \
        return Window;                                                                         \
      }(),                                                                                     \
      #Window, __FILE__, __LINE__,                                                             \
      [](const Sweeper::Entry& entry) -> testing::Test* { return new Window##Sweep(entry); }); \
  void Window##Sweep::Present()
