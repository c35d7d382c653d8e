#include "game/input/WindowKeys.h"

#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/ui/events/ClickReach.h"
#include "engine/ui/events/EventSystem.h"
#include "engine/ui/events/Surprise.h"
#include "game/Common.h"
#include "game/core/LevelScene.h"
#include "game/data/Model.h"
#include "game/data/rules/Situations.h"
#include "game/data/social/AchievementInfo.h"
#include "game/framework/MsgCenter.h"
#include "game/framework/ui/UIWindows.h"
#include "game/framework/ui/kit/Answer.h"
#include "game/framework/ui/kit/Focus.h"
#include "game/framework/ui/kit/Hearing.h"
#include "game/input/KeyInput.h"

namespace game {
namespace {

// Offer passes each pressed key to `take`, unless an earlier taker has taken it. A text field takes Enter and Escape
// while the player types into it.
void Offer(std::initializer_list<Key> keys, bool (*take)(Key key)) {
  for (const Key key : keys)
    if (Input::WentDown(key) && take(key)) Input::Take(key);
}

Vec2 WayOf(Key arrow) {
  const auto is = [arrow](Key key) { return arrow == key ? 1.f : 0.f; };
  return {is(Key::RightArrow) - is(Key::LeftArrow), is(Key::UpArrow) - is(Key::DownArrow)};
}

// Shift is no other key, because Shift+Tab steps the focus back.
bool IsForSomethingElse(const KeyEvent& press) {
  return press.key != Key::LeftShift && press.key != Key::RightShift && Input::WentDown(press.key);
}

std::string CaptionOf(Key key) {
  return KeyInput::CaptionOf(key == Key::KeypadEnter ? Key::Return : key);  // Enter on the keypad does the same
}

struct LatestYes {
  Key key = Key::None;  // None once another key has been pressed
  Ref<Object> window;
  bool wasCovered = false;  // the game was, in a place where nobody can be hurt
  double at = 0;
};

// IsSecondHalf says whether this press is the second half of a double press. It must not answer a window that the first
// half has opened, nor the request to press Enter again, because the player has not read them yet. Nor must it use what
// the avatar stands at, if the first half has ended a talk.
bool IsSecondHalf(Key key) {
  auto& latest = PerWorld<LatestYes>();
  Object* front = kit::WindowForKeys();
  const double since = Clock::RealTime() - latest.at;  // 0 if a key with two uses is offered twice in one frame
  const bool isAtOnce = key == latest.key && since > 0 && since < ui::kInOneGo;
  const bool isCovered = !kit::GameHearsKeys();
  const bool isElsewhere = isCovered ? front != latest.window : latest.wasCovered;
  if (isAtOnce && (kit::AsksAgain() || isElsewhere)) return true;
  latest = {key, front, isCovered && !AnswersFor(LevelScene::Here()).isDangerous, Clock::RealTime()};
  return false;
}

// IsOfTheFight says whether Space belongs to the fight: in a dangerous place it guards, and takes everything from a
// container. There it must not answer a notice at the edge of the screen.
bool IsOfTheFight(Key key) {
  return key == Key::Space && kit::GameHearsKeys() && AnswersFor(LevelScene::Here()).isDangerous;
}

// IsOfTheGame says whether the player has bound the key to something that can be done here.
bool IsOfTheGame(Key key) {
  const bool isAtHome = LevelScene::id() == int(GameSceneID::Main_Motel);
  return kit::GameHearsKeys() && (isAtHome ? KeyInput::IsForWalking(key) : KeyInput::IsTaken(key));
}

// LeaveTips closes the goal's tips. They are no window, so the menu's button leaves them open.
bool LeaveTips() {
  const bool areOpen = model::Achievements().hasAchieveTips && UIWindows::IsVisible(WindowID::MainPanel);
  if (!areOpen || !kit::GameHearsKeys()) return false;
  MsgCenter::SendMsgEasy(UIMainPanel::CloseAchievementTips);
  return true;
}

bool PressFocus(Key key) {
  return !IsOfTheFight(key) && kit::PressFocus(CaptionOf(key));
}

}  // namespace

WindowKeys::WindowKeys() {
  PerWorld<ui::EventSystem>();  // made first, so that text fields hear the keys before windows do
  World::Current().At(Stage::PointerEvents, Act<&WindowKeys::Hear>(this));
}

void WindowKeys::Hear() {
  const ui::CausedByPlayer pressing(true);
  kit::KeepFocus();
  for (const KeyEvent& press : Input::KeyEvents())
    if (press.down && press.key != PerWorld<LatestYes>().key) PerWorld<LatestYes>().key = Key::None;
  if (ui::IgnoresKeys()) {
    for (const KeyEvent& press : Input::KeyEvents())
      if (!KeyInput::IsForWalking(press.key)) Input::Take(press.key);  // the player may still hold these afterwards
    return;
  }
  Offer({Key::Tab}, [](Key) {
    return !IsOfTheGame(Key::Tab) && kit::StepFocus(Input::IsHeld(Key::LeftShift) || Input::IsHeld(Key::RightShift));
  });
  Offer({Key::Escape}, [](Key) { return kit::LeaveFocus() || kit::LeaveFrontWindow() || LeaveTips(); });
  if (PerWorld<ui::EventSystem>().IsTyping()) return;
  Offer({Key::Return, Key::KeypadEnter, Key::Space, KeyInput::AnsweringKey(KeyBtn::Touch), KeyInput::OfferKey()},
        &IsSecondHalf);
  Offer({Key::UpArrow, Key::DownArrow, Key::LeftArrow, Key::RightArrow},
        [](Key key) { return kit::MoveFocus(WayOf(key)); });
  Offer({Key::Return, Key::KeypadEnter, Key::Space}, &PressFocus);
  Offer({Key::Return, Key::KeypadEnter, Key::Space, KeyInput::AnsweringKey(KeyBtn::Touch), KeyInput::OfferKey()},
        &WindowKeys::SayYes);
  if (Input::AnyKeyWentDown()) kit::ForgetMark();
  if (std::ranges::any_of(Input::KeyEvents(), IsForSomethingElse)) kit::LoosenFocus();
  for (int digit = 0; digit <= 9; ++digit)
    for (const Key key : {Key(int(Key::Alpha0) + digit), Key(int(Key::Keypad0) + digit)})
      if (Input::WentDown(key) && kit::TypeInFrontWindow(digit)) Input::Take(key);
}

bool WindowKeys::SayYes(Key key) {
  const bool isEnter = key == Key::Return || key == Key::KeypadEnter;
  if (IsOfTheFight(key)) return false;
  return kit::AnswerFrontWindow({CaptionOf(key), !isEnter && key != Key::Space});
}

}  // namespace game
