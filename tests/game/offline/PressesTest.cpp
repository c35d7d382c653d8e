// At a stop no press is lost because the hero's hands are full, or because the player still holds another key.
#include "game/battle/hud/HudActions.h"
#include "game/core/GlobalConfig.h"
#include "game/offline/scene/SceneTriggers.h"
#include "tests/support/PressTable.h"
#include "tests/support/StopTest.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/Thumb.h"

namespace game::offline {
namespace {

using ui::Player;

class StopPresses : public StopTest, public testing::WithParamInterface<Platform> {
 protected:
  StopPresses() {
    GlobalConfig::Current().platform = GetParam();
    table.doing = [] { return std::pair(int(Hero().Doing()), 0.0f); };
    table.renew = [this] { Renew(); };
  }

  static bool OnPhone() { return GetParam() == Platform::MOBILE; }

  std::function<void()> Begin(std::function<void()> press, Behaviour state) {
    return [this, press, state] {
      press();
      EXPECT_TRUE(table.Until([&] { return Hero().Doing() == state; }, 9)) << EnumName(state);
      table.Live(0.3);
    };
  }

  void Renew() {
    Hero().inputCtrl->ClearAutoMove();
    Hero().methodCtrl->CloseListItemUI();
    Hero().Wishes().inDepot = false;
    EXPECT_TRUE(table.Until([] { return Hero().Doing() == Behaviour::Idle; }, 5));
    const int bandage = PlayerOffLineMethodCtrl::BandageId();
    OffLineCharactorData& hero = Hero().Numbers();
    ItemUtil::SetItem(&Hero(), ItemType::Pills, bandage, 2 - hero.CountInBag(ItemType::Pills, bandage), false);
    hero.vit = hero.maxVit;
    hero.cd_AtkSkill = 0;
    hero.hp = hero.realMaxHp / 2;
    hero.stoneNum = 2;
    for (const MsgId wait : {PvP_RoleSkillPanel::SetStoneCD, PvP_RoleSkillPanel::SetAttackHightCD})
      MsgCenter::SendMsgEasy(wait, FP(0));
    MsgCenter::SendMsgEasy(PvP_RoleSkillPanel::SetStoneNum, 2);
    PutHero(startsAt.value_or(Box("Bricks").Point() - Vec3{1, 0, 0}));
    RunSeconds(0.5);
    AimAt(Hero().Position() + Vec3{0, 0, 3});
  }

