// Placing, moving and losing buildings, by the messages that the panels post and the answers of the real server.
#include <gmock/gmock.h>

#include "engine/assets/Resources.h"
#include "engine/render/Camera.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Template.h"
#include "game/base/heroes/NpcMgr.h"
#include "game/base/work/BuildHelper.h"
#include "game/base/yard/BuildSceneMapGaEv.h"
#include "game/base/yard/BuildingKind.h"
#include "game/base/yard/GuestPoints.h"
#include "game/base/yard/Proposal.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/outings/Teach_PveModel.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxT.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/input/camera/SceneCamera.h"
#include "game/net/requests/BuildingRequests.h"
#include "services/motel/NewAccount.h"
#include "services/motel/Placement.h"
#include "services/motel/Player.h"
#include "tests/support/MotelTest.h"
#include "tests/support/PostedMessages.h"
#include "tests/support/YardPlayer.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/Thumb.h"

namespace game {
namespace {

using Messages = BuildSceneBuilding;

class PlacementTest : public MotelTest, protected MsgCenter {
 protected:
  PlacementTest() { asksItself = true; }

  static BuildSceneMap& Map() { return *Motel().buildMap; }
  static BuildCell* Placing() { return Map().build->currentConstruction.Get(); }
  static std::string Occupant(Int2 cell) { return Map().GetNodeGrid(cell)->buildingGUID; }
  static size_t Count(BuildType type) { return model::Buildings().GetBuildingsWithType(type).size(); }
  static void MoveTo(Int2 cell) { SendMsgEasy(Messages::MoveConstruction, cell - Placing()->node); }

  static bool Fits() {
    const auto [center, width, depth] = Placing()->TurnedFootprint();
    return Map().ShowNodeState(center, width, depth, Placing()->needPurifyLand);
  }

  static bool IsInView(const Object& thing) {
    const Vec3 seen = Camera::Main()->WorldToScreen(thing.Position());
    return Camera::Main()->PixelRect().Contains({seen.x, seen.y});
  }

  // FoundANewMotel puts up what a new player finds, or the buildings of another motel of content/Services, instead of
  // the tests' grown motel.
  void FoundANewMotel(const std::string& motel = "NewAccount") {
    services::Design design(content);
    services::AccountStore accounts(home / "newcomers.jsonl");
    services::Account account{.userID = "1", .name = "Ada"};
    services::Player newcomer{account, design, accounts};
    services::FoundMotel(newcomer, motel);
    ClearTheYard();
    for (const services::Building& building : account.buildings)
      Conjure(BuildType(building.buildingID), {building.posX, building.posZ}, BuildState::Normal, building.orientation);
  }

  // ReachedBays counts the bays to which a car can drive.
  static size_t ReachedBays() {
    const GuestFixedPoint& at = GuestFixedPoint::Current();
    Motel().ScanAStar();
    return size_t(std::ranges::count_if(at.Slots(), [&at](Vec3 bay) { return !at.RoadTo(bay).empty(); }));
  }

  // BuildWhereItComesUp returns false, and builds nothing, if there is no room.
  static bool BuildWhereItComesUp(BuildType type, Vec3 oldMan) {
    OldMan().SetPosition(oldMan);
    SendMsgEasy(CharacterBuilding::BuildConstruction, int(type));
    const bool fits = Fits();
    const Int2 place = Placing()->node;
    const int turns = Placing()->rotateRate;
    SendMsgEasy(Messages::CancelConstrucion);
    if (fits) Conjure(type, place, BuildState::Normal, turns);
    return fits;
  }

  // MakeWay does what the hint at a building without room asks for: it moves what is in the way to where it comes up
  // then, and clears heaps.
  static void MakeWay(BuildType type, Vec3 oldMan) {
    OldMan().SetPosition(oldMan);
    SendMsgEasy(CharacterBuilding::BuildConstruction, int(type));
    const auto [center, width, depth] = Placing()->TurnedFootprint();
    const std::vector<std::string> inTheWay = Map().GetSpaceBuildingGUID(center, width, depth);
    EXPECT_EQ(ui::Player::Read("txt_Hint"), "To make room, move or clear: " + NamesOf(inTheWay) +
                                                ".\nIt grows only on the dotted ground. A purifier makes more of it.");
    SendMsgEasy(Messages::CancelConstrucion);
    std::vector<BuildType> moved;
    for (const std::string& guid : inTheWay) {
      const auto building = model::Buildings().Find(guid);
      if (!BuildingKind::Of(building->Kind()).IsHeap()) moved.push_back(building->Kind());
      BuildCell::Of(*building)->RemoveFromBase();
    }
    const auto hasLeastChoice = [](BuildType kind) { return kind == BuildType::VegetationPool; };
    std::partition(moved.begin(), moved.end(), hasLeastChoice);
    Map().OccupyConstructedNode(center, width, depth, "kept free");
    for (const BuildType type : moved) EXPECT_TRUE(BuildWhereItComesUp(type, oldMan)) << EnumName(type);
    Map().ReleaseConstructedNode(center, width, depth);
  }

