// Outings are played to their ends and home again, while the line breaks once at every request.
#include "game/outings/island/PVEScene.h"
#include "tests/game/outings/OutingStory.h"
#include "tests/support/AnyLine.h"

namespace game {
namespace {

class OutingOnAnyLine : public OutingStory, public OnAnyLine {
 protected:
  // SetOutUntil tries again only once the outcome of the last try is known, as the game advises the player.
  void SetOutUntil(const std::string& mission, FunctionRef<bool()> isOut) {
    for (int tries = 0; !isOut(); ++tries) {
      if (tries == 4) throw std::runtime_error("the hero does not get out: " + mission);
      SetOut(mission);
      Await("the hero to leave, or to turn back",
            [&] { return isOut() || (std::ranges::all_of(heroes::Recruited(), heroes::IsFree) && IsLineQuiet()); });
      RunSeconds(1, 0.1);
      if (!isOut()) ReadNotice();
    }
  }

  // TryTheBoot puts everything into the boot and takes everything out again. What a lost answer has moved is in its
  // right place once the line is back.
  void TryTheBoot() {
    const Goods all = Sum(InBag(), InTheBoot());
    OpenTheBoot();
    const auto move = [&](const char* button, FunctionRef<bool()> isDone) {
      for (int tries = 0; !isDone() && tries < 3; ++tries) {
        Player::Click(button);
        RunSeconds(0.2);
        Await("the boot", [&] { return isDone() || IsLineQuiet(); });
        RunSeconds(0.5);
      }
      EXPECT_EQ(Sum(InBag(), InTheBoot()), all) << button;
    };
    move("DepositAllItemBtn", [] { return InBag().empty(); });
    move("SetAllItemBtn", [] { return InTheBoot().empty(); });
    Player::Click("PVECarTrunkPanel/CloseBtn");
  }

  void AwaitListOfGains() {
    ArriveAt(GameSceneID::Main_Motel);
    Await("the list of what has come home", [] { return IsToldOfGains(); });
  }

  void ComeHomeWith(const Goods& due) {
    ComeHome();
    EXPECT_EQ(Owned(), due);
  }
};

TEST_P(OutingOnAnyLine, AStopIsSearchedAndItsHaulCountsOnce) {
  BreakTheLine(servers);
  SetOutUntil("The picnic place", [] { return GameScene::CurrentGSID() == GameSceneID::OffLine_PVE; });
  WaitForScene(GameSceneID::OffLine_PVE);
  AwaitStop();
  FindSomething();
  const Goods due = Sum(Owned(), InBag());
  LeaveByTheExit();
  AwaitListOfGains();
  ComeHomeWith(due);
}

TEST_P(OutingOnAnyLine, ADriveWithTwoStopsFillsTheBootOnce) {
  BreakTheLine(servers);
  SetOutUntil("A drive", [] { return GameScene::CurrentGSID() == GameSceneID::MainBuild_OffLineMap; });
  Goods due;
  for (int stop = 0; stop < 2; ++stop) {
    AwaitMap();
    const auto isThere = [] { return OffLineScene::Current() && OffLineScene::Current()->playerView; };
    for (int tries = 0; !isThere() && tries < 4; ++tries) {
      ReadNotice();
      AwaitQuietLine();
      ChooseAPin();
      Player::Click("ToNext");
      Await("the stop, or word of the line", [&] { return isThere() || MsgBoxTipView::IsUp(); });
    }
    AwaitStop();
    PickUp();
    due = Sum(due, InBag());
    if (stop == 1) TryTheBoot();
    LeaveByTheExit();
  }
  AwaitMap();
  EXPECT_EQ(InTheBoot(), due);
  due = Sum(Owned(), due);
  DriveHome();
  AwaitListOfGains();
  ComeHomeWith(due);
}

TEST_P(OutingOnAnyLine, TheBoatIsPaidForOnceAndTheIslandsHaulCountsOnce) {
  const int fuel = Stock::Count(IdentityValueType::Energy);
  BreakTheLine(servers);
  SetOutUntil("The island", [] { return GameScene::CurrentGSID() == GameSceneID::PVE_Fuel_Beh; });
  ArriveAt(GameSceneID::PVE_Fuel_Beh);
  SkipSearchTime();
  Await("the island", [] { return IslandPlayer::Run().sceneReady && IslandPlayer::Run().player; });
  EXPECT_EQ(Stock::Count(IdentityValueType::Energy), fuel - 10);
  IslandPlayer::Run().player->role().currItemBag[kRubbish].Set(1001, {kRubbish, 1001, kFound});
  const Goods due = Sum(Owned(), InIslandBag());
  IslandPlayer::Run().DirectBackScene();
  AwaitListOfGains();
  ComeHomeWith(due);
}

TEST_P(OutingOnAnyLine, WhatTheGameWasClosedInIsBookedAndToldOfOnce) {
  for (const bool byCar : {false, true}) {
    SCOPED_TRACE(byCar ? "a drive" : "a stop");
    if (byCar) {
      DriveOnceAndFindSomething();
      DriveOn();
    } else {
      EnterStop("The picnic place", GameSceneID::OffLine_PVE);
    }
    PickUp();
    RunSeconds(0.5, 0.1);
    const Goods due = Sum(Owned(), Sum(InBag(), InTheBoot()));
    Quit();
    BreakTheLine(servers);
    Launch();
    SignIn();
    int told = 0;
    const auto readWhatComes = [&] {
      ReadNotice();
      told += ReadOfGains();
    };
    Await("the list of what has come home", [&] { return readWhatComes(), told > 0; });
    for (int second = 0; second < 20; ++second) {
      RunSeconds(1, 0.1);
      readWhatComes();
    }
    EXPECT_EQ(told, 1);
    servers->Faults().Clear();
    ComeHomeWith(due);
  }
}

ON_ANY_LINE(OutingOnAnyLine)

}  // namespace
}  // namespace game
