// The arms, the squad's equipment and the emblems, played by clicks; and the resulting figures in a fight.
#include <gmock/gmock.h>

#include "engine/ui/controls/ScrollView.h"
#include "game/base/work/HeroFacts.h"
#include "game/data/depot/ListOrders.h"
#include "game/data/outings/RelayInfo.h"
#include "game/data/outings/ToPvPData.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/rules/Fighting.h"
#include "game/data/rules/Matches.h"
#include "game/equipment/emblems/EmblemView.h"
#include "game/equipment/gear/GearFacts.h"
#include "game/equipment/loadout/EquipView.h"
#include "services/outings/Fighters.h"
#include "tests/game/equipment/ArmedMotel.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

using testing::FloatNear;
using ui::Player;

class ArmsStory : public ArmedMotel {
 protected:
  // Looks the piece up at each call, which is why the waits below call it anew, and dereferences
  // the result, so the player must own a piece of that type.
  static const ArmEquipDataNet& Piece(EquipmentBaseType type) { return *model::Player().armInfo.GetArmData(type); }
  static int Owned(ItemType type, int id) { return Stock::Count(type, id); }

  // The window is made ready before the message that names the hero and the mission, so that there
  // is a panel to answer it. The controller is reached through the panel's view and must not be
  // used once that view is gone.
  static EquipCtrl& OpenLoadout(int heroId, int mission = 1) {
    UIWindows::ReadyWindow(WindowID::Equip);
    MsgCenter::SendMsgEasy(EquipArmUI::Show, ToPvPData{heroId, mission, 4});
    return *Ref<Object>(Player::Find("EquipPanel"))->Get<EquipView>()->ctrl;
  }
};

TEST_F(ArmsStory, ThePiecesAreBetteredAndFitted) {
  const float attack = heroes::Attribute(1003, HeroPROP::ATTACK);
  // withoutGear must stay the same: any change of the figures that TotalsFor leaves out would show here.
  const auto withoutGear = [] {
    // A bat bettered by one point raises both the attack and the gear's share of it by one, so the
    // difference stays.
    const rules::Attributes gear = gear::TotalsFor(EmblemGender::Man);
    return std::pair(heroes::Attribute(1003, HeroPROP::ATTACK) - rules::PointsIn(gear, HeroPROP::ATTACK),
                     heroes::Attribute(1003, HeroPROP::ATTACK_SPPED) - rules::PointsIn(gear, HeroPROP::ATTACK_SPPED));
  };
  const auto own = withoutGear();
  Click({"EquipData", "Bat", "UpValueUpBtn"});
  ASSERT_TRUE(WaitUntil([] { return Piece(EquipmentBaseType::Bat).value == 1; }));
  EXPECT_TRUE(Player::Sees("1/2"));
  // The hero's figures may follow the piece's value a little later, so they get a wait of their
  // own.
  EXPECT_TRUE(WaitUntil([&] { return heroes::Attribute(1003, HeroPROP::ATTACK) == attack + 1; }));
  Click({"UpValueUpBtn"});
  ASSERT_TRUE(WaitUntil([] { return Player::Sees("2/2"); }));
  EXPECT_FALSE(Player::CanPress("UpValueUpBtn")) << "its star allows no more";

  Click({"UpLevelUpBtn"});
  // The higher level is another armID with room for four; the two points gained before are kept.
  ASSERT_TRUE(WaitUntil([] { return Piece(EquipmentBaseType::Bat).armID == 1002; }));
  EXPECT_TRUE(Player::Sees("2/4"));

  Click({"GearSlot/EquipBtn"});
  EXPECT_FALSE(Player::CanPress("ChooserEquipBtn")) << "nothing is chosen";
  Click({"SlotsItem", "ChooserEquipBtn"});
  ASSERT_TRUE(WaitUntil([] { return Player::Sees("Doorbell battery"); }));
  // The fixture gave one battery: fitting takes it out of the stock, and RemoveBtn below puts it
  // back.
  EXPECT_EQ(Owned(ItemType::ArmParts, kBattery), 0);
  KeepShot("arms-fitted");
  EXPECT_TRUE(WaitUntil([&] { return withoutGear() == own; }));
  EXPECT_TRUE(InStep());

  Click({"RemoveBtn"});
  ASSERT_TRUE(WaitUntil([] { return !Player::Sees("Doorbell battery"); }));
  EXPECT_EQ(Owned(ItemType::ArmParts, kBattery), 1);
  EXPECT_TRUE(InStep());
}

