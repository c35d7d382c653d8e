// CanvasTest is the fixture of the canvas tests: a screen to build widgets on, from the same JSON that templates use.
#pragma once
#include "engine/core/Json.h"
#include "engine/input/Input.h"
#include "engine/scene/Template.h"
#include "engine/ui/Widgets.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/WorldTest.h"

namespace engine::ui {

class CanvasTest : public WorldTest {
 protected:
  using Lines = std::vector<std::string>;

  // `nodes` are separated by commas.
  void Show(const std::string& nodes) {
    BuildAll(ParseJson("[" + nodes + "]").as_array(), &screen);
    RunFrames();
  }

  Object& Find(std::string_view name) { return *Ref<Object>(screen.FindBelow(name)); }

  template <class T>
  T& The(std::string_view name) {
    return *Ref<T>(Find(name).Get<T>());
  }

  Lines TakeHeard() { return std::exchange(heard, {}); }
  void TearDown() override { EXPECT_EQ(TakeComplaints(), Lines{}); }

  Object& screen = Build(ParseJson(R"({"name": "Screen", "use": "Screen"})"));
  Lines heard;
};

}  // namespace engine::ui
