#include "engine/input/Input.h"
#include "engine/render/Graphics.h"
#include "engine/render/Lighting.h"
#include "game/audio/AudioController.h"
#include "game/core/GlobalConfig.h"
#include "game/data/local/PrefSetting.h"
#include "game/framework/ui/UIWindows.h"
#include "game/input/KeyInput.h"
#include "game/tutorial/story/StoryMessages.h"
#include "tests/support/MotelTest.h"
#include "tests/support/engine/Player.h"

namespace game {
namespace {

using ui::Player;

class MenusTest : public MotelTest {
 protected:
  static void Open(std::string_view entry) {
    if (!UIWindows::IsVisible(WindowID::Menu_Main)) Player::Press(Key::Escape);
    Player::Click(entry);
  }

  void Restart() {
    Quit();
    Launch();
    SignIn();
  }

  static Key BoundTo(KeyBtn button) { return KeyInput::KI().Btns.Get(button).Key; }

  // InEffect returns smooth edges, shadows, the volume in tenths, and advice.
  static std::tuple<bool, bool, int, int> InEffect() {
    return {PerWorld<Graphics>().CurrentQuality().samples > 0, PerWorld<Lighting>().shadows,
            int(std::round(AudioController::Instance()._DefaultVolue() * 10)), PrefSetting::PS().G_Advice()};
  }
};

TEST_F(MenusTest, AKeyIsReboundAndHoldsAfterARestart) {
  Open("btn_SetKey");
  Player::Click("'Up'/BtnB");
  Player::Press(Key::Escape);
  EXPECT_TRUE(Player::Sees("Press a key"));
  Player::Press(Key::T);
  EXPECT_EQ(BoundTo(KeyBtn::Up), Key::W);
  Player::Click("btn_Apply");

  Open("btn_SetKey");
  Player::Click("btn_Default");
  EXPECT_EQ(BoundTo(KeyBtn::Up), Key::W);
  Player::Click("btn_Cancel");
  EXPECT_EQ(BoundTo(KeyBtn::Up), Key::T);

  Restart();
  for (const Key key : {Key::W, Key::T}) {
    const float before = OldMan().Position().z;
    Player::Hold(key, true);
    RunSeconds(0.4);
    Player::Hold(key, false);
    EXPECT_EQ(OldMan().Position().z > before + 0.3f, key == Key::T);
  }
  EXPECT_TRUE(InStep());
}

TEST_F(MenusTest, AMouseButtonIsBoundOverItsKeyAndCancelsElsewhere) {
  Open("btn_SetKey");
  Player::Click("'Sneak'/BtnB");
  Player::Press(Key::Mouse1);
  Player::Click("'Sprint'/BtnB");
  Player::Click("'Sprint'/BtnB");
  EXPECT_FALSE(Player::Sees("Press a key")) << "the click that was bound has asked again";
  Player::Click("'Throw'/BtnB");
  Player::Click("'Guard'/BtnB");
  Player::Press(Key::RightShift);
  Player::Click("btn_Apply");
  EXPECT_EQ(BoundTo(KeyBtn::Squat), Key::Mouse1);
  EXPECT_EQ(BoundTo(KeyBtn::Sprint), Key::Mouse0);
  EXPECT_EQ(BoundTo(KeyBtn::Throw), Key::Alpha5);
  EXPECT_EQ(BoundTo(KeyBtn::Defense), Key::RightShift);

  Open("btn_SetKey");
  Player::Click("'Down'/BtnB");
  Player::Press(Key::X);
  Player::Click("btn_Cancel");
  Open("btn_SetKey");
  EXPECT_EQ(Player::Read("'Down'/BtnB"), "S");
  EXPECT_EQ(Player::Read("'Throw'/BtnB"), "5");
}

TEST_F(MenusTest, SwitchingToAnotherProgramBindsNoKey) {
  Open("btn_SetKey");
  Player::Click("'Up'/BtnB");
  Player::Hold(Key::LeftAlt, true);
  Input::FeedReleaseOfAll();
  world.SetFocused(false);
  RunFrames(2);
  world.SetFocused(true);
  EXPECT_TRUE(Player::Sees("Press a key"));
  Player::Press(Key::T);
  Player::Click("btn_Apply");
  EXPECT_EQ(BoundTo(KeyBtn::Up), Key::T);
}

TEST_F(MenusTest, WhatTheCallOutAsksNamesTheKeysAsTheyAre) {
  UIWindows::ReadyWindow(WindowID::TeachSkill);
  constexpr int kWalkToTheArrow = 25033;
  MsgCenter::SendMsgEasy(StoryTask::Show, kWalkToTheArrow);
  EXPECT_TRUE(Player::Sees("W A S D"));
  Open("btn_SetKey");
  Player::Click("'Up'/BtnB");
  Player::Press(Key::T);
  Player::Click("btn_Apply");
  EXPECT_TRUE(Player::Sees("T A S D"));
}

TEST_F(MenusTest, TheControlsSayWhatANewKeyCosts) {
  Open("btn_SetKey");
  const std::tuple<const char*, Key, const char*> kSteps[] = {
      {"'Up'/BtnB", Key::E, "E is set twice: Up, Interact"},
      {"'Interact'/BtnB", Key::I, "I is now Interact; Hero has lost"},
      {"'Interact'/BtnB", Key::J, "J is now Interact; Attack is on Left click"},
      {"'Interact'/BtnB", Key::Mouse1, "Right click is now Interact; Heavy strike is on K"},
      {"'Interact'/BtnB", Key::Q, "E is for walking now"},
      {"'Sneak'/BtnB", Key::Space, "Space is set twice: Sneak, Guard"},
      {"'Sneak'/BtnB", Key::C, "E is for walking now"},
      {"'Up'/BtnB", Key::W, "at home press E"}};
  for (const auto& [row, key, words] : kSteps) {
    Player::Click(row);
    Player::Press(key);
    EXPECT_TRUE(Player::Sees(words)) << words << ", not " << Player::Read("txt_Note");
  }
}

TEST_F(MenusTest, TheFullListSavesAxesAndLeavesFixedKeysAlone) {
  UIWindows::OpenWindow(WindowID::KeyInput);
  Player::Click("'Bag'/BtnB");
  Player::Press(Key::Q);
  Player::Click("AxisPB");
  Player::Click("AxisNB");
  Player::Press(Key::K);
  Player::Click("Slider");
  Player::Click("Save");
  KeyInput::ResetKey();
  KeyInput::LoadProfiles();
  const Axis axis = KeyInput::KI().Axiss.Get(KeyAxis::Joy1_Vertical);
  EXPECT_EQ(std::pair(axis.PositiveKey, axis.NegativeKey), std::pair(Key::UpArrow, Key::K));
  EXPECT_NEAR(axis.Gravity, 5.5, 0.5);
  EXPECT_EQ(BoundTo(KeyBtn::Bag), Key::B);
}

TEST_F(MenusTest, SettingsTakeEffectAtOnceAndOnlyApplyKeepsThem) {
  const std::tuple usual{true, false, 7, 1}, changed{false, true, 5, 2};
  for (const std::string_view wayOut : {"btn_Cancel", "btn_Close", "Escape", "btn_Apply"}) {
    EXPECT_EQ(InEffect(), usual) << wayOut;
    Open("btn_SetSys");
    for (const char* control : {"tog_Low", "'Shadows'/tog_False", "sld_Voice", "'Advice'/tog_False"})
      Player::Click(control);
    EXPECT_EQ(InEffect(), changed) << wayOut;
    wayOut == "Escape" ? Player::Press(Key::Escape) : Player::Click(wayOut);
  }
  Open("btn_SetSys");
  Player::Click("btn_Default");
  EXPECT_EQ(InEffect(), usual);
  Player::Click("btn_Close");
  EXPECT_EQ(InEffect(), changed);
  Restart();
  EXPECT_EQ(InEffect(), changed);
}

// Smooth edges cost a processor four times the work.
TEST_F(MenusTest, InSoftwareOnlyTheLastStepHasSmoothEdgesAndEachHasFinerShadows) {
  PerWorld<Graphics>().DrawInSoftware();
  Open("btn_SetSys");
  int shadows = 0;
  for (const char* step : {"tog_Low", "tog_Middle", "tog_High"}) {
    Player::Click(step);
    const Quality quality = PerWorld<Graphics>().CurrentQuality();
    EXPECT_EQ(quality.samples > 0, step == std::string_view("tog_High")) << step;
    EXPECT_GT(quality.shadowResolution, std::exchange(shadows, quality.shadowResolution)) << step;
  }
}

// While the player tries settings out, the hero may be called home from a fight, or a long phone call may pause the
// game.
TEST_F(MenusTest, WhatWasOnlyTriedOutEndsWithTheWindowWhateverClosesIt) {
  const auto takeACall = [this] {
    const Ref<Object> oldMan = &OldMan();
    world.SetPaused(true);
    RunFrames(1, 61);
    world.SetPaused(false);
    Await("the way back", [&] { return !oldMan; });
    WaitForScene(GameSceneID::Main_Motel);
  };
  Open("btn_SetKey");
  Player::Click("'Up'/BtnB");
  Player::Press(Key::T);
  Player::Click("btn_Apply");
  const auto usual = InEffect();
  for (const bool takesACall : {false, true}) {
    SCOPED_TRACE(takesACall);
    Open("btn_SetSys");
    for (const char* control : {"'Shadows'/tog_False", "sld_Voice", "'Advice'/tog_False"}) Player::Click(control);
    EXPECT_NE(InEffect(), usual);
    takesACall ? takeACall() : UIWindows::CloseWindow(WindowID::Menu_Sys);
    EXPECT_EQ(InEffect(), usual);

    Open("btn_SetKey");
    Player::Click("btn_Default");
    EXPECT_EQ(BoundTo(KeyBtn::Up), Key::W);
    takesACall ? takeACall() : UIWindows::CloseWindow(WindowID::Menu_Key);
    EXPECT_EQ(BoundTo(KeyBtn::Up), Key::T);
  }
}

TEST_F(MenusTest, TheButtonOpensTheMenuOnEveryPlatformAndQuittingAsksFirst) {
  for (const Platform platform : {Platform::EDITOR, Platform::STANDALONE, Platform::MOBILE}) {
    GlobalConfig::Current().platform = platform;
    UIWindows::DeleteWindows({WindowID::MainPanel, WindowID::Menu_Main});
    UIWindows::OpenWindow(WindowID::MainPanel);
    RunFrames();
    Player::Click("SettingBtn");
    RunFrames(2);
    EXPECT_TRUE(Player::Sees("Back to the game"));
    EXPECT_EQ(Player::Sees("Controls"), platform != Platform::MOBILE);
  }
  Player::Click("btn_Exit");
  EXPECT_FALSE(world.QuitRequest());
  Player::Click("OKBtn");
  EXPECT_EQ(world.QuitRequest(), 0);
}

}  // namespace
}  // namespace game
