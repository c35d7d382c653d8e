// Orders of each kind, while the line breaks once at every request of the game, or while pushes come without end. The
// tests of nights, outings and matches play those on such a line.
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/depot/ListOrders.h"
#include "game/data/player/PlayerInfo.h"
#include "game/framework/ui/kit/Front.h"
#include "tests/game/outings/OutingStory.h"
#include "tests/game/production/BusyMotel.h"
#include "tests/support/AnyLine.h"
#include "tests/support/NewsStorm.h"

namespace game {
namespace {

class OrdersOfEachKind : public OutingStory {
 protected:
  struct Order {
    const char* name = "";
    std::function<void()> give{};
    std::function<bool()> isDone{};
  };

  OrdersOfEachKind() { Quit(); }

  static bool IsQuiet() {
    const auto isServed = [](const auto& building) { return !building->inTaskWork; };
    return IsLineQuiet() && std::ranges::all_of(model::Buildings().allBuildings.Values(), isServed);
  }

  // Settle waits twice, because closing a window may send another request: seeds, for example, begin to grow then.
  void Settle() {
    for (int round = 0; round < 2; ++round) {
      Await("the answers", [] { return IsQuiet(); });
      RunFrames(3);
      Await("the answers to what followed", [] { return IsQuiet(); });
      MsgCenter::SendMsgEasy(UIMsgBoxTip::Hide);
      kit::LeaveEveryWindow();
      RunSeconds(0.5);
    }
  }

  // GetItDone does what the notice of a lost line says: it looks whether the order is done before it tries again.
  void GetItDone(const Order& order) {
    SCOPED_TRACE(order.name);
    for (int tries = 0; !order.isDone(); ++tries) {
      if (tries == 3) throw std::runtime_error(fmt::format("\"{}\" is not done", order.name));
      order.give();
      Settle();
    }
    EXPECT_TRUE(InStep()) << order.name;
  }

  static int Chips() {
    int count = 0;
    for (const auto& [id, number] : model::Depot().depotItemDic[ItemType::Material_Chip]) count += number;
    return count;
  }

  void ServeTheMotel() {
    using enum BuildType;
    const int scrap = Stock::Count(kRubbish, 1002), gears = Stock::Count(ItemType::Components, 1003);
    const int food = Stock::Count(IdentityValueType::Food);
    const auto placeAGate = [] {
      OldMan().SetPosition(Motel().buildMap->GetNodeGrid(kOpenGround)->nodePosition - OldMan().Forward() * 8);
      Player::Click("BaseBuildBtn");
      for (int page = 0; page < 9 && !Player::Sees("Iron gate"); ++page) Player::Click("RightBtn");
      Click({"'Iron gate'/BuildBtn", "Ensure"});
    };
    const Order orders[] = {
        {"scrap",
         [this] {
           Visit(CrushMachine, {"btn_Work", "'Rusty scrap'/addBtn", "WorkBtn"});
         },
         [=] { return Stock::Count(kRubbish, 1002) < scrap; }},
        {"gears",
         [this] {
           Visit(CraftsmanTable, {"btn_Work", "'Gears'/addBtn", "WorkBtn"});
         },
         [=] { return Stock::Count(ItemType::Components, 1003) > gears; }},
        {"a higher level",
         [this] {
           Visit(CrushMachine, {"btn_LevelUp", "ExcuteBtn"});
         },
         [] { return Building(CrushMachine)->BuildingLv() == 2; }},
        {"a shop torn down",
         [this] {
           Visit(RepairToolShop, {"TakeDownBtn", "ExcuteBtn", "OKBtn"});
         },
         [] { return model::Buildings().GetBuildingsWithType(RepairToolShop).empty(); }},
        {"a gate", placeAGate, [] { return !model::Buildings().GetBuildingsWithType(BigIronDoor).empty(); }},
        {"potatoes",
         [this] {
           Visit(VegetationPool, {"VegetationPoolBtn"});
           if (Player::Find("SeedPoolPanel/OKBtn"))  // otherwise they are in the ground already
             Click({"'Seed potatoes'", "SeedPoolPanel/OKBtn", "MsgTipPanel/OKBtn"});
         },
         [] { return !Building(VegetationPool)->progressDict.Empty(); }},
        {"a full pump",
         [this] {
           Visit(WaterPump, {"RefuelBtn", "AddFuelBtn"});
         },
         [] { return Building(WaterPump)->State() != BuildState::Normal; }},
        {"a stronger pump",
         [this] {
           Visit(WaterPump, {"StrengthenBtn", "WaterPumpStrengthenPanel/StrengthenBtn"});
         },
         [] { return Building(WaterPump)->enhanceTimes == 1; }},
        {"food",
         [this] {
           Player::Click("StoreBtn");  // opens when the list of goods has come
           if (WaitUntil([] { return UIWindows::IsVisible(WindowID::Store); }, 2))
             Click({"'Food +50'/BuyButton", "MsgTipPanel/OKBtn"});
         },
         [=] { return Stock::Count(IdentityValueType::Food) > food; }},
        {"a session",
         [this] {
           Visit(Training, {"TrainBtn", "EnterBtn", "OKBtn"});
         },
         [] { return !heroes::IsFree(1001); }}};
    for (const Order& order : orders) GetItDone(order);
  }

