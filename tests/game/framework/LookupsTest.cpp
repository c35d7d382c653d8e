#include "game/Common.h"
#include "game/framework/Resources.h"
#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

struct Marker : Component {
  FIELDS(Marker)
};

using Lookups = WorldTest;

TEST_F(Lookups, FindingAllIncludesInactiveObjectsAndTemplates) {
  const std::vector<Marker*> markers{&Object::Create("Awake").Add<Marker>(),
                                     &Object::Create("Asleep", false).Add<Marker>(),
                                     &world.Shelf().AddChild("Template").Add<Marker>()};
  EXPECT_EQ(Resources::FindObjectsOfTypeAll<Marker>(), markers);
}

}  // namespace
}  // namespace game
