// A stop on the road, started by itself, and a player at the keys.
#pragma once

#include "engine/scene/Scenes.h"
#include "game/offline/Offline.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/WorldTest.h"

namespace game::offline {

class StopTest : public WorldTest {
 protected:
  static constexpr double kStride = 1.0 / 30;  // a frame of a long walk

  ~StopTest() override { EXPECT_EQ(TakeComplaints(), std::vector<std::string>{}); }

  void Enter(const std::string& scene);
  static PlayerOffLineView& Hero() { return *OffLineScene::Current()->playerView; }
  static std::vector<NPCOfflineView*> People(std::string_view kind = {});
  static BoxCollectionUnit& Box(std::string_view kind);
  void SendAway(std::string_view butThisKind = "nobody");  // everybody else, and the spawners
  void PutHero(Vec3 place);

  // Holds the direction keys along the shortest way, until `arrived`. False if he gets stuck.
  [[nodiscard]] bool WalkTo(Vec3 goal, FunctionRef<bool()> arrived);
  [[nodiscard]] bool WalkTo(Vec3 goal, float near = 0.5f);
  [[nodiscard]] bool Search(BoxCollectionUnit& box);  // until its list is open
  [[nodiscard]] bool GoIn(SearchDoorObj& door);
  static void AimAt(Vec3 place);
  static void Steer(Vec3 way);  // holds the keys of one direction; none lets them go
};

}  // namespace game::offline
