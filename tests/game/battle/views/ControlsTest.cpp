// The way from keys, mouse and sticks to the hero's actions.
#include "engine/input/Input.h"
#include "engine/ui/visuals/Text.h"
#include "game/battle/goods/BonusService.h"
#include "game/battle/hud/HudActions.h"
#include "game/battle/rules/CastItems.h"
#include "game/battle/rules/ComposeService.h"
#include "game/battle/rules/FlyItemService.h"
#include "game/battle/rules/HpService.h"
#include "game/battle/rules/MonsterService.h"
#include "game/core/GlobalConfig.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/input/KeyInput.h"
#include "tests/game/battle/views/ShownBattle.h"
#include "tests/support/PostedMessages.h"

namespace game {
namespace {

// Keys, pointer and panel buttons feed Input(). A test then either takes the resulting command by
// hand with NextCommand, or lets the battle run and watches the hero, own. The battle has to be
// entered before own is placed or read.
class BattleControls : public ShownBattle {
 protected:
  // NextCommand returns the next command, while the lockstep loop stands still.
  InputCmd NextCommand(int frames = 1) {
    // A running loop would take the command before the test could. The loop stays off after the
    // call, so from then on the hero doesn't act on what is fed.
    Scene()->lockstep->SetEnabled(false);
    for (; frames > 0; --frames) {
      RunFrames();
      // Input is gathered in every frame but handed over once, after the last, so a tap in the
      // first of three frames has to outlast the two that follow.
      Input().CaptureLocalInput();
    }
    return Input().CaptureInput().value();
  }

  static void Tap(Key key) {
    // No frame runs between the two edges, so the key is up again when it is first read. Code that
    // asks only whether a key is held would miss it.
    engine::Input::FeedKey(key, true);
    engine::Input::FeedKey(key, false);
  }

  // WalkUpToTheBat orders the hero to pick the bat up from out of reach, so that the hero begins to walk there.
  Ref<ThingStatePVP> WalkUpToTheBat() {
    Put(own, {10, 0, FP(106) / 10});
    const Ref<ThingStatePVP> bat = Input().thingOthers;
    if (!bat) throw std::runtime_error("no bat lies there");
    // The bat has been offered at its usual reach; narrowing the reach afterwards leaves it
    // offered but too far away to take, which is what makes the hero walk.
    bat->distanceToAction = FP(1) / 2;
    Tap(Key::E);
    EXPECT_TRUE(RunUntil([] { return bool(Input().autoTarget); }, 0.2));
    return bat;
  }