  static void Begin(BuildType type, Int2 cell) {
    SendMsgEasy(CharacterBuilding::BuildConstruction, int(type));
    MoveTo(cell);
  }
};

TEST_F(PlacementTest, ANewBuildingIsBuiltOnceAndTheScriptFinishesIt) {
  Begin(BuildType::Desk, kOpenGround);
  ASSERT_TRUE(Fits());
  SendMsgEasy(Messages::EnsureConstructionRequest);
  SendMsgEasy(UIMsgBoxTip::Show, int(TxT::login_load));  // another box, which must not confirm the building
  SendMsgEasy(Messages::EnsureConstructionRequest);
  EXPECT_EQ(Occupant(kOpenGround), "");
  PostedMessages refusals({UIMsgBoxTip::Show});
  ASSERT_TRUE(WaitUntil([] { return !Placing(); }));

  const auto desk = Building(BuildType::Desk);
  EXPECT_EQ(Occupant(kOpenGround), desk->buildingGUID);
  EXPECT_EQ(CellOf(BuildType::Desk).State(), BuildState::Building);
  EXPECT_FALSE(Motel().CheckAStarPos(CellOf(BuildType::Desk).Owner().Position()));

  const int seconds = CellOf(BuildType::Desk).LeftTime();
  servers->SkipTime(seconds);
  RunSeconds(seconds, 0.25);
  EXPECT_TRUE(WaitUntil([] { return CellOf(BuildType::Desk).State() == BuildState::Normal; }));
  EXPECT_EQ(Count(BuildType::Desk), 1u);
  EXPECT_TRUE(refusals.all.empty());
}

TEST_F(PlacementTest, TheCameraShowsAPlacedBuildingForAMomentUnlessTheOldManWalks) {
  constexpr Vec3 kFarAway{72, 0, 34};
  const auto confirm = [this] {
    SendMsgEasy(Messages::EnsureConstructionRequest);
    ASSERT_TRUE(WaitUntil([] { return !Placing(); }));
    RunSeconds(1);
    EXPECT_TRUE(IsInView(CellOf(BuildType::Desk).Owner()));
    EXPECT_FALSE(IsInView(OldMan()));
  };
  OldMan().SetPosition(kFarAway);
  Begin(BuildType::Desk, kOpenGround);
  confirm();
  RunSeconds(3);
  EXPECT_TRUE(IsInView(OldMan()));

  SendMsgEasy(Messages::SelectConstruction, &CellOf(BuildType::Desk));
  confirm();
  OldMan().SetPosition(kFarAway + Vec3{0, 0, 1});
  RunSeconds(1);
  EXPECT_TRUE(IsInView(OldMan()));
}

TEST_F(PlacementTest, AtTheYardsCornerThePictureShowsTheYard) {
  constexpr Vec3 kCorner{79, 0, 30};
  Begin(BuildType::Desk, {55, 2});
  RunSeconds(4);
  EXPECT_TRUE(IsInView(Placing()->Owner()));
  EXPECT_GT(Camera::Main()->WorldToScreen(kCorner).x, Camera::Main()->PixelRect().Center().x * 1.5f);
}

TEST_F(PlacementTest, ALanternMakesWayForABuildingAndComesBack) {
  const Object& lantern = world.FindByName("Lanterns")->Child(0);
  EXPECT_TRUE(lantern.IsActive());
  BuildCell& desk = Conjure(BuildType::Desk, Map().GetNodeOnMap(lantern.Position()));
  EXPECT_FALSE(lantern.IsActive());
  desk.RemoveFromBase();
  RunSeconds(1);
  EXPECT_TRUE(lantern.IsActive());
}

TEST_F(PlacementTest, ANewBuildingComesUpBeforeTheOldManOrBesideWhatStandsThere) {
  constexpr float kPreviewDistance = 3;
  const auto goBefore = [](Vec3 place) { OldMan().SetPosition(place - OldMan().Forward() * kPreviewDistance); };
  const Vec3 pump = CellOf(BuildType::WaterPump).Owner().Position();
  goBefore(pump);
  SendMsgEasy(CharacterBuilding::BuildConstruction, int(BuildType::Desk));
  EXPECT_TRUE(Fits());
  EXPECT_LT(Distance(Placing()->Owner().Position(), pump), 12);
  SendMsgEasy(Messages::CancelConstrucion);

  ClearTheYard();
  for (const Int2 place : {Int2{4, 6}, Int2{24, 6}, Int2{45, 9}, Int2{52, 10}}) {
    goBefore(Map().GetNodeGrid(place)->nodePosition);
    for (const BuildType type : {BuildType::Cook, BuildType::Training, BuildType::Desk, BuildType::Fence}) {
      SendMsgEasy(CharacterBuilding::BuildConstruction, int(type));
      EXPECT_EQ(Placing()->node, place) << EnumName(type);
      SendMsgEasy(Messages::CancelConstrucion);
    }
  }
}

// In the order of the goals, the first of which asks to clear a heap.
TEST_F(PlacementTest, AllThatCanBeBuiltHasRoomWhereItComesUpAndLeavesRoomForTheDogForCarsAndForTheOldMan) {
  const Vec3 start = OldMan().Position();
  const DogMoveAI& dog = *Motel().npcMgr->dogAI;
  const size_t bays = GuestFixedPoint::Current().Slots().size();
  FoundANewMotel();
  CellOf(BuildType::Rubbish1).RemoveFromBase();
  for (const BuildType type :
       {BuildType::VegetationPool, BuildType::Cook, BuildType::Training, BuildType::WeaponFactory, BuildType::Desk,
        BuildType::RepairToolShop, BuildType::WaterPump, BuildType::Gramophone, BuildType::BiochemicalTable}) {
    if (type == BuildType::BiochemicalTable) CellOf(BuildType::Rubbish2).RemoveFromBase();
    ASSERT_TRUE(BuildWhereItComesUp(type, start)) << EnumName(type);
    EXPECT_EQ(ReachedBays(), bays) << "after " << EnumName(type);
    const auto newest = model::Buildings().GetBuildingsWithType(type).back();
    const Bounds reach = BuildCell::Of(*newest)->cellCollider->WorldBounds();
    EXPECT_TRUE(reach.max.x < dog.minVector2.x || reach.min.x > dog.maxVector2.x || reach.max.z < dog.minVector2.y ||
                reach.min.z > dog.maxVector2.y)
        << EnumName(type);
  }
  // Room for these is left by the fire only. The last plot needs more than that.
  for (const BuildType type : {BuildType::RadiationMachine, BuildType::VegetationPool})
    EXPECT_TRUE(BuildWhereItComesUp(type, start)) << EnumName(type);
  EXPECT_FALSE(BuildWhereItComesUp(BuildType::VegetationPool, start));
  MakeWay(BuildType::VegetationPool, start);
  for (const BuildType type : {BuildType::VegetationPool, BuildType::RadiationMachine})
    EXPECT_TRUE(BuildWhereItComesUp(type, start)) << EnumName(type);
  EXPECT_EQ(ReachedBays(), bays);
  SendMsgEasy(UIBuildConstruction::Hide);
  for (BuildCell* cell : Map().build->sceneBuilding->GetAllBelow<BuildCell>()) {
    const Vec3 place = Motel().PlaceToUse(*cell);
    const auto isThere = [place] { return Distance(place.Flat(), OldMan().Position().Flat()) < 0.5f; };
    EXPECT_TRUE(YardPlayer::WalkTo(place, isThere)) << cell->Owner().name;
  }
  Motel().npcMgr->NpcToBorn();
  RunSeconds(20, 0.05);  // she strolls
  const Ref<DogMoveAI> her = Motel().npcMgr->dogAI;
  her->FeedingDog();
  EXPECT_TRUE(RunUntil([her] { return !her || Distance(her->Owner().Position(), her->outMotelPos) < 1; }, 60) && her);
}

TEST_F(PlacementTest, WhatIsBuiltBesideTheRoadLeavesItFree) {
  ClearTheYard();
  const GuestFixedPoint& at = GuestFixedPoint::Current();
  for (const Vec3 place : {at.P_CarPath_C, (at.P_CarPath_C + at.P_CarPath_D) / 2, at.P_CarPath_D}) {
    EXPECT_TRUE(BuildWhereItComesUp(BuildType::Desk, place));
    EXPECT_EQ(ReachedBays(), at.Slots().size()) << place.x;
  }
}

TEST_F(PlacementTest, HoweverManyAreBuiltWhereTheyComeUpCarsStillReachTheBays) {
  const GuestFixedPoint& at = GuestFixedPoint::Current();
  for (const char* motel : {"NewAccount", "GrownMotel", "SeventhDay"}) {
    for (const Vec3 start : {at.gate, at.P_CarPath_D}) {
      FoundANewMotel(motel);
      for (int built = 0; built < 20; ++built) {
        ASSERT_EQ(ReachedBays(), at.Slots().size()) << motel << " with " << built << " from " << start.x;
        if (!BuildWhereItComesUp(built % 2 == 0 ? BuildType::WeaponFactory : BuildType::Desk, start)) break;
      }
    }
  }
}

TEST_F(PlacementTest, WhateverIsBuiltBeginsWhereThereIsRoomHoweverFar) {
  for (const Vec3 corner : {Vec3{80, 0, 40}, Vec3{80, 0, 70}, Vec3{25, 0, 30}}) {
    OldMan().SetPosition(corner);
    for (const auto& type : StaticData::Current().AllStaticFix<BuildingFix>().Values()) {
      if (type->IsNotNeedBuild != 0 || Count(BuildType(type->BuildingID)) >= size_t(type->NumLimit)) continue;
      SendMsgEasy(CharacterBuilding::BuildConstruction, type->BuildingID);
      // There is clean land for a second plot only if something makes way.
      EXPECT_TRUE(Fits() || ui::Player::Sees("To make room, move or clear: "))
          << type->BuildingName << " at " << corner.x << ',' << corner.z;
      SendMsgEasy(Messages::CancelConstrucion);
    }
  }
}

TEST_F(PlacementTest, ABuildingThatFitsOnlyWhenTurnedComesUpTurned) {
  constexpr int kKind = int(BuildType::Training);
  ClearTheYard();
  SendMsgEasy(CharacterBuilding::BuildConstruction, kKind);
  ASSERT_EQ(Placing()->rotateRate, 0);
  const Int2 place = PlacesWithRoom(Map(), *Placing(), 1).at(0);
  const std::vector<Int2> turned = Map().CenterRotate(Placing()->width, Placing()->depth, 1);
  SendMsgEasy(Messages::CancelConstrucion);

  const Int2 yard = Map().buildSpaceMax - Map().buildSpaceMin;
  Map().OccupyConstructedNode(Map().buildSpaceMin, {0, yard.x}, {0, yard.y}, "all the rest");
  Map().ReleaseConstructedNode(place, turned.at(0), turned.at(1));
  SendMsgEasy(CharacterBuilding::BuildConstruction, kKind);
  EXPECT_EQ(Placing()->rotateRate, 1);
  EXPECT_TRUE(Fits());
}

TEST_F(PlacementTest, WithoutFreeCleanLandAPlotNamesWhatIsEnoughToMove) {
  for (const char* motel : {"NewAccount", "SeventhDay", "GrownMotel"}) {
    for (const Vec3 place : {OldMan().Position(), Vec3{80, 0, 40}, Vec3{25, 0, 30}}) {
      FoundANewMotel(motel);
      while (BuildWhereItComesUp(BuildType::VegetationPool, place)) {
      }
      MakeWay(BuildType::VegetationPool, place);
      EXPECT_TRUE(BuildWhereItComesUp(BuildType::VegetationPool, place)) << motel << " from " << place.x;
    }
  }
}

TEST_F(PlacementTest, APlotNamesNothingThatHasNoOtherPlace) {
  FoundANewMotel("SeventhDay");
  const Int2 last = Map().buildSpaceMax;
  for (Int2 at; at.x <= last.x; ++at.x)
    for (at.y = 0; at.y <= last.y; ++at.y)
      if (const GridNodeBuild& cell = *Map().GetNodeGrid(at); cell.IsFree() && !cell.Purified())
        Map().OccupyConstructedNode(at, {0, 0}, {0, 0}, "all the rest");
  SendMsgEasy(CharacterBuilding::BuildConstruction, int(BuildType::VegetationPool));
  EXPECT_EQ(ui::Player::Read("txt_Hint"),
            "Nothing else can make way.\nIt grows only on the dotted ground. A purifier makes more of it.");
}

TEST_F(PlacementTest, TheHintNamesOnlyWhatWouldMakeRoomIfItWereMoved) {
  const Int2 kitchen = CellOf(BuildType::Cook).node;
  Begin(BuildType::Desk, kitchen);
  EXPECT_EQ(ui::Player::Read("txt_Hint"), "In the way: Kitchen.");
  Map().GetNodeGrid(kitchen)->nodeType = GridNode::kUsable + 1;  // a tree grows there as well
  MoveTo(kitchen);
  EXPECT_EQ(ui::Player::Read("txt_Hint"), "No room here.");
}

TEST_F(PlacementTest, APlaceIsFreeAsSoonAsWhatStoodThereIsGoneAndNotWhileItRises) {
  Begin(BuildType::Desk, CellOf(BuildType::Cook).node);
  SendMsgEasy(BuildSceneBuilding::BuildLevelUp, Building(BuildType::Cook));
  EXPECT_FALSE(ui::Player::CanPress("Ensure"));
  CellOf(BuildType::Cook).RemoveFromBase();
  EXPECT_TRUE(ui::Player::CanPress("Ensure"));
}

TEST_F(PlacementTest, ASecondPurifierComesUpWhereItCleansNewLand) {
  constexpr Int2 kReach{-9, 9};
  for (const std::string motel : {"NewAccount", "SeventhDay"}) {
    FoundANewMotel(motel);
    OldMan().SetPosition(Map().GetNodeGrid({50, 10})->nodePosition);  // beside the first one
    SendMsgEasy(CharacterBuilding::BuildConstruction, int(BuildType::RadiationMachine));
    EXPECT_TRUE(Fits());
    const int cleaned =
        Map().CountCells(Placing()->node, kReach, kReach, [](const auto& cell) { return !cell.Purified(); });
    EXPECT_GT(cleaned, 19 * 19 / 2) << motel;
    const bool isFull = motel == "SeventhDay";
    EXPECT_EQ(ui::Player::Read("txt_Hint"),
              isFull ? "It fits here, but makes no room for another farm plot.\nTo make room, move or clear: Crusher."
                     : "There is room here.");
    SendMsgEasy(Messages::CancelConstrucion);
  }
}

TEST_F(PlacementTest, WhereAPurifierComesUpInANewMotelItMakesRoomForAnotherPlot) {
  for (const Vec3 place : {OldMan().Position(), Vec3{50, 0, 30}, Vec3{80, 0, 60}}) {
    FoundANewMotel();
    while (BuildWhereItComesUp(BuildType::VegetationPool, place)) {
    }
    EXPECT_TRUE(BuildWhereItComesUp(BuildType::RadiationMachine, place));
    EXPECT_TRUE(BuildWhereItComesUp(BuildType::VegetationPool, place)) << place.x << ',' << place.z;
  }
}

TEST_F(PlacementTest, WhatNeedsNoCleanLandLeavesItToThePlotsWhileSandIsFree) {
  const Vec3 start = OldMan().Position();
  for (const char* motel : {"NewAccount", "SeventhDay"}) {
    FoundANewMotel(motel);
    for (const BuildType type : {BuildType::WaterPump, BuildType::Cook, BuildType::RadiationMachine}) {
      for (const Vec3 place : {start, CellOf(BuildType::RadiationMachine).Owner().Position()}) {
        OldMan().SetPosition(place);
        SendMsgEasy(CharacterBuilding::BuildConstruction, int(type));
        EXPECT_TRUE(Fits());
        const auto [center, width, depth] = Placing()->TurnedFootprint();
        EXPECT_EQ(Map().CountCells(center, width, depth, [](const GridNodeBuild& cell) { return cell.Purified(); }), 0)
            << EnumName(type) << " in " << motel << " from " << place.x;
        SendMsgEasy(Messages::CancelConstrucion);
      }
    }
  }
}

TEST_F(PlacementTest, APlotComesUpOnCleanLandAndSaysWhyItCannotStandElsewhere) {
  CellOf(BuildType::VegetationPool).RemoveFromBase();  // there is no room for two
  OldMan().SetPosition(Map().GetNodeGrid(kOpenGround)->nodePosition);
  SendMsgEasy(CharacterBuilding::BuildConstruction, int(BuildType::VegetationPool));
  EXPECT_TRUE(Fits());
  MoveTo(CellOf(BuildType::RadiationMachine).node);
  EXPECT_EQ(ui::Player::Read("txt_Hint"), "In the way: Purifier.");
  MoveTo(kOpenGround);
  EXPECT_THAT(ui::Player::Read("txt_Hint"), testing::HasSubstr("dotted ground"));
}

TEST_F(PlacementTest, WhatFitsInTheGameFitsOnTheServer) {
  SendMsgEasy(Messages::SelectConstruction, &CellOf(BuildType::Cook));
  const std::string guid = Placing()->Build()->buildingGUID;
  std::string differences;
  OnServer([&](services::Player& player) {
    services::Building moved = *player.FindBuilding(guid);
    for (moved.orientation = 0; moved.orientation < 4; ++moved.orientation) {
      Placing()->Turn(moved.orientation);
      for (moved.posX = 0; moved.posX < 100; ++moved.posX) {
        for (moved.posZ = 0; moved.posZ < 100; ++moved.posZ) {
          const Int2 node{moved.posX, moved.posZ};
          if (Map().NearNode(node) != node) continue;
          Placing()->MoveTo(node);
          if (Fits() && !services::Fits(player, moved))
            differences += fmt::format("{} {} turned {}\n", node.x, node.y, moved.orientation);
        }
      }
    }
  });
  EXPECT_EQ(differences, "");
}

TEST_F(PlacementTest, ALateAnswerBuildsWhatWasAskedAndLeavesTheNextPlacementAlone) {
  Begin(BuildType::Desk, kOpenGround);
  SendMsgEasy(Messages::EnsureConstructionRequest);
  SendMsgEasy(Messages::CancelConstrucion);
  Begin(BuildType::Fence, {20, 22});
  ASSERT_TRUE(WaitUntil([] { return Count(BuildType::Desk) == 1; }));
  EXPECT_EQ(CellOf(BuildType::Desk).node, kOpenGround);
  ASSERT_TRUE(Placing());
  EXPECT_EQ(Placing()->buildingID, BuildType::Fence);
}

TEST_F(PlacementTest, AfterARefusalThePlaceCanBeChangedAgain) {
  Begin(BuildType::Desk, CellOf(BuildType::WaterPump).node);
  EXPECT_FALSE(Fits());
  PostedMessages refusals({UIMsgBoxTip::Show});
  SendMsgEasy(Messages::EnsureConstructionRequest);
  ASSERT_TRUE(WaitUntil([&] { return !refusals.all.empty(); }));
  EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("no room")));
  MoveTo(kOpenGround);
  EXPECT_EQ(Placing()->node, kOpenGround);
}

