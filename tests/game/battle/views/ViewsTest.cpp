// What a player sees and hears of a battle; none of it may change the battle.
#include "engine/render/Daylight.h"
#include "engine/render/Model.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "game/audio/AudioController.h"
#include "game/battle/places/BattlePlace.h"
#include "game/battle/rules/CastItems.h"
#include "game/battle/rules/ComposeService.h"
#include "game/battle/rules/MonsterService.h"
#include "game/battle/views/Res.h"
#include "game/battle/views/ViewMonster.h"
#include "tests/game/battle/views/ShownBattle.h"
#include "tests/support/PostedMessages.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

class BattleViews : public ShownBattle {
 protected:
  // Sounds that have a place are objects named after their clips.
  bool Hears(const std::string& clip, double within) {
    const Object& sounds = AudioController::Instance().Owner();
    return RunUntil([&] { return std::ranges::count(sounds.Children(), "Sound/" + clip, &Object::name) > 0; }, within);
  }

  // Measures from the simulation's positions, not from the figures. Returns null if there are no
  // monsters.
  static MonsterEntity* MonsterNearest(Vec3 place) {
    const auto& monsters = Contexts::sharedInstance().monster.GetEntities();
    const auto nearest = std::ranges::min_element(
        monsters, {}, [&](auto* each) { return Distance(PositionOf(*each).ToFloat(), place); });
    return nearest == monsters.end() ? nullptr : *nearest;
  }
};

// Follows one monster from its attack to its death and on until its figure is gone. The entity and
// the figure are held by Refs, because they end at different times and the test asks for each.
TEST_F(BattleViews, AFightIsSeenAndHeardToItsEnd) {
  PostedMessages bars({PvP_RoleBloodBarPanel::SetWhichIHpBar});
  EnterArena(true);
  // The other three go to x 41, 42 and 43, far from the fight.
  for (int other = 1; other < 4; ++other) Put(AllPlayers()[other], {40 + other, 0, 1});  // into the cellar
  RunSeconds(2);
  Service<ComposeService>().TakeUp(*own, 2001);
  const Ref<MonsterEntity> skitter = MonsterNearest({19, 0, 12});
  const Ref<ViewMonster> figure = dynamic_cast<ViewMonster*>(skitter->view());
  // The health and the one in fix are set alike, so the monster starts unhurt and the first hit
  // must bring HpRate below 1.
  skitter->monsData().HP = skitter->monsData().fix->HP = 100;
  // Two metres to the west of the monster, which then has to strike first.
  Put(own, PositionOf(*skitter) - FPVec3{2, 0, 0});
  ASSERT_TRUE(Hears("skitter_attack", 5));
  EXPECT_LT(Distance(figure->position(), PositionOf(*skitter).ToFloat()), 0.3);
  RunSeconds(0.9);

  PointAt(PositionOf(*skitter));
  ui::Player::Hold(Key::Mouse0, true);
  ASSERT_TRUE(Hears("hit_axe", 5));
  // The sound marks the moment of the blow, when the clip must be between 0.38 and 0.62 of its
  // length.
  EXPECT_NEAR(ViewOf(own).anim->CurrentState().normalizedTime, 0.5, 0.12) << "the clip lands with the blow";
  EXPECT_LT(figure->HpRate(), 1);
  // Taken after the first hit, so that only later messages can raise the number.
  const size_t barsBefore = bars.Ids().size();
  ASSERT_TRUE(Hears("skitter_die", 10));
  ui::Player::Hold(Key::Mouse0, false);

  RunSeconds(5);
  // Five seconds after the death the entity is gone, while its figure still exists and has sunk
  // below the floor.
  EXPECT_FALSE(skitter);
  EXPECT_GT(bars.Ids().size(), barsBefore);
  EXPECT_LT(figure->position().y, 0);
  // A minute after the death the figure must be gone too. Long frames keep this wait short.
  RunSeconds(56, 0.1);
  EXPECT_FALSE(figure);
}

