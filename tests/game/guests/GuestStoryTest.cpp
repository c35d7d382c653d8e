// Guests on their way from the road to their beds and back, and the fees that they leave.
#include <gmock/gmock.h>

#include <set>

#include "engine/navigation/NavGrid.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "game/base/guests/GateCrossing.h"
#include "game/base/guests/GuestManager.h"
#include "game/base/guests/rooms/GuestRooms.h"
#include "game/base/guests/scripted/MotelSimulationManager.h"
#include "game/base/work/BuildHelper.h"
#include "game/base/yard/BuildSceneMap.h"
#include "game/base/yard/BuildingKind.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/framework/ui/UIWindows.h"
#include "game/net/NetRequest.h"
#include "game/net/requests/DayRequests.h"
#include "services/motel/DayClock.h"
#include "tests/support/NightTest.h"
#include "tests/support/PostedMessages.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

using services::Supper;

class GuestStory : public NightTest {
 protected:
  static GuestManager& Desk() { return *Ref<GuestManager>(GuestManager::instance()); }
  static int Money() { return model::Player().currAssestsData.Get(IdentityValueType::PB); }
  static size_t PlacesFree() {
    return Desk().parkingInfoStack.size() + Desk().roomPointStack.size() + Desk().stopPointStack.size();
  }

  void RaiseTheTower() {
    OnServer([](services::Player& player) { player.FindFinished(BuildType::SignalTower)->buildingLvID = 2405; });
    Building(BuildType::SignalTower)->buildingLvID = 2405;
  }

  void PassTheNightOnTheServer(Supper supper) {
    OnServer([supper](services::Player& player) {
      player.Give(services::Food(100));
      services::HoldPhase(player);
      services::BeginNight(player, supper);
      services::HoldPhase(player);
    });
  }

  void AskForTheMorning() { ASSERT_TRUE(NetRequest::Request({services::kStartDayRoute, "StartDayResponse"}, {})); }

  void NextMorning(Supper supper = Supper::Food) {
    const int today = model::Player().currDays;
    PassTheNightOnTheServer(supper);
    ASSERT_TRUE(SendDefenceModuleResultRequest().Request()) << "a night without a scratch";
    AskForTheMorning();
    ASSERT_TRUE(WaitUntil([&] { return model::Player().currDays > today; }));
    UIWindows::CloseWindow(WindowID::NightDefenceResultPanel);
    AwaitWindow(WindowID::WorkSuggestMeeting);  // once the yard is in view
    AttendTheMeeting();
  }

  // LiveUntil notes which guests are seen on foot, and checks that no two cars share a bay.
  void LiveUntil(int second) {
    while (model::Player().currTime < second) {
      RunSeconds(1, 0.1);
      for (const auto& [guid, figure] : Desk().currentGuestUnit) seen.insert(guid);
      std::set<float> bays;
      for (const auto& [guid, car] : Desk().currentGuestCarUnit)
        ASSERT_TRUE(car->state == CarState::Leaving || bays.insert(car->endPoint.x).second) << guid;
    }
  }

  // BookACoachParty sends more guests than the server would: twelve that come by car, for five bays.
  static void BookACoachParty() {
    for (int i = 0; i < 12; ++i) model::Player().UpdateGuest({fmt::format("party {}", i), 1003, 0});
    model::Player().getGuestNetPush = true;
  }