TEST_F(PlacementTest, AMoveIsUndoneByCancellingAndKeptByConfirming) {
  BuildCell& kitchen = CellOf(BuildType::Cook);
  const std::string guid = kitchen.Build()->buildingGUID;
  const Int2 home = kitchen.node;
  const auto carryAway = [&] {
    SendMsgEasy(Messages::SelectConstruction, &kitchen);
    EXPECT_TRUE(Fits());  // the building may stand on its own cells
    MoveTo(kOpenGround);
    SendMsgEasy(Messages::RotateConstrucion, -1);
  };

  carryAway();
  SendMsgEasy(Messages::CancelConstrucion);
  EXPECT_EQ(kitchen.node, home);
  EXPECT_EQ(Occupant(home), guid);

  carryAway();
  SendMsgEasy(Messages::EnsureConstructionRequest);
  ASSERT_TRUE(WaitUntil([] { return !Placing(); }));
  EXPECT_LT(Angle(kitchen.Owner().Forward(), {-1, 0, 0}), 1);
  EXPECT_EQ(Occupant(home), "");
  EXPECT_EQ(Occupant(kOpenGround + Int2{0, 3}), guid);
  EXPECT_EQ(Occupant(kOpenGround + Int2{3, 0}), "");
}

TEST_F(PlacementTest, ASecondFingerTakesTheBuildingOverWhereItIs) {
  SendMsgEasy(Messages::SelectConstruction, &CellOf(BuildType::Cook));
  RunSeconds(1);
  ui::Thumb first, second(1);
  first.Press({900, 540});
  first.SlideTo({960, 540});
  const Int2 held = Placing()->node;
  second.Press({1300, 400});
  second.SlideTo({1320, 400});
  first.SlideTo({700, 700});
  EXPECT_EQ(Placing()->node, held);
  second.SlideTo({1400, 400});
  EXPECT_GT(Placing()->node.x, held.x);
  EXPECT_LT(Placing()->node.x, held.x + 6);
}

