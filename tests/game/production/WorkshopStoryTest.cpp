// Orders at the workshops, by clicks.
#include <gmock/gmock.h>

#include <set>

#include "engine/input/Input.h"
#include "engine/ui/controls/Control.h"
#include "game/base/work/HeroFacts.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/depot/ListOrders.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/framework/ui/kit/Front.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/items/crafting/CraftingRows.h"
#include "game/items/warehouse/WarehouseView.h"
#include "game/net/NetBehaviour.h"
#include "game/net/NetClient.h"
#include "game/net/requests/FacilityRequests.h"
#include "game/net/requests/FieldRequests.h"
#include "game/net/requests/HeroRequests.h"
#include "game/net/requests/ItemRequests.h"
#include "tests/game/production/BusyMotel.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

using ui::Player;

class WorkshopStory : public BusyMotel {
 protected:
  static constexpr int kWood = 1001, kIron = 1002, kCopper = 1005;

  static int Chips(int id) { return Stock::Count(ItemType::Material_Chip, id); }
  static int Water() { return Stock::Count(IdentityValueType::Water); }

  [[nodiscard]] bool WalkEnds(BuildType type) {
    const auto building = Building(type);
    return building->inTaskWork && RunUntil([&] { return !building->inTaskWork; }, 120);
  }

  // Make orders what the clicks choose, and waits until the server has taken the water.
  void Make(BuildType type, std::initializer_list<const char*> choice) {
    const int water = Water();
    Visit(type, {"btn_Work"});
    Click(choice);
    Click({"WorkBtn"});
    EXPECT_EQ(Water(), water) << "nothing leaves before the hero has done the work";
    ASSERT_TRUE(WalkEnds(type));
    ASSERT_TRUE(WaitUntil([&] { return Water() < water; }));
  }
};

TEST_F(WorkshopStory, RubbishBecomesAPartAndThePartALevel) {
  OnServer([](services::Player& player) { player.Pay(ItemInfo{ItemType::Components, 1003, 2}); });
  ASSERT_TRUE(InStep());
  Make(BuildType::CrushMachine, {"'Rusty scrap'/addBtn", "'Rusty scrap'/addBtn", "'Broken furniture'/addBtn"});
  EXPECT_EQ(std::tuple(Chips(kWood), Chips(kIron), Chips(kCopper), Water()), std::tuple(44, 42, 8, 74));

  Make(BuildType::CraftsmanTable, {"'Gears'/addBtn"});
  EXPECT_EQ(Stock::Count(ItemType::Components, 1003), 1);
  EXPECT_EQ(Chips(kIron), 39);

  Visit(BuildType::CrushMachine, {"btn_LevelUp", "ExcuteBtn"});
  ASSERT_TRUE(WalkEnds(BuildType::CrushMachine));
  ASSERT_TRUE(WaitUntil([] { return Building(BuildType::CrushMachine)->BuildingLv() == 2; }));
  EXPECT_EQ(Stock::Count(ItemType::Components, 1003), 0);
  EXPECT_TRUE(InStep());
}

TEST_F(WorkshopStory, ClearingAndOpeningAnewBringBackTheUsualOrderOfTheRubbish) {
  const auto order = [] {
    std::vector<int> ids;
    for (const ProductRow* row : Player::Find("Products")->GetAllBelow<ProductRow>()) ids.push_back(row->m_itemId);
    return ids;
  };
  Visit(BuildType::CrushMachine, {"btn_Work"});
  const std::vector<int> usual = order();
  Click({"'Copper'"});
  EXPECT_NE(order(), usual);
  Click({"CancelBtn"});
  EXPECT_EQ(order(), usual);
  Click({"'Copper'", "ResolveRubbishPanel/CloseBtn", "btn_Work"});
  EXPECT_EQ(order(), usual);
}