  // TouchedOnTheWay lets a car drive into the bay and off again. It returns what the car has driven through.
  std::set<std::string> TouchedOnTheWay(Vec3 bay) {
    constexpr float kHalfACar = 0.7f;  // a little less, because cars cut corners
    constexpr float kInside = 0.3f, kBays = 57;
    const GuestFixedPoint& at = GuestFixedPoint::Current();
    Motel().ScanAStar();
    Desk().LoadVehicles(1001, at.P_CarPath_A, CarState::IsComing, true, ParkDirection::N, at.P_CarPath_A, bay, "by car",
                        1, at.P_Room1, at.P_Stop1);
    RunFrames(2);
    const Ref<GuestCarUnit> car = Desk().currentGuestCarUnit.Get("by car");
    std::set<std::string> touched;
    const auto isParked = [&] { return !car->agent->canMove && car->state != CarState::Leaving; };
    const auto watch = [&] {
      if (!car || !car->agent->IsEnabled() || isParked()) return;  // it is gone, in the gate or in its bay
      const Vec3 middle = car->Owner().Position() + Vec3::Up();
      for (const Collider* solid : Physics::OverlapSphere(middle, kHalfACar, {.triggers = false, .movers = false}))
        if (!solid->Owner().IsInside(car->Owner())) touched.insert(solid->Owner().name);
      for (const Vec3 side : {Vec3{-1, 0, 0}, Vec3{1, 0, 0}, Vec3{0, 0, -1}, Vec3{0, 0, 1}}) {
        const GridNodeBuild& cell = *Motel().buildMap->GetNodeGridOnMap(middle + side * kInside);
        const auto building = cell.buildingGUID.empty() ? nullptr : model::Buildings().Find(cell.buildingGUID);
        if (building && !BuildingKind::Of(building->Kind()).IsHeap()) touched.insert(NamesOf({cell.buildingGUID}));
        if (cell.IsUnderScenery() && cell.nodePosition.z < kBays) touched.insert("a flower bed");
      }
    };
    EXPECT_TRUE(RunUntil([&] { return watch(), isParked(); }, 60));
    EXPECT_LT(Distance(car->Owner().Position(), bay), 0.1f);
    car->CarLeave();
    EXPECT_TRUE(RunUntil([&] { return watch(), !car; }, 60));
    return touched;
  }

  static int Promised() {
    int sum = 0;
    for (const auto& [id, room] : Face::facade().ModifyModel<GuestDetailedInfos_Model>().roomsList)
      if (room.roomState == GuestRoomState::Useing) sum += room.RoomRevenue();
    return sum;
  }

  std::set<std::string> seen;
};

TEST_F(GuestStory, AFullHouseComesGreetsSleepsPaysAndLeaves) {
  RaiseTheTower();
  NextMorning();
  LiveUntil(115);
  ASSERT_EQ(Desk().currentGuestUnit.Size() + Desk().currentGuestCarUnit.Size(), 0u) << "the first two never came";
  const auto staying = Desk().updateNextDayGuest.Values();
  ASSERT_GE(staying.size(), 5u);

  PostedMessages talks({UISmallTalkPanel::ShowTalks});
  LiveUntil(400);
  KeepShot("guests");
  LiveUntil(700);
  EXPECT_EQ(Desk().currentGuestUnit.Size(), 0u) << "all are in bed before the night";
  EXPECT_GE(talks.all.size(), staying.size());
  for (const auto& guest : staying) {
    EXPECT_TRUE(seen.contains(guest->guestGUID)) << guest->guestID;
    const Ref<GuestCarUnit> car = Desk().currentGuestCarUnit.Get(guest->guestGUID);
    ASSERT_EQ(bool(car), guest->Vehicles());
    EXPECT_TRUE(!car || Distance(car->Owner().Position(), guest->parkingInfo->parkPoint) < 0.1f);
  }

  ui::Player::Click("Guest");
  RunSeconds(0.5);
  EXPECT_TRUE(ui::Player::Sees("Taken"));
  const int before = Money(), promised = Promised();
  ui::Player::Click("OKBtn");
  PostedMessages news({BuildMessageLog::ShowString});
  NextMorning();
  RunSeconds(3);
  KeepShot("guests-have-paid");
  EXPECT_EQ(news.all.size(), 1u) << "what they have paid";
  EXPECT_TRUE(InStep());
  EXPECT_GT(promised, 0);
  EXPECT_EQ(Money(), before + promised);

  seen.clear();
  LiveUntil(260);
  for (const auto& guest : staying) {
    EXPECT_TRUE(seen.contains(guest->guestGUID)) << guest->guestID << " never got up";
    EXPECT_FALSE(Desk().currentGuestUnit.Find(guest->guestGUID) || Desk().currentGuestCarUnit.Find(guest->guestGUID))
        << guest->guestID << " is still here";
  }
}

TEST_F(GuestStory, TwoDaysWithMoreGuestsThanPlacesLeaveEveryPlaceFreeAgain) {
  const size_t held = Desk().guestInfo.Size();
  for (const auto& [guid, guest] : Desk().guestInfo) Desk().ReleaseAllPoint(guid);
  const size_t places = PlacesFree();
  ASSERT_GT(held, 0u);

  BookACoachParty();
  LiveUntil(700);
  EXPECT_EQ(Desk().currentGuestCarUnit.Size(), 5u);
  NextMorning();
  for (const auto& guest : model::Player().guestInfo) guest->checkOut = 1;
  model::Player().getGuestNetPush = true;
  LiveUntil(400);
  EXPECT_EQ(Desk().currentGuestUnit.Size() + Desk().currentGuestCarUnit.Size(), 0u);
  EXPECT_EQ(PlacesFree(), places);
}

