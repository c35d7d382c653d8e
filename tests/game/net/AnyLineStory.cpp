// A day, its night, orders of each kind and a stop, while the line breaks once at everything that the game asks for.
#include "game/data/buildings/BuildingsInfo.h"
#include "game/framework/ui/kit/Front.h"
#include "game/net/NetBehaviour.h"
#include "game/net/NetClient.h"
#include "tests/game/expeditions/ExpeditionStory.h"
#include "tests/game/production/BusyMotel.h"

namespace game {
namespace {

class AnyLineStory : public ExpeditionStory {
 protected:
  struct Order {
    const char* name = "";
    std::function<void()> give{};
    std::function<bool()> isDone{};
  };

  AnyLineStory() { Quit(); }

  static bool IsQuiet() {
    const NetBehaviour* session = NetBehaviour::Instance();
    if (!session || session->IsSigningIn() || session->retry > 0 || !session->Unanswered().empty()) return false;
    const NetClient& line = NetClient::GetInstance(NetClientType::GameServer);
    const auto isServed = [](const auto& building) { return !building->inTaskWork; };
    return line.IsLogined() && line.WaitingCount() == 0 &&
           std::ranges::all_of(model::Buildings().allBuildings.Values(), isServed);
  }

  // Leaving a window may ask for something more, as with seeds, which grow from then on.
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

  // As a player does who reads that he should see whether it is done before he tries again.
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
           if (Player::Find("SeedPoolPanel/OKBtn"))  // or they are in the ground, and grow once the window is left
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
           Player::Click("StoreBtn");  // it opens with the list of the shop's goods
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

  // What the motel owns at the end of it all.
  Goods PlayADay(const std::string& name, std::optional<services::Fault::Kind> how) {
    Launch();
    SignIn(name);
    OnServer([](services::Player& player) { BusyMotel::AddWorkshops(player); });
    Quit();
    Launch();
    SignIn(name);
    if (how) servers->Faults().DropOnceAtEach(*how);
    ServeTheMotel();
    const Goods owned = Owned();
    TakeErrors();  // of the lost lines
    servers->Faults().Clear();
    Quit();
    return owned;
  }
};

TEST_F(AnyLineStory, WhateverTheLineDoesNothingIsPaidTwice) {
  using enum services::Fault::Kind;
  const Goods undisturbed = PlayADay("Undisturbed", {});
  EXPECT_EQ(PlayADay("Before", Drop), undisturbed);
  EXPECT_EQ(PlayADay("After", DropAnswer), undisturbed);
  EXPECT_EQ(PlayADay("Between", DropRest), undisturbed);
}

}  // namespace
}  // namespace game