TEST_F(PlacementTest, NoMarkLiesOnTheYardUnlessABuildingIsBeingPlaced) {
  const Object& marks = *Map().build->sceneMapNodes;
  const auto seen = [&marks] {
    return std::ranges::count_if(marks.GetAllBelow<SpriteRenderer>(),
                                 [](const auto* mark) { return mark->IsEnabled(); });
  };
  EXPECT_EQ(seen(), 0);
  Begin(BuildType::Desk, kOpenGround);
  EXPECT_GT(seen(), marks.ChildCount()) << "clean land has a second mark";
  SendMsgEasy(Messages::CancelConstrucion);
  EXPECT_EQ(seen(), 0);
}

TEST_F(PlacementTest, APurifierShowsWhatItWillCleanWhileItIsMoved) {
  BuildCell& purifier = CellOf(BuildType::RadiationMachine);
  const Object& land = *purifier.Owner().FindChild("BuildState/WaitBuild/DispelRange");
  EXPECT_FALSE(land.IsActive());
  SendMsgEasy(Messages::SelectConstruction, &purifier);
  EXPECT_TRUE(land.IsActive());
  const int level = purifier.Build()->buildingLvID;
  EXPECT_EQ(land.LocalScale().x, 2 * StaticData::Current().StaticFix<BuildingLvSpecialFix>(level)->DispelRange + 1);
  SendMsgEasy(Messages::CancelConstrucion);
  EXPECT_FALSE(land.IsActive());
}