TEST_F(GuestStory, ARestartPutsEachGuestWhereTheTimeOfDayHasThem) {
  RaiseTheTower();
  NextMorning();
  servers->SkipTime(700);
  Quit();
  Launch();
  SignIn();
  RunSeconds(2);
  for (const auto& [guid, guest] : Desk().guestInfo)
    EXPECT_EQ(bool(Desk().currentGuestCarUnit.Find(guid)), guest->checkOut == 0 && guest->Vehicles()) << guid;
  EXPECT_EQ(Desk().currentGuestUnit.Size(), 0u);
}

TEST_F(GuestStory, GuestsPayHalfAfterANightWithoutSupperAndOnceIfTheMorningsAnswerWasLost) {
  UIWindows::OpenWindow(WindowID::GuestDetailedInfos);
  const int before = Money(), promised = Promised();
  LiveUntil(700);
  const size_t slept = Desk().guestInfo.Size();
  PassTheNightOnTheServer(Supper::Nothing);
  servers->Faults().DropAfter(services::kStartDayRoute);
  AskForTheMorning();
  ASSERT_TRUE(WaitUntil([&] { return RunSeconds(0.1), Money() != before; }));
  AskForTheMorning();
  EXPECT_TRUE(InStep());
  EXPECT_EQ(Money(), before + promised / 2);

  RunSeconds(1);
  EXPECT_EQ(Desk().tmpUpdateNextDayGuest.Size(), slept) << "yesterday's get up all the same";
  EXPECT_GT(Desk().updateNextDayGuest.Size(), 0u) << "and today's are not sent away";

  UIWindows::CloseWindow(WindowID::GuestDetailedInfos);
  UIWindows::OpenWindow(WindowID::GuestDetailedInfos);
  EXPECT_NE(ui::Player::Read("DescTxt").find("half until the next meal"), std::string::npos) << "of the fees above";
}

TEST_F(GuestStory, AMonthLeavesNoMoreGuestsKnownThanTwoDaysHave) {
  const size_t rooms = Desk().guestInfo.Size();  // on the first day, all rooms are taken
  for (int day = 0; day < 30; ++day) NextMorning();
  EXPECT_LE(Desk().guestInfo.Size(), 2 * rooms);
  EXPECT_EQ(model::Player().guestInfo.size(), Desk().guestInfo.Size());
  EXPECT_GE(Desk().roomPointStack.size(), 12 - rooms);
}

TEST_F(GuestStory, TheDoorClosesOnlyWhenNothingStandsInIt) {
  const Object& door = *CellOf(BuildType::DefenseDoor).Owner().FindChild("Body");
  const auto isUp = [&door] { return door.LocalScale().y == 1; };
  const auto isWayFree = [this] {
    return std::ranges::none_of(world.FindByType<GuestDoor>()->passers,
                                [](const auto& passer) { return passer && passer->IsAtTheGate(); });
  };
  BookACoachParty();
  Await("an open door", [&door] { return door.LocalScale().y < 0.1f; });
  const Vec3 before = OldMan().Position();
  OldMan().SetPosition(door.Position());
  Await("a free way", isWayFree);
  RunSeconds(2);
  EXPECT_FALSE(isUp());
  OldMan().SetPosition(before);
  Await("a closed door", isUp);
}

