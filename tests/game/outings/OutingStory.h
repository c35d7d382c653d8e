// The fixture of stories that send heroes out, play what they meet there, and bring them home, by keys and clicks
// alone.
#pragma once

#include "game/base/work/HeroFacts.h"
#include "game/data/Model.h"
#include "game/data/depot/DepotInfo.h"
#include "game/data/depot/Stock.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/data/outings/RelayInfo.h"
#include "game/data/player/LoginInfo.h"
#include "game/data/rules/Worth.h"
#include "game/data/tables/StaticData.h"
#include "game/framework/ui/UIWindows.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"
#include "game/offline/scene/SceneTriggers.h"
#include "services/Faults.h"
#include "services/motel/Jobs.h"
#include "tests/game/outings/IslandPlayer.h"
#include "tests/support/MotelTest.h"
#include "tests/support/RoadPlayer.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/Shots.h"

namespace game {

class OutingStory : public MotelTest, protected offline::RoadPlayer {
 protected:
  using Player = ui::Player;
  using OffLineScene = offline::OffLineScene;

  static constexpr ItemType kRubbish = ItemType::Material_Rubbish;
  static constexpr int kFound = 2;

  // Goods are counts by kind and id. Things that turn into a currency at home, as tins into food, count as that.
  using Goods = std::map<std::string, int>;

  static void Add(Goods& goods, const ItemInfo& more) {
    if (more.itemCount > 0) goods[fmt::format("{} {}", EnumName(more.itemType), more.itemID)] += more.itemCount;
  }

  static Goods Sum(Goods goods, const Goods& more) {
    for (const auto& [kind, count] : more) goods[kind] += count;
    return goods;
  }

  static Goods Worth(const ItemBag& bag) {
    Goods goods;
    for (const ItemNet& stack : ItemsOf(bag)) {
      const ItemType type{stack.itemType};
      const ItemInfo currency = rules::WorthAtHome(*StaticData::Current().FindItem(type, stack.itemID));
      if (type == ItemType::Pills && stack.itemID == GameScene::scene()->badageId) continue;  // not brought home
      Add(goods, currency.itemCount > 0 ? ItemInfo{currency.itemType, currency.itemID, currency.itemCount * stack.count}
                                        : ItemInfo{type, stack.itemID, stack.count});
    }
    return goods;
  }

  static Goods Owned() {
    using enum IdentityValueType;
    Goods goods;
    for (const auto& [type, counts] : model::Depot().depotItemDic)
      for (const auto& [id, count] : counts) Add(goods, {type, id, count});
    for (const IdentityValueType counter : {Food, Water, Energy, Score, PB, Renown, Gas})
      Add(goods, Stock::Of(counter, Stock::Count(counter)));
    return goods;
  }

  static Goods InBag() { return Worth(Hero().Numbers().currItemBag); }
  static Goods InTheBoot() { return Worth(model::Dungeon().heroNet->carTrunkItems); }

  // For changes to the account that the client learns of only when it signs in.
  void SignInAgainAfter(const std::function<void(services::Player&)>& change) {
    const std::string userID = model::Login().UserID;
    Quit();
    servers->WithPlayer(userID, change);
    Launch();
    SignIn();
  }

  void Choose(const std::string& mission) {
    Player::Click("OuterTaskBtn");
    RunSeconds(0.5);
    Player::Click("'" + mission + "'");
    RunSeconds(0.5);
  }

  void SetOut(const std::string& mission) {
    Choose(mission);
    Player::Click("GoBtn");
  }

  void ArriveAt(GameSceneID scene) {
    Await(EnumName(scene), [scene] { return GameScene::CurrentGSID() == scene; });
    WaitForScene(scene);
  }

  // The services' clock stands still, and the server believes no finds that took no time.
  void SkipSearchTime() { servers->SkipTime(30); }

  void AwaitStop() {
    SkipSearchTime();
    Await("a stop", [] { return OffLineScene::Current() && OffLineScene::Current()->playerView; });
    Await("the loading screen to go", [] { return !Player::Sees("Loading"); });
  }

  void EnterStop(const std::string& mission, GameSceneID scene) {
    SetOut(mission);
    RunSeconds(11, 0.1);
    WaitForScene(scene);
    AwaitStop();
  }

  // For stories that depend neither on the characters of the place nor on what the boxes hold.
  static void PickUp() { ASSERT_TRUE(ItemUtil::SetItem(&Hero(), kRubbish, 1001, kFound, false)); }

  // FindSomething searches the nearest boxes until the hero carries something that counts.
  void FindSomething() {
    LookAround();
    while (InBag().empty()) {
      const Ref<Object> box = NextBox(true);
      if (!box || IsOver()) throw std::runtime_error("the hero has found nothing");
      Hero().Numbers().hp = Hero().Numbers().maxHp;  // a hero who is losing stands still, and searches nothing
      Fight();
      TreatHero();
      Loot(box, true);
    }
  }