TEST_F(WorkshopStory, UntilTheAnswerHasComeHeroBenchAndMaterialsAreTaken) {
  const auto bench = Building(BuildType::CraftsmanTable);
  const auto hands = [] { return model::Heroes().GetFreeHeros().size(); };
  const size_t free = hands();
  const int iron = Stock::Spendable(ItemType::Material_Chip, kIron);
  servers->Faults().AnswerLate(Produce::kRoute.route, std::chrono::milliseconds(1500));
  Visit(BuildType::CraftsmanTable, {"btn_Work", "'Gears'/addBtn", "WorkBtn"});
  const auto line = [] { return NetClient::GetInstance(NetClientType::GameServer).WaitingCount(); };
  ASSERT_TRUE(RunUntil([&] { return !NetRequest::Awaited(Produce::kRoute.route).empty(); }, 120));
  RunSeconds(0.5);
  EXPECT_GT(line(), 0);
  EXPECT_TRUE(bench->inTaskWork);
  EXPECT_EQ(hands(), free - 1);
  EXPECT_EQ(Stock::Spendable(ItemType::Material_Chip, kIron), iron - 3);
  ASSERT_TRUE(WaitUntil([&] { return !bench->inTaskWork; }));
  EXPECT_EQ(hands(), free);
  EXPECT_EQ(Chips(kIron), iron - 3);
  EXPECT_TRUE(InStep());
}

TEST_F(WorkshopStory, FuelAndHeroAreTakenFromTheClickOn) {
  constexpr std::chrono::milliseconds kLate{1000};
  const auto isAnswered = [](const Route& route) { return NetRequest::Awaited(route.route).empty(); };
  const int fuel = Stock::Spendable(IdentityValueType::Energy);
  servers->Faults().AnswerLate(AddFuel::kRoute.route, kLate);
  Visit(BuildType::WaterPump, {"RefuelBtn", "AddFuelBtn"});
  const int left = Stock::Spendable(IdentityValueType::Energy);
  EXPECT_FALSE(isAnswered(AddFuel::kRoute));
  EXPECT_LT(left, fuel);
  ASSERT_TRUE(WaitUntil([&] { return isAnswered(AddFuel::kRoute); }));
  EXPECT_EQ(Stock::Spendable(IdentityValueType::Energy), left);

  kit::LeaveEveryWindow();
  const auto hands = [] { return model::Heroes().GetFreeHeros().size(); };
  const size_t free = hands();
  servers->Faults().AnswerLate(StartOfflineTrainRequest::kRoute.route, kLate);
  Visit(BuildType::Training, {"TrainBtn", "EnterBtn", "OKBtn"});
  EXPECT_FALSE(isAnswered(StartOfflineTrainRequest::kRoute));
  EXPECT_EQ(hands(), free - 1);
  ASSERT_TRUE(WaitUntil([&] { return isAnswered(StartOfflineTrainRequest::kRoute); }));
  EXPECT_EQ(hands(), free - 1);
  EXPECT_TRUE(InStep());
}

// After a lost line, the game tells the player to see whether the order is done before trying again.
class WorkshopOnABadLine : public WorkshopStory {
 protected:
  void LoseTheLineAt(const char* button) {
    Player::Click(button);
    ASSERT_TRUE(WaitUntil([] { return !NetBehaviour::Instance()->Unanswered().empty(); }));
    AwaitQuietLine();
    MsgCenter::SendMsgEasy(UIMsgBoxTip::Hide);
    RunSeconds(0.5);
  }
};

TEST_F(WorkshopOnABadLine, WhatHasBeenTradedIsNoLongerChosen) {
  const std::string trade = RepairToolShopRequest::kRoute.route;
  const int wood = Chips(kWood);
  Visit(BuildType::RepairToolShop, {"'Wood'/AddBtn", "'Wood'/AddBtn", "'Wood'/AddBtn"});

  servers->Faults().DropAt(trade);
  LoseTheLineAt("EnterBtn");
  EXPECT_EQ(Chips(kWood), wood);
  EXPECT_TRUE(Player::CanPress("EnterBtn"));

  servers->Faults().DropAfter(trade);
  LoseTheLineAt("EnterBtn");
  EXPECT_EQ(Chips(kWood), wood - 3);
  EXPECT_FALSE(Player::CanPress("EnterBtn"));
  EXPECT_TRUE(InStep());
}

