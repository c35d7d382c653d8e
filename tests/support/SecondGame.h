// SecondGame runs this test program once more, in a process of its own, for stories that two games play. The second
// game plays a suite whose tests are disabled, so that they never run by themselves:
//
//   class Bob : public GameTest { protected: Bob() : GameTest(SecondGame::Host()) {} };
//   TEST_F(Bob, DISABLED_Plays) { Launch(); SignIn("Bob"); … }
//   TEST_F(PairStory, BothMeet) { SecondGame bob(home, "Bob"); … EXPECT_EQ(bob.Wait(), 0); }
#pragma once

#include <sys/types.h>

#include <string>

#include "engine/core/Files.h"

namespace game {

class SecondGame {
 public:
  SecondGame(const engine::Files::Path& host, const std::string& suite);
  ~SecondGame();
  SecondGame(const SecondGame&) = delete;

  // Wait returns the second program's exit code: 0 if its tests have passed.
  int Wait();

  // Host is for the second game: it returns the home of the first one, which has the services.
  static engine::Files::Path Host();

 private:
  pid_t process_ = 0;
};

}  // namespace game
