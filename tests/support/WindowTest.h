// WindowTest is the fixture of tests that need windows but not the whole game: the main canvas and the window manager
// are set up.
#pragma once

#include "engine/core/Json.h"
#include "engine/scene/Template.h"
#include "engine/ui/Widgets.h"
#include "game/Game.h"
#include "game/app/MainOthers.h"
#include "game/framework/ui/UIPanel.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/WorldTest.h"

namespace game {

class WindowTest : public WorldTest {
 protected:
  WindowTest() {
    Build(json::object{{"name", "Canvas"}, {"tag", "MainCanvas"}, {"use", "Screen"}});
    UIWindows::FitUIManager();
    MainOthers::Instance().CanvasCheck();
  }

  ~WindowTest() override { EXPECT_EQ(TakeComplaints(), std::vector<std::string>{}) << "the test has not taken these"; }

  template <class View = UIPanel>
  static View* Loaded(WindowID id) {
    return dynamic_cast<View*>(UIWindows::Loaded(id));
  }
};

}  // namespace game