  void LeaveByTheExit() {
    Hero().Numbers().hp = Hero().Numbers().maxHp;  // a hero who has fought before may fall on the way
    RunForTheExit();
    if (!OffLineScene::Current()->IsClosed() || Hero().IsDead()) throw std::runtime_error("the hero did not get out");
  }

  static void GiveUp() {
    Player::Press(Key::Escape);
    OnFoot::Live(0.5);
    Player::Click("btn_Back");
    OnFoot::Live(0.5);
    Player::Click("LeftOKBtn");
  }

  void OpenTheBoot() {
    ASSERT_TRUE(WalkTo(world.FindByType<offline::TruckDepotTrigger>()->Owner().Position(), 1));
    Player::Press(Key::E);
    RunSeconds(0.3);
    Player::Click("DepotOpenBtn");
    RunSeconds(0.5);
  }

  static void ChooseAPin() {
    const auto isWithinReach = [] { return Player::Sees("Drive on") && Player::CanPress("ToNext"); };
    for (int pin = 0; pin < 4 && !isWithinReach(); ++pin) {
      const std::string name = fmt::format("TextBG_{}", pin);
      const Object* sign = Player::Find(name);
      if (sign && IsShownByScale(*sign)) Player::ClickAt(Player::MiddleOf(name));
    }
  }

  void AwaitMap() {
    ArriveAt(GameSceneID::MainBuild_OffLineMap);
    RunSeconds(2, 0.05);
    ReadNotice();
  }

  // DriveOn drives from the road map to the next stop.
  void DriveOn() {
    ChooseAPin();
    Player::Click("ToNext");
    AwaitStop();
  }

  void EnterIsland() {
    SetOut("The island");
    ArriveAt(GameSceneID::PVE_Fuel_Beh);
    SkipSearchTime();
    Await("the island", [] { return IslandPlayer::Run().sceneReady && IslandPlayer::Run().player; });
    Await("the loading screen to go", [] { return !Player::Sees("Loading"); });
  }

  static Goods InIslandBag() { return Worth(IslandPlayer::Run().player->role().currItemBag); }

  // What the hero has found is in the boot when the map is up again.
  void DriveOnceAndFindSomething() {
    SetOut("A drive");
    RunSeconds(11, 0.1);
    AwaitMap();
    DriveOn();
    FindSomething();
    LeaveByTheExit();
    AwaitMap();
  }

  void DriveHome() {
    Player::Click("ReturnBaseBtn");
    if (MsgBoxTipView::IsUp()) Player::Click("LeftOKBtn");  // the game asks as long as the car could drive on
  }

  // ReadNotice closes the notice of a lost line, or of what the boot could not take.
  void ReadNotice() {
    if (!MsgBoxTipView::IsUp()) return;
    Player::Press(Key::Return);
    RunSeconds(0.5);
  }

  // IsToldOfGains says whether the list of gains is open.
  static bool IsToldOfGains() { return UIWindows::IsVisible(WindowID::GetItem); }

  // ReadOfGains closes the list of gains; false if it was not open, or lay below a notice.
  bool ReadOfGains() {
    if (!IsToldOfGains() || MsgBoxTipView::IsUp()) return false;
    constexpr auto kButton = "GetItemPanel/CloseBtn";
    EXPECT_TRUE(RunUntil([] { return Player::Find(kButton); }, 2)) << "it comes a moment after the list";
    KeepShot("Story_gains");
    Player::Click(kButton);
    RunSeconds(0.5);
    return true;
  }

  bool AllHeroesAreHome() {
    bool free = true;
    OnServer([&](services::Player& player) {
      for (const services::Hero& hero : player.account.heroes)
        free &= services::CheckFree(player, &hero) == services::Code::Ok;
    });
    return free;
  }

  void ComeHome() {
    ArriveAt(GameSceneID::Main_Motel);
    Await("the server to know that the hero is home", [this] { return AllHeroesAreHome(); });
    Await("the motel to know it",
          [] { return IsLineQuiet() && std::ranges::all_of(heroes::Recruited(), heroes::IsFree); });
    RunSeconds(2, 0.1);
    while (IsToldOfGains() || MsgBoxTipView::IsUp()) {  // the next one opens when this one has been read
      ReadOfGains();
      ReadNotice();
    }
    EXPECT_TRUE(InStep());
    EXPECT_FALSE(model::Dungeon().IsInPVE());
    EXPECT_FALSE(model::Relay().role_pvpe) << "the board hides what leads out";
  }
};

}  // namespace game