  // RunUpTo presses E while W is still held, as a player in a hurry does.
  void RunUpTo(int row, GoodsType kind, TouchType offer) {
    EnterArena();
    Put(own, {12, 0, 6});
    BattleWorld::Current().goods->AddThingStatePVP(row, kind, {12, 0, 8}, {0, 0, 1});
    // W is still down when this returns, so that a caller can test what a held key does at the
    // open list; the caller has to let it go.
    ui::Player::Hold(Key::W, true);
    EXPECT_TRUE(RunUntil([offer] { return Input().checkData.touchType == offer; }, 2));
    ui::Player::Press(Key::E);
    EXPECT_TRUE(RunUntil([&] { return own->state() == PlayerBehaviorState::ListItem; }, 5));
  }
};

TEST_F(BattleControls, TheHeroAnswersInTheFrameOfTheTickAndGlidesEvenly) {
  EnterArena();
  Put(own, {12, 0, 8});
  engine::Input::FeedKey(Key::D, true);
  ASSERT_TRUE(RunUntil([&] { return own->Get<OPPositionComponent>().value.x > 12; }, 0.2));
  // No frame runs between the wait and this check, so the figure must have moved in the very frame
  // in which the hero's state did.
  EXPECT_GT(ViewOf(own).position().x, 12);
  EXPECT_NEAR(ViewOf(own).rotation().x, 1, 0.01);

  // The start of the walk is left out. After it, each frame must bring an equal share of 4 m a
  // second; a figure that moved only on ticks would stand in some frames and jump in others.
  RunSeconds(0.3);
  for (int frame = 0; frame < 30; ++frame) {
    const float before = ViewOf(own).position().x;
    RunFrames();
    EXPECT_NEAR(ViewOf(own).position().x - before, 4 * kFrameLength, 0.025) << frame;
  }
  EXPECT_EQ(ViewOf(own).anim->CurrentState().name, "Move_Normal");
}

TEST_F(BattleControls, AHeroWhoWalksAslantIntoAWallSlidesAlongItAndRoundItsCorner) {
  EnterArena();
  const std::tuple<FPVec3, Key, Key> kWays[] = {{{9, 0, 4}, Key::D, Key::W},
                                                {{9, 0, 6}, Key::D, Key::S},
                                                {{4, 0, 5}, Key::D, Key::W},
                                                {{10, 0, 5}, Key::A, Key::S}};
  // Both keys are held together, one of them into the wall. At 4 m a second 0.9 s is worth about
  // 3.6 m, so a hero whom the wall stops altogether falls short of the 2 m asked for.
  for (const auto& [start, aside, ahead] : kWays) {
    Put(own, start);
    ui::Player::Hold(aside, true);
    Hold(ahead, 0.9);
    ui::Player::Hold(aside, false);
    EXPECT_GT(Distance(own->position().ToFloat(), start.ToFloat()), 2)
        << start.x.ToFloat() << ", " << start.z.ToFloat();
  }
}

TEST_F(BattleControls, AHeroWhoRunsIntoSomethingSmallSlidesOffIt) {
  std::string plan = ArenaPlan(GameSceneID::PVP_Fuel_Hsp, false);
  const auto draw = [&plan](const std::string& row, const std::string& drawn) {
    // The drawn row must be as long as the row it replaces, or the walls behind it would shift. A
    // row that isn't in the plan makes replace throw, so a changed plan can't go unnoticed.
    plan.replace(plan.find(row), row.size(), drawn);
  };
  draw("#..................***..#", "#..............RR..***..#");
  draw("#....#####.........***..#", "#....#####..L..RR..***..#");
  AddContent("Plans/Battles/Hospital.txt", plan);
  Enter("Hospital");
  const struct {
    const char* what;
    int from, to, passesAt;  // tenths of a metre
  } cases[] = {{"a lamp", 112, 128, 60}, {"a boulder", 142, 168, 70}};
  for (const auto& [what, from, to, passesAt] : cases) {
    // Steps of 0.2 m try both edges and the middle: the lamp is approached from 11.2 to 12.8.
    // Getting past the given z shows that the hero slid round it.
    for (int x = from; x <= to; x += 2) {
      Put(own, {FP(x) / 10, 0, 3});
      Hold(Key::W, 2.2);
      EXPECT_GT(own->position().z.ToFloat(), passesAt / 10.f) << what << " from " << x;
    }
  }
  Put(own, {7, 0, 3});
  Hold(Key::W, 2.2);
  EXPECT_NEAR(own->position().x.ToFloat(), 7, 0.1) << "no figure is sent along a wall";
}

TEST_F(BattleControls, FiguresThatHemTheHeroInLetTheHeroTurnAndSqueezePast) {
  EnterArena();
  const FPVec3 corner{23, 0, 1};
  const FPVec3 places[] = {{FP(223) / 10, 0, 1}, {FP(224) / 10, 0, FP(16) / 10}, {23, 0, FP(17) / 10}};
  // The three figures stand 0.7 to 0.85 m from the corner and close the way along both walls and
  // the diagonal between them. The index starts at 1 to leave out the first player.
  for (size_t i = 0; i < std::size(places); ++i) Put(AllPlayers()[i + 1], places[i]);
  for (const auto& [key, way] : {std::pair{Key::W, FPVec3{0, 0, 1}}, {Key::A, FPVec3{-1, 0, 0}}}) {
    Put(own, corner);
    ui::Player::Hold(key, true);
    RunSeconds(0.3);
    // A dot product above 0.9 means that the hero faces within about 26 degrees of the key's
    // direction, although the way is still blocked.
    EXPECT_GT(Dot(own->Get<OPRotationComponent>().value, way), FP(9) / 10);
    RunSeconds(2);
    ui::Player::Hold(key, false);
    // More than 1 m is beyond the figures, who stand at most 0.7 m away along either axis.
    EXPECT_GT(Dot(own->position() - corner, way), 1) << EnumName(key);
  }
}

TEST_F(BattleControls, PointingAtTheBodyOfANearFoeStrikesTheFoeAndNotTheGroundBehind) {
  EnterArena();
  PlayerEntity* foe = AllPlayers()[1];
  Put(own, {12, 0, 8});
  Put(foe, {FP(127) / 10, 0, 8});
  // Seen from above, the ray through a point 1.2 m up the body meets the ground some way behind
  // the foe. The blow must go towards the foe, along +X, and not to that point.
  const Vec3 chest = Camera::Main()->WorldToScreen(ViewOf(foe).position() + Vec3::Up() * 1.2f);
  ui::Player::MoveTo({chest.x, chest.y});
  Tap(Key::Mouse0);
  const InputCmd blow = NextCommand();
  EXPECT_TRUE(blow.Has(CmdKey::Attack_Light));
  EXPECT_GT(blow.JoyStickRight().x, FP(95) / 100);
}

TEST_F(BattleControls, ATapWithinOneFrameReachesTheNextCommandAndNoOther) {
  EnterArena();
  // The pointer is set before any tap, since the blow in the table is checked for its direction as
  // well as for its key.
  PointAt(own->position() + FPVec3{2, 0, 0});
  const std::pair<Key, std::function<bool(const InputCmd&)>> taps[] = {
      {Key::W,
       [](auto& cmd) {
         return cmd.JoyStickLeft() == FPVec3{0, 0, 1};
       }},
      {Key::Mouse0, [](auto& cmd) { return cmd.Has(CmdKey::Attack_Light) && cmd.JoyStickRight().x > FP(9) / 10; }},
      {Key::Space, [](auto& cmd) { return cmd.Has(CmdKey::Define); }},
      {Key::LeftShift, [](auto& cmd) { return cmd.Has(CmdKey::GhostRun); }},
      {Key::Alpha1, [](auto& cmd) { return cmd.Uses(InputCmdUseType::CastHp) && cmd.useID == 1001; }},
      {Key::Alpha2, [](auto& cmd) { return cmd.Uses(InputCmdUseType::CastVit) && cmd.useID == 1002; }},
      {Key::Alpha4, [](auto& cmd) { return cmd.Uses(InputCmdUseType::Pills) && cmd.useID == 4001; }},
  };
  for (const auto& [key, arrived] : taps) {
    Tap(key);
    // Three frames pass before the command is taken, so the tap must be kept until then; the empty
    // command after it shows that it was also used up.
    EXPECT_TRUE(arrived(NextCommand(3))) << EnumName(key);
    EXPECT_TRUE(NextCommand().IsEmpty()) << EnumName(key);
  }

  Tap(Key::Mouse1);
  EXPECT_TRUE(NextCommand().IsEmpty()) << "bare hands have no skill";
}

TEST_F(BattleControls, AUseKeyActsOnceForEachPressAlsoOnTheScreen) {
  EnterArena();
  // This button stays down through the next checks. Only the change from up to down may ask for a
  // bandage, or a held key would use up one after another.
  KeyInput::SetButton(KeyBtn::UseBandage, true);
  Input().CaptureLocalInput();
  EXPECT_TRUE(Input().CaptureInput()->HasUseID());
  EXPECT_FALSE(NextCommand().HasUseID());
  EXPECT_FALSE(NextCommand(5).HasUseID());

  KeyInput::SetButton(KeyBtn::UseBandage, false);
  // Gathering input here lets the release be seen. Without it the button would look held
  // throughout, and the second press would be lost.
  Input().CaptureLocalInput();
  KeyInput::SetButton(KeyBtn::UseBandage, true);
  EXPECT_TRUE(NextCommand().HasUseID()) << "let go and pressed again between two ticks";
}

TEST_F(BattleControls, TheBandageKeyHealsWithWhatAMedicineCabinetHolds) {
  constexpr int kCabinet = 3007;
  EnterArena();
  auto* cabinet = dynamic_cast<ThingStatePVPSearchList*>(
      BattleWorld::Current().goods->AddThingStatePVP(kCabinet, GoodsType::ThingSearchList, {12, 0, 6}, {0, 0, 1}));
  ASSERT_TRUE(cabinet);
  // The cabinet's whole content goes straight into the bag, so the test covers the key and the
  // healing but not the search.
  Service<BonusService>().GetAllPoolItem(*own, cabinet->goods.SID);
  own->truth().currHp = 10;
  ui::Player::Press(Key::Alpha4);
  RunSeconds(5);
  EXPECT_GT(own->truth().currHp, 10);
}

TEST_F(BattleControls, ABandageAndAStoneComeAfterTheBlowInWhichTheyWereAskedFor) {
  EnterArena();
  Service<ItemService>().SetItem(*own, ItemType::Pills, kBandage, 1);
  own->truth().currHp = 10;
  PointAt(own->position() + FPVec3{2, 0, 0});
  ui::Player::Press(Key::Mouse0);
  // After 0.3 s the blow is still under way, so the bandage can't begin at once; the request has
  // to be kept until the blow is over.
  RunSeconds(0.3);
  ui::Player::Press(Key::Alpha4);
  RunSeconds(5);
  EXPECT_GT(own->truth().currHp, 10);

  own->truth().currArmsNum = 2;
  ui::Player::Press(Key::Mouse0);
  RunSeconds(0.3);
  // The direction is set before the button goes down, so that the throw finds it there when the
  // command is made.
  RoleInputButton::SetJoyStick(PVPKeyCode::Stone, {0, -50});
  RoleInputButton::SetButtonTouch(PVPKeyCode::Stone, true);
  RunSeconds(3);
  EXPECT_EQ(own->truth().currArmsNum, 1);
}

TEST_F(BattleControls, ASkillFollowsTheBlowInWhichItWasAskedFor) {
  EnterArena();
  // Bare hands have no skill, so the kind of skill is set by hand; the right button would
  // otherwise do nothing.
  Input().skillType = WeaponSkillType::Axe;
  PointAt(own->position() + FPVec3{2, 0, 0});
  ui::Player::Press(Key::Mouse0);
  RunSeconds(0.3);
  // If the blow were already over, the skill would start at once and the test would prove nothing
  // about waiting.
  ASSERT_EQ(own->state(), PlayerBehaviorState::Attack_Light);
  ui::Player::Press(Key::Mouse1);
  EXPECT_TRUE(RunUntil([&] { return own->state() == PlayerBehaviorState::Attack_Height; }, 2));
}

TEST_F(BattleControls, TheKeyThatTakesAllIsNoGuardWhileABoxIsBeingSearched) {
  constexpr int kCabinet = 3007;
  EnterArena();
  Put(own, {12, 0, 7});
  BattleWorld::Current().goods->AddThingStatePVP(kCabinet, GoodsType::ThingSearchList, {12, 0, 8}, {0, 0, 1});
  // The box was added after the hero had been placed, so the things near the hero's cell must be
  // looked up again before the box can be offered.
  Input().ResetTrigger(own->truth().Phycis->nowGrid);
  RunSeconds(0.2);
  ui::Player::Press(Key::E);
  ASSERT_TRUE(RunUntil([&] { return own->state() == PlayerBehaviorState::SearchItem; }, 1));
  // The same key guards in a fight. Here it is pressed during the search, and a guard would break
  // the search off before the list opens.
  ui::Player::Press(Key::Space);
  EXPECT_TRUE(RunUntil([&] { return own->state() == PlayerBehaviorState::ListItem; }, 5));
}

TEST_F(BattleControls, ABoxStaysOpenWithWhatTheBagHasNoRoomFor) {
  constexpr int kCabinet = 3007, kCan = 1001;
  EnterArena();
  Put(own, {12, 0, 7});
  auto* box = dynamic_cast<ThingStatePVPSearchList*>(
      BattleWorld::Current().goods->AddThingStatePVP(kCabinet, GoodsType::ThingSearchList, {12, 0, 8}, {0, 0, 1}));
  PlayerEntity* fallen = AllPlayers()[1];
  // The box is filled from a fallen player's bag. Bandages and cans fit into the hero's bag, while
  // 500 of fuel are too heavy. Food and fuel share the id 1001, so stacks are told apart by their
  // kind as well.
  fallen->role().currItemBag[ItemType::Pills][kBandage].itemNum = 3;
  fallen->role().currItemBag[ItemType::Food][kCan].itemNum = 2;
  fallen->role().currItemBag[ItemType::Fuel][kCan].itemNum = 500;
  box->InitDeadList(*fallen);
  PostedMessages lines({PVP_RoleShowLogPanel::ShowStringData});
  Input().ResetTrigger(own->truth().Phycis->nowGrid);
  RunSeconds(0.2);
  ui::Player::Press(Key::E);
  ASSERT_TRUE(RunUntil([&] { return own->state() == PlayerBehaviorState::ListItem; }, 5));
  RunSeconds(0.3);
  Hold(Key::Space, 1);
  EXPECT_EQ(own->state(), PlayerBehaviorState::ListItem);
  EXPECT_EQ(CountInBag(*own, ItemType::Pills, kBandage), 3);
  EXPECT_EQ(CountInBag(*own, ItemType::Food, kCan), 2);
  EXPECT_EQ(box->GetAllAndItem().size(), 1u);
  // The key is held for a whole second, yet the hero is told just once that something didn't fit.
  EXPECT_EQ(lines.all.size(), 1u);

  // With the greater load the rest fits as well. Taking it empties the box, and that ends the
  // list.
  own->role().allRoleProps[Prop_PVP::LOAD].ReplaceValue(0, 10'000'000, true);
  ui::Player::Press(Key::Space);
  EXPECT_TRUE(RunUntil([&] { return own->state() != PlayerBehaviorState::ListItem; }, 1));
  EXPECT_EQ(CountInBag(*own, ItemType::Fuel, kCan), 500);
}

TEST_F(BattleControls, AHeroWhoRunsUpToABoxSearchesItAndMayGoOnAfterwards) {
  constexpr int kCabinet = 3007;
  RunUpTo(kCabinet, GoodsType::ThingSearchList, TouchType::Search);
  // The key that takes all is pressed while W is still down, so the held key must neither block it
  // nor leave the hero stuck afterwards.
  ui::Player::Press(Key::Space);
  ui::Player::Hold(Key::W, false);
  const FP place = own->position().z;
  Hold(Key::S, 0.5);
  EXPECT_LT(own->position().z, place);
}

TEST_F(BattleControls, AHeroWhoRunsUpToAStallStopsThereAsAtABox) {
  constexpr int kMachine = 1001;
  RunUpTo(kMachine, GoodsType::PVPShop, TouchType::Shop);
  // W is held for this second too; a key that was down before the list opened doesn't count as a
  // wish to leave.
  RunSeconds(1);
  EXPECT_EQ(own->state(), PlayerBehaviorState::ListItem);
  ui::Player::Hold(Key::W, false);
}

// On a phone, one thumb stays on the stick while the other presses these buttons.
TEST_F(BattleControls, AKeyThatIsStillHeldUndoesNeitherABandageNorTheWayOut) {
  EnterArena();
  Put(own, {12, 0, 8});
  Service<ItemService>().SetItem(*own, ItemType::Pills, kBandage, 1);
  own->truth().currHp = 10;
  ui::Player::Hold(Key::D, true);
  RunSeconds(0.3);
  // D stays down while the bandage is applied. If the held key counted as a new order to walk, it
  // would break off the healing.
  Tap(Key::Alpha4);
  EXPECT_TRUE(RunUntil([&] { return own->truth().currHp > 10; }, 5));

  RunSeconds(0.3);
  const FP start = own->position().x;
  HudActions::Current().FindWayOut();
  // The way out leads towards smaller x, against the held D, so the hero gets there only if the
  // old press is ignored.
  EXPECT_TRUE(RunUntil([&] { return own->position().x < start - 2; }, 3));
  ui::Player::Hold(Key::D, false);
  RunSeconds(0.3);
  const FP place = own->position().x;
  // D has been up for 0.3 s by now, so this is a fresh press: it ends the automatic walk and the
  // hero turns back towards greater x.
  Hold(Key::D, 0.5);
  EXPECT_GT(own->position().x, place) << "a new press is meant";
}

TEST_F(BattleControls, TheWayOutGoesOnAfterADrinkOrABandage) {
  EnterArena();
  own->role().castItemDic[int(CastItem::Health)] = 1;
  Service<ItemService>().SetItem(*own, ItemType::Pills, kBandage, 1);
  for (const Key care : {Key::Alpha1, Key::Alpha4}) {
    Put(own, {12, 0, 8});
    own->truth().currHp = 10;
    HudActions::Current().FindWayOut();
    RunSeconds(0.5);
    Tap(care);
    // The place is taken after the tap, so the next 2 m can only come from a walk that went on
    // after the drink or the bandage.
    const FP place = own->position().x;
    EXPECT_TRUE(RunUntil([&] { return own->position().x < place - 2; }, 5));
  }
  // Without these counts the test would also pass if the walk had simply ignored both keys.
  EXPECT_EQ(CastItemCount(*own, CastItem::Health), 0);
  EXPECT_EQ(CountInBag(*own, ItemType::Pills, kBandage), 0);
}

TEST_F(BattleControls, TheWayOutComesAfterWhatWasAskedForBeforeAndEndsWhereAThumbTakesTheStick) {
  EnterArena();
  const Ref<ThingStatePVP> bat = WalkUpToTheBat();
  HudActions::Current().FindWayOut();
  // The bat's reference becomes empty once it has been picked up. That comes first; then the hero,
  // who started at z 10.6, must go back below 9.
  EXPECT_TRUE(RunUntil([&] { return !bat; }, 2));
  EXPECT_TRUE(RunUntil([&] { return own->position().z < 9; }, 3));

  // The stick is touched but not pushed in any direction. The touch alone ends the walk, and after
  // 0.3 s to come to rest the position may not change at all.
  RoleInputButton::SetButtonTouch(PVPKeyCode::JoyStick_Left, true);
  RunSeconds(0.3);
  const FPVec3 place = own->position();
  RunSeconds(0.5);
  EXPECT_EQ(own->position(), place);
}

TEST_F(BattleControls, TheWayOutEndsBehindAPortalThatIsNoDoor) {
  EnterArena();
  Put(own, {22, 0, 13});
  Hold(Key::W, 0.5);
  const Ref<ThingStatePVPPortal> portal = Input().thingPortal;
  ASSERT_TRUE(portal);
  HudActions::Current().FindWayOut();
  // The portal is opened by hand after the walk has been ordered, so it is the walk that takes the
  // hero through.
  portal->autoPortal = portal->canPortal = true;
  RunSeconds(3);
  ASSERT_GE(own->truth().roomId, 1);
  // A behaviour left enabled would keep steering the hero in the room behind the portal.
  EXPECT_FALSE(own->Get<BehaviorComponent>().value->enabled);
}

TEST_F(BattleControls, WhatLiesOnTheGroundIsOfferedTakenAndHeld) {
  EnterArena();
  PostedMessages posted({PvP_RoleUseItemTip::ShowTouch});
  // The bat lies at x 10 and the axe at x 13. The second round swaps one for the other, so the
  // figure must show the new weapon and shrink the old one to nothing.
  for (const auto& [x, shown, hidden] : {std::tuple{10, "bat", "axe"}, {13, "axe", "bat"}}) {
    Put(own, {x, 0, 11});
    EXPECT_EQ(Input().checkData.touchType, TouchType::Pick);
    ui::Player::Press(Key::E);
    RunSeconds(1.5);
    EXPECT_EQ(ViewOf(own).Owner().FindBelow(shown)->LocalScale(), Vec3::One());
    EXPECT_EQ(ViewOf(own).Owner().FindBelow(hidden)->LocalScale(), Vec3{});
    EXPECT_EQ(Input().checkData.touchType, TouchType::None) << "the hero has just laid it down";
  }
  EXPECT_FALSE(posted.Ids().empty());

  Put(own, {16, 0, 11});
  const Ref<ThingStatePVP> armour = Input().thingOthers;
  ASSERT_TRUE(armour);
  ui::Player::Press(Key::E);
  EXPECT_TRUE(RunUntil([&] { return !armour; }, 2));
}

TEST_F(BattleControls, AFindInACornerIsTakenByAHeroWhoFacesTheWall) {
  constexpr int kTins = 3013;
  EnterArena();
  for (const Key towardsWall : {Key::S, Key::D}) {
    Put(own, {23, 0, 1});
    const Ref<ThingStatePVP> tins =
        BattleWorld::Current().goods->AddThingStatePVP(kTins, GoodsType::ThingPick, {23, 0, 1}, {0, 0, 1});
    // Walking into the wall turns the hero away from the tins, which lie in the hero's own cell
    // and not ahead. They must be offered all the same.
    Hold(towardsWall, 0.5);
    EXPECT_EQ(Input().checkData.touchType, TouchType::Pick) << EnumName(towardsWall);
    ui::Player::Press(Key::E);
    EXPECT_TRUE(RunUntil([&] { return !tins; }, 2)) << EnumName(towardsWall);
  }
}

TEST_F(BattleControls, AFireBottleThatFindsNoThornsSaysWhatItIsFor) {
  EnterArena();
  PostedMessages lines({PVP_RoleShowLogPanel::ShowStringData});
  Put(own, {12, 0, 8});
  ui::Player::Press(Key::Alpha3);
  RunSeconds(0.3);
  EXPECT_EQ(lines.all.size(), 0) << "without a bottle";

  own->role().castItemDic[int(CastItem::Oil)] = 1;
  ui::Player::Press(Key::Alpha3);
  RunSeconds(0.3);
  // The line appears only if there is a bottle to explain: none without one, and one here, where
  // no thorns are near.
  EXPECT_EQ(lines.all.size(), 1);

  constexpr int kThorns = 240;
  for (const int z : {1, -1}) {  // the hero faces the thorns, or away from them
    BattleWorld::Current().goods->AddThingStatePVP(kThorns, GoodsType::ThingThorn, {4 + z, 0, 8}, {0, 0, 1});
    own->role().castItemDic[int(CastItem::Oil)] = 1;
    // The hero stands 1.5 m from the thorns at z 8 and faces +Z or -Z. The bottle is renewed in
    // both rounds, since burning uses it up.
    Put(own, {4 + z, 0, FP(65) / 10}, {0, 0, z});
    ASSERT_EQ(Input().checkData.touchType, TouchType::Thorn);
    ui::Player::Press(Key::Alpha3);
    EXPECT_TRUE(RunUntil([&] { return CastItemCount(*own, CastItem::Oil) == 0; }, 2));
    EXPECT_EQ(lines.all.size(), 1) << "beside thorns it burns them";
  }
}

// Things offer themselves from up to a cell away, so one offer often follows another without a gap.
TEST_F(BattleControls, ThePromptTellsWhatTheKeyWillDo) {
  EnterArena();
  auto* tips = dynamic_cast<UIPanel*>(UIWindows::Loaded(WindowID::PVP_RoleUseItemTipPanel));
  const kit::Node prompt = kit::Node(tips)["Touch"];
  // A hidden prompt may still hold its last text, so it is read as empty here. The verbs are
  // compared with one another, which leaves their wording free.
  const auto verb = [&] { return prompt.Get()->IsActiveSelf() ? prompt["Verb"].As<ui::Text>().GetText() : ""; };
  Put(own, {10, 0, 11});
  const std::string pick = verb();
  EXPECT_NE(pick, "");

  SceneGoods& goods = *BattleWorld::Current().goods;
  goods.AddThingStatePVP(3007, GoodsType::ThingSearchList, {10, 0, 13}, {0, 0, 1});
  Put(own, {10, 0, 12});
  EXPECT_EQ(Input().checkData.touchType, TouchType::Search);
  const std::string search = verb();
  EXPECT_NE(search, pick);

  Put(own, {22, 0, 13});
  Hold(Key::W, 0.5);
  ASSERT_EQ(Input().checkData.touchType, TouchType::Portal);
  const std::string enter = verb();
  const FPVec3 ahead = own->position() + FPVec3{0, 0, FP(1) / 2};
  // The box is put half a metre ahead while the portal is still in reach. The offer changes from
  // one to the other without passing through none, and the text has to follow.
  goods.AddThingStatePVP(3007, GoodsType::ThingSearchList, ahead, {0, 0, 1});
  RunSeconds(0.3);
  EXPECT_EQ(Input().checkData.touchType, TouchType::Search);
  EXPECT_EQ(verb(), search);
  Input().UpdateTrigger({12, 0, 6});  // as after the hero has turned away from the box
  EXPECT_EQ(Input().checkData.touchType, TouchType::Portal);
  EXPECT_EQ(verb(), enter);

  own->truth().currHp = 0;
  RunFrames(2);
  EXPECT_EQ(verb(), "") << "nothing is offered to a fallen hero";
  Service<HpService>().AddPlayerRadiation(*own, 100);
  RunFrames(2);
  EXPECT_EQ(verb(), "") << "also if radiation leaves no health to win";
}

TEST_F(BattleControls, TheHeroWalksUpToWhatIsOutOfReachUnlessAKeyInterferes) {
  EnterArena();
  // The round with the interfering key comes first because it leaves the bat on the ground for the
  // second round, which takes it.
  for (const bool interfere : {true, false}) {
    const Ref<ThingStatePVP> bat = WalkUpToTheBat();
    if (interfere) Tap(Key::S);
    RunSeconds(2);
    EXPECT_FALSE(Input().autoTarget);
    EXPECT_EQ(bool(bat), interfere);
  }

  // A player who runs towards a thing presses the key as soon as the thing is offered.
  Put(own, {16, 0, FP(102) / 10});
  const Ref<ThingStatePVP> armour = Input().thingOthers;
  ASSERT_TRUE(armour);
  armour->distanceToAction = FP(1) / 2;
  ui::Player::Hold(Key::W, true);
  // E comes while the armour is beyond its narrowed reach and W is down. A key held since before
  // the order mustn't cancel it, unlike the S tapped above.
  Tap(Key::E);
  EXPECT_TRUE(RunUntil([&] { return !armour; }, 1));
  ui::Player::Hold(Key::W, false);
}

TEST_F(BattleControls, WalkingOnOrStrikingLeavesAnOpenBox) {
  EnterArena();
  const auto isAtTheList = [&] { return own->state() == PlayerBehaviorState::ListItem; };
  BattleWorld::Current().goods->AddThingStatePVP(3007, GoodsType::ThingSearchList, {10, 0, 13}, {0, 0, 1});
  for (const Key key : {Key::S, Key::J, Key::Mouse0}) {
    Put(own, {10, 0, 12});
    ui::Player::Hold(Key::W, true);
    Tap(Key::E);
    ASSERT_TRUE(RunUntil(isAtTheList, 5));
    RunSeconds(0.3);
    EXPECT_TRUE(isAtTheList()) << "the key that led to the box is still held";
    // The held key is let go before the next goes down, so what leaves the box is a new press: a
    // step back, a blow by key or a blow by mouse.
    ui::Player::Hold(Key::W, false);
    ui::Player::Hold(key, true);
    EXPECT_TRUE(RunUntil([&] { return !isAtTheList(); }, 0.3)) << EnumName(key);
    ui::Player::Hold(key, false);
    // A second lets the step or blow end before the hero is put back for the next key.
    RunSeconds(1);
  }
}

TEST_F(BattleControls, AClickBesideAnOpenBoxStrikesOnlyIfAFoeIsNear) {
  EnterArena();
  BattleWorld::Current().goods->AddThingStatePVP(3007, GoodsType::ThingSearchList, {10, 0, 13}, {0, 0, 1});
  for (const bool isAlone : {true, false}) {
    // Alone, the nearest foe placed here is about 8.5 m off; otherwise it is 2 m off.
    Put(AllPlayers()[1], isAlone ? FPVec3{16, 0, 6} : FPVec3{12, 0, 12});
    Put(own, {10, 0, 12});
    Tap(Key::E);
    ASSERT_TRUE(RunUntil([&] { return own->state() == PlayerBehaviorState::ListItem; }, 5));
    RunSeconds(0.3);
    PointAt(own->position() + FPVec3{2, 0, 0});
    ui::Player::Hold(Key::Mouse0, true);
    // For a hero alone the wait must run out without a blow, and beside a foe it must succeed. In
    // both cases the click leaves the list.
    EXPECT_NE(RunUntil([&] { return own->state() == PlayerBehaviorState::Attack_Light; }, 0.6), isAlone);
    EXPECT_NE(own->state(), PlayerBehaviorState::ListItem);
    ui::Player::Hold(Key::Mouse0, false);
    RunSeconds(1);
  }
}

TEST_F(BattleControls, AStoneIsAimedWithTheMouseAndFlies) {
  EnterArena();
  Put(own, {12, 0, 8});
  ui::Player::Press(Key::Alpha5);
  EXPECT_FALSE(Input().checkData.isThrowState) << "without a stone";

  own->truth().currArmsNum = 2;
  PointAt({8, 0, 8});
  ui::Player::Press(Key::Alpha5);
  EXPECT_NEAR(ViewOf(own).skillShow->Forward().x, -1, 0.01);
  EXPECT_EQ(ViewOf(own).skillShow->LocalScale(), Vec3::One());
  Put(AllPlayers()[1], {8, 0, 8});
  // The point is 1.4 m above the foe's feet. Taken as a point on the ground, it would lie farther
  // back and turn the aim away from the foe.
  PointAt({8, FP(7) / 5, 8});
  RunFrames(2);
  EXPECT_NEAR(ViewOf(own).skillShow->Forward().x, -1, 0.01) << "pointing at a head means the figure below it";
  Tap(Key::Mouse0);
  // The aim is hidden as soon as the stone flies. The stone is then followed by reference, which
  // becomes empty when the stone is removed.
  ASSERT_TRUE(RunUntil([] { return !Service<FlyItemService>().flyItemList.empty(); }, 1));
  EXPECT_EQ(ViewOf(own).skillShow->LocalScale(), Vec3{});
  const Ref<Object> stone = Scene()->controller->FindChild("Stone");
  RunSeconds(0.3);
  EXPECT_LT(stone->Position().x, 11);
  EXPECT_TRUE(RunUntil([&] { return !stone; }, 3));
}

TEST_F(BattleControls, OnAPhoneTheStickWalksAndBlowsFindTheNearestFoe) {
  GlobalConfig::Current().platform = Platform::MOBILE;
  EnterArena();
  Put(own, {12, 0, 8});
  Put(AllPlayers()[1], {12, 0, 12});
  Put(AllPlayers()[2], {9, 0, 8});
  const auto aim = [&] {
    // The button is up again before the command is taken, as after a quick touch; the returned
    // direction is that of the blow.
    KeyInput::SetButton(KeyBtn::Flip, true);
    KeyInput::SetButton(KeyBtn::Flip, false);
    return NextCommand().JoyStickRight().ToFloat();
  };
  // The foe at 3 m towards -X is nearer than the one at 4 m towards +Z. Once the nearer is dead,
  // the search passes on to the other.
  EXPECT_NEAR(aim().x, -1, 0.02);
  AllPlayers()[2]->truth().isDead = true;
  EXPECT_NEAR(aim().z, 1, 0.02) << "4 m is still near enough";
  AllPlayers()[1]->truth().isDead = true;

  UIWindows::CutCanvas(false);
  UIWindows::DeleteWindows_Except({WindowID::RoleJoyStickPanel});
  RunFrames();
  const Vec2 rest = ui::Player::MiddleOf("JoystickBtn");
  // A thumb 8 pixels from the middle gives no direction, so a resting thumb doesn't make the hero
  // creep.
  ui::Player::MoveTo(rest + Vec2{8, 0});
  ui::Player::Hold(Key::Mouse0, true);
  EXPECT_FALSE(NextCommand().HasDirection());
  // An offset of 300 by 400 has length 500 and becomes the direction 0.6 by 0.8, with the screen's
  // upward axis as z.
  ui::Player::MoveTo(rest + Vec2{300, 400});
  const Vec3 step = NextCommand().JoyStickLeft().ToFloat();
  EXPECT_NEAR(step.x, 0.6, 0.02);
  EXPECT_NEAR(step.z, 0.8, 0.02);
  EXPECT_NEAR(aim().x, 0.6, 0.02) << "without a foe near, along the stick";
  ui::Player::Hold(Key::Mouse0, false);
  EXPECT_FALSE(NextCommand().HasDirection());
}

TEST_F(BattleControls, ABlowByAKeyFindsTheNearestFoeAndTheMouseAimsAgainOnceItIsTouched) {
  EnterArena();
  Put(own, {12, 0, 8});
  // The foe stands 2 m away towards -X and the pointer lies towards -Z, so the sign and axis of
  // the result tell which of the two aimed.
  MonsterEntity& foe = *Service<MonsterService>().CreateMonster(10002, MonsterType::Normal, {10, 0, 8}, {0, 0, 1}, 0, 0,
                                                                PatrolType::Random, {});
  RunFrames();
  PointAt({12, 0, 5});
  const auto aimOf = [&](Key key) {
    Tap(key);
    return NextCommand().JoyStickRight().ToFloat();
  };
  EXPECT_NEAR(aimOf(Key::Space).z, -1, 0.02) << "the mouse lies still, but aims";
  EXPECT_NEAR(aimOf(Key::J).x, -1, 0.02) << PositionOf(foe).ToFloat().x;
  // After a blow by key the guard keeps to the foe while the mouse lies still. A click gives the
  // aim back to the mouse, and so does moving it, as the last step shows.
  EXPECT_NEAR(aimOf(Key::Space).x, -1, 0.02);
  EXPECT_NEAR(aimOf(Key::Mouse0).z, -1, 0.02);
  EXPECT_NEAR(aimOf(Key::Space).z, -1, 0.02);
  EXPECT_NEAR(aimOf(Key::J).x, -1, 0.02);
  engine::Input::FeedPointer(engine::Input::PointerPosition() - Vec2{0, 20});
  EXPECT_NEAR(aimOf(Key::Space).z, -1, 0.02);
}

TEST_F(BattleControls, ThePanelsOrdersTravelOnceAndNoneOutlivesItsMatch) {
  // This order is given before the battle is entered. Were it kept, it would reach the first
  // command of the match and undo the throw below.
  RoleInputButton::SetButtonTouch(PVPKeyCode::CancelSkill, true);
  EnterArena();
  RoleInputButton::SetJoyStick(PVPKeyCode::Stone, {0, -50});
  RoleInputButton::SetButtonTouch(PVPKeyCode::Stone, true);
  const InputCmd thrown = NextCommand();
  EXPECT_TRUE(thrown.Uses(InputCmdUseType::ThrowStone));
  // The stick's offset of 50 downwards arrives as a unit vector along -Z: its length doesn't
  // matter.
  EXPECT_EQ(thrown.JoyStickRight(), (FPVec3{0, 0, -1}));
  EXPECT_TRUE(NextCommand().IsEmpty());

  RoleInputButton::SetClickData(61001, 3, int(InputCmdUseType::DropItem));
  RoleInputButton::SetButtonTouch(PVPKeyCode::Drop, true);
  const InputCmd dropped = NextCommand();
  EXPECT_TRUE(dropped.Uses(InputCmdUseType::DropItem) && dropped.useID == 61001 && dropped.useNum == 3);
  EXPECT_TRUE(NextCommand().IsEmpty());

  RoleInputButtonMono& buy = Object::Create("Buy").Add<RoleInputButtonMono>();
  buy.buttonType = PVPKeyCode::Buy;
  buy.SetButtonDownTouch({});
  // The purchase is filled in between the button's going down and coming up. The next command
  // carries the count of 2, and the one after it no purchase, so a touch buys once.
  RoleInputButton::SetBuyData(1002, 2, 61001);
  buy.SetButtonUpTouch({});
  EXPECT_EQ(NextCommand().castNum, 2);
  EXPECT_FALSE(NextCommand().HasBuy());
}

}  // namespace
}  // namespace game