TEST_F(PlacementTest, AMoveThatIsAnsweredAfterItsCancellingTakesTheOfferAlong) {
  BuildCell& kitchen = CellOf(BuildType::Cook);
  SendMsgEasy(Messages::SelectConstruction, &kitchen);
  MoveTo(kOpenGround);
  auto answer = std::make_shared<BuildingNet>(*kitchen.Build());
  answer->posX = kOpenGround.x;
  answer->posZ = kOpenGround.y;
  ui::Player::Click("Cancel");
  OldMan().SetPosition(kitchen.Owner().Position() + Vec3{2, 0, -3});
  RunSeconds(0.5);
  ASSERT_TRUE(ui::Player::Find("Touch_Btn"));

  SendMsgEasy(Messages::EnsureConstruction, answer);
  RunSeconds(0.5);
  EXPECT_FALSE(ui::Player::Find("Touch_Btn"));
}

TEST_F(PlacementTest, AMoveThatIsAnsweredWhenTheGridIsGoneStillReachesTheRecord) {
  SendMsgEasy(Messages::SelectConstruction, &CellOf(BuildType::Cook));
  MoveTo(kOpenGround);
  SendMsgEasy(Messages::EnsureConstructionRequest);
  DestroyNow(&Map().Owner());
  ASSERT_TRUE(WaitUntil([] { return Building(BuildType::Cook)->posX == kOpenGround.x; }, 10));
}

