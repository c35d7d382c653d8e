// Whole stories of the application's flow.
#include <gmock/gmock.h>

#include "engine/scene/Scenes.h"
#include "tests/support/GameTest.h"

namespace game {
namespace {

using namespace testing;
using LaunchTest = GameTest;

TEST_F(LaunchTest, ReachesTheLoginSceneThroughTheLoadingScene) {
  const auto loaded = std::make_shared<std::vector<std::string>>();
  Scenes::Loaded().Add([loaded](const std::string& name) { loaded->push_back(name); });
  Launch();
  EXPECT_THAT(*loaded, ElementsAre("LaunchScene", "LoadingScene", "GameLoginScene"));
  EXPECT_THAT(TakeErrors(), IsEmpty());
}

TEST_F(LaunchTest, SignsInAndReachesTheMotel) {
  Launch();
  SignIn();
  EXPECT_THAT(TakeErrors(), IsEmpty());
}

}  // namespace
}  // namespace game