TEST_F(WorkshopOnABadLine, TheGramophoneTellsWhatIsOn) {
  Visit(BuildType::Gramophone, {"ShowMusicBtn"});
  servers->Faults().DropAfter(GramophoneResquest::kRoute.route);
  LoseTheLineAt("'Vacancy Waltz'/PlayBtn");
  EXPECT_TRUE(Player::Find("txt_PbMusic"));
  EXPECT_FALSE(Player::Find("txt_FreeMusic"));
  EXPECT_TRUE(InStep());
}

TEST_F(WorkshopStory, EveryDamagedBuildingLeadsToItsRepair) {
  OnServer([](services::Player& player) {
    for (services::Building& building : player.account.buildings) {
      building.curHp = 1;
      player.Mend(building, 0);
      player.Push("OnUpdateDefenseGate", {{"building", WriteNested(building)}});
    }
  });
  using enum BuildType;
  for (const BuildType type : {CraftsmanTable, VegetationPool, WaterPump, Training, TreatMent, Gramophone, Car,
                               WeaponCabinet, RepairToolShop, DefenseDoor, SignalTower}) {
    ASSERT_TRUE(WaitUntil([&] { return Building(type)->State() == BuildState::Broken; })) << EnumName(type);
    Visit(type);
    RunFrames(30);
    KeepShot(fmt::format("damaged-{}", EnumName(type)));
    const bool worksAllTheSame = type == WeaponCabinet || type == RepairToolShop || type == DefenseDoor;
    EXPECT_TRUE(worksAllTheSame || Player::Sees("too badly damaged")) << EnumName(type);
    EXPECT_FALSE(Player::Sees("The usual tune is playing")) << "on what is broken";
    Player::Click(Player::Find("btn_Repair") ? "btn_Repair" : "RepairBtn");
    ASSERT_TRUE(UIWindows::IsVisible(WindowID::Construct)) << EnumName(type);
    if (type != SignalTower) kit::LeaveWindows();
  }
  for (int kit = 0; kit < 6; ++kit) Player::Click("'Repair kit'/addBtn");
  Click({"'Repair crate'/addBtn", "'Repair crate'/addBtn", "ExcuteBtn"});
  ASSERT_TRUE(WalkEnds(SignalTower));
  EXPECT_TRUE(WaitUntil([] { return Building(SignalTower)->curHp > 1; }));

  Visit(SignalTower, {"RepairBtn"});
  RunFrames(30);
  KeepShot("no-kits");
  EXPECT_TRUE(Player::Sees("The shop sells repair kits")) << "for none are left";
}

