// A first fight from its beginning to its end, by keys and pointer alone, with each set of controls.
#include "engine/ui/events/Surprise.h"
#include "game/battle/hud/bag/RoleCollectItemBagPanelView.h"
#include "game/battle/hud/bag/RoleItemListPanelView.h"
#include "game/battle/rules/CastItems.h"
#include "game/battle/rules/ItemService.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "tests/game/battle/hud/BattleWithHud.h"
#include "tests/support/engine/Shots.h"
#include "tests/support/engine/Thumb.h"

namespace game {
namespace {

using ui::Player;

// Leads one hero through a whole battle, mostly by input, and checks both what the rules hold in
// own->truth() and what the player can read on the screen. The platform parameter decides in Steer
// and Use whether a step goes through keys or through the phone's stick and buttons, so the same
// story runs with each. The steps of the first test build on one another: bag, weapon and the
// hero's place are left as the next step needs them. The second test sends a weakened hero to the
// monsters and follows his defeat into the next battle.
class BattleStory : public BattleWithHud, public testing::WithParamInterface<Platform> {
 protected:
  BattleStory() { GlobalConfig::Current().platform = GetParam(); }

  static bool OnPhone() { return GetParam() == Platform::MOBILE; }
  static bool IsOpen(WindowID id) { return UIWindows::IsVisible(id); }
  // The controls are part of the name, or one run's picture would replace the other's: "crate"
  // becomes story_crate_keys and story_crate_phone.
  static std::string Shot(const char* name) { return fmt::format("story_{}_{}", name, OnPhone() ? "phone" : "keys"); }

  // Steer uses the key, or on a phone the stick.
  static void Steer(Key key, bool held) {
    if (!OnPhone()) return Player::Hold(key, held);
    if (!held) return Player::Hold(Key::Mouse0, false);
    // The pointer presses in the middle of the stick and moves only then, which makes it a pull:
    // Key::D ends 120 to the right of the middle.
    const Vec2 rest = Player::MiddleOf("JoystickBack");
    Player::MoveTo(rest);
    Player::Hold(Key::Mouse0, true);
    Player::MoveTo(rest +
                   Vec2{float((key == Key::D) - (key == Key::A)), float((key == Key::W) - (key == Key::S))} * 120);
  }

  // WalkTo walks along x, then along z.
  void WalkTo(Vec3 goal) {
    // The distance left is measured anew at each call, while sign is fixed at the start, so an
    // overshoot also counts as arrival. From x 5 to 3, left is -2 and sign -1; the key for less is
    // held until x is below 3.25.
    const auto leg = [&](float Vec3::*axis, Key less, Key more) {
      const auto left = [&] { return goal.*axis - own->Get<OPPositionComponent>().value.ToFloat().*axis; };
      const float sign = left() < 0 ? -1 : 1;
      if (sign * left() < 0.25f) return;
      Steer(sign < 0 ? less : more, true);
      // A hero who dies on the way ends the wait without a failure, as may happen on the walk into
      // the lair.
      EXPECT_TRUE(RunUntil([&] { return sign * left() < 0.25f || own->isDead(); }, 20)) << goal.x << ", " << goal.z;
      Steer(sign < 0 ? less : more, false);
      RunSeconds(0.2);
    };
    leg(&Vec3::x, Key::A, Key::D);
    leg(&Vec3::z, Key::S, Key::W);
  }

  // StepUpTo comes from the south, so that the hero faces the thing.
  void StepUpTo(Vec3 thing) {
    // Row 10 lies south of each thing stepped up to, so the last leg runs north: for the crate he
    // goes to z 10, then to x 3, then up to z 13.9.
    WalkTo({own->position().x.ToFloat(), 0, 10});
    WalkTo({thing.x, 0, thing.z - 1.1f});
  }

  void Use(Key key, const char* button) {
    OnPhone() ? Player::Click(button) : Player::Press(key);
    RunSeconds(0.2);
  }

  void Touch(const char* prompt) {
    EXPECT_TRUE(Player::Sees(prompt)) << prompt;
    Use(Key::E, "Mobile_Touch");
  }