TEST_F(GuestStory, NoGuestWalksOnTheSpot) {
  static constexpr Vec3 kPen{50, 0, 45}, kBesideTheDoor{66.4f, 0, 68.5f}, kDeepInTheYard{45, 0, 54};
  Object& walls = Object::Create("walls");
  walls.SetPosition(kPen + Vec3::Up());
  for (const Vec3 side : {Vec3{1, 0, 0}, Vec3{-1, 0, 0}, Vec3{0, 0, 1}, Vec3{0, 0, -1}}) {
    auto& wall = walls.Add<BoxCollider>();
    wall.center = side;
    wall.size = side.x != 0 ? Vec3{0.2f, 2, 2.2f} : Vec3{2.2f, 2, 0.2f};
  }
  NavGrid::Active()->Scan();
  for (int i = 0; i < 20; ++i) ASSERT_LT(Distance(Motel().GetAStarRandomPos(kPen, 4, 4), kPen), 1) << "a stroll";

  const auto arrive = [](const char* guid, Vec3 place) {
    Desk().LoadGuest(1002, place, guid, false, {}, kPen, kPen, ParkDirection::N);
  };
  arrive("walled in", kPen);
  arrive("from the road", GuestFixedPoint::Current().P_GuestBornPos);
  Desk().LoadVehicles(1001, kPen, CarState::Arrived, false, ParkDirection::N, kPen, kPen, "walled in", 1, kPen, kPen);
  RunFrames(2);
  const Ref<GuestCarUnit> car = Desk().currentGuestCarUnit.Get("walled in");
  car->CarLeave();
  OldMan().SetPosition(kBesideTheDoor);
  RunSeconds(20, 0.1);
  for (const char* guest : {"walled in", "from the road"})
    EXPECT_NE(Desk().currentGuestUnit.Get(guest)->curState, GuestState::FindingOwner) << guest;
  EXPECT_FALSE(car) << "for ever on its way out";

  const Ref<GuestUnit> late = Desk().currentGuestUnit.Get("from the road");
  ASSERT_TRUE(late);
  late->Owner().SetPosition(kDeepInTheYard);
  late->guestWillLeave = true;
  BeginFight();
  EXPECT_TRUE(RunUntil([&] { return !late; }, 5)) << "no guest stays among the monsters";
}

TEST_F(GuestStory, CarsDriveAroundTheFlowerBedAndAroundABuildingOnTheirRoad) {
  constexpr Int2 kBesideTheFlowerBed{40, 26};
  for (const bool isBuiltOver : {false, true}) {
    if (isBuiltOver) Conjure(BuildType::Training, kBesideTheFlowerBed);
    EXPECT_THAT(TouchedOnTheWay(GuestFixedPoint::Current().P_OutPark4), testing::IsEmpty())
        << (isBuiltOver ? "with a pool on the road" : "on a free road");
  }
}

TEST_F(GuestStory, ACarRunsOverNobodyAndIsHeldUpByNobodyForEver) {
  const GuestFixedPoint& at = GuestFixedPoint::Current();
  constexpr float kLeastPatience = 3;
  const Vec3 bay = at.P_OutPark4, onTheRoad = (at.P_CarPath_D + bay + kBeforeTheBay) / 2;
  ClearTheYard();
  // DriveIn returns for how many seconds the car has stood before the person, who may not be hurt until `limit`.
  const auto driveIn = [&](const Object& person, float limit) {
    constexpr float kHalfWidth = 0.9f, kHalfLength = 2.1f, kFrame = 0.05f;
    Desk().LoadVehicles(1001, at.P_CarPath_A, CarState::IsComing, true, ParkDirection::N, at.P_CarPath_A, bay, "by car",
                        1, at.P_Room1, at.P_Stop1);
    RunFrames(2);
    const Ref<GuestCarUnit> car = Desk().currentGuestCarUnit.Get("by car");
    float stood = 0;
    Vec3 last;
    const auto isParked = [&] {
      const Object& body = car->Owner();
      const Vec3 away = body.ToLocal(person.Position());
      EXPECT_TRUE(stood > limit || std::abs(away.x) > kHalfWidth || std::abs(away.z) > kHalfLength);
      if (std::exchange(last, body.Position()) == last) stood += kFrame;
      return !car->agent->canMove;
    };
    for (float seconds = 0; !isParked() && seconds < 60; seconds += kFrame) RunSeconds(kFrame, kFrame);
    EXPECT_LT(Distance(car->Owner().Position(), bay), 0.1f);
    car->CarLeave();
    EXPECT_TRUE(RunUntil([&] { return !car; }, 60));
    return stood;
  };
  OldMan().SetPosition(onTheRoad);
  EXPECT_LT(driveIn(OldMan(), 60), 2);

  Desk().LoadGuest(1002, onTheRoad, "asleep", false, {}, onTheRoad, onTheRoad, ParkDirection::N);
  GuestUnit& sleeper = *Ref<GuestUnit>(Desk().currentGuestUnit.Get("asleep"));
  sleeper.SetEnabled(false);
  EXPECT_GT(driveIn(sleeper.Owner(), kLeastPatience), kLeastPatience);
}

