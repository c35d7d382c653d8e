// No press in a fight may be lost because the hero is busy, or because the player still holds another key.
#include "game/battle/hud/HudActions.h"
#include "game/battle/rules/CastItems.h"
#include "game/battle/rules/ComposeService.h"
#include "game/battle/rules/Hud.h"
#include "game/battle/rules/ItemService.h"
#include "game/core/GlobalConfig.h"
#include "tests/game/battle/hud/BattleWithHud.h"
#include "tests/game/battle/views/PausingRelay.h"
#include "tests/support/PressTable.h"
#include "tests/support/engine/Thumb.h"

namespace game {
namespace {

using ui::Player;

// One way of playing: by keys or by thumbs, at a given frame rate, over a steady line or over
// PausingRelay.
struct Circumstances {
  const char* name;
  Platform platform;
  int framesPerSecond = 60;
  bool lineIsBad = false;
};

// Feeds a PressTable with deeds, which are presses with a count of their effects, and with states
// in which to press. Renew brings hero, bag and surroundings back to the same start, and the
// counts rely on the numbers it sets.
class Presses : public BattleWithHud, public testing::WithParamInterface<Circumstances> {
 protected:
  static constexpr int kHatchet = 2001, kPlank = 1001, kStack = 211'001'001, kCabinet = 206'003'007;

  Presses() {
    GlobalConfig::Current().platform = GetParam().platform;
    // Ten frames per second make a frame of 0.1 seconds.
    table.frameLength = 1.0 / GetParam().framesPerSecond;
    table.doing = [this] { return std::pair(int(own->state()), own->sync().working.stateTime.ToFloat()); };
    table.renew = [this] { Renew(); };
  }

  // The state of the request held on the player's own side, which on a slow line can differ from
  // own->state().
  PlayerBehaviorState Predicted() const { return own->Get<OperateDataComponent>().currentRequest.state(); }
  static bool OnPhone() { return GlobalConfig::IsOnPhone(); }

  // TakeOver binds the relay to BattleWorld::Current(), so the arena has to be entered before it.
  void StartMatch() {
    VisitArena();
    Put(own, {12, 0, 8});
    if (GetParam().lineIsBad) PausingRelay::TakeOver();
  }

  // Returns an action that presses and does not let go. On a phone the thumb slides from the
  // button's middle by way; with keys, way is ignored and the key itself gives the direction.
  std::function<void()> Hold(Key key, const char* button, Vec2 way = {}) {
    return [this, key, button, way] {
      if (OnPhone()) {
        left_.Press(button);
        if (way != Vec2{}) left_.SlideTo(Player::MiddleOf(button) + way);
      } else {
        Player::Hold(key, true);
      }
      table.Live(0.3);
    };
  }

  // Returns an action that presses and waits until the state has come, be it in the battle or only
  // in the prediction. The 0.3 seconds after that let the next press fall into the midst of the
  // state. Press and state are captured by value, as the action outlives this call.
  std::function<void()> Begin(std::function<void()> press, PlayerBehaviorState state) {
    return [this, press, state] {
      press();
      EXPECT_TRUE(table.Until([&] { return own->state() == state || Predicted() == state; }, 2));
      table.Live(0.3);
    };
  }

  // Puts the thing at z 8.8, which is 0.8 metres in front of the hero's place in Renew. Only a
  // stack needs an item; for a cabinet the cast gives null. The hero does not move, so the trigger
  // is reset by hand for the cell he stands on.
  void Lay(int aid) {
    laid_ = BattleWorld::Current().goods->AddThingStatePVP(aid, {12, 0, FP(88) / 10}, {0, 0, 1});
    if (auto* stack = dynamic_cast<ThingStatePVPPickDrop*>(laid_.Get()))
      stack->SetItem(ItemType::RawMaterial, kPlank, 1);
    Input().ResetTrigger(own->truth().Phycis->nowGrid);
    table.Live(0.1);
  }