TEST_F(WorkshopStory, ABrokenBuildingTellsWhatWaitsInItUntilItIsMended) {
  asksItself = true;
  using enum BuildType;
  Visit(VegetationPool, {"VegetationPoolBtn", "'Seed potatoes'", "SeedPoolPanel/OKBtn", "MsgTipPanel/OKBtn"});
  const ItemInfo core{ItemType::TowerCore, 1001, 1};
  const int hero = 1001;
  const auto guid = [](BuildType type) { return Building(type)->buildingGUID; };
  const auto ask = [](auto request, const auto& fill) {
    fill(request);
    request.Request();
  };
  ask(StartOfflineTrainRequest(), [&](auto& session) {
    session.heroGUID = heroes::Record(hero).heroGUID;
    session.buildingGUID = guid(Training);
  });
  ask(AddFuel(), [&](auto& tank) { tank.buildingGUID = guid(WaterPump); });
  ask(TowerCoreRequest(), [&](auto& fitted) { fitted.item = {int(core.itemType), core.itemID, 1}; });
  GramophoneResquest disc;
  disc.buildingGUID = guid(Gramophone);
  disc.discID = 1003;
  disc.Resquest();
  AwaitQuietLine();

  const auto change = [this](bool breaks) {
    OnServer([breaks](services::Player& player) {
      for (services::Building& building : player.account.buildings) {
        player.Mend(building, breaks ? -building.curHp : 999'999);
        player.Report(breaks ? services::happened::kBroken : services::happened::kRepaired, building);
        player.Push("OnUpdateDefenseGate", {{"building", WriteNested(building)}});
      }
    });
  };
  const auto session = [] { return Building(Training)->AgentState(); };
  change(true);
  ASSERT_TRUE(WaitUntil([&] { return session() == BuildingProcessNet::kPaused; }));
  EXPECT_TRUE(heroes::IsFree(hero));
  const std::pair<BuildType, std::string> waiting[] = {{VegetationPool, "Seed potatoes"},
                                                       {WaterPump, "Water"},
                                                       {Gramophone, "Vacancy Waltz"},
                                                       {SignalTower, items::NameOf(core.itemType, core.itemID)},
                                                       {Training, heroes::Role(hero).defaultName}};
  for (const auto& [type, name] : waiting) {
    Visit(type);
    RunFrames(30);
    KeepShot(fmt::format("waits-{}", EnumName(type)));
    EXPECT_TRUE(Player::Sees("Waiting: " + name)) << EnumName(type);
    EXPECT_TRUE(Player::CanPress(Player::Find("btn_Repair") ? "btn_Repair" : "RepairBtn")) << EnumName(type);
    EXPECT_TRUE(InStep());
    Player::Press(Key::Escape);
  }

  change(false);
  ASSERT_TRUE(WaitUntil([&] { return session() == BuildingProcessNet::kRunning; }));
  RunFrames(2);
  EXPECT_FALSE(heroes::IsFree(hero));
  Visit(Training);
  EXPECT_FALSE(Player::Sees("Waiting: "));
  EXPECT_TRUE(InStep());
}

TEST_F(WorkshopStory, WhatHasAWindowOfItsOwnCanBeRaisedMovedAndTornDownToo) {
  using enum BuildType;
  for (const BuildType type : {VegetationPool, WaterPump, Training, TreatMent, Gramophone, RepairToolShop}) {
    Visit(type, {"TakeDownBtn"});
    ASSERT_TRUE(UIWindows::IsVisible(WindowID::Construct)) << EnumName(type);
    if (type != RepairToolShop) kit::LeaveWindows();
  }
  Click({"ExcuteBtn", "OKBtn"});
  EXPECT_TRUE(RunUntil([] { return model::Buildings().GetBuildingsWithType(RepairToolShop).empty(); }, 120));

  Visit(Gramophone, {"RaiseBtn"});
  EXPECT_EQ(Player::Read("ConstructPanel/txt_Building"), "Gramophone");
  Click({"ConstructPanel/CancelBtn", "ShiftBtn"});
  EXPECT_TRUE(Player::Find("Ensure"));
}

TEST_F(WorkshopStory, SupperAPillAndABatAreMadeAndTheBatIsThrownAway) {
  Make(BuildType::Cook, {"'Baked potatoes'/addBtn", "'Baked potatoes'/addBtn"});
  EXPECT_EQ(Stock::Count(IdentityValueType::Food), 60 + 2 * 12);
  Make(BuildType::BiochemicalTable, {"'Iodine drops'/addBtn"});
  EXPECT_EQ(Stock::Count(ItemType::DIYPill, 1001), 1);

  Make(BuildType::WeaponFactory, {"Wooden bat", "PbToggle"});
  ASSERT_EQ(OwnedArms().size(), 2u);
  EXPECT_GT(OwnedArms().front().netData.armRare, ArmRareType::White);
  EXPECT_EQ(Stock::Count(IdentityValueType::PB), 80);
  EXPECT_TRUE(InStep());

  Click({"BigWareHouseBtn", "WeaponTog", "DiscardBtn", "OKBtn"});
  ASSERT_TRUE(WaitUntil([] { return !Player::Sees("Wooden bat"); }));
  EXPECT_EQ(OwnedArms().size(), 1u);
  EXPECT_TRUE(InStep());
}

TEST_F(WorkshopStory, TheKitchenNamesAlsoWhatThePlotDoesNotGrow) {
  Building(BuildType::Cook)->buildingLvID += 1;  // a level with a roast
  Visit(BuildType::Cook, {"btn_Work"});
  EXPECT_TRUE(Player::Sees("Bitter herb"));
}

TEST_F(WorkshopStory, AnOrderNeedsItsMaterialsItsWaterAndAHero) {
  Visit(BuildType::CraftsmanTable, {"btn_Work"});
  EXPECT_FALSE(Player::CanPress("WorkBtn"));
  Click({"'Cable'/addBtn", "'Cable'/addBtn", "'Cable'/addBtn"});
  EXPECT_TRUE(Player::CanPress("WorkBtn")) << "exactly the six copper that there are";
  Click({"'Spring'/addBtn"});
  EXPECT_FALSE(Player::CanPress("WorkBtn"));
  EXPECT_TRUE(Player::Sees("-7"));
  Click({"'Spring'/minusBtn", "Hero1002_c", "Hero1002_c"});
  EXPECT_TRUE(Player::CanPress("WorkBtn")) << "a second click keeps the chosen hero";
  for (const NpcAiState state : {NpcAiState::WorkMake, NpcAiState::Think}) {
    for (const auto& [id, hero] : model::Heroes().allHeroNet) hero->currNpcState = state;
    UIWindows::Outdate();
    RunFrames(2);
    EXPECT_EQ(Player::CanPress("WorkBtn"), state == NpcAiState::Think);
  }

  OnServer([](services::Player& player) { player.Pay(services::Water(80 - 8)); });
  EXPECT_TRUE(WaitUntil([] { return !Player::CanPress("WorkBtn"); })) << "three cables take nine";
  Click({"CancelBtn"});
  EXPECT_FALSE(Player::Sees("-6"));
}

TEST_F(WorkshopStory, AHeldPlusStopsAtTheStockAndAClickLeadsFurther) {
  Visit(BuildType::CraftsmanTable, {"btn_Work", "'Cable'/addBtn"});
  Player::MoveTo(Player::PointToClick("'Spring'/addBtn"));
  Player::Hold(Key::Mouse0, true);
  RunSeconds(3);
  Player::Hold(Key::Mouse0, false);
  RunFrames();
  EXPECT_EQ(Player::Read("'Spring'/txt_setCount"), "4") << "the cable takes two of the six copper";
  EXPECT_TRUE(Player::CanPress("WorkBtn"));
  Player::Click("'Spring'/addBtn");
  EXPECT_TRUE(Player::Sees("1 short"));
  EXPECT_FALSE(Player::CanPress("WorkBtn"));
}

TEST_F(WorkshopStory, WhatAHeroIsOnTheWayToUseIsNotOfferedToTheNextOrder) {
  const ItemInfo copper{ItemType::Material_Chip, kCopper, 1};
  Visit(BuildType::CraftsmanTable, {"btn_Work", "'Cable'/addBtn", "'Cable'/addBtn", "'Cable'/addBtn", "WorkBtn"});
  EXPECT_EQ(Chips(kCopper), 6);
  EXPECT_FALSE(Stock::CanPay(copper)) << "the three cables take it all";
  EXPECT_LT(Stock::Spendable(IdentityValueType::Water), Water());
  Visit(BuildType::RepairToolShop);
  EXPECT_FALSE(Player::CanPress("'Copper'/AddBtn")) << "nor can it be traded";
  Player::Click("CloseBtn");
  ASSERT_TRUE(WalkEnds(BuildType::CraftsmanTable));
  ASSERT_TRUE(WaitUntil([] { return Chips(kCopper) == 0; }));
  EXPECT_EQ(Stock::Spendable(IdentityValueType::Water), Water());

  const int credit = Stock::Spendable(IdentityValueType::PB);
  Visit(BuildType::WeaponFactory, {"btn_Work", "Wooden bat", "PbToggle", "WorkBtn"});
  EXPECT_EQ(Stock::Spendable(IdentityValueType::PB), credit - 20) << "the improver is part of the price";
  ASSERT_TRUE(WalkEnds(BuildType::WeaponFactory));
  ASSERT_TRUE(WaitUntil([] { return OwnedArms().size() == 2; }));
  EXPECT_EQ(Stock::Spendable(IdentityValueType::PB), credit - 20);
}

TEST_F(WorkshopStory, WhatARefusedOrderHadSetAsideIsFreeAgain) {
  Visit(BuildType::CraftsmanTable, {"btn_Work", "'Cable'/addBtn", "'Cable'/addBtn", "'Cable'/addBtn", "WorkBtn"});
  servers->Faults().AnswerWith("logic.workHandler.produce", 914);
  ASSERT_TRUE(WalkEnds(BuildType::CraftsmanTable));
  ASSERT_TRUE(WaitUntil([] { return Player::Sees(TxTExtensions::txt(TxT{914})); }));
  EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("produce")));
  Player::Click("ShowStringCloseBtn");
  Visit(BuildType::CraftsmanTable, {"btn_Work", "'Cable'/addBtn", "'Cable'/addBtn", "'Cable'/addBtn"});
  EXPECT_TRUE(Player::CanPress("WorkBtn"));
}