TEST_F(GuestStory, NoCarUsesABayBehindAPoolAndWhoFindsNoOtherBayComesOnFoot) {
  constexpr Int2 kBeforeTheBays{22, 24}, kInsideTheGate{48, 28};
  for (const auto& [guid, guest] : Desk().guestInfo) Desk().ReleaseAllPoint(guid);
  const size_t bays = Desk().parkingInfoStack.size();
  Conjure(BuildType::Training, kBeforeTheBays);
  std::vector<std::shared_ptr<ParkingInfo>> open(1);
  for (bool inThePark = false; Desk().GetParkingInfo(open.back(), inThePark);) open.emplace_back();
  open.pop_back();
  EXPECT_GT(open.size(), 0u);
  EXPECT_LT(open.size(), bays);
  for (const auto& bay : open) {
    EXPECT_THAT(TouchedOnTheWay(bay->parkPoint), testing::IsEmpty()) << bay->parkPoint.x;
    Desk().ReleaseParkingInfo(bay, true);
  }

  Conjure(BuildType::Training, kInsideTheGate);
  Motel().ScanAStar();
  bool inThePark = false;
  EXPECT_FALSE(Desk().GetParkingInfo(open.front(), inThePark)) << "past a pool that closes the road";
  BookACoachParty();
  EXPECT_TRUE(RunUntil([] { return Desk().currentGuestUnit.Find("party 0"); }, 700)) << "on foot";
  EXPECT_FALSE(Desk().currentGuestCarUnit.Find("party 0"));
}

TEST_F(GuestStory, ACarThatDrivesAroundAFenceDoesNotTurnBackBehindIt) {
  constexpr Int2 kBesideTheFlowerBed{40, 26}, kOnTheRoad{33, 22};
  constexpr float kBesideTheBay = 3;
  const GuestFixedPoint& at = GuestFixedPoint::Current();
  const Vec3 bay = at.P_OutPark8;
  Conjure(BuildType::Training, kBesideTheFlowerBed);
  Conjure(BuildType::Fence, kOnTheRoad);
  Motel().ScanAStar();
  Desk().LoadVehicles(1001, at.P_CarPath_A, CarState::IsComing, true, ParkDirection::N, at.P_CarPath_A, bay, "by car",
                      1, at.P_Room1, at.P_Stop1);
  RunFrames(2);
  const Ref<GuestCarUnit> car = Desk().currentGuestCarUnit.Get("by car");
  const auto turnedBack = [&](float direction, const auto& isOver) {
    float reached = -at.P_CarPath_A.x, back = 0;
    const auto watch = [&] {
      const float x = car->Owner().Position().x;
      if (x < bay.x + kBesideTheBay || x > at.P_CarPath_C.x) return;
      reached = std::max(reached, x * direction);
      back = std::max(back, reached - x * direction);
    };
    EXPECT_TRUE(RunUntil([&] { return isOver() || (watch(), false); }, 60));
    return back;
  };
  EXPECT_LT(turnedBack(-1, [&] { return !car->agent->canMove; }), 0.5f) << "on its way in";
  car->CarLeave();
  EXPECT_LT(turnedBack(1, [&] { return !car; }), 0.5f) << "on its way out";
}