TEST_F(ArmsStory, AnOpenWindowComesToShowWhatALostAnswerHasDone) {
  // DropAfter lets the server do the work and loses only the answer, so the new value is there to
  // be found without a second click on the button.
  servers->Faults().DropAfter("logic.armHandler.enhance");
  Click({"EquipData", "Bat", "UpValueUpBtn"});
  ASSERT_TRUE(WaitUntil([] { return Player::Sees("See whether it is done"); }));
  Click({"ShowStringCloseBtn"});
  EXPECT_TRUE(WaitUntil([] { return Player::Sees("1/2"); }));
  EXPECT_TRUE(InStep());
}

TEST_F(ArmsStory, AnEmblemIsRaisedAndItsRowShowsTheNewLevelAtOnce) {
  Click({"AvoidPersonBtn", "EmblemsBtn", "'Builder'/EmblemLevelUpBtn"});
  ASSERT_TRUE(WaitUntil([] { return Player::Sees("Next: 10% faster at building"); }));
  EXPECT_TRUE(Player::Sees("200")) << "the price of the next";
  EXPECT_TRUE(InStep());
}

TEST_F(ArmsStory, TheEmblemsBeginWithTheHeroWhoseSheetWasOpen) {
  Click({"AvoidPersonBtn", "RoleToggle_1003", "EmblemsBtn"});
  EXPECT_EQ(int(world.FindByType<EmblemView>()->currRole), 1003);
}

TEST_F(ArmsStory, ARaisedEmblemStaysInSightAndTheNextHeroBeginsAtTheTop) {
  Click({"AvoidPersonBtn", "EmblemsBtn"});
  auto& list = *Ref<Object>(Player::Find("Emblems_n"))->Get<ui::ScrollView>();
  // Scrolled down by hand, since a list that stood at the top could not show whether raising an
  // emblem throws it back there.
  list.SetContentPosition({0, 200});
  Click({"'Chemist'/EmblemLevelUpBtn"});
  ASSERT_TRUE(WaitUntil([] { return Player::Sees("Next: Medicine costs 15% less to make"); }));
  EXPECT_GT(list.ContentPosition().y, 0);
  Click({"RoleBtn_1003"});
  EXPECT_EQ(list.ContentPosition().y, 0);
  EXPECT_TRUE(Player::Sees("Next: 10% faster, but no further saving")) << "medicine costs everybody 10% less already";
}

TEST_F(ArmsStory, TheLoadoutShowsWhatTheServerGivesTheFighter) {
  EquipCtrl& loadout = OpenLoadout(kDot);
  Click({"MaxBattleBtn"});
  std::vector<std::string> worn = loadout.currEquip.Values();
  ASSERT_THAT(worn, testing::Each(testing::Ne("")));

  services::Fighter fighter;
  services::Code refusal{};
  // The locals are filled through references, so the checks below rely on OnServer having run this
  // before it returns.
  OnServer([&](services::Player& player) {
    fighter = services::FighterOf(player, heroes::Record(kDot).heroGUID, worn, &refusal);
  });
  EXPECT_EQ(refusal, services::Code::Ok);
  ASSERT_EQ(fighter.weapons.size(), 4u);
  rules::Attributes shown;
  // Collects base plus additions for each attribute as the loadout holds them; InAFight then turns
  // these into fighting figures for comparison with the server's.
  for (int id = 1; id <= int(HeroPROP::WORK_VAL); ++id) {
    const auto attribute = HeroPROP(id);
    shown.push_back({id, loadout.roleData.base.Get(attribute) + loadout.roleData.add.Get(attribute)});
  }
  const std::vector<PropNet> due = rules::InAFight(shown, 0);
  // The loop below indexes both lists together, so unequal lengths must end the test here.
  ASSERT_EQ(due.size(), fighter.props.size());
  for (size_t i = 0; i < due.size(); ++i) EXPECT_THAT(fighter.props[i].val, FloatNear(due[i].val, 1e-3f)) << due[i].id;
  EXPECT_TRUE(Player::Sees(Format(
      "Attack {0:0}", loadout.roleData.base.Get(HeroPROP::ATTACK) + loadout.roleData.add.Get(HeroPROP::ATTACK))));
}