TEST_F(WorkshopStory, TheWeaponWorksListFirstWhatAnArmTakesAndForgetItWithClear) {
  const auto height = [](const char* row) { return Ref<Object>(Player::Find(row))->Position().y; };
  Visit(BuildType::WeaponFactory, {"btn_Work"});
  EXPECT_FALSE(Player::CanPress("CancelBtn"));
  Click({"Wooden bat"});
  EXPECT_GT(height("'Wood'"), height("'Good steel'"));
  Click({"CancelBtn"});
  EXPECT_FALSE(Player::CanPress("CancelBtn"));
  EXPECT_EQ(Player::Read("txt_Product"), "--");
  EXPECT_TRUE(Player::Sees("Choose what to make."));
}

TEST_F(WorkshopStory, TheCrusherSortsByAMaterialAndStopsAtTheStock) {
  const auto height = [](const char* row) { return Ref<Object>(Player::Find(row))->Position().y; };
  Visit(BuildType::CrushMachine, {"btn_Work", "'Rubble'/addBtn", "'Rubble'/addBtn"});
  EXPECT_FALSE(Player::CanPress("'Rubble'/addBtn"));
  EXPECT_GT(height("'Broken furniture'"), height("'Rusty scrap'"));
  Click({"'Copper'"});
  EXPECT_GT(height("'Dead television'"), height("'Rusty scrap'"));
  EXPECT_GT(height("'Rusty scrap'"), height("'Broken furniture'"));
  EXPECT_TRUE(Player::Sees("+8")) << "the choice stays";
}