TEST_F(GuestStory, ACarThatIsBuiltInStaysParkedUntilItsWayIsFreeOrNightFalls) {
  constexpr Int2 kAtTheEndOfTheLane{10, 24}, kInTheLane{16, 23};
  const GuestFixedPoint& at = GuestFixedPoint::Current();
  const std::array bays{at.P_OutPark8, at.P_OutPark7, at.P_OutPark5};
  std::vector<Ref<GuestCarUnit>> cars;
  std::array<Ref<BuildCell>, 2> built;
  const auto buildIn = [&] {
    cars.clear();
    for (const Vec3 bay : bays) {
      const std::string guid = fmt::format("by car {}", bay.x);
      Desk().LoadVehicles(1001, bay, CarState::Arrived, true, ParkDirection::N, bay, bay, guid, 1, at.P_Room1,
                          at.P_Stop1);
      cars.push_back(Desk().currentGuestCarUnit.Get(guid));
    }
    built = {&Conjure(BuildType::RadiationMachine, kAtTheEndOfTheLane),
             &Conjure(BuildType::VegetationPool, kInTheLane)};
    RunFrames(2);
    Motel().ScanAStar();
    for (const auto& car : cars) car->CarLeave();
    RunSeconds(20, 0.1);
    for (size_t i = 0; i < bays.size(); ++i) {
      ASSERT_TRUE(cars[i]) << "it has vanished in plain sight from " << bays[i].x;
      EXPECT_EQ(cars[i]->Owner().Position(), bays[i]);
      EXPECT_GT(cars[i]->Owner().Forward().z, 0.99f);
    }
  };
  const auto areGone = [&] { return std::ranges::none_of(cars, [](const auto& car) { return bool(car); }); };
  buildIn();
  for (const auto& cell : built) cell->RemoveFromBase();
  Motel().ScanAStar();
  std::array<bool, bays.size()> haveLeft{};  // each is gone soon after the gate
  const auto watchTheGate = [&] {
    for (size_t i = 0; i < cars.size(); ++i) haveLeft[i] |= cars[i] && cars[i]->Owner().Position().z > at.gate.z;
    return std::ranges::all_of(haveLeft, std::identity());
  };
  EXPECT_TRUE(RunUntil(watchTheGate, 60));
  EXPECT_TRUE(RunUntil(areGone, 30));

  buildIn();
  BeginFight();
  EXPECT_TRUE(areGone());
}

TEST_F(GuestStory, WhoseRoadIsClosedAfterTheBookingComesOnFoot) {
  constexpr Int2 kInsideTheGate{48, 28};
  for (const auto& [guid, guest] : Desk().guestInfo) Desk().ReleaseAllPoint(guid);
  BookACoachParty();
  RunSeconds(1);
  ASSERT_TRUE(Desk().guestInfo.Get("party 0")->parkingInfo);
  Conjure(BuildType::Training, kInsideTheGate);
  Motel().ScanAStar();
  EXPECT_TRUE(RunUntil([] { return Desk().currentGuestUnit.Find("party 0"); }, 700));
  EXPECT_FALSE(Desk().currentGuestCarUnit.Find("party 0"));
}

TEST_F(GuestStory, ACarWhoseRoadIsClosedOnItsWayInParksWhereItStands) {
  constexpr Int2 kInsideTheGate{49, 26};
  constexpr float kFrame = 0.1f, kFastest = 0.6f;
  const GuestFixedPoint& at = GuestFixedPoint::Current();
  Desk().LoadVehicles(1001, at.P_CarPath_A, CarState::IsComing, true, ParkDirection::N, at.P_CarPath_A, at.P_OutPark4,
                      "by car", 1, at.P_Room1, at.P_Stop1);
  RunFrames(2);
  const Ref<GuestCarUnit> car = Desk().currentGuestCarUnit.Get("by car");
  ASSERT_TRUE(RunUntil([&] { return car->Owner().Position().z < at.gate.z; }, 30));
  Conjure(BuildType::Training, kInsideTheGate);
  const auto drive = [&](const auto& isOver) {
    for (float seconds = 0; seconds < 30 && !isOver(); seconds += kFrame) {
      const Vec3 before = car->Owner().Position();
      RunSeconds(kFrame, kFrame);
      if (car) {
        EXPECT_LT(Distance(car->Owner().Position(), before), kFastest);
      }
    }
    EXPECT_TRUE(isOver());
  };
  drive([] { return Desk().currentGuestUnit.Find("by car"); });
  EXPECT_FALSE(car->agent->canMove);
  car->CarLeave();
  drive([&] { return !car || car->Owner().Position().z > at.gate.z; });
  EXPECT_TRUE(car) << "it has vanished";
}

TEST_F(GuestStory, TheSimulatorKeepsItsBooks) {
  auto& simulator = dynamic_cast<MotelSimulationManager&>(*Motel().guestSimu);
  simulator.StepTimeWithEightTime();
  EXPECT_EQ(simulator.currSimuTime, 24);
  ASSERT_EQ(simulator.guestDic.Size(), 8u);
  std::map<int, int> freeAt;
  for (const auto& [id, guest] : simulator.guestDic) {
    if (!guest->checkIn) continue;
    EXPECT_GE(guest->arrivedTime, freeAt[guest->roomID]) << "two guests in one room";
    freeAt[guest->roomID] = guest->arrivedTime + guest->restTime;
    EXPECT_NEAR(guest->baseExpense, 7 + guest->restTime, 1e-4);
  }
}

}  // namespace
}  // namespace game