  void SearchTakeAndDrop() {
    StepUpTo(kCrate);
    Touch("Search");
    ASSERT_TRUE(RunUntil([] { return IsOpen(WindowID::RoleCollectBarPanel); }));
    ASSERT_TRUE(RunUntil([] { return IsOpen(WindowID::RoleItemListPanel); }));
    RunSeconds(0.4);
    KeepShot(Shot("crate"));
    // This refers to the window's own data, so the later checks see what is left in the crate. The
    // first entry is copied, because taking it may change what stands in front.
    const auto& list = Window<RoleItemListPanelView>(WindowID::RoleItemListPanel).showData;
    ASSERT_FALSE(list.empty());
    const RoleCollectItemData first = list.front();
    Player::Click("ItemGird/Well_n");
    ASSERT_TRUE(RunUntil([&] { return own->truth().currItemWeight == first.Weight(); }));
    RunSeconds(0.3);
    ASSERT_FALSE(list.empty());
    Use(Key::Space, "GetAllBtn");  // also closes the crate
    ASSERT_TRUE(RunUntil([] { return !IsOpen(WindowID::RoleItemListPanel); }));
    EXPECT_TRUE(RunUntil([&] { return own->truth().currItemWeight > first.Weight(); })) << "the rest stayed there";

    Use(Key::B, "BagBtn");
    const auto& bag = Window<RoleCollectItemBagPanelView>(WindowID::RoleCollectItemBagPanel);
    EXPECT_EQ(FP::FromFloat(bag.currWeight), own->truth().currItemWeight);
    // The expected rest has to be worked out before the drop, since bag is the live window: it is
    // the weight now, less one piece of the first entry.
    const float rest = bag.currWeight - float(bag.itemDataList.at(0).itemdata->itemWeight);
    Player::Click("DropItemBtn_Enable");
    RunSeconds(0.3);
    Player::Click("Digits_n/1");
    KeepShot(Shot("drop"));
    Player::Click("ok");
    EXPECT_TRUE(RunUntil([&] { return bag.currWeight == rest; }));
    EXPECT_EQ(FP::FromFloat(rest), own->truth().currItemWeight);
    Use(Key::B, "BagBtn");
    EXPECT_FALSE(IsOpen(WindowID::RoleCollectItemBagPanel));
  }

  void Arm() {
    StepUpTo(kStone);
    PointAt(FPVec3::FromFloat(kStone));
    // This blow is struck so that the next press falls into it.
    if (!OnPhone()) Hold(Key::Mouse0, 0.1);
    Touch("Pick up");  // this press must count when the blow is over
    ASSERT_TRUE(RunUntil([&] { return own->truth().currArmsNum > 0; }));
    RunSeconds(1);
    // currArmsNum is above zero already, so the second find is told by a change of the weapon in
    // hand.
    const int before = own->weaponInHand();
    StepUpTo(kAxe);
    Touch("Pick up");
    ASSERT_TRUE(RunUntil([&] { return own->weaponInHand() != before; }));
    RunSeconds(1);
  }

  // StrikeHardTwice holds the key for longer than the tick in which the blow begins: that must not count as a second
  // press.
  void StrikeHardTwice() {
    OnPhone() ? ui::Thumb::Tap("WeaponSkillBtn") : Hold(Key::Mouse1, 0.2);
    RunSeconds(0.3);
    EXPECT_FALSE(Player::Sees("Not ready yet")) << "it has struck";
    RunSeconds(1);
    // A phone refuses the second blow by a button that cannot be pressed. With keys the press goes
    // through, and a message must answer it.
    if (OnPhone()) {
      EXPECT_FALSE(Player::CanPress("WeaponSkillBtn"));
      return;
    }
    Hold(Key::Mouse1, 0.2);
    EXPECT_TRUE(RunUntil([] { return Player::Sees("Not ready yet"); }, 1));
  }

  void ThrowAndKill() {
    // Index 1 has to be someone other than the hero. He is put 4 metres to the west in the same
    // row, so that the phone's drag to the left throws towards him.
    PlayerEntity* foe = AllPlayers()[1];
    WalkTo({13, 0, 8});
    Put(foe, {9, 0, 8});
    const FP whole = foe->truth().currHp;
    if (OnPhone()) {
      Player::Drag(Player::MiddleOf("BrickBtn"), Player::MiddleOf("BrickBtn") - Vec2{70, 0});
    } else {
      PointAt(foe->position());
      Player::Press(Key::Alpha5);
      Hold(Key::Mouse0, 0.1);
    }
    ASSERT_TRUE(RunUntil([&] { return foe->truth().currHp < whole; }));
    RunSeconds(0.2);
    // The screen shows the loss with a minus sign: from 100 down to 88 it reads -12.
    EXPECT_TRUE(Player::Sees(std::to_string(-(whole - foe->truth().currHp).ToInt())));
    KeepShot(Shot("hit"));

    // The foe's place is read again before each blow, as he may have moved. Should he outlive
    // sixty blows, the count of kills below fails.
    for (int blow = 0; blow < 60 && !foe->isDead(); ++blow) {
      WalkTo(foe->position().ToFloat() + Vec3{1.1f, 0, 0});
      PointAt(foe->position());
      OnPhone() ? Player::Click("WeaponAtkBtn") : Hold(Key::Mouse0, 0.1);
      RunSeconds(1.5);
    }
    EXPECT_EQ(Player::Read("Kills"), "1");
    EXPECT_EQ(Player::Read("Lives"), "3");
  }

