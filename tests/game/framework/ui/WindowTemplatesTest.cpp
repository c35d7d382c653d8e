// All windows are built once, so that a misspelt field, part, style or icon shows here, and not when a player opens the
// window.
#include "engine/assets/Resources.h"
#include "engine/scene/TypeTable.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/draw/CanvasDrawer.h"
#include "game/Game.h"
#include "tests/support/engine/CanvasTest.h"

namespace game {
namespace {

using WindowTemplatesTest = engine::ui::CanvasTest;

TEST_F(WindowTemplatesTest, EveryWindowBuildsAndPaints) {
  using namespace engine;
  for (const char* folder : {"UIPanel", "UI/Prefabs"}) {
    const std::vector<std::string> paths = Resources::Names(folder, ".json");
    EXPECT_FALSE(paths.empty()) << folder;
    for (const std::string& path : paths) {
      Object* window = CopyTemplate(path, &screen);
      RunSeconds(0.5);
      PerWorld<ui::Canvases>().Drawer().Paint(ui::ScreenSize());
      EXPECT_EQ(TakeComplaints(), Lines{}) << path;
      DestroyNow(window);
    }
  }
}

}  // namespace
}  // namespace game
