// The server refuses what a place cannot hold (content/Services/Containers.json), so that list has to know every box.
#include "services/expeditions/Outings.h"
#include "tests/support/StopTest.h"

namespace game::offline {
namespace {

using Places = StopTest;

TEST_F(Places, AllThatTheBoxesOfAStopHoldIsBelieved) {
  const services::Design design{Files::Package()};
  const std::pair<const char*, int> stops[] = {{"Forest_01", 1000}, {"PVE021", 1021}, {"PVE022", 1022},
                                               {"PVE023", 1023},    {"PVE024", 1024}, {"PVE025", 1025},
                                               {"PVE026", 1026}};
  for (const auto& [name, id] : stops) {
    SCOPED_TRACE(name);
    Enter(name);
    std::map<std::pair<ItemType, int>, int> held;
    for (BoxCollectionUnit* box : world.FindAllByType<BoxCollectionUnit>())
      for (const SearchListData& stack : box->GetAllAndItem()) held[{stack.itemType, stack.itemId}] += stack.itemNum;
    std::vector<ItemInfo> haul;
    for (const auto& [kind, count] : held) haul.push_back({kind.first, kind.second, count});
    EXPECT_FALSE(haul.empty());
    EXPECT_EQ(services::FoundAt(design, id, haul), haul);
  }
}

}  // namespace
}  // namespace game::offline