// Compares figures with the simulation after each single frame, at three frame lengths. The own
// hero is measured against his predicted position, the robot and the monsters against their
// positions in the battle.
TEST_F(BattleViews, AllFiguresAreShownWhereTheSimulationHasThemHoweverLongTheFramesAre) {
  EnterArena(true);
  PlayerEntity& robot = *AllPlayers()[1];
  // Enter has switched off the trees, so this robot needs its own back in order to move.
  robot.Get<BehaviorComponent>().value->SetEnabled(true);
  const auto farOff = [&](PlayerEntity& player, FPVec3 there) {
    return Distance(ViewOf(&player).position(), there.ToFloat());
  };
  constexpr float kOneTicksWay = 0.3f;
  for (const double length : {0.05, 0.15, 0.4}) {
    SCOPED_TRACE(length);
    Put(own, {7, 0, 8});
    ui::Player::Hold(Key::D, true);
    for (int frame = 0; frame < 8; ++frame) {
      RunFrames(1, length);
      EXPECT_LT(farOff(*own, own->Get<OPPositionComponent>().value), kOneTicksWay) << frame;
      EXPECT_LT(farOff(robot, robot.position()), kOneTicksWay) << frame;
      for (MonsterEntity* monster : Contexts::sharedInstance().monster.GetEntities())
        EXPECT_LT(Distance(monster->view()->position(), PositionOf(*monster).ToFloat()), kOneTicksWay) << frame;
    }
    ui::Player::Hold(Key::D, false);
    // Shows that the hero did walk, for a figure that stands is trivially in its place. Even the
    // shortest round, 8 frames of 0.05 seconds, must take him from x 7 to beyond 8.
    EXPECT_GT(own->position().x, 8);
    // Once the key is up, three frames must be enough for the figure to reach the exact place.
    RunFrames(3, length);
    EXPECT_LT(farOff(*own, own->position()), 0.001f) << "the hero stands";
  }
}

TEST_F(BattleViews, AFoeKeepsItsColourWhenHit) {
  EnterArena();
  ViewPlayer& foe = ViewOf(AllPlayers()[1]);
  const Model& figure = *foe.Owner().FindChild("figure")->Get<Model>();
  const Color tint = figure.colour;
  // With a white figure the test would prove nothing, since an effect that ends in plain white
  // would pass as well.
  ASSERT_NE(tint, Color::White());
  // An effect that noted the colour at the start of each blow would note the red at the second one
  // and bring that back at the end.
  for (const float seconds : {0.1f, 1.0f}) {  // the second blow while the figure is still red from the first one
    foe.SetFx(FxEnum::Hurt, SetFxState::Play);
    RunSeconds(seconds);
  }
  EXPECT_EQ(figure.colour, tint);
}

TEST_F(BattleViews, APortalLeadsIntoTheLightOfARoomWhereTheOthersAreNotHeard) {
  EnterArena();
  Put(own, {22, 0, 13});
  // The walk north must end at the portal; the check of the touch type below makes sure that the
  // key press is meant for it.
  Hold(Key::W, 0.5);
  RunSeconds(0.3);
  ASSERT_EQ(Input().checkData.touchType, TouchType::Portal);
  ui::Player::Press(Key::E);
  ASSERT_TRUE(Hears("portal_pass", 2));
  RunSeconds(0.5);
  // The places must be equal, not just near: the figure jumps with the hero and does not glide
  // after him.
  EXPECT_EQ(ViewOf(own).position(), own->position().ToFloat());
  EXPECT_NEAR(Camera::Main()->Owner().Position().x, 44, 1.1);
  EXPECT_EQ(Scene()->controller->GetBelow<Daylight>()->Hour(), 2);
  EXPECT_EQ(ViewOf(AllPlayers()[1]).Point(), Res::_FakePos);
}

TEST_F(BattleViews, InACornerTheCameraLooksIntoThePlaceAndTheHeroStaysClearOfTheHud) {
  EnterArena();
  const Vec2 screen = ui::ScreenSize();
  for (const FPVec3 corner : {FPVec3{1, 0, 15}, {23, 0, 15}, {4, 0, 1}, {23, 0, 1}}) {
    Put(own, corner);
    const Vec3 hero = Camera::Main()->WorldToScreen(corner.ToFloat());
    // The distance from the screen's middle as a part of its size, so 0 is the middle and 0.5 the
    // edge.
    const Vec2 aside{hero.x / screen.x - 0.5f, hero.y / screen.y - 0.5f};
    // The hero stands off the middle towards his corner, so that more of the place than of the
    // outside is shown. At (23, 15) he must be at 0.6 to 0.7 of the width and 0.55 to 0.7 of the
    // height.
    EXPECT_GT(aside.x * (corner.x > 12 ? 1 : -1), 0.1f);
    EXPECT_GT(aside.y * (corner.z > 8 ? 1 : -1), 0.05f);
    EXPECT_LT(std::abs(aside.x), 0.2f);
    EXPECT_LT(std::abs(aside.y), 0.2f);
  }
}

