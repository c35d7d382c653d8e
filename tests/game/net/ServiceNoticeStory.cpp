// The game shows what has happened to the services' files, because a player does not read the terminal.
#include <gmock/gmock.h>

#include "game/data/Model.h"
#include "game/data/player/LoginInfo.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"
#include "game/input/KeyInput.h"
#include "services/motel/Tidings.h"
#include "tests/support/GameTest.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

using ui::Player;
using ServiceNoticeStory = GameTest;

TEST_F(ServiceNoticeStory, AMotelThatWasRestoredToAnEarlierStateIsToldUntilThePlayerHasReadIt) {
  Launch();
  SignIn();
  Quit();
  servers.reset();
  std::filesystem::remove(home / "services/accounts.jsonl");
  servers = std::make_unique<services::Services>(
      services::Options{.home = home, .content = content, .speed = 0, .firstMotel = "GrownMotel"});
  EXPECT_THAT(TakeErrors(), testing::Contains(testing::HasSubstr("earlier state")));

  for (const int start : {1, 2, 3}) {
    Launch();
    SignIn();
    RunSeconds(4, 0.1);
    EXPECT_EQ(Player::Sees("earlier state"), start < 3) << start;
    KeepShot("Story_earlierState");
    if (start == 2) Player::Press(Key::Return);
    RunFrames(3);
    Quit();
  }
}

TEST_F(ServiceNoticeStory, AServerThatCannotSaveIsTold) {
  Launch();
  SignIn();
  RunSeconds(2, 0.1);
  servers->Push(model::Login().UserID, "OnServiceNotice", {{"text", int(services::Code::NotSaved)}});
  EXPECT_TRUE(WaitUntil([] { return MsgBoxTipView::IsUp(); }));
  RunSeconds(1, 0.1);
  EXPECT_TRUE(Player::Sees("Is the disk full?"));
  KeepShot("Story_notSaved");
}

TEST_F(ServiceNoticeStory, SeveralNoticesAreShownOneAfterTheOther) {
  Launch();
  SignIn();
  for (const int text : {services::kGoesOnFromEarlier, services::kNoLongerFits})
    servers->Push(model::Login().UserID, services::kServiceNotice, services::NoticeOf(text));
  for (const char* words : {"from an earlier state", "does not fit this version"}) {
    ASSERT_TRUE(WaitUntil([&] { return Player::Sees(words); })) << words;
    RunSeconds(0.5);
    Player::Press(Key::Return);
  }
  RunSeconds(2, 0.1);
  EXPECT_FALSE(MsgBoxTipView::IsUp());
}

TEST_F(ServiceNoticeStory, DamagedSettingsAreToldOnce) {
  for (const char* file : {"preferences.json", KeyInput::fileName}) {
    Files::Replace(home / file, "{\"q_sha");
    Launch();
    SignIn();
    EXPECT_TRUE(WaitUntil([] { return MsgBoxTipView::IsUp(); })) << file;
    RunSeconds(1, 0.1);
    EXPECT_TRUE(Player::Sees("Your settings were damaged"));
    KeepShot("Story_settingsLost");
    EXPECT_FALSE(TakeComplaints().empty());
    Quit();

    Launch();
    SignIn();
    RunSeconds(2, 0.1);
    EXPECT_FALSE(MsgBoxTipView::IsUp()) << file;
    Quit();
  }
}

}  // namespace
}  // namespace game