  // The order matters: the hero must be idle before his values are set, or an effect still under
  // way could change them again. He is put back in his place before Lay, which uses the cell he
  // stands on.
  void Renew() {
    Hold(Key::S, "JoystickBtn", {0, -100})();  // ends the walk of an earlier order
    OnPhone() ? left_.Lift() : Player::Hold(Key::S, false);
    if (GetParam().lineIsBad) table.Live(0.6);  // the effects of earlier presses come later
    EXPECT_TRUE(table.Until([&] { return own->state() == PlayerBehaviorState::Idle_Normal; }, 5));
    if (laid_) BattleWorld::Current().goods->RemoveThingState(laid_->goods.SID);
    Service<ComposeService>().ChangeWeapon(*own, kHatchet);
    own->truth().currHp = 50;
    // The throws are counted as 2 minus this number, the tonics and bandages likewise from the 1
    // and 2 set below. Whoever changes a number here must change its deed too.
    own->truth().currArmsNum = 2;
    MotionData rested;
    rested.currVit = 100;
    // The rested values go to the battle's data and to the prediction's, so that the two agree.
    own->sync().motionData = own->Get<OperateDataComponent>().motionData = rested;
    own->role().castItemDic[int(CastItem::Health)] = 1;
    TellCastItems(*own);
    for (const MsgId wait : {PvP_RoleSkillPanel::SetStoneCD, PvP_RoleSkillPanel::SetAttackHightCD}) Post(wait, FP(0));
    Post(PvP_RoleSkillPanel::SetStoneNum, 2);
    // SetItem is given the difference to two: 1 if one bandage was used, 0 if none was.
    Service<ItemService>().SetItem(*own, ItemType::Pills, kBandage, 2 - CountInBag(*own, ItemType::Pills, kBandage));
    Put(own, {12, 0, 8});
    // PointAt goes through the camera, which has arrived only once Put is done.
    PointAt({10, 0, 8});
    Lay(laysOut);
  }

  PressTable table;
  // The thing that Renew lays before the hero; a test sets it before it plays the table.
  int laysOut = kStack;