TEST_F(BattleViews, AnExitInTheSouthIsSeenAboveTheHealthBarFromSomeStepsAway) {
  constexpr float kBars = 0.15f;  // of the screen's height
  Enter("Park");
  // The exit with the smallest z is the southernmost.
  const Vec3 exit = *std::ranges::min_element(BattleWorld::Current().sceneData->exitPoints, {}, &Vec3::z);
  for (const int steps : {5, 4, 3, 1}) {
    Put(own, FPVec3::FromFloat(exit + Vec3{0, 0, float(steps)}));
    RunSeconds(0.5);
    // Measured 0.8 metres south of the exit, so that some ground beyond it is also clear of the
    // bars. The next line keeps the hero himself from being pushed too far up.
    EXPECT_GT(Camera::Main()->WorldToScreen(exit - Vec3{0, 0, 0.8f}).y, kBars * ui::ScreenSize().y) << steps;
    EXPECT_LT(Camera::Main()->WorldToScreen(own->position().ToFloat()).y, 0.7f * ui::ScreenSize().y) << steps;
  }
}

TEST_F(BattleViews, ABushIsOfferedToTheFireOnlyUntilItBurns) {
  EnterArena();
  const auto& bush = *BattleWorld::Current().goods->allThornThing.begin()->second;
  // Two, so that one is left after the throw and the offer cannot vanish merely for want of oil.
  own->role().castItemDic[int(CastItem::Oil)] = 2;
  // One and a half metres south of the bush, near enough for it to be offered.
  Put(own, bush.quadTrans.position + FPVec3{0, 0, FP(-15) / 10});
  ASSERT_EQ(Input().checkData.touchType, TouchType::Thorn);
  ui::Player::Press(Key::Alpha3);
  RunSeconds(0.5);
  EXPECT_TRUE(bush.burnData.inBurn);
  EXPECT_EQ(Input().checkData.touchType, TouchType::None);
}

TEST_F(BattleViews, EveryStateHasAClip) {
  EnterArena();
  ViewPlayer& view = ViewOf(own);
  for (const EnumMember& state : TypeOf<PlayerAnimState>().members) {
    // Each state starts from Idle_Normal. If a state had no clip, the figure would remain in that
    // one, and the names would differ in the comparison below.
    view.OnViewAnim(*own, PlayerAnimState::Idle_Normal);
    RunFrames();
    view.OnViewAnim(*own, PlayerAnimState(state.value));
    RunFrames();
    EXPECT_EQ(view.anim->CurrentState().name == "Idle_Normal", state.name == "Idle_Normal") << state.name;
  }
}

// Tries an unknown part and an unknown monster; both must give nothing and add no child to the
// scene.
TEST_F(BattleViews, AFigureThatCannotBeMadeLeavesNothingBehind) {
  EnterArena();
  const int before = Scene()->controller->ChildCount();
  EXPECT_FALSE(ViewService::Current()->Instantiate("Role_1001_", "Lamp"));
  EXPECT_FALSE(ViewService::Current()->Instantiate<ViewMonster>("Dragon"));
  EXPECT_EQ(Scene()->controller->ChildCount(), before);
  // Both failures are expected, so their complaints are taken here, before the fixture's
  // destructor looks for any.
  TakeComplaints();
}

class MatchPlace : public BattleViews, public testing::WithParamInterface<const char*> {};