TEST_F(WorkshopStory, LeftoversAtTheRepairShopCountNextTimeAndARefusalFreesItsButton) {
  const auto kits = [] { return Stock::Count(ItemType::Other, 1002); };
  Visit(BuildType::RepairToolShop, {"'Wood'/AddBtn"});
  EXPECT_FALSE(Player::CanPress("EnterBtn"));
  Click({"'Iron'/AddBtn", "'Iron'/AddBtn", "'Iron'/AddBtn"});
  servers->Faults().AnswerWith("logic.itemHandler.tradeRepair", 914);
  Click({"EnterBtn"});
  ASSERT_TRUE(WaitUntil([] { return Player::Sees(TxTExtensions::txt(TxT{914})); }));
  EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("tradeRepair")));
  Click({"ShowStringCloseBtn", "EnterBtn"});
  ASSERT_TRUE(WaitUntil([&] { return kits() == 7; }));
  EXPECT_TRUE(Player::Sees("1/3"));

  for (int left = Chips(kCopper); left > 0; --left) Player::Click("'Copper'/AddBtn");
  Click({"EnterBtn"});
  ASSERT_TRUE(WaitUntil([&] { return kits() == 9; }));
  RunFrames(2);
  EXPECT_EQ(Player::Read("CurrentRepairToolAmountText"), "0");
  EXPECT_TRUE(Player::Sees("1/3"));
  EXPECT_TRUE(InStep());
}

