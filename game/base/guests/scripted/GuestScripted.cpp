// Functions of the guests' classes that only scripts call: for figures and cars outside the server's list, for an older
// way to follow that list, and for a walk over a bridge that the motel does not have.
#include "engine/core/Random.h"
#include "game/base/guests/GuestManager.h"
#include "game/core/LevelScene.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"

namespace game {
namespace {

constexpr const char *kSampleFolder = "Character/Monster/", *kSampleGuest = "Monster_10002_";
constexpr const char* kSampleCar = "CarPika_Guest";
// The bridge runs along z from 21 to 30, with a ramp of length 2 at each end. A ramp climbs 2 *
// 0.15 = 0.3, which is the height of the flat part from 23 to 28.
constexpr float kBridgeStart = 21, kBridgeEnd = 30, kRampLength = 2, kRampSlope = 0.15f;

using Text = const std::string&;

void SetHeight(Object& object, float height) {
  const Vec3 position = object.Position();
  object.SetPosition({position.x, height, position.z});
}

std::shared_ptr<GuestCommonInfo> RecordOf(const GuestNet& told) {
  return std::make_shared<GuestCommonInfo>(told.guestGUID, told.guestID, told.checkOut);
}

}  // namespace

// The position goes in with the creation, and the rotation is copied afterwards if there is an
// object at all.
Object* GuestManager::CreateSceneObject(Text path, Text name, Object& place) {
  HOOK(script::overload<Object*(Text, Text, Object&)>(&GuestManager::CreateSceneObject), this, path, name, place);
  Object* object = CreateSceneObject(path, name, place.Position());
  if (object) object->SetRotation(place.Rotation());
  return object;
}

// The new GuestUnit still has its default values and is not registered; the form with a guest ID
// does both.
Object* GuestManager::CreateGuest(Text path, Text name, Object& place) {
  HOOK(script::overload<Object*(Text, Text, Object&)>(&GuestManager::CreateGuest), this, path, name, place);
  Object* object = CreateSceneObject(path, name, place);
  if (!object) return nullptr;
  object->Add<GuestUnit>();
  LetThroughTheGate(*object);
  return object;
}

Object* GuestManager::CreateGuest(int guestID, GuestBehaviorMode mode) {
  HOOK(script::overload<Object*(int, GuestBehaviorMode)>(&GuestManager::CreateGuest), this, guestID, mode);
  // The manager's own object is the place of birth, and 10 seconds is also GuestUnit's default for
  // getUpTime.
  return CreateGuest(guestID, mode, Owner(), 10);
}

Object* GuestManager::CreateGuest(int guestID, GuestBehaviorMode mode, Object& bornPoint, float getUpTime) {
  using Form = Object*(int, GuestBehaviorMode, Object&, float);
  HOOK(script::overload<Form>(&GuestManager::CreateGuest), this, guestID, mode, bornPoint, getUpTime);
  Object* object = CreateGuest(kSampleFolder, kSampleGuest, bornPoint);
  if (!object) return nullptr;
  GuestUnit& figure = *object->Get<GuestUnit>();
  // The GUID must be set before RegistGuestUnit uses it as the key. The counter rises with each
  // figure made here, so two figures of the same guest on the same day get different GUIDs.
  figure.guestGUID = figure.SplicingGUID(model::Player().currDays, guestID, currentGuestAmount++);
  figure.GuestUnitInitial(guestID, kSampleFolder, kSampleGuest, 1, 100);
  figure.SetParameterFun(mode);
  figure.getUpTime = getUpTime;
  RegistGuestUnit(figure.guestGUID, &figure);
  return object;
}

Object* GuestManager::CreateCar(Object& bornPoint) {
  HOOK(script::overload<Object*(Object&)>(&GuestManager::CreateCar), this, bornPoint);
  Object* object = CreateSceneObject(kSampleFolder, kSampleCar, bornPoint);
  if (!object) return nullptr;
  object->Add<GuestCarUnit>();
  LetThroughTheGate(*object);
  return object;
}

// The car starts as coming, from bornPoint towards the fixed point P_Park1, with its parking
// direction set to N.
Object* GuestManager::CreateCar(Object& bornPoint, bool inThePark) {
  HOOK(script::overload<Object*(Object&, bool)>(&GuestManager::CreateCar), this, bornPoint, inThePark);
  Object* object = CreateCar(bornPoint);
  if (!object) return nullptr;
  object->Get<GuestCarUnit>()->InitialGuestCarUnit(CarState::IsComing, inThePark, ParkDirection::N,
                                                   bornPoint.Position(), GuestFixedPoint::Current().P_Park1);
  return object;
}

void GuestManager::AwakeAllGuest() {
  HOOK(&GuestManager::AwakeAllGuest, this);
  // Entries without a figure are passed over.
  for (const auto& [guid, figure] : currentGuestUnit)
    if (figure) figure->Change2GetUpState();
}

// Adds three guests, t1001s01 to t1001s03 with IDs 1001 to 1003, none of them checked out. They go
// into guestInfo, not into the guestInfos that GuestRefreshCtrl reads, and each call appends three
// more.
void GuestManager::SetTestGuestInfo() {
  HOOK(&GuestManager::SetTestGuestInfo, this);
  for (int i = 1; i <= 3; ++i)
    model::Player().guestInfo.push_back(std::make_shared<GuestNet>(GuestNet{fmt::format("t1001s0{}", i), 1000 + i, 0}));
}

void GuestManager::GuestFirstStateFun() {
  HOOK(&GuestManager::GuestFirstStateFun, this);
  Log::Info("GuestFirstStateFun");
  for (const Record& guest : guestInfo.Values()) {
    Log::Info("guest {}: checkOut {} at {}", guest->guestGUID, guest->checkOut, GuestClock());
    // A parking place is asked for only if the guest has none yet, and before PlaceByTheClock puts
    // the guest into the scene.
    if (!guest->parkingInfo) GetParkingInfo(guest->parkingInfo, guest->inThePark);
    PlaceByTheClock(guest, true);
  }
}

// Sorts the server's list by whether a guest has a figure. One without a figure waits in
// afterGuest, entered once, until GuestUpdateCenter takes it; one with a figure only has its
// checkOut brought up to date in beforeGuest.
void GuestManager::GuestRefreshCtrl() {
  HOOK(script::overload<void()>(&GuestManager::GuestRefreshCtrl), this);
  for (const auto& [guid, told] : model::Player().guestInfos) {
    if (!currentGuestUnit.Find(guid)) {
      if (!afterGuest.Find(guid)) afterGuest.Add(guid, RecordOf(*told));
    } else if (const Record known = beforeGuest.Get(guid)) {
      known->set_CheckOut(told->checkOut);
    }
  }
}

// The argument only selects this overload. It queues guests who have not checked out, without
// asking whether they already have a figure, and updates no known record.
void GuestManager::GuestRefreshCtrl(bool unused) {
  HOOK(script::overload<void(bool)>(&GuestManager::GuestRefreshCtrl), this, unused);
  for (const auto& [guid, told] : model::Player().guestInfos)
    if (told->checkOut == 0 && !afterGuest.Find(guid)) afterGuest.Add(guid, RecordOf(*told));
}

// Works through the guests that GuestRefreshCtrl has queued: those whose time has come move from
// afterGuest to beforeGuest, and then guests due to leave their rooms are woken. Nothing happens
// outside the main build scene.
void GuestManager::GuestUpdateCenter() {
  HOOK(&GuestManager::GuestUpdateCenter, this);
  if (!IDExtensions::IsMainBuild(GameSceneID(LevelScene::id()))) return;
  const int now = GuestClock();
  if (afterGuest.Size() > 0) Log::Info("guests wait to be loaded");
  for (const Record& guest : afterGuest.Values()) {
    // With LeaveMotelTime at 800, a checked-out guest is leaving at 700 but no longer at 800.
    const bool leaving = guest->checkOut == 1 && now < guest->LeaveMotelTime();
    if (!leaving && guest->checkOut != 0) Log::Warning("checkOut参数有误！");
    // Such guests stay in afterGuest and are looked at again in the next call: those not yet born,
    // and those with a checkOut other than 0 who are not leaving.
    if (!leaving && (guest->checkOut != 0 || now < guest->BornTime())) continue;
    if (!guest->parkingInfo) GetParkingInfo(guest->parkingInfo, guest->inThePark);
    PlaceCar(*guest);
    // PlaceCar comes first, because the guest steps into the yard only if its car counts as
    // arrived. A leaving guest is not shown here; the last loop wakes it.
    if (!leaving && guest->GetCarState() == CarState::Arrived && now <= guest->GoSleepTime()) ShowInTheYard(*guest);
    // Moving the record keeps the guest from being placed twice, and lets the loop below see it in
    // this same call.
    afterGuest.Remove(guest->guestGUID);
    beforeGuest.Set(guest->guestGUID, guest);
  }
  if (beforeGuest.Size() > 0) Log::Info("guests are loaded");
  for (const auto& [guid, guest] : beforeGuest)
    if (guest->checkOut == 1 && !currentGuestUnit.Find(guid) && now >= guest->LeaveRoomTime()) GetUp(*guest);
}

void GuestUnit::GuestUnitInitial(int id, Text path, Text name, int days, int leaveRoom) {
  HOOK(script::overload<void(int, Text, Text, int, int)>(&GuestUnit::GuestUnitInitial), this, id, path, name, days,
       leaveRoom);
  guestID = id;
  guestPath = path;
  guestName = name;
  existenceDays = days;
  leaveRoomTime = leaveRoom;
}

void GuestUnit::GuestUnitInitial(int id, Text path, Text name, int days, int leaveRoom, bool byCar, Text carPath,
                                 Text carName) {
  HOOK(script::overload<void(int, Text, Text, int, int, bool, Text, Text)>(&GuestUnit::GuestUnitInitial), this, id,
       path, name, days, leaveRoom, byCar, carPath, carName);
  // The shorter form sets the common fields, so both forms treat them alike.
  GuestUnitInitial(id, path, name, days, leaveRoom);
  vehicles = byCar;
  vehiclesPath = carPath;
  vehiclesName = carName;
}

void GuestUnit::SetParameterFun(GuestBehaviorMode mode) {
  HOOK(&GuestUnit::SetParameterFun, this, mode);
  guestMode = mode;
}

std::string GuestUnit::SplicingGUID(int currentDay, int id, int rankID) const {
  HOOK(&GuestUnit::SplicingGUID, this, currentDay, id, rankID);
  // The numbers are joined without separators: day 3, guest 1001 and rank 4 give "310014".
  return fmt::format("{0}{1}{2}", currentDay, id, rankID);
}

void GuestUnit::GuestStateBehaviourUpdatePerSecond() {
  HOOK(&GuestUnit::GuestStateBehaviourUpdatePerSecond, this);
  if (curState == GuestState::GoSleep) Say(3);
  if (curState == GuestState::Leave) Say(Random::Range(kFirstGoodbye, kLines));
}

void GuestUnit::PostitonCorrectSceneUpdate() {
  HOOK(&GuestUnit::PostitonCorrectSceneUpdate, this);
  const float z = Owner().Position().z;
  const bool inside = z > kBridgeStart && z < kBridgeEnd;
  // The first call only notes on which side the guest starts, so it never reports a change or
  // moves the figure.
  if (std::exchange(firstJudge, false)) atBridge = inside;
  // Exactly at 21 or 30 the old side is kept. A guest first seen at z 20 changes at 22 and is
  // raised to 0.3; at 31 it changes again and goes back to 0. The flag is true only for the call
  // in which the crossing is noticed.
  atBridgeIsChange = atBridge ? z < kBridgeStart || z > kBridgeEnd : inside;
  if (!atBridgeIsChange) return;
  atBridge = !atBridge;
  SetHeight(Owner(), atBridge ? kRampLength * kRampSlope : 0);
}

// Sets the height on the two ramps and leaves it alone elsewhere, so the flat part keeps what
// PostitonCorrectSceneUpdate set. On a crossing call that function sets 0.3 even on a ramp, so
// this one must run after it for the slope to count.
void GuestUnit::GuestPostionYValueCorrect() {
  HOOK(&GuestUnit::GuestPostionYValueCorrect, this);
  const float z = Owner().Position().z;
  if (z > kBridgeStart && z < kBridgeStart + kRampLength) SetHeight(Owner(), BridgeLinearFunction1(z));
  if (z > kBridgeEnd - kRampLength && z < kBridgeEnd) SetHeight(Owner(), BridgeLinearFunction2(z));
}

// Rises from 0 at z 21 to 0.3 at z 23. Nothing is clamped, so the caller must keep z on the ramp.
float GuestUnit::BridgeLinearFunction1(float z) const {
  HOOK(&GuestUnit::BridgeLinearFunction1, this, z);
  return (z - kBridgeStart) * kRampSlope;
}

float GuestUnit::BridgeLinearFunction2(float z) const {
  HOOK(&GuestUnit::BridgeLinearFunction2, this, z);
  // Both factors are negative on the ramp: z 28 gives -2 * -0.15 = 0.3, and z 30 gives 0.
  return (z - kBridgeEnd) * -kRampSlope;
}

}  // namespace game
