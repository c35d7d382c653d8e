// A player who sends heroes out and brings them home, by clicks.
#pragma once

#include "game/base/heroes/HeroFacts.h"
#include "game/data/Model.h"
#include "game/data/depot/Stock.h"
#include "game/data/expeditions/DungeonInfo.h"
#include "game/data/expeditions/RelayInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/player/LoginInfo.h"
#include "game/framework/ui/UIWindows.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"
#include "game/offline/Offline.h"
#include "services/Faults.h"
#include "services/motel/Jobs.h"
#include "tests/support/MotelTest.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/Shots.h"

namespace game {

class ExpeditionStory : public MotelTest {
 protected:
  using Player = ui::Player;
  using OffLineScene = offline::OffLineScene;

  static constexpr ItemType kRubbish = ItemType::Material_Rubbish;

  static int Owned() { return Stock::Count(kRubbish, 1001); }
  static offline::PlayerOffLineView& Hero() { return *OffLineScene::Current()->playerView; }

  void SetOut(const std::string& mission) {
    Player::Click("OuterTaskBtn");
    RunSeconds(0.5);
    Player::Click("'" + mission + "'");
    RunSeconds(0.5);
    Player::Click("GoBtn");
  }

  // Game time passes meanwhile, because the car drives, and what stays unanswered is reported again after a while.
  void Await(const std::string& what, FunctionRef<bool()> condition) {
    const auto holds = [&] {
      if (!condition()) RunFrames(1, 0.05);
      return condition();
    };
    if (!WaitUntil(holds, 60)) throw std::runtime_error("waited in vain for " + what);
  }

  void ArriveAt(GameSceneID scene) {
    Await(EnumName(scene), [scene] { return GameScene::CurrentGSID() == scene; });
    WaitForScene(scene);
  }

  void AwaitStop() {
    Await("a stop", [] { return OffLineScene::Current() && OffLineScene::Current()->playerView; });
    Await("the loading screen to go", [] { return !Player::Sees("Loading"); });
  }

  void EnterStop(const std::string& mission, GameSceneID scene) {
    SetOut(mission);
    RunSeconds(11, 0.1);
    WaitForScene(scene);
    AwaitStop();
  }

  // What he finds counts as found, as long as the place has such things.
  static void Find(int count) { ASSERT_TRUE(ItemUtil::SetItem(&Hero(), kRubbish, 1001, count, false)); }

  static void ChooseAPin() {
    for (int sign = 0; sign < 4 && !Player::Sees("Drive on"); ++sign) {
      const std::string name = fmt::format("TextBG_{}", sign);
      if (IsShownByScale(*Player::Find(name))) Player::ClickAt(Player::MiddleOf(name));
    }
  }

  void AwaitMap() {
    ArriveAt(GameSceneID::MainBuild_OffLineMap);
    RunSeconds(2, 0.05);
    ReadNotice();
  }

  // From the map.
  void DriveOn() {
    ChooseAPin();
    Player::Click("ToNext");
    AwaitStop();
  }

  // One piece of rubbish; it is in the boot when the map is up again.
  void DriveOnceAndFindSomething() {
    SetOut("A drive");
    RunSeconds(11, 0.1);
    AwaitMap();
    DriveOn();
    Find(1);
    LeaveByTheExit();
    AwaitMap();
  }

  void DriveHome() {
    Player::Click("ReturnBaseBtn");
    Player::Click("LeftOKBtn");
  }

  // Of a lost line, or of what the boot could not take.
  void ReadNotice() {
    if (!MsgBoxTipView::IsUp()) return;
    Player::Press(Key::Return);
    RunSeconds(0.5);
  }

  void LeaveByTheExit() { Hero().m_Agent->Warp(World::Current().FindByName("Exit")->Position()); }

  bool NobodyIsAway() {
    bool free = true;
    servers->WithPlayer(model::Login().UserID, [&](services::Player& player) {
      for (const services::Hero& hero : player.account.heroes)
        free &= services::CheckFree(player, &hero) == services::Code::Ok;
    });
    return free;
  }

  void ComeHome() {
    ArriveAt(GameSceneID::Main_Motel);
    Await("the server to know that he is home", [this] { return NobodyIsAway(); });
    Await("the motel to know it", [] { return std::ranges::all_of(heroes::Recruited(), heroes::IsFree); });
    RunSeconds(1, 0.1);
    ReadNotice();
    EXPECT_TRUE(InStep());
    EXPECT_FALSE(model::Dungeon().IsInPVE());
    EXPECT_FALSE(model::Relay().role_pvpe) << "the board hides what leads out";
  }
};

}  // namespace game
