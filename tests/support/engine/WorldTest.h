// WorldTest is the fixture of tests that need a world: the engine's types are registered, the log is recorded, and
// frames run on a clock that never waits.
#pragma once

#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "engine/core/FunctionRef.h"
#include "engine/scene/World.h"

namespace engine {

class WorldTest : public testing::Test {
 protected:
  static constexpr double kFrameLength = 1.0 / 60;

  WorldTest();

  void RunFrames(int count = 1, double frameLength = kFrameLength);
  void RunSeconds(double seconds, double frameLength = kFrameLength);
  // RunUntil returns false if the condition does not come to hold within `seconds` on the world's clock.
  [[nodiscard]] bool RunUntil(FunctionRef<bool()> condition, double seconds = 10);
  // WaitUntil is for the work of other threads: frames pass as on a real clock, and the limit is real time.
  [[nodiscard]] bool WaitUntil(FunctionRef<bool()> condition, double seconds = 30);

  // TakeComplaints returns the warnings and errors logged since the last call.
  std::vector<std::string> TakeComplaints();

  // AddContent adds a file that Resources finds before the package's.
  void AddContent(const std::string& path, std::string bytes);

  // KeepTracesOfFailure is for fixtures that play the game; call it before ending anything. If the test has failed, its
  // whole log and its last picture stay in the folder "failed" beside the program, and the failure names that folder.
  void KeepTracesOfFailure();

  // RestartWorld ends the world and makes a new one, as quitting and starting again does. Added content stays.
  void RestartWorld();

  World world;

 private:
  void Prepare();

  struct LogBook {
    std::vector<std::string> complaints{};
    std::string all{};
  };

  std::shared_ptr<LogBook> logBook_ = std::make_shared<LogBook>();
  std::shared_ptr<class AddedContent> content_;
};

}  // namespace engine