TEST_P(MatchPlace, StartsItsSampleAndShowsAFight) {
  Enter(GetParam());
  const Vec3 middle = Scene()->world().sceneData->worldCenter.ToFloat();
  const MonsterEntity* monster = MonsterNearest(middle);
  // A place without monsters gets a blow into the air at its middle.
  FPVec3 spot = monster ? PositionOf(*monster) : FPVec3::FromFloat(middle);
  const auto isFree = [](FPVec3 place) { return BattleWorld::Current().map->GetNodeGridOnMap(place)->IsPassable(); };
  const FPVec3 target = spot;
  // Looks for a free cell two metres from the target. The last free neighbour wins; if none is
  // free, the hero stands on the target itself.
  for (const Int2 step : kNeighbourSteps)
    if (isFree(target + FPVec3{step.x * 2, 0, step.y * 2})) spot = target + FPVec3{step.x * 2, 0, step.y * 2};
  Service<ComposeService>().TakeUp(*own, 1002);
  Put(own, spot);
  RunSeconds(1);

  PointAt(monster ? PositionOf(*monster) : target);
  ui::Player::Hold(Key::Mouse0, true);
  EXPECT_TRUE(RunUntil([&] { return ViewOf(own).oldState == PlayerAnimState::Atk_Bat_1; }, 3));
  // Some frames into the swing, so that the picture shows the blow and not its beginning.
  RunFrames(14);
  KeepShot(GetParam());
}

// Each name serves as the scene to load, as the test's name and as the picture's name.
INSTANTIATE_TEST_SUITE_P(Each, MatchPlace,
                         testing::Values("Park", "ReCreate_copySide", "TrainStation", "SingleLockStep", "PVPDraft",
                                         "Hospital", "GarbageLand", "SuperMarket", "Cave"),
                         [](const auto& place) { return place.param; });

class WatchedBattle : public WorldTest, public testing::WithParamInterface<GameSceneID> {};

// Runs the same match in two worlds, of which only the second has input and views. Both get the
// same frames, so a difference in the hashes means that the views have changed the battle.
TEST_P(WatchedBattle, HasTheSameHashesAsABattleWithoutViews) {
  RelayInfo plainMatch, shownMatch;
  // At most four, as there are four ramblers and a player's index chooses his.
  const int players = std::min(int(BattlePlace::Load(GetParam())->sceneData.playerPositions.size()), 4);
  for (RelayInfo* match : {&plainMatch, &shownMatch}) FillMatch(*match, GetParam(), players, 1);
  BattleWorld plain(GetParam(), plainMatch);
  plain.Start();
  Object& camera = *CopyTemplate("Scene/PVP/Camera");
  BattleWorld shown(GetParam(), shownMatch);
  // The services have to be there before Start, which otherwise would start the battle without
  // views.
  shown.services.AddService<IInputService, InputService>();
  shown.services.AddService<IViewService, ViewService>();
  shown.Start();

  std::vector<Rambler> ramblers{Rambler(1), Rambler(2), Rambler(3), Rambler(4)};
  for (int tick = 1; tick <= 300; ++tick) {
    OutputFrame frame{.frameNum = tick};
    for (PlayerEntity* player : AllPlayers()) {
      InputCmd cmd{.actorNr = player->number(), .filler = true};
      ramblers[size_t(player->role().index)].Play(*player, player->position(), cmd);
      // Set after Play, which fills in the direction that this depends on.
      cmd.Set(CmdKey::Move, cmd.HasDirection());
      frame.AddInput(cmd);
    }
    // One frame goes to both worlds, although the ramblers chose their moves by the positions of a
    // single one.
    plain.Reconcile(frame);
    shown.Reconcile(frame);
    // The camera follows the last player, so the picture at the end shows him.
    camera.SetPosition(AllPlayers().back()->view().position() + shown.sceneData->cameraOutdoorOffset.ToFloat());
    RunFrames(1, 0.066);
    // Asserted on each tick, so the test stops at the first one that differs and names it.
    ASSERT_EQ(shown.Hash().Value(), plain.Hash().Value()) << "tick " << tick;
  }
  KeepShot("Watched" + shown.place->name);
  // The fixture is a plain WorldTest, without the check in ShownBattle's destructor.
  EXPECT_THAT(TakeComplaints(), testing::IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(Each, WatchedBattle, testing::ValuesIn(BattlePlace::All()),
                         [](const auto& place) { return EnumName(place.param); });

}  // namespace
}  // namespace game
