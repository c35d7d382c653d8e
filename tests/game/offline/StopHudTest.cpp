// The battle's windows on a stop, where they tell the hero at once.
#include "game/battle/hud/bag/RoleItemListPanelView.h"
#include "game/offline/scene/SceneTriggers.h"
#include "tests/support/StopTest.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/Shots.h"

namespace game::offline {
namespace {

using StopHud = StopTest;

TEST_F(StopHud, HeEmptiesABoxDropsAStackAndDrivesOff) {
  using ui::Player;
  Enter("Forest_01");
  SendAway();
  BoxCollectionUnit* full = nullptr;
  for (const Ref<Object>& box : OffLineScene::Current()->goods)
    if (auto* unit = box ? box->Get<BoxCollectionUnit>() : nullptr;
        unit && !full && !unit->isLockBox && unit->GetAllAndItem().size() > 1)
      full = unit;
  ASSERT_TRUE(full && Search(*full));
  RunSeconds(0.4);
  KeepShot("stop_box");
  Player::Click("ItemGird/Well_n");
  const float firstStack = Hero().Numbers().currItemWeight;
  EXPECT_GT(firstStack, 0);
  Player::Press(Key::Space);
  const float all = Hero().Numbers().currItemWeight;
  EXPECT_GT(all, firstStack);
  if (UIWindows::IsVisible(WindowID::RoleItemListPanel)) Player::Click("XBtn");
  ASSERT_TRUE(RunUntil([] { return !UIWindows::IsVisible(WindowID::RoleItemListPanel); }));

  Player::Press(Key::B);
  for (const char* button : {"DropItemBtn_Enable", "ok", "BagBtn", "BackOriginPosBtn"}) {
    RunSeconds(0.3);
    Player::Click(button);
  }
  EXPECT_LT(Hero().Numbers().currItemWeight, all);
  ASSERT_TRUE(RunUntil([] { return !Hero().Wishes().pathfindingTruckDepotOrder; }, 90));
  ASSERT_TRUE(WalkTo(world.FindByType<TruckDepotTrigger>()->Owner().Position()));
  RunSeconds(0.3);
  KeepShot("stop_car");
  Player::Click("DepotBtn");
  RunSeconds(0.3);
  Player::Click("'Drive off'");
  RunSeconds(0.3);
  Player::Click("OKBtn");
  EXPECT_TRUE(OffLineScene::Current()->IsClosed());
}

}  // namespace
}  // namespace game::offline
