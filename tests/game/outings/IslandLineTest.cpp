/*
 * Draws lines of islands from two pools of four names under 200 fixed seeds, and checks their
 * ends, the pool of the second island, that no name repeats, and the range of lengths.
 */
#include "game/Common.h"
#include "game/outings/island/IslandLine.h"

#include <set>

#include "engine/core/Random.h"
#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

using IslandLine = WorldTest;

TEST_F(IslandLine, EveryRunLeadsFromTheFirstIslandToTheLastAndOverNoneTwice) {
  std::set<size_t> lengths;
  for (int seed = 0; seed < 200; ++seed) {
    engine::Random::Seed(seed);
    const std::vector<std::string> line = DrawLineOfIslands({"E1", "E2", "E3", "E4"}, {"H1", "H2", "H3", "H4"});
    EXPECT_EQ(line.front(), "Enter");
    EXPECT_EQ(line.back(), "Exit");
    EXPECT_EQ(line[1][0], 'E');
    EXPECT_EQ(std::set<std::string>(line.begin(), line.end()).size(), line.size()) << seed;
    lengths.insert(line.size());
  }
  // The set is sorted, so both extremes must really occur among the seeds.
  EXPECT_EQ(*lengths.begin(), 6u);
  EXPECT_EQ(*lengths.rbegin(), 11u);
}

}  // namespace
}  // namespace game
