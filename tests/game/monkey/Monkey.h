// Monkey is a player without a plan. Every deed prints a line, so that the cause can be found even after a crash, and
// is drawn from one seed:
//
//   ./check -R Monkey                                          a minute in each place, always the same one
//   MONKEY_SEED=7 MONKEY_SECONDS=3600 ./check -R Monkey.Motel  another course, for an hour of the game's time
//   MONKEY_CURIOSITY=600 …                                     mostly looking for lit buttons that do nothing
//   MONKEY_BAD_LINE=50 …                                       on a line that breaks again and again
//
// Between two deeds the servers finish all requests, so a seed always leads to the same course. Only matches run on a
// clock of their own.
#pragma once

#include <map>
#include <random>
#include <set>

#include "engine/input/Key.h"
#include "engine/ui/controls/WindowFrame.h"
#include "game/framework/ui/WindowID.h"
#include "tests/support/GameTest.h"

namespace game {

class Monkey : public GameTest {
 protected:
  Monkey();

  // Play stays at home, or goes on these missions again and again. Now and then the monkey must find home, where game
  // and server must agree.
  void Play(const std::vector<std::string>& missions = {});

 private:
  struct Deed {
    int weight;
    const char* name;
    void (Monkey::*perform)();
  };
  static const std::vector<Deed> kDeeds;

  struct OpenWindow {
    WindowID id{};
    bool canBeLeft = false, endsWithTyping = false;
    std::string cover{};  // what lies over the window's middle
  };
  // Sight is what Escape found, and whether Escape has opened or closed anything at once.
  struct Sight {
    int scene = 0;
    bool isTyping = false, isMenuOpen = false;
    std::vector<WindowID> calls{};  // see Calls
    std::vector<OpenWindow> windows{};
    std::vector<const ui::WindowFrame*> frames{};
    bool hasChanged = false, hasSurprise = false;
  };

  int Below(int limit) { return int(chance_() % uint32_t(limit)); }
  float Share() { return float(Below(10001)) / 10000; }
  template <class List>
  const auto& OneOf(const List& list) {
    return list[size_t(Below(int(std::size(list))))];
  }
  void Tell(const std::string& what);

  void Live(double seconds);
  void AwaitAnswers();
  void Act();
  void CheckLog();

  Object* SomethingToClick();
  Vec2 SomePoint();
  Key SomeKey();

  void Click();
  void TryButton();
  void ClickTwice();
  void ClickTwoAtOnce();
  void ClickAnywhere();
  void Drag();
  void TurnWheel();
  void PressKey();
  static std::vector<OpenWindow> OpenWindows();
  static std::vector<WindowID> Calls();
  void LookBeforeEscape();
  void LookAfterEscape();
  void PressEscape();
  void HoldKeys();
  void WalkToSomething();
  void Type();
  void Resize();
  void ChangeLanguage();
  void LookAway();
  void Stall();
  void CutLine();
  void SpoilLine();  // the line breaks once at each request
  void SlowLine();
  void SkipHours();
  void Restart();

  void SwitchTo(const std::string& language);
  void SignInAgain();
  void StartNewPlayer();
  static bool IsAtTheMotel();
  static bool IsHome();
  void GoOut(const std::vector<std::string>& missions);
  void FindHome();
  void CompareWithAFreshGame();

  static constexpr double kMatchPace = 8;  // how much faster a match runs
  std::mt19937 chance_;
  uint32_t seed_ = 1;
  double duration_ = 60, played_ = 0, owed_ = 0;
  bool patient_ = true;
  int player_ = 0;
  std::map<std::string, int> clicks_, idle_;  // by path
  std::set<std::string> faults_;
  Sight seen_;
  bool isLooking_ = false;
};

}  // namespace game