  PressTable table;
  std::optional<Vec3> startsAt;
  ui::Thumb left{1};
};

TEST_P(StopPresses, AreNeitherLostNorCountedTwice) {
  using enum CharactorBehaviourState;
  Enter("PVE025");
  SendAway();
  Hero().Numbers().weaponType = WeaponCommonType::Axe;
  Hero().Numbers().maxStoneNum = 9;
  MsgCenter::SendMsgEasy(PvP_RoleSkillPanel::Attack_HightShow);
  const auto strike = table.Use(Key::J, "FistAtkBtn"), strikeHard = table.Use(Key::Mouse1, "WeaponSkillBtn"),
             dress = table.Use(Key::Alpha4, "Mobile_Badage"), touch = table.Use(Key::E, "Mobile_Touch"),
             click = table.Use(Key::Mouse0, "BrickBtn"), leave = table.Use(Key::E, "DepotBtn");
  const auto toss = [&] {
    if (!OnPhone()) table.Use(Key::Alpha5, "")();
    click();
  };
  const auto at = [&](Vec3 place, const std::function<void()>& press) {
    return [this, place, press] {
      PutHero(place);
      RunSeconds(0.5);
      AimAt(Hero().Position() + Vec3{0, 0, 3});
      press();
    };
  };
  const auto hold = [&](Key key, const char* button, Vec2 way = {}) {
    return [&, key, button, way] {
      OnPhone() ? left.Press(button) : Player::Hold(key, true);
      if (OnPhone() && way != Vec2{}) left.SlideTo(Player::MiddleOf(button) + way);
      table.Live(0.3);
    };
  };
  table.deeds = {
      {"a blow", strike, table.Entered(Atk_Normal)},
      {"a heavy blow", strikeHard, table.Entered(Atk_Skill)},
      {"a pick-up", touch, table.Entered(Pick)},
      {"a bandage", dress,
       [] { return 2 - Hero().Numbers().CountInBag(ItemType::Pills, PlayerOffLineMethodCtrl::BandageId()); }},
      {"a throw", toss, table.Entered(Throw)},
      {"the way out", [] { HudActions::Current().FindWayOut(); },
       [] { return int(Hero().Wishes().pathfindingTruckDepotOrder && Hero().Doing() == Move); }}};
  const Vec3 box = Box("Cargo").Point() - Vec3{1.2f, 0, 0};
  const Vec3 car = world.FindByType<TruckDepotTrigger>()->Owner().Position();
  table.states = {{"nothing", [] {}},
                  {"a walk", hold(Key::S, "JoystickBtn", {0, -100}), {"a pick-up"}},
                  {"one blow after the other", hold(Key::J, "FistAtkBtn"), {"a blow"}},
                  {"a blow", Begin(strike, Atk_Normal)},
                  {"a heavy blow", Begin(strikeHard, Atk_Skill), {"a heavy blow"}},
                  {"a pick-up", Begin(touch, Pick), {"a pick-up"}},
                  {"a bandage", Begin(dress, Treat), {OnPhone() ? "a pick-up" : ""}},  // which is not offered meanwhile
                  {"a throw", Begin(toss, Throw), {"a throw"}},
                  {"a hit", Begin([] { Hero().Request(Hurt); }, Hurt)},
                  {"a fall", Begin([] { Hero().Request(LayDown); }, LayDown)},
                  {"a search", Begin(at(box, touch), Search), {"a pick-up"}},
                  {"an open box", Begin(at(box, touch), SearchList), {"a pick-up"}},
                  {"the choices at the car", Begin(at(car, leave), Depot), {"a pick-up", "the way out"}}};
  table.Play();
}

TEST_P(StopPresses, AreForgottenOnceTheHeroTurnsAway) {
  using enum CharactorBehaviourState;
  Enter("PVE025");
  SendAway();
  startsAt = Box("Cargo").Point() - Vec3{1.2f, 0, 0};
  const auto strike = table.Use(Key::J, "FistAtkBtn");
  table.states = {{"a blow", Begin(strike, Atk_Normal)}, {"a fall", Begin([] { Hero().Request(LayDown); }, LayDown)}};
  table.deeds = {{"a search", table.Use(Key::E, "Mobile_Touch"), table.Entered(Search)},
                 {"a bandage", table.Use(Key::Alpha4, "Mobile_Badage"), table.Entered(Treat)}};
  table.PlayChangesOfMind("steps away", [this] {
    OnPhone() ? left.Press("JoystickBtn") : Player::Hold(Key::S, true);
    if (OnPhone()) left.SlideTo(Player::MiddleOf("JoystickBtn") + Vec2{0, -100});
  });
}

using StopKeys = StopTest;

// The hero strikes north. A second click would ask for another blow.
TEST_F(StopKeys, AHeroWhoRunsIsNotKeptByClicksThatWait) {
  const struct {
    const char* what;
    std::vector<Key> before, after;  // the keys that are held from before or after the second click on
  } cases[] = {{"back after the click", {}, {Key::S}},
               {"back, clicking meanwhile", {Key::S}, {}},
               {"sprinting after the click", {Key::W}, {Key::LeftShift}},
               {"sprinting, clicking meanwhile", {Key::W, Key::LeftShift}, {}}};
  Enter("PVE025");
  SendAway();
  const auto hold = [](const std::vector<Key>& keys, bool down) {
    for (const Key key : keys) Player::Hold(key, down);
  };
  const auto click = [this] {
    Player::Hold(Key::Mouse0, true);
    RunSeconds(0.05);
    Player::Hold(Key::Mouse0, false);
    RunSeconds(0.05);
  };
  for (const auto& [what, before, after] : cases) {
    SCOPED_TRACE(what);
    PutHero(Box("Bricks").Point() - Vec3{1, 0, 0});
    RunSeconds(0.5);
    AimAt(Hero().Position() + Vec3{0, 0, 3});
    click();
    RunSeconds(0.3);
    hold(before, true);
    RunSeconds(0.1);
    click();
    hold(after, true);
    EXPECT_EQ(Hero().Doing(), Behaviour::Atk_Normal);
    EXPECT_TRUE(RunUntil([] { return Hero().Doing() != Behaviour::Atk_Normal; }, 2));
    RunSeconds(0.1);
    EXPECT_EQ(Hero().Doing(), Behaviour::Move);
    hold(before, false);
    hold(after, false);
    RunSeconds(1.5);
  }
}

INSTANTIATE_TEST_SUITE_P(With, StopPresses, testing::Values(Platform::STANDALONE, Platform::MOBILE),
                         [](const auto& run) { return run.param == Platform::MOBILE ? "Thumbs" : "Keys"; });

}  // namespace
}  // namespace game::offline
