#include "game/input/KeyInput.h"

#include "engine/core/Files.h"
#include "engine/core/Preferences.h"
#include "engine/input/Input.h"
#include "game/core/GlobalConfig.h"
#include "game/input/UICursor.h"
#include "tests/support/PlainWindowsTest.h"

namespace game {
namespace {

using KeyInputTest = PlainWindowsTest;

Key BoundTo(KeyBtn button) {
  Key key{};
  KeyInput::LookBtn(button, key);
  return key;
}

void StartAnew() {
  KeyInput::KI() = KeyInput();
  KeyInput::ResetKey();
  KeyInput::LoadProfiles();
}

TEST_F(KeyInputTest, BindingsAreRememberedOnlyWhenSavedAndOnlyIfRebindable) {
  int told = 0;
  const Action<> tell = [&] { ++told; };
  for (const auto model : {KeyInput::DataModel::File, KeyInput::DataModel::Prefs}) {
    KeyInput::KI().dataModel = model;
    KeyInput::AttachResetAction(tell);
    KeyInput::WriteKey({.keyBtn = KeyBtn::Touch, .keyCode = Key::F});
    KeyInput::WriteKey({.keyBtn = KeyBtn::Menu, .keyCode = Key::M});
    KeyInput::WriteKey({BindType::Axis, {}, {}, KeyAxis::Joy2_Vertical, Key::I, Key::K, 5});
    KeyInput::SaveProfiles();
    KeyInput::WriteKey({.keyBtn = KeyBtn::Touch, .keyCode = Key::G});
    KeyInput::ResetKey();
    EXPECT_EQ(BoundTo(KeyBtn::Touch), Key::E);

    KeyInput::LoadProfiles();
    KeyBinding axis{.bindType = BindType::Axis, .keyAxis = KeyAxis::Joy2_Vertical};
    KeyInput::ReadKey(axis);
    EXPECT_EQ(std::tuple(axis.positiveKey, axis.negativeKey, axis.gravity), std::tuple(Key::I, Key::K, 5.0f));
    EXPECT_EQ(BoundTo(KeyBtn::Touch), Key::F);
    EXPECT_EQ(BoundTo(KeyBtn::Menu), Key::Escape);
  }
  EXPECT_EQ(told, 2);
  EXPECT_EQ(Preferences::GetInt("keyInputAxis_Joy1_Vertical"), 286542124);
}

TEST_F(KeyInputTest, AStrangeOrDamagedFileCannotUnbindAnything) {
  const Files::Path file = Files::Persistent() / KeyInput::fileName;
  Files::Replace(file, R"({"Btns": {"9": {"Key": 113}, "25": {"Key": 113}, "1": {"Key": 113}}})");
  KeyInput::LoadProfiles();
  EXPECT_EQ(std::tuple(BoundTo(KeyBtn::Thump), BoundTo(KeyBtn::Mobile_Flip), BoundTo(KeyBtn::Up)),
            std::tuple(Key::Mouse1, Key::None, Key::Q));

  Files::Replace(file, R"({"Btns": {"1": {"Key": 113}, "2": "nonsense"}})");
  StartAnew();
  EXPECT_EQ(BoundTo(KeyBtn::Up), Key::W);
  EXPECT_EQ(TakeComplaints().size(), 1u);
}

TEST_F(KeyInputTest, AKeyThatThePlayerHasPutSomethingOnDoesNothingElse) {
  EXPECT_EQ(std::pair(KeyInput::AnsweringKey(KeyBtn::GetAllList), KeyInput::OfferKey()), std::pair(Key::Space, Key::E))
      << "taking all shares the guard's key";
  for (const auto& [button, key] : {std::pair(KeyBtn::Up, Key::I),
                                    {KeyBtn::Left, Key::E},
                                    {KeyBtn::Squat, Key::Space},
                                    {KeyBtn::UseBandage, Key::DownArrow},
                                    {KeyBtn::Sprint, Key::Mouse1}})
    KeyInput::WriteKey({.keyBtn = button, .keyCode = key});
  for (const Key key : {Key::I, Key::Space, Key::Mouse1, Key::DownArrow}) ui::Player::Hold(key, true);
  for (const KeyBtn button : {KeyBtn::Up, KeyBtn::Squat, KeyBtn::Sprint, KeyBtn::UseBandage})
    EXPECT_TRUE(KeyInput::GetButton(button)) << EnumName(button);
  for (const KeyBtn button : {KeyBtn::Info, KeyBtn::GetAllList, KeyBtn::Thump})
    EXPECT_FALSE(KeyInput::GetButton(button)) << EnumName(button);
  KeyInput::Update();
  EXPECT_EQ(KeyInput::GetAxis(KeyAxis::Joy1_Vertical), 0);
  EXPECT_EQ(std::pair(KeyInput::AnsweringKey(KeyBtn::Bag), KeyInput::OfferKey()), std::pair(Key::B, Key::None));
}

TEST_F(KeyInputTest, EnterTakesWhatIsOfferedUnlessThePlayerHasPutSomethingOnIt) {
  const auto taken = [] {
    ui::Player::Hold(Key::Return, true);
    const auto answers = std::tuple(KeyInput::GetOfferDown(), KeyInput::GetButtonDown(KeyBtn::Touch),
                                    KeyInput::GetButton(KeyBtn::Touch), KeyInput::GetButton(KeyBtn::Throw));
    ui::Player::Hold(Key::Return, false);
    return answers;
  };
  EXPECT_EQ(taken(), std::tuple(true, true, true, false));
  KeyInput::WriteKey({.keyBtn = KeyBtn::Throw, .keyCode = Key::Return});
  EXPECT_EQ(taken(), std::tuple(false, false, false, true));
}

TEST_F(KeyInputTest, ATapShorterThanAFrameIsHeldInThatFrame) {
  const auto isHeld = [this] {
    RunFrames();
    return std::pair(KeyInput::GetButton(KeyBtn::Flip), KeyInput::GetWay().z);
  };
  for (const Key key : {Key::Mouse0, Key::W})
    for (const bool down : {true, false}) Input::FeedKey(key, down);
  EXPECT_EQ(isHeld(), std::pair(true, 1.f));
  EXPECT_EQ(isHeld(), std::pair(false, 0.f));
}

TEST_F(KeyInputTest, AnOnScreenPressGoesDownInTheNextFrameOnly) {
  const auto downHeldUp = [&] {
    RunFrames();
    return std::tuple(KeyInput::GetButtonDown(KeyBtn::Touch), KeyInput::GetButton(KeyBtn::Touch),
                      KeyInput::GetButtonUp(KeyBtn::Touch));
  };
  KeyInput::SetButton(KeyBtn::Touch, true);
  EXPECT_FALSE(KeyInput::GetButtonDown(KeyBtn::Touch));
  EXPECT_EQ(downHeldUp(), std::tuple(true, true, false));
  KeyInput::SetButton(KeyBtn::Touch, true);
  EXPECT_EQ(downHeldUp(), std::tuple(false, true, false));
  KeyInput::SetButton(KeyBtn::Touch, false);
  EXPECT_EQ(downHeldUp(), std::tuple(false, false, true));

  EXPECT_FALSE(KeyInput::GetButton(KeyBtn::Mobile_Touch));
  EXPECT_EQ(TakeComplaints(), std::vector<std::string>{"Button Not Assigned. ResetKey First!"});
}

TEST_F(KeyInputTest, WhileAWindowCoversTheGameOnlyThatWindowIsAnswered) {
  MakePlain(WindowID::Shop);
  UIWindows::ReadyWindow(WindowID::Shop);
  const auto asked = [] {
    const auto& shop = *Loaded(WindowID::Shop);
    return std::tuple(KeyInput::GetWay().z, KeyInput::GetButton(KeyBtn::Sprint),
                      KeyInput::GetButtonIn(shop, KeyBtn::Up));
  };
  for (const Key key : {Key::W, Key::LeftShift}) Input::FeedKey(key, true);
  RunFrames(1);
  EXPECT_EQ(asked(), std::tuple(1, true, false));
  UIWindows::OpenWindow(WindowID::Shop);
  EXPECT_EQ(asked(), std::tuple(1, true, false)) << "it is decided once a frame";
  RunFrames(1);
  EXPECT_EQ(asked(), std::tuple(0, false, true));
}

TEST_F(KeyInputTest, EachPlatformListensToItsOwnControls) {
  const std::tuple<Platform, bool, bool> kPlatforms[] = {
      {Platform::EDITOR, true, true}, {Platform::STANDALONE, true, false}, {Platform::MOBILE, false, true}};
  ui::Player::Hold(Key::W, true);
  for (const auto& [platform, keys, screen] : kPlatforms) {
    GlobalConfig::Current().platform = platform;
    StartAnew();
    KeyInput::SetButton(KeyBtn::Touch, true);
    KeyInput::SetAxis(KeyAxis::Joy1_Vertical, 1);
    EXPECT_EQ(KeyInput::GetButton(KeyBtn::Up), keys);
    EXPECT_EQ(KeyInput::GetButton(KeyBtn::Touch), screen);
    EXPECT_EQ(KeyInput::GetAxis(KeyAxis::Joy1_Vertical), screen ? 1 : 0);
  }
}

TEST_F(KeyInputTest, AnAxisRisesToFullAndComesBackToRestAtAnyFrameRate) {
  for (const double frameLength : {0.02, 0.002}) {
    Input::FeedKey(Key::DownArrow, true);
    RunSeconds(0.1, frameLength);
    EXPECT_NEAR(KeyInput::GetAxis(KeyAxis::Joy1_Vertical), -0.3f, 0.01f);
    RunSeconds(0.24, frameLength);
    EXPECT_EQ(KeyInput::GetAxis(KeyAxis::Joy1_Vertical), -1);
    Input::FeedKey(Key::DownArrow, false);
    RunSeconds(0.35, frameLength);
    EXPECT_EQ(KeyInput::GetAxis(KeyAxis::Joy1_Vertical), 0);
  }
}

TEST_F(KeyInputTest, AnAxisKeepsToItsRangeWhateverItIsTold) {
  KeyInput::KI().Axiss[KeyAxis::Joy1_Vertical].Gravity = -3;
  KeyInput::SetAxis(KeyAxis::Joy1_Vertical, 200);
  EXPECT_EQ(KeyInput::GetAxis(KeyAxis::Joy1_Vertical), 1);
  RunSeconds(1.1);
  EXPECT_EQ(KeyInput::GetAxis(KeyAxis::Joy1_Vertical), 0);
}

TEST_F(KeyInputTest, TheCursorChangesOverAnObjectThatAsksForIt) {
  MakePlain(WindowID::WarehousePanel);
  UIWindows::OpenWindow(WindowID::WarehousePanel);
  RunFrames();
  TargetCursor::AddToControls(*ui::Player::Find("WarehousePanel"));
  ui::Player::MoveTo(ui::Player::MiddleOf("CloseBtn"));
  EXPECT_EQ(Input::Cursor().sprite, "Cursors/target");
  ui::Player::MoveTo({1, 1});
  UICursor::SetCursor("Unheard of");
  EXPECT_EQ(Input::Cursor().sprite, "Cursors/normal");

  Object* button = ui::Player::Find("CloseBtn");
  ui::Player::MoveTo(ui::Player::MiddleOf("CloseBtn"));
  button->SetActive(false);
  EXPECT_EQ(Input::Cursor().sprite, "Cursors/normal") << "the button went under the pointer";
  for (const auto& [name, state] : UICursor::UIC().cursors) EXPECT_NE(ui::Sprite::Load(state.texture), nullptr) << name;
}

}  // namespace
}  // namespace game
