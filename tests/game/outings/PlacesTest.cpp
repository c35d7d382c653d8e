// The server refuses what a place cannot hold (content/Services/Containers.json), so that list has to know every box.
#include "engine/core/Files.h"
#include "game/Common.h"
#include "game/battle/goods/Fixtures.h"
#include "game/battle/goods/LootThings.h"
#include "game/battle/places/BattlePlace.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Loot.h"
#include "game/data/tables/rows/Outings.h"
#include "services/outings/Outings.h"
#include "tests/support/Battles.h"
#include "tests/support/StopTest.h"

namespace game::offline {
namespace {

using Held = std::map<std::pair<ItemType, int>, int>;

void ExpectToBeBelieved(int place, const Held& held) {
  std::vector<ItemInfo> haul;
  for (const auto& [kind, count] : held) haul.push_back({kind.first, kind.second, count});
  EXPECT_FALSE(haul.empty());
  EXPECT_EQ(services::Findable(services::Design(Files::Package()), place).Take(haul), haul)
      << "is place " << place << " in content/Services/Containers.json?";
}

using Places = StopTest;

TEST_F(Places, AllThatTheBoxesOfAStopHoldIsBelieved) {
  for (const auto& [id, stop] : StaticData::Current().AllStaticFix<OffLineSceneFix>()) {
    SCOPED_TRACE(stop->SceneName);
    Enter(stop->SceneName);
    Held held;
    for (BoxCollectionUnit* box : world.FindAllByType<BoxCollectionUnit>())
      for (const SearchListData& stack : box->GetAllAndItem()) held[{stack.itemType, stack.itemId}] += stack.itemNum;
    ExpectToBeBelieved(id, held);
  }
}

struct BattlePlaces : WorldTest, testing::WithParamInterface<GameSceneID> {};

TEST_P(BattlePlaces, AllThatBoxesHoldAndMonstersLeaveIsBelieved) {
  RelayInfo match;
  FillMatch(match, GetParam(), int(BattlePlace::Load(GetParam())->sceneData.playerPositions.size()), 1);
  BattleWorld battle(GetParam(), match);
  battle.Start();

  Held held;
  const auto addAll = [&held](int row) {
    if (const auto* loot = StaticData::Current().StaticFix<BounsDataFix>(row))
      for (const BounsDataFix_Item& slot : loot->Slots())
        if (slot.itemCount > 0) held[{slot.itemType, slot.itemID}] += slot.itemCount;
  };
  for (const auto& thing : battle.goods->allThingState) {
    if (const auto* box = dynamic_cast<ThingStatePVPSearchList*>(thing.get()))
      for (const SearchListData& stack : box->GetAllAndItem()) held[{stack.itemType, stack.itemId}] += stack.itemNum;
    if (const auto* find = dynamic_cast<ThingStatePVPFind*>(thing.get())) addAll(find->thingBonusID);
  }
  constexpr int kThingIds = 1'000'000;  // the rest of such a number is the kind of thing
  for (const CharacterWrapper& monster : battle.goods->allCharacter)
    addAll(StaticData::Current().StaticFix<MonsterFix>(monster.id)->ThingAID % kThingIds);
  ExpectToBeBelieved(int(GetParam()), held);
}

INSTANTIATE_TEST_SUITE_P(All, BattlePlaces, testing::ValuesIn(BattlePlace::All()),
                         [](const auto& info) { return std::to_string(int(info.param)); });

}  // namespace
}  // namespace game::offline