TEST_F(PlacementTest, ABuildingThatGoesWhileItIsCarriedEndsThePlacement) {
  PostedMessages closed({UIBuildConstruction::Hide});
  SendMsgEasy(Messages::SelectConstruction, &CellOf(BuildType::Cook));
  MoveTo(CellOf(BuildType::WaterPump).node);
  CellOf(BuildType::Cook).RemoveFromBase();
  EXPECT_EQ(closed.all.size(), 1u);
  EXPECT_FALSE(Map().GetNodeGrid(kOpenGround)->Marker()->IsEnabled());
  EXPECT_EQ(Motel().camera()->followTarget, &OldMan());
  EXPECT_EQ(Occupant(CellOf(BuildType::WaterPump).node), Building(BuildType::WaterPump)->buildingGUID);
}

TEST_F(PlacementTest, TearingDownTheBuildingOnOfferTakesTheOfferBack) {
  const Ref<BuildCell> heap = &CellOf(BuildType::Rubbish1);
  const Int2 cell = heap->node;
  OldMan().SetPosition(heap->Owner().Position() + Vec3{0, 0, -2.3f});
  RunSeconds(0.5);
  ASSERT_TRUE(ui::Player::Find("Touch_Btn"));

  AppointedPersonRequest request;
  request.buildingGUID = heap->Build()->buildingGUID;
  request.Request(BuildState::Tearing);
  ASSERT_TRUE(WaitUntil([&] { return !heap; }));
  RunSeconds(0.5);
  EXPECT_FALSE(ui::Player::Find("Touch_Btn"));
  EXPECT_TRUE(Map().GetNodeGrid(cell)->IsFree());
}