 private:
  // Empty until the first Lay, which is why Renew asks before it removes anything.
  Ref<ThingState> laid_;
  ui::Thumb left_{1};
};

TEST_P(Presses, AreNeitherLostNorCountedTwice) {
  using enum PlayerBehaviorState;
  StartMatch();
  Service<ComposeService>().TakeUp(*own, kHatchet);
  Post(PvP_RoleSkillPanel::ChangeShow);
  RunSeconds(0.5);
  const auto strike = table.Use(Key::J, "WeaponAtkBtn"), strikeHard = table.Use(Key::Mouse1, "WeaponSkillBtn"),
             dress = table.Use(Key::Alpha4, "Mobile_Badage"), drink = table.Use(Key::Alpha1, "Mobile_HP"),
             pickUp = table.Use(Key::E, "Mobile_Touch"), click = table.Use(Key::Mouse0, "BrickBtn");
  // With keys a throw takes two presses, first the choice and then the click; on a phone the one
  // button does both.
  const auto toss = [&] {
    if (!OnPhone()) table.Use(Key::Alpha5, "")();
    click();
  };
  // Each deed has a name, its press and a count of what came of it. The way out is a walk that
  // goes on by itself, so its count is 1 while the behaviour is enabled and the prediction moves,
  // and cannot show a second press.
  table.deeds = {{"a blow", strike, table.Entered(Attack_Light)},
                 {"a heavy blow", strikeHard, table.Entered(Attack_Height)},
                 {"a pick-up", pickUp, table.Entered(CollectItem)},
                 {"a tonic", drink, [this] { return 1 - CastItemCount(*own, CastItem::Health); }},
                 {"a bandage", dress, [this] { return 2 - CountInBag(*own, ItemType::Pills, kBandage); }},
                 {"a throw", toss, [this] { return 2 - own->truth().currArmsNum; }},
                 {"the way out", [] { HudActions::Current().FindWayOut(); },
                  [this] { return int(own->Get<BehaviorComponent>().value->enabled && BelongTo(Predicted(), Move)); }}};
  if (OnPhone()) table.deeds.push_back({"a change of weapon", table.Use({}, "ChangeBtn"), table.Entered(ChangeWeapon)});
  // Each state has a name, the way into it and the names of deeds that are not tried in it. A
  // walk, for one, takes the hero away from the thing laid out, so it excludes the pick-up and the
  // search.
  table.states = {{"nothing", [] {}},
                  {"a walk", Hold(Key::D, "JoystickBtn", {100, 0}), {"a pick-up", "a search"}},
                  {"one blow after the other", Hold(Key::J, "WeaponAtkBtn"), {"a blow", OnPhone() ? "" : "a throw"}},
                  {"a guard", Hold(Key::Space, "DefenceBtn")},
                  {"a blow", Begin(strike, Attack_Light)},
                  {"a heavy blow", Begin(strikeHard, Attack_Height), {"a heavy blow"}},
                  {"a pick-up", Begin(pickUp, CollectItem), {"a pick-up", "a search"}},
                  {"a bandage", Begin(dress, UseItem), {OnPhone() ? "a pick-up" : ""}},  // not offered during a bandage
                  {"a throw", Begin(toss, ThrowStone), {"a throw"}},
                  {"a hit", Begin([this] { own->Request(Hurt); }, Hurt)},
                  {"a fall", Begin([this] { own->Request(LayDown); }, LayDown)},
                  {"a daze", Begin([this] { own->Request(Stun); }, Stun)}};
  table.Play();

  if (OnPhone()) return;  // on a phone, an open box offers other buttons
  // The states stay as they are. Those that exclude a search, the walk and the pick-up, have no
  // deed left in this round.
  laysOut = kCabinet;
  table.deeds = {{"a search", pickUp, table.Entered(ListItem)}};
  table.Play();
}

// Here a deed is pressed during a blow and the player then does something else, after which the
// deed must no longer come.
TEST_P(Presses, AreForgottenOnceThePlayerChangesCourse) {
  using enum PlayerBehaviorState;
  StartMatch();
  laysOut = kCabinet;
  const auto strike = table.Use(Key::J, "WeaponAtkBtn"), dress = table.Use(Key::Alpha4, "Mobile_Badage");
  table.states = {{"a blow", Begin(strike, Attack_Light)}};
  table.deeds = {{"a heavy blow", table.Use(Key::Mouse1, "WeaponSkillBtn"), table.Entered(Attack_Height)},
                 {"a bandage", dress, table.Entered(UseItem)}};
  table.PlayChangesOfMind("a guard", Hold(Key::Space, "DefenceBtn"));
  table.deeds.push_back({"a search", table.Use(Key::E, "Mobile_Touch"), table.Entered(SearchItem)});
  table.PlayChangesOfMind("steps away", Hold(Key::S, "JoystickBtn", {0, -100}));

  if (OnPhone() || GetParam().lineIsBad) return;  // on a bad line the first blow may be counted late
  const auto click = table.Use(Key::Mouse0, "");
  // The step is already held when the second click comes, so the change of course lies in the
  // state itself and the action given to PlayChangesOfMind is empty.
  const auto strikeAndStepAway = [&] {
    Begin(click, Attack_Light)();
    Player::Hold(Key::D, true);
    table.Live(0.1);
  };
  table.states = {{"a blow", strikeAndStepAway}};
  table.deeds = {{"another blow", click, table.Entered(Attack_Light)}};
  table.PlayChangesOfMind("steps on", [] {});
}

// The stun is requested in the battle itself while the key stays down, so the bar cannot go merely
// because the key was released.
TEST_F(BattleWithHud, ABarGoesWithTheSearchThatTheTruthHasRefused) {
  VisitArena();
  BattleWorld::Current().goods->AddThingStatePVP(3007, GoodsType::ThingSearchList, {12, 0, 9}, {0, 0, 1});
  Put(own, {12, 0, 8});
  const auto hasBar = [] { return UIWindows::IsVisible(WindowID::RoleCollectBarPanel); };
  Player::Hold(Key::E, true);
  ASSERT_TRUE(RunUntil(hasBar, 1));
  own->Request(PlayerBehaviorState::Stun);
  EXPECT_TRUE(RunUntil([&] { return !hasBar(); }, 0.3));
  Player::Hold(Key::E, false);
}

// The name of each set becomes part of a test's name, so it has to be unique and free of spaces.
INSTANTIATE_TEST_SUITE_P(
    With, Presses,
    testing::Values(Circumstances{"Keys", Platform::STANDALONE}, Circumstances{"Thumbs", Platform::MOBILE},
                    Circumstances{"KeysOnABadLine", Platform::STANDALONE, 60, true},
                    Circumstances{"KeysOnABadLineAndASlowMachine", Platform::STANDALONE, 10, true}),
    [](const auto& run) { return run.param.name; });

}  // namespace
}  // namespace game
