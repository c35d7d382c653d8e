// The tools for testers, and that other players cannot use them.
#include <gmock/gmock.h>

#include "game/base/night/UnitManager.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/depot/Stock.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/debug/cheats/RequestSamples.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"
#include "tests/support/MotelTest.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

using ui::Player;

class TestersTools : public MotelTest {
 protected:
  // The fixture's own player is refused the tools, as the first test shows, so the game is started
  // afresh and Tess signs in.
  void SignInAsTester() {
    Quit();
    Launch();
    SignIn("Tess");
    Motel().npcMgr->DogToSleep();
  }

  // F2 also closes the window, so this may be called only while it is closed.
  [[nodiscard]] bool OpenCheats() {
    Player::Press(Key::F2);
    return WaitUntil([] { return UIWindows::IsVisible(WindowID::GM); });
  }

  // The two buttons share these fields: AddItemBtn reads type, id and count, while AddResourceBtn
  // finds its amount in the first.
  static void Fill(const char* kind, const char* id, const char* count) {
    Player::Type("InputFieldParam1", kind);
    Player::Type("InputFieldParam2", id);
    Player::Type("InputFieldParam3", count);
  }
};

TEST_F(TestersTools, APlayerIsTurnedAway) {
  Player::Press(Key::F2);
  ASSERT_TRUE(WaitUntil([] { return MsgBoxTipView::IsUp(); }));
  EXPECT_TRUE(Player::Sees("Staff only"));
  // Worth checking only after the refusal is up; any earlier, the window might merely not have
  // opened yet.
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::GM));
}

TEST_F(TestersTools, ATesterBuildsAShopInNoTime) {
  SignInAsTester();
  ASSERT_TRUE(OpenCheats());
  const auto wood = [] { return Stock::Count(ItemType::Material_Chip, 1001); };
  const int woodBefore = wood(), water = Stock::Count(IdentityValueType::Water);
  // A count that is no number must add nothing, and " 9" with its blank must count as nine, so the
  // wood ends at exactly nine more than before.
  Fill("15", "1001", "many");
  Player::Click("AddItemBtn");
  for (const char* id : {"1001", "1002"}) {
    Fill("15", id, " 9");
    Player::Click("AddItemBtn");
  }
  Fill("500", "", "");
  Player::Click("AddResourceBtn");
  ASSERT_TRUE(WaitUntil([&] { return Stock::Count(IdentityValueType::Water) == water + 500; }));
  EXPECT_EQ(wood(), woodBefore + 9);
  Player::Press(Key::F2);
  ASSERT_FALSE(UIWindows::IsVisible(WindowID::GM));

  // Stands him three units back from the node along his own line of sight, so the open ground lies
  // right in front of him.
  OldMan().SetPosition(Motel().buildMap->GetNodeGrid(kOpenGround)->nodePosition - OldMan().Forward() * 3);
  Player::Click("BaseBuildBtn");
  for (int page = 0; page < 9 && !Player::Sees("Repair shop"); ++page) Player::Click("RightBtn");
  Player::Click("'Repair shop'/BuildBtn");
  RunFrames();
  Player::Click("Ensure");
  const auto shops = [] { return model::Buildings().GetBuildingsWithType(BuildType::RepairToolShop); };
  ASSERT_TRUE(WaitUntil([&] { return !shops().empty(); }));
  const auto shop = shops()[0];
  ASSERT_EQ(shop->State(), BuildState::Building);

  ASSERT_TRUE(OpenCheats());
  Player::Click("GetEvents");
  ASSERT_TRUE(WaitUntil([] { return Player::Sees("Building"); }));
  // A click on an event toggles its choice: three leave the building chosen, two leave the time of
  // day as it was. FinishEvent must therefore finish the first alone.
  for (int press = 0; press < 3; ++press) Player::Click("'Building'");
  for (int press = 0; press < 2; ++press) Player::Click("'The time of day'");
  KeepShot("TestersTools_cheats");
  Player::Click("FinishEvent");
  ASSERT_TRUE(WaitUntil([&] { return shop->State() == BuildState::Normal; }));
  EXPECT_FALSE(Player::Sees("Building"));
  EXPECT_TRUE(Player::Sees("The time of day"));
  Player::Click("CloseBtn");
  EXPECT_TRUE(InStep());
}

TEST_F(TestersTools, TheServerEchoesTheSampleRequests) {
  Object::Create("Sample").Add<NetTemp>();
  ItemNetAddRequestSample sample;
  sample.addItems = {{15, 1001, 3}};
  EXPECT_TRUE(sample.Request());
  RunFrames();
  EXPECT_TRUE(InStep());
}

TEST_F(TestersTools, MonstersByDayLeaveTheMotelAsItWas) {
  SignInAsTester();
  ASSERT_TRUE(OpenCheats());
  const UnitManager& units = *UnitManager::Instance();
  // A second round shows that the attack can be started again after it was stopped; the same
  // button does both.
  for (const char* round : {"first", "second"}) {
    Player::Click("EnemyAttack");
    ASSERT_TRUE(RunUntil([&] { return !units.monsterUnit.Empty(); }, 30)) << round;
    Building(BuildType::Cook)->status = int(BuildState::Broken);
    Player::Click("EnemyAttack");
    // An empty list alone could be a pause between two monsters, so the making of new ones must
    // have ended too.
    ASSERT_TRUE(RunUntil([&] { return !units.generateMonsterModelState && units.monsterUnit.Empty(); }, 10)) << round;
    RunFrames();
    EXPECT_EQ(Building(BuildType::Cook)->State(), BuildState::Normal);
  }
  EXPECT_TRUE(InStep());
}

}  // namespace
}  // namespace game
