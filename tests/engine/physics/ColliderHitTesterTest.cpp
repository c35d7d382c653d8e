// The pointer over a box in front of a camera.
#include "engine/physics/ColliderHitTester.h"

#include "engine/physics/Contacts.h"
#include "engine/render/Camera.h"
#include "engine/ui/events/EventListener.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/WorldTest.h"

namespace engine {
namespace {

// Keeps the enter and exit calls in order, so that a missing or doubled one shows.
struct Hovered : Component, HoverListener {
  std::string diary;
  void OnMouseEnter() override { diary += "in "; }
  void OnMouseExit() override { diary += "out "; }
};

using ColliderHitTesterTest = WorldTest;

TEST_F(ColliderHitTesterTest, OnlyTheChosenLayersAreClickedButAnyIsHovered) {
  auto& camera = Object::Create("Camera").Add<Camera>();
  // Limits clicks to the layer "Event". Hovering is not bound by it.
  camera.Owner().Add<ColliderHitTester>().layers = Layers::Mask({"Event"});
  Object& box = Object::Create("Box").Add<BoxCollider>().Owner();
  box.SetPosition({0, 0, 10});
  auto& hovered = box.Add<Hovered>();
  int clicks = 0;
  box.Add<ui::EventListener>().On(ui::EventKind::Click).Add([&clicks](const ui::Event&) { ++clicks; });

  // The box is in the middle of the view but on another layer: it is entered, yet not clicked.
  ui::Player::ClickAt(camera.PixelRect().Center());
  EXPECT_EQ(clicks, 0);
  box.layer = Layers::Number("Event");
  ui::Player::ClickAt(camera.PixelRect().Center());
  // This click misses the box. It adds no click, but the pointer leaves the box, which writes the
  // "out". The second click in the middle wrote no new "in", as the pointer was still there.
  ui::Player::ClickAt({5, 5});
  EXPECT_EQ(clicks, 1);
  EXPECT_EQ(hovered.diary, "in out ");
}

}  // namespace
}  // namespace engine