TEST_F(ArmsStory, AHeroFightsWithTheArmsChosenInTheLoadout) {
  Quit();
  // The old services go first. A reset with the new ones alone would construct them while the old
  // still held the same home.
  servers.reset();
  servers.reset(new services::Services(
      {.home = home, .content = content, .speed = 0, .matches = {.company = std::chrono::milliseconds(100)}}));
  Launch();
  SignIn();
  constexpr GameSceneID kStation = GameSceneID::PVP_Pharos_Tns;
  const int mission = FindMatchPlace(kStation)->mission;
  EquipCtrl& loadout = OpenLoadout(kDot, mission);
  // The first item in the list is one that the hero may not take yet, so choosing it must not
  // enable the button. MaxBattleBtn then picks one that is allowed.
  Click({"EquipItem"});
  EXPECT_FALSE(Player::CanPress("SetEquipBtn"));
  EXPECT_TRUE(Player::Sees("From bio level 2")) << "the cleaver asks for it";
  Click({"MaxBattleBtn"});
  // Copied, as the fighter in the match is compared with this guid after the loadout has been
  // left.
  const std::string weapon = loadout.currEquip[EquipDepotShow::Weapon];
  Click({"GoBtn"});
  ASSERT_TRUE(WaitUntil([] { return !model::Relay().roleNets.empty(); }));
  const std::shared_ptr<RelayRoleNet> fighter = model::Relay().RoleNetMain();
  EXPECT_EQ(fighter->RoleId, kDot);
  EXPECT_EQ(fighter->allRoleEquips[EquipShowType::Weapon].guid, weapon);
}

TEST_F(ArmsStory, TheBoardLeadsToTheLoadoutOfTheChosenHero) {
  Click({"OuterTaskBtn", "'The picnic place'"});
  RunSeconds(0.5);
  EXPECT_FALSE(Player::Sees("Compare")) << "it is for matches";
  Click({"'The station'"});
  RunSeconds(0.5);
  KeepShot("arms-board");
  EXPECT_TRUE(Player::Sees("Hatchet")) << "the best that this hero may take, and not the best that there is";
  // Only Wren's record is raised, so the board must offer the cleaver for Wren and still the
  // hatchet for Dot.
  model::Heroes().allHeroNet[1002]->bioLevel = 2;
  Click({"'Wren'"});
  EXPECT_TRUE(Player::Sees("Cleaver")) << "each hero takes the best that the hero may carry";
  Click({"'Dot'"});
  EXPECT_TRUE(Player::Sees("Hatchet"));
  Click({"LoadoutBtn"});
  RunSeconds(0.5);
  EXPECT_TRUE(Player::Sees("Dot"));
  EXPECT_TRUE(Player::Sees("What to take along"));
  const auto& loadout = *Ref<Object>(Player::Find("EquipPanel"))->Get<EquipView>()->ctrl;
  EXPECT_NE(loadout.currEquip.Get(EquipDepotShow::Weapon), "") << "the hero keeps the hatchet";
  KeepShot("arms-compared");
  Click({"BackBtn"});
  EXPECT_TRUE(Player::Sees("sets out")) << "the board is still there";
}

TEST_F(ArmsStory, WhatIsWornStaysMarkedWhenTheArmsChangeAndWhatIsGoneIsNotTakenAlong) {
  EquipCtrl& loadout = OpenLoadout(kDot);
  Click({"MaxBattleBtn"});
  const std::string weapon = loadout.currEquip[EquipDepotShow::Weapon],
                    shoes = loadout.currEquip[EquipDepotShow::Shoes];
  // Names the one weapon twenty times, so that it is worn again and again until it is used up; the
  // slot has to empty by itself.
  OnServer([&](services::Player& player) { services::WearOut(player, std::vector<std::string>(20, weapon)); });
  ASSERT_TRUE(WaitUntil([&] { return loadout.currEquip[EquipDepotShow::Weapon].empty(); }));
  EXPECT_EQ(loadout.currEquip[EquipDepotShow::Shoes], shoes);
  Click({"Shoes_Btn"});
  EXPECT_TRUE(Player::Sees("Take off"));
  // For a piece that is worn, the same button takes it off.
  Click({"SetEquipBtn"});
  EXPECT_EQ(loadout.currEquip[EquipDepotShow::Shoes], "");
}

TEST_F(ArmsStory, ScriptsOpenTheTwinsWhichFollowTheServer) {
  Lua(R"(class("scriptframe.UIManager").Instance():OpenWindow("EquipDataPanel"))");
  ASSERT_TRUE(WaitUntil([] { return Player::Sees("Knife"); }));
  Click({"'Knife'"});
  ASSERT_TRUE(WaitUntil([] { return Player::Sees("0/2"); }));
  Click({"UpValueUpBtn"});
  ASSERT_TRUE(WaitUntil([] { return Player::Sees("1/2"); }));
  // Gives a wrongly opened window time to appear before its absence is checked.
  RunSeconds(0.5);
  KeepShot("arms-twin");
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::EquipDataDescPanel)) << "an answer opens nothing";
  EXPECT_TRUE(InStep());
}

}  // namespace
}  // namespace game