  void BuyAndDrink() {
    model::Player().currAssestsData[IdentityValueType::PB] = 20;
    StepUpTo(kStall);
    Touch("Shop");
    ASSERT_TRUE(RunUntil([] { return IsOpen(WindowID::PVPCastItemShopPanel); }));
    EXPECT_FALSE(ui::IgnoresPresses(Player::Find("PVPCastItemShopPanel"))) << "the player has opened it";
    RunSeconds(0.3);
    Player::Click("'Health tonic'/BuyBtn");
    ASSERT_TRUE(RunUntil([] { return Player::Sees("You carry 1/3"); }));
    KeepShot(Shot("stall"));
    PlayerInfo& player = model::Player();
    // Both values are written straight into the model, so UpdatePb is sent by hand to make the
    // open panel show them.
    std::tie(player.currAssestsData[IdentityValueType::PB], player.configPbPoint) = std::pair(1, 50);
    MsgCenter::SendMsgEasy(PvP_CastItemPanel::UpdatePb);
    RunFrames(2);
    EXPECT_TRUE(Player::Sees("PB on credit"));
    KeepShot(Shot("credit"));
    OnPhone() ? Player::Click("XBtn") : Player::Press(Key::I);
    ASSERT_TRUE(RunUntil([] { return !IsOpen(WindowID::PVPCastItemShopPanel); }))
        << "it would lie over the hero's attributes";
    EXPECT_EQ(IsOpen(WindowID::PVP_RoleInfoEquipPanel), !OnPhone());
    if (!OnPhone()) Player::Press(Key::I);

    const FP hurt = own->truth().currHp = 20;
    RunSeconds(0.5);
    KeepShot(Shot("hurt"));
    Use(Key::Alpha1, "Mobile_HP");
    EXPECT_TRUE(RunUntil([&] { return own->truth().currHp > hurt; }));
    EXPECT_EQ(CastItemCount(*own, CastItem::Health), 0);
  }

  void EatFromBag() {
    // A single bandage goes into the bag directly, so a count of 0 afterwards shows that it was
    // used.
    Service<ItemService>().SetItem(*own, ItemType::Pills, kBandage, 1);
    RunSeconds(0.3);
    Use(Key::Alpha4, "Mobile_Badage");
    EXPECT_TRUE(RunUntil([&] { return CountInBag(*own, ItemType::Pills, kBandage) == 0; }));
  }

  void GoInAndOut() {
    // The way east runs along z 13, and only the last leg goes up to the door.
    WalkTo({own->position().x.ToFloat(), 0, 13});
    WalkTo(kDoor);
    for (const bool indoors : {true, false}) {
      Touch("Go through");
      ASSERT_TRUE(RunUntil([&] { return (own->truth().roomId > 0) == indoors; }));
      RunSeconds(1.5);
    }
  }
};

TEST_P(BattleStory, TheHeroLootsFightsBuysAndLeavesByTheExit) {
  VisitArena();
  // The others wait in row 2, spread by their index (1 at x 16, 2 at x 18), away from the hero's
  // way.
  for (PlayerEntity* other : AllPlayers())
    if (other != own) Put(other, {14 + 2 * other->role().index, 0, 2});
  // A failed ASSERT inside a helper ends only that helper. This macro ends the test too, because
  // later steps need what the earlier ones achieved.
  ASSERT_NO_FATAL_FAILURE(SearchTakeAndDrop());
  ASSERT_NO_FATAL_FAILURE(Arm());
  ASSERT_NO_FATAL_FAILURE(StrikeHardTwice());
  ASSERT_NO_FATAL_FAILURE(ThrowAndKill());
  ASSERT_NO_FATAL_FAILURE(BuyAndDrink());
  ASSERT_NO_FATAL_FAILURE(EatFromBag());
  ASSERT_NO_FATAL_FAILURE(GoInAndOut());
  EXPECT_FALSE(Player::Sees("Walk")) << "the player knows by now";
  WalkTo({22, 0, 9});
  WalkTo(kExit);
  ASSERT_TRUE(RunUntil([] { return Player::Sees("You made it"); }));
  EXPECT_FALSE(Player::Sees("This one goes to the others."));
}

TEST_P(BattleStory, TheResultSaysWhatHasBeatenTheHero) {
  VisitArena(true);
  own->truth().currHp = 1;
  own->role().allRoleProps[Prop_PVP::DEFENCE].ReplaceValue(0, 0, true);
  WalkTo(kLair);
  ASSERT_TRUE(RunUntil([&] { return own->isDead(); }, 60));
  ASSERT_TRUE(RunUntil([] { return Player::Sees("Monsters have beaten you. The bag stays there."); }));
  RunSeconds(2.5);
  // The 18 depends on the time run since the result appeared, so another wait above needs another
  // number here.
  for (const char* words : {"You fell", "This one goes to the others.", "Going home in 18 s"})
    EXPECT_TRUE(Player::Sees(words)) << words;
  KeepShot("Battle-fallen");
  Player::Click("ButtonExit");
  EXPECT_TRUE(RunUntil([] { return Player::Sees("30000 / 30000") && Player::Read("Lives") == "4"; }))
      << "it begins again";
}

INSTANTIATE_TEST_SUITE_P(With, BattleStory, testing::Values(Platform::STANDALONE, Platform::MOBILE),
                         [](const auto& run) { return run.param == Platform::MOBILE ? "Thumbs" : "Keys"; });

}  // namespace
}  // namespace game
