// Launcher is the desktop program around the game: a window, a world, and the loop that runs its frames.
#pragma once

#include "engine/input/Input.h"
#include "engine/platform/FramePacer.h"
#include "engine/scene/World.h"
#include "launcher/Options.h"

namespace launcher {

class Launcher {
 public:
  explicit Launcher(Options options);

  // Run returns the exit code.
  int Run();

 private:
  void StartGame();
  int FrameRate() const;
  void SleepWhilePaused();
  void Show();
  void FollowCursor();
  bool SaveScreenshot();

  Options options_;
  engine::Window window_;  // declared before the world, which it must outlive
  engine::World world_;
  engine::FramePacer pacer_;
  engine::CursorImage cursor_;
  float cursorScale_ = 1;
  double shownAt_ = 0;  // the real time of the last picture
};

}  // namespace launcher
