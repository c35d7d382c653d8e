// StopTest is the fixture of stops on the road: a stop is started by itself, and RoadPlayer plays it.
#pragma once

#include "engine/scene/Scenes.h"
#include "tests/support/RoadPlayer.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/WorldTest.h"

namespace game::offline {

class StopTest : public WorldTest, protected RoadPlayer {
 public:
  static std::vector<std::string> AllStops();  // the names of their scenes

 protected:
  ~StopTest() override {
    EXPECT_EQ(TakeComplaints(), std::vector<std::string>{});
    KeepTracesOfFailure();
  }

  void Enter(const std::string& scene);
  static BoxCollectionUnit& Box(std::string_view kind);
  void SendAway(std::string_view butThisKind = "nobody");  // all others, and the spawners
  void PutHero(Vec3 place);
  NPCOfflineView& AddChaser();  // by a new foe
};

}  // namespace game::offline
