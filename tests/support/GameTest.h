// The fixture of whole stories: the game as its launcher starts it, without a screen and on a clock that never waits,
// beside its services, in a home of its own.
//
//   Launch();  SignIn("Ada");  ui::Player::Click("BuildBtn");  servers->SkipTime(60);  ASSERT_TRUE(WaitUntil(…));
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
  static inline std::string usualLanguage;  // for a start that names none

 protected:
  GameTest();
  // A second player beside the services of another process, whose home this is.
  explicit GameTest(const Files::Path& host);
  ~GameTest() override;

  // Opens the launch scene and returns at once. The steps below throw, with what was logged, if they do not get there.
  void Start(const StartOptions& options = {});
  // From the start to the login window.
  void Launch(const StartOptions& options = {});
  // From the login window to the motel. An unknown name gets a new account; "Tess" may cheat.
  void SignIn(const std::string& name = "Tester");
  // Until no switch is under way and the scene has been entered.
  void WaitForScene(GameSceneID id);

  // Reads or changes what the server has of the player who is signed in. The game hears of changed stock by itself.
  void OnServer(const std::function<void(services::Player&)>& step);

  // Ends the application, whatever it is doing. The home and the services stay for the next Start.
  void Quit();

  // Ends a story, once its last answer has come: the model is what the server knows, and the open windows show the
  // model. It waits for pushes that are under way, and names what still differs. See instep/Comparison.h.
  [[nodiscard]] testing::AssertionResult InStep(double seconds = 20);

  // Breaks all lines. On a busy machine it takes the game's end a while to hear of it, and a story that went on before
  // would find the old line in order.
  void DropLines();

  // Whether the game is signed in and everything that it has asked has been answered.
  static bool IsLineQuiet();

  // Runs a text in the game's Lua machine and gives its first result.
  script::Value Lua(const std::string& text);

  // The warnings and errors of the engine's log, and the errors of the script framework, since the last call.
  // Those that the test has not taken by its end make it fail.
  std::vector<std::string> TakeErrors();

  const Files::Path home = Files::MakeTemporaryFolder();
  const Files::Path content = Files::Package();
  Files::Path package = content;                // what Start runs from: loose content, or a folder of bundles
  std::unique_ptr<services::Services> servers;  // their time stands still but for SkipTime
  bool asksItself = false;                      // the test, and not a window that has told the price: see PriceWatch

 private:
  void Prepare();

  std::shared_ptr<std::vector<std::string>> reported_ = std::make_shared<std::vector<std::string>>();
};

}  // namespace game