TEST_F(WorkshopStory, WhatIsThrownAwayIsWhatWasAskedAbout) {
  Click({"BigWareHouseBtn", "ComponentsTog", "'4'", "DiscardBtn"});
  MsgCenter::SendMsgEasy(UIDepot::UpdateDataAndShow);
  Click({"OKBtn"});
  ASSERT_TRUE(WaitUntil([] { return Stock::Count(ItemType::Components, 1002) == 0; }));
  EXPECT_EQ(StacksOf(ItemType::Components).size(), 3u);
  EXPECT_TRUE(InStep());
}

TEST_F(WorkshopStory, WhatAnOrderNeedsIsNotThrownAwayBeforeItsHeroIsThere) {
  Visit(BuildType::CraftsmanTable, {"btn_Work", "'Cable'/addBtn", "WorkBtn"});
  Click({"BigWareHouseBtn", "ChipsTog", "'6'", "DiscardBtn"});
  EXPECT_TRUE(Player::Sees("Throw 4 of these away?"));
  Click({"OKBtn"});
  ASSERT_TRUE(WaitUntil([] { return Chips(kCopper) == 2; }));
  Click({"DiscardBtn"});
  EXPECT_TRUE(Player::Sees("Somebody is on the way to work with that."));
  Click({"ShowStringCloseBtn"});
  ASSERT_TRUE(WalkEnds(BuildType::CraftsmanTable));
  ASSERT_TRUE(WaitUntil([] { return Chips(kCopper) == 0; }));
}

TEST_F(WorkshopStory, WhateverIsOwnedStandsOnAShelfOfTheWarehouse) {
  OnServer([](services::Player& player) {
    for (const ItemType kind : {ItemType::RawMaterial, ItemType::Book, ItemType::ArmEmblen})
      player.Give({kind, 1001, 2});
  });
  ASSERT_TRUE(WaitUntil([] { return Stock::Count(ItemType::Book, 1001) == 2; }));
  std::set<std::pair<ItemType, int>> owned, shown;
  for (const auto& [kind, counts] : model::Depot().depotItemDic) {
    for (const auto& [id, count] : counts)
      if (count > 0) owned.insert({kind, id});
  }
  Click({"BigWareHouseBtn"});
  const auto& shelves = *Ref<Object>(Player::Find("WarehousePanel"))->GetBelow<WarehouseView>()->ctrl;
  for (const char* tab : {"RubbishTog", "ChipsTog", "ComponentsTog", "PhillsTog", "OtherTog"}) {
    Click({tab});
    for (const DepotDataBase& stack : shelves.depotShowList) {
      EXPECT_TRUE(shown.insert({stack.dataBase->itemType, stack.dataBase->itemID}).second) << "twice";
    }
  }
  EXPECT_EQ(shown, owned);

  Player::MoveTo(Player::MiddleOf("DepotItem_c"));
  EXPECT_EQ(Input::Cursor().sprite, "Cursors/target");
  Player::Press(Key::Escape);
  RunSeconds(0.5);
  EXPECT_EQ(Input::Cursor().sprite, "Cursors/normal");
}

TEST_F(WorkshopStory, ALineCutDuringTheWalkNeitherLosesNorDoublesAnything) {
  Visit(BuildType::CraftsmanTable, {"btn_Work", "'Gears'/addBtn", "WorkBtn"});
  DropLines();
  ASSERT_TRUE(WalkEnds(BuildType::CraftsmanTable));
  AwaitQuietLine();
  EXPECT_TRUE(InStep());
  const int made = Stock::Count(ItemType::Components, 1003) - 2;
  EXPECT_THAT(made, testing::AnyOf(0, 1)) << "by whether the line was back in time";
  EXPECT_EQ(Chips(kIron), 36 - 3 * made);
  TakeErrors();
}

}  // namespace
}  // namespace game
