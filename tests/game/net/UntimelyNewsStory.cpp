// Windows and notices that come up by themselves while the player is doing something.
#include "engine/input/Input.h"
#include "engine/ui/controls/InputField.h"
#include "game/data/Model.h"
#include "game/data/depot/Stock.h"
#include "game/data/player/LoginInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/framework/ui/UIWindows.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"
#include "services/motel/Tidings.h"
#include "tests/support/MotelTest.h"
#include "tests/support/NewsStorm.h"
#include "tests/support/engine/Player.h"

namespace game {
namespace {

using ui::Player;

class UntimelyNewsStory : public MotelTest {
 protected:
  UntimelyNewsStory() { AttendTheMeeting(); }

  // TypeByKeys also presses the keys that belong to the letters.
  void TypeByKeys(std::string_view words) {
    for (const char letter : words) {
      const Key key = letter == ' ' ? Key::Space : Key(int(Key::A) + letter - 'a');
      Input::FeedKey(key, true);
      Input::FeedText({letter});
      RunFrames(3);
      Input::FeedKey(key, false);
      RunFrames(3);
    }
  }

  // Such a notice waits for no turn, as that of a lost line.
  void BringANotice() {
    MsgCenter::SendMsgEasy(UIMsgBoxTip::Show, services::kNoLongerFits);
    RunFrames(1);
  }

  static std::string ChatLine() {
    return Ref<Object>(Player::Find("ChatPanel"))->GetBelow<ui::InputField>()->GetText();
  }
};

TEST_F(UntimelyNewsStory, ANoticeIgnoresTypingThatGoesOnInTheFieldAfterwards) {
  LetNewsPour(*servers);
  Player::Click("ChatBtn");
  TypeByKeys("we are h");
  BringANotice();
  TypeByKeys("ere and see the sea");
  EXPECT_TRUE(Player::Sees("does not fit this version"));
  EXPECT_EQ(ChatLine(), "we are h") << "half a line has been sent";

  RunSeconds(0.5);
  Player::Press(Key::Return);
  EXPECT_FALSE(MsgBoxTipView::IsUp());
  TypeByKeys("ere");
  EXPECT_EQ(ChatLine(), "we are here");
}

TEST_F(UntimelyNewsStory, ANoticeOverATypingPlayerTakesClicksAfterAMoment) {
  Player::Click("ChatBtn");
  TypeByKeys("we");
  BringANotice();
  TypeByKeys("are");
  const Vec2 ok = Player::MiddleOf("'OK'");
  for (int click = 1; click <= 3; ++click) {
    Player::ClickAt(ok);
    RunSeconds(0.25);
  }
  EXPECT_FALSE(MsgBoxTipView::IsUp());
}

TEST_F(UntimelyNewsStory, ANoticeThatAPressHasCausedTakesTheNextPressAtOnce) {
  Player::Click("StoreBtn");
  Await("the goods", [] { return Player::Sees("Water +50"); });
  Player::Click("'Water +50'/BuyButton");
  for (const char* step : {"gate.handshake", "connector.handshake"}) servers->Faults().DropAt(step, 1000);
  DropLines();
  RunSeconds(1);
  Player::Click("MsgTipPanel/OKBtn");
  EXPECT_TRUE(Player::Sees("The connection to the server is lost"));
  Player::Hold(Key::Return, true);
  RunSeconds(0.2);
  EXPECT_FALSE(MsgBoxTipView::IsUp());
}

TEST_F(UntimelyNewsStory, NoSupperIsChosenByAClickThatWasMeantForWhatLayThere) {
  const auto isAsked = [] { return Player::Find("CostFood") != nullptr; };
  servers->SkipTime(model::Player().endTime + 1);
  Await("supper", isAsked, 0.01);
  const Vec2 dish = Player::MiddleOf("CostFood");
  Player::ClickAt(dish);
  RunSeconds(1);
  EXPECT_TRUE(isAsked());
  Player::ClickAt(dish);
  RunSeconds(1);
  EXPECT_FALSE(isAsked());
}

}  // namespace
}  // namespace game
