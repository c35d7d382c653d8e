#include "engine/platform/WindowLayout.h"

#include <SDL.h>

#include "engine/core/Files.h"
#include "tests/support/engine/WorldTest.h"

namespace engine {
namespace {

// The invisible screen of this test's driver is 1024 pixels wide and 768 high.
struct WindowLayoutTest : testing::Test {
  using Window = std::unique_ptr<SDL_Window, void (*)(SDL_Window*)>;

  WindowLayoutTest() { SDL_VideoInit("dummy"); }
  ~WindowLayoutTest() override {
    SDL_VideoQuit();
    std::filesystem::remove_all(home);
  }

  // Run is one run of the game: the size with which the window opens, and the size that the player leaves.
  void Run(SDL_Point opensWith, SDL_Point leavesIt) {
    World world;
    Files::SetHome(home);
    const Window window(SDL_CreateWindow("", 0, 0, 800, 600, SDL_WINDOW_RESIZABLE), SDL_DestroyWindow);
    RestoreSize(window.get());
    SDL_Point size{};
    SDL_GetWindowSize(window.get(), &size.x, &size.y);
    EXPECT_EQ(std::pair(size.x, size.y), std::pair(opensWith.x, opensWith.y));
    SDL_SetWindowSize(window.get(), leavesIt.x, leavesIt.y);
    RememberSize(window.get());
  }

  const std::filesystem::path home = Files::MakeTemporaryFolder();
};

TEST_F(WindowLayoutTest, TheNextStartOpensTheWindowInTheSizeOfTheLast) {
  Run({800, 600}, {1000, 700});
  Run({1000, 700}, {1000, 2000});
  Run({800, 600}, {800, 600});  // the screen has become smaller
}

}  // namespace
}  // namespace engine
