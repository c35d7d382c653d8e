// Walking along walls, as when a player holds two keys and looks at something else.
#include "game/battle/map/PVPSceneMap.h"
#include "tests/game/battle/ground/GroundTest.h"

namespace game {
namespace {

struct Walls : GroundTest {
  FPVec3 WalkFrom(FPVec3 place, Int2 keys, int ticks) {
    for (; ticks > 0; --ticks) {
      InputCmd cmd;
      cmd.Set(CmdKey::Right, keys.x == 1);
      cmd.Set(CmdKey::Left, keys.x == -1);
      cmd.Set(CmdKey::Up, keys.y == 1);
      cmd.Set(CmdKey::Down, keys.y == -1);
      Service<ToolsService>().TransformPrediction(place, kNorth, *ada->truth().Phycis->quadCollider, 4, 1, 1, cmd);
      if (cmd.HasDirection()) place = Service<ToolsService>().Transform(place, 4, 1, 1, cmd);
    }
    return place;
  }
  // Progress returns how far the keys have led in the direction of one key.
  float Progress(FPVec3 place, Int2 keys, int ticks, Int2 towards) {
    const FPVec3 way = WalkFrom(place, keys, ticks) - place;
    return (way.x * towards.x + way.z * towards.y).ToFloat();
  }
};

TEST_F(Walls, WithTwoKeysHeldAtAWallTheHeroGoesTheFreeWayAlsoWhereTheWallBends) {
  Draw(R"(
##############
#............#
#..#.........#
#.##....##...#
#.......###..#
#.......#....#
#......##....#
#.....#......#
#.........@@.#
##############)");
  int tried = 0;
  for (const Int2 wall : {Int2{1, 0}, {-1, 0}, {0, 1}, {0, -1}})
    for (int x = 10; x < 130; x += 3)
      for (int z = 10; z < 90; z += 3) {
        const FPVec3 start{FP(x) / 10, 0, FP(z) / 10};
        const GridNodePVP* cell = battle->map->GetNodeGridOnMap(start);
        if (!cell || cell->nodeType == 0) continue;
        const FPVec3 place = WalkFrom(start, wall, 30);
        if (Progress(place, wall, 2, wall) > 0.05f) continue;  // no wall is there, or it leads round itself
        for (const int way : {-1, 1}) {
          const Int2 along{wall.y * way, wall.x * way};
          if (Progress(place, along, 4, along) < 1) continue;
          ++tried;
          EXPECT_GT(Progress(place, along + wall, 4, along), 0.5f)
              << "at " << place.x.ToFloat() << " " << place.z.ToFloat() << " with the wall at " << wall.x << " "
              << wall.y;
        }
      }
  EXPECT_GT(tried, 1000);
}

}  // namespace
}  // namespace game
