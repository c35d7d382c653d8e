// This test program once more, in a process of its own, for stories that two games play. The second plays a suite whose
// tests are disabled, so that they never run by themselves:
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

  // What it ended with; 0 if its tests have passed.
  int Wait();

  // In the second game: the home of the first, which has the services.
  static engine::Files::Path Host();

 private:
  pid_t process_ = 0;
};

}  // namespace game