TEST_F(PlacementTest, ALevelUpReplacesTheFigureOnTheSameCells) {
  const auto pump = Building(BuildType::WaterPump);
  const Ref<BuildCell> old = BuildCell::Of(*pump);
  pump->buildingLvID = pump->Level()->NextBuildingLvID;
  SendMsgEasy(Messages::BuildLevelUp, pump);
  RunFrames(2);
  EXPECT_FALSE(old);
  EXPECT_TRUE(BuildCell::Of(*pump)->Owner().name.starts_with(pump->Level()->Prefab));
  EXPECT_EQ(Occupant({pump->posX, pump->posZ}), pump->buildingGUID);
}

TEST_F(PlacementTest, ALessonBuildsWithoutTheServerAndFinishesOnItsOwnBeat) {
  AddContent("Scenes/Motel2.0_Teach.json", R"({"objects": [{"BuildScene": {"sceneID": 24}}]})");
  AddContent("DataCenter/SceneMap/Motel2.0_Teach.as.json",
             *Resources::ReadFile("DataCenter/SceneMap/Motel2.0.as.json"));
  LevelScene::scene()->ToScene(GameSceneID::MainBuild_Teach);
  WaitForScene(GameSceneID::MainBuild_Teach);
  Begin(BuildType::TeachWaterPump, {36, 6});
  ASSERT_TRUE(Fits());
  SendMsgEasy(Messages::EnsureConstructionRequest);
  const auto pump = Face::facade().ModifyModel<Teach_PveModel>().building;
  EXPECT_EQ(Occupant({36, 6}), "teachShuiBeng");
  EXPECT_EQ(Count(BuildType::TeachWaterPump), 0u);

  PostedMessages finished({EventSceneCheck::FinishAction});
  pump->status = int(BuildState::Building);
  pump->UpdateProgress({.buildLeftTime = 3, .processID = 1});
  RunSeconds(2.9);
  EXPECT_TRUE(finished.all.empty());
  RunSeconds(3);
  EXPECT_EQ(finished.all.size(), 1u);
  EXPECT_EQ(BuildCell::Of(*pump)->State(), BuildState::Normal);
  EXPECT_EQ(BuildCell::Of(*pump)->node, (Int2{36, 6}));
}

