/*
 * Puts the night's panels on screen, each in a state chosen for it. Where a panel depends on the
 * moment or the stock, the case first advances the game or alters the account through OnServer,
 * then opens the panel by message and calls Look with a name for the variant shown. Edits made on
 * the server reach the client later, so Await holds the message back until the client's own count
 * agrees.
 */
#include "game/data/heroes/HerosInfo.h"
#include "game/data/player/OfflineHistoryNet.h"
#include "tests/support/NightTest.h"
#include "tests/support/Sweep.h"

namespace game {
namespace {

SWEEP(NightBeginePanel, NightTest) {
  ReachDusk();
  Look("plenty");
  OnServer([](services::Player& player) { player.account.resource.food = player.account.resource.pb = 3; });
  Await("the stock", [] { return Owned(IdentityValueType::Food) == 3; });
  MsgCenter::SendMsgEasy(NightBeginUI::Show);
}

SWEEP(NightDefenceModelPanel, NightTest) {
  ReachDusk();
  HaveSupper();
  RunSeconds(1, kLongFrame);
  Look("armed");
  // The day is changed in the client's model alone, and the exchange keeps the old value for
  // restoring before the second Show, so day 21 affects just the first one.
  const int today = std::exchange(model::Player().currDays, 21);
  MsgCenter::SendMsgEasy(NightDefenceUI::Show);
  Look("big-ones");
  model::Player().currDays = today;
  OnServer([](services::Player& player) { player.account.resource.fuel = 0; });
  Await("the stock", [] { return Owned(IdentityValueType::Energy) == 0; });
  MsgCenter::SendMsgEasy(NightDefenceUI::Show);
}

SWEEP(NightMainPanel, NightTest) {
  Excuse("DayText");  // no day begins during the fight
  OnServer([](services::Player& player) { player.account.day.dayCount = 8; });
  BeginFight();
  RunSeconds(10.5, kLongFrame);
  Look("unarmed");
  ui::Player::Click("ActiveAttackButton");
}

SWEEP(NightDefenceResultPanel, NightTest) {
  MsgCenter::SendMsgEasy(NightDefenceResultUI::ReConnectState);
  Look("missed");
  ui::Player::Click("ReConnectOKButton");
}

SWEEP(StarvePanel, NightTest) {
  UIWindows::OpenWindow(WindowID::StarvePanel);
}

SWEEP(BuildShowTime, NightTest) {
  MsgCenter::SendMsgEasy(BuildShowTime::ShowNight, 5, 3);
  Look("supper");
  MsgCenter::SendMsgEasy(BuildShowTime::ShowAlpha, 3, std::string("Ada"));
  Excuse("opened again");  // its countdown starts anew each time
}

SWEEP(LogStatisticsPanel, NightTest) {
  const HistoryHero scout{model::Heroes().Find(1002)->heroGUID, {{3, 0.25f}, {8, 12}}, HistoryWork{1}};
  const OfflineHistoryNet history{
      .heros = {{"nobody"}, scout}, .pump = HistoryPump{48}, .oem = HistoryOem{1200}, .time = 3725};
  MsgCenter::SendMsgEasy(UILogStatistics::Refresh, history);
  RunSeconds(1, kLongFrame);
  // 3725 seconds is 1 * 3600 + 2 * 60 + 5, hence 01:02:05; the fraction 0.25 must survive with its
  // sign.
  EXPECT_TRUE(ui::Player::Sees("+0.25") && ui::Player::Sees("01:02:05"));
}

}  // namespace
}  // namespace game
