// GameTest is the fixture of whole stories: the game as its launcher starts it, without a screen and on a clock that
// never waits, beside its services, in a home of its own.
//
//   Launch();  SignIn("Ada");  ui::Player::Click("BuildBtn");  servers->SkipTime(60);  Await("the kitchen", …);
#pragma once

#include "engine/core/Files.h"
#include "engine/script/Value.h"
#include "game/Common.h"
#include "game/Game.h"
#include "game/core/GameSceneID.h"
#include "services/Services.h"
#include "tests/support/engine/WorldTest.h"

namespace game {

class GameTest : public WorldTest {
 public:
  static constexpr double kMatchPace = 4;   // times the speed of a clock
  static inline std::string usualLanguage;  // for a Start without a language

 protected:
  GameTest();
  // For a second player whose game uses the services of another process; `host` is the home of those.
  explicit GameTest(const Files::Path& host);
  ~GameTest() override;

  // Start opens the launch scene and returns at once. The steps below throw, with the log's errors, if they do not
  // reach their goal.
  void Start(const StartOptions& options = {});
  // Launch leads from the start to the login window.
  void Launch(const StartOptions& options = {});
  // SignIn leads from the login window to the motel. An unknown name gets a new account; "Tess" may use the testers'
  // routes.
  void SignIn(const std::string& name = "Tester");
  // WaitForScene waits until no switch is under way and the scene has been entered.
  void WaitForScene(GameSceneID id);

  // OnServer reads or changes the signed-in player's account on the server. Changes of the stock are pushed to the
  // game.
  void OnServer(const std::function<void(services::Player&)>& step);

  // Quit ends the application, whatever it is doing. The home and the services stay for the next Start.
  void Quit();

  // InStep ends a story, once its last answer has come: it succeeds if the model holds what the server knows, and the
  // open windows show the model. It waits for pushes that are under way, and names what still differs. See
  // instep/Comparison.h.
  [[nodiscard]] testing::AssertionResult InStep(double seconds = 20);

  // DropLines breaks all lines, and waits until the game has noticed. On a busy machine that takes a while, and a story
  // that went on before would find the old line in order.
  void DropLines();

  // StartServicesForMatches restarts the services. Matches then begin soon, and run at kMatchPace.
  void StartServicesForMatches();
  // WaitInMatch runs frames at the match's pace, because the relay hangs up on a game that runs ahead of it. It gives
  // up after `seconds`, both of a clock and of the world, which falls behind on a busy machine.
  [[nodiscard]] bool WaitInMatch(
      FunctionRef<bool()> condition, double seconds, FunctionRef<void()> inEachFrame = [] {});

  // IsLineQuiet is true if the game is signed in and all its requests have been answered.
  static bool IsLineQuiet();
  // Await lets game time fly, but not while the servers have something to answer: they take real time for that. It
  // throws if the condition does not come to hold.
  void Await(const std::string& what, FunctionRef<bool()> condition, double frame = 0.05);
  void AwaitQuietLine() {
    Await("a quiet line", [] { return IsLineQuiet(); });
  }

  // Lua runs a text in the game's Lua machine and returns its first result.
  script::Value Lua(const std::string& text);

  // TakeErrors returns the warnings and errors of the engine's log, and the errors of the script framework, since the
  // last call. A test fails if it ends without having taken them all.
  std::vector<std::string> TakeErrors();

  const Files::Path home = Files::MakeTemporaryFolder();
  const Files::Path content = Files::Package();
  Files::Path package = content;                // what Start runs from: loose content, or a folder of bundles
  std::unique_ptr<services::Services> servers;  // their time stands still except for SkipTime
  bool asksItself = false;  // the test sends requests itself, without a window that names a price: see PriceWatch

 private:
  void Prepare();

  std::shared_ptr<std::vector<std::string>> reported_ = std::make_shared<std::vector<std::string>>();
};

}  // namespace game