  void SeeToTheRest() {
    using enum BuildType;
    const int kits = Stock::Count(ItemType::Other, 1002), food = Stock::Count(IdentityValueType::Food);
    const float petrol = model::Player().gas;
    const size_t arms = OwnedArms().size();
    const Order orders[] = {
        {"petrol",
         [] {
           Click({"GasBtn", "ReceiveBtn"});
         },
         [=] { return model::Player().gas > petrol; }},
        {"the day's reward",
         [] {
           Click({"TimeBoxBtn", "SurvivalRewardPanel/click"});
         },
         [=] { return Stock::Count(IdentityValueType::Food) > food; }},
        {"music",
         [this] {
           Visit(Gramophone, {"ShowMusicBtn", "'Vacancy Waltz'/PlayBtn"});
         },
         [] { return Motel().DiscData().id == 1003; }},
        {"a stronger pool",
         [this] {
           Visit(Training, {"StrengthenBtn", "Offers/StrengthenBtn"});
         },
         [] { return Building(Training)->enhanceTimes == 1; }},
        {"a programme",
         [this] {
           Visit(Training, {"CoursesBtn", "AutoBtn", "Toggle", "TrainPanel/WorkBtn"});
         },
         [] { return !Building(Training)->progressDict.Empty(); }},
        {"repair kits",
         [this] {
           Visit(RepairToolShop, {"'Iron'/AddBtn", "'Iron'/AddBtn", "'Iron'/AddBtn", "'Wood'/AddBtn", "EnterBtn"});
         },
         [=] { return Stock::Count(ItemType::Other, 1002) > kits; }},
        {"a bat",
         [this] {
           Visit(WeaponFactory, {"btn_Work", "Wooden bat", "WorkBtn"});
         },
         [=] { return OwnedArms().size() > arms; }},
        {"copper thrown away",
         [] {
           Click({"BigWareHouseBtn", "ChipsTog", "'6'", "DiscardBtn", "OKBtn"});
         },
         [] { return Stock::Count(ItemType::Material_Chip, 1005) == 0; }}};
    for (const Order& order : orders) GetItDone(order);
  }

  // PlayADay returns what the motel owns at the end.
  Goods PlayADay(
      const std::string& name, FunctionRef<void()> giveOrders, FunctionRef<void()> disturb = [] {}) {
    Launch();
    SignIn(name);
    OnServer([](services::Player& player) { BusyMotel::AddWorkshops(player); });
    Quit();
    Launch();
    SignIn(name);
    disturb();
    giveOrders();
    const Goods owned = Owned();
    servers->Faults().Clear();
    Quit();
    return owned;
  }

  void ExpectTheSame(FunctionRef<void()> giveOrders, FunctionRef<void()> disturb) {
    const Goods undisturbed = PlayADay("Undisturbed", giveOrders);
    EXPECT_EQ(PlayADay("Disturbed", giveOrders, disturb), undisturbed);
  }
};

class AnyLineStory : public OrdersOfEachKind, public OnAnyLine {
 protected:
  void ExpectThatNothingIsPaidTwice(FunctionRef<void()> giveOrders) {
    ExpectTheSame(giveOrders, [this] { BreakTheLine(servers); });
  }
};

TEST_P(AnyLineStory, OrdersAtBuildingsArePaidOnce) {
  ExpectThatNothingIsPaidTwice([this] { ServeTheMotel(); });
}

TEST_P(AnyLineStory, AllOtherOrdersArePaidOnce) {
  ExpectThatNothingIsPaidTwice([this] { SeeToTheRest(); });
}
ON_ANY_LINE(AnyLineStory)

using AmidNewsStory = OrdersOfEachKind;

TEST_F(AmidNewsStory, OrdersAtBuildingsAreCarriedOut) {
  ExpectTheSame([this] { ServeTheMotel(); }, [this] { LetNewsPour(*servers); });
}

TEST_F(AmidNewsStory, AllOtherOrdersAreCarriedOut) {
  ExpectTheSame([this] { SeeToTheRest(); }, [this] { LetNewsPour(*servers); });
}

}  // namespace
}  // namespace game