TEST_F(PlacementTest, TheExpeditionCarDrivesOffAndIsParkedAgain) {
  const Object& car = *world.FindByName("CarPika02_1001");
  const Vec3 parked = car.Position();
  SendMsgEasy(BuildObj::SetPortalMove, true);
  RunSeconds(5);
  EXPECT_GT(Distance(car.Position(), parked), 5);
  SendMsgEasy(BuildObj::SetPortal, true);
  RunSeconds(1);
  EXPECT_EQ(car.Position(), parked);
}

TEST_F(PlacementTest, FootprintsTurnAndEndAtTheBuildSpace) {
  const std::pair<int, std::vector<Int2>> turns[] = {{1, {{0, 2}, {-1, 1}}},   {2, {{-1, 1}, {-2, 0}}},
                                                     {3, {{-2, 0}, {-1, 1}}},  {5, {{0, 2}, {-1, 1}}},
                                                     {-1, {{-2, 0}, {-1, 1}}}, {-5, {{0, 0}, {0, 0}}}};
  for (const auto& [angle, ranges] : turns) EXPECT_EQ(Map().CenterRotate({-1, 1}, {0, 2}, angle), ranges) << angle;
  EXPECT_EQ(int(Map().GetLockButton(Map().buildSpaceMin)), 9);
  EXPECT_EQ(int(Map().GetLockButton(Map().buildSpaceMax)), 6);
  EXPECT_TRUE(Map().ShowNodeState({5, 0}, {0, 0}, {0, 0}, false));
  EXPECT_FALSE(Map().ShowNodeState({5, 0}, {0, 0}, {0, 0}, true));
  EXPECT_FALSE(Map().ShowNodeState({5, 0}, {0, 0}, {-1, 0}, false));

  BuildCell& outside = CellOf(BuildType::DefenseDoor);
  outside.Release();
  EXPECT_FALSE(Map().ShowNodeState(outside.node, {0, 0}, {0, 0}, false));
}

TEST_F(PlacementTest, EveryTypeAndLevelHasATemplateThatCanBeOfferedAndWorkedAt) {
  const auto check = [](const BuildingFix& type, const BuildingLvFix* level) {
    const std::string path = BuildCell::TemplatePath(type, level);
    const Object* look = LoadTemplate(path);
    ASSERT_TRUE(look) << path;
    EXPECT_TRUE(look->Get<Collider>() && look->Get<Collider>()->isTrigger) << path;
    EXPECT_TRUE(look->FindChild("BuildState/Building") && look->FindChild("WorkPoint1")) << path;
  };
  StaticData& tables = StaticData::Current();
  for (const auto& [id, type] : tables.AllStaticFix<BuildingFix>()) check(*type, nullptr);
  for (const auto& [id, level] : tables.AllStaticFix<BuildingLvFix>())
    check(*tables.StaticFix<BuildingFix>(level->BuildingId), level.get());
}

}  // namespace
}  // namespace game
