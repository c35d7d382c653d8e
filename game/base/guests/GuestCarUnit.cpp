#include "game/base/guests/GuestCarUnit.h"

#include "engine/animation/Animator.h"
#include "engine/navigation/NavGrid.h"
#include "engine/physics/Physics.h"
#include "game/base/guests/GateCrossing.h"
#include "game/base/guests/GuestManager.h"
#include "game/base/yard/BuildCell.h"

namespace game {
namespace {

constexpr float kCarSpeed = 5, kCarTurnSpeed = 150, kReversingSeconds = 3;
constexpr float kCarMargin = 0.5f;  // metres by which half a car is broader than a walker
constexpr float kCornerCut = 0.1f;  // or the car would drive beside its way up to the next corner
constexpr float kFarAhead = 20;
// The way out of the car park lies to the east, so a car reverses out of its bay to the west.
constexpr Vec3 kOutOfTheBay{-0.8f, 0, -1.7f};  // metres a second
constexpr float kTurnOutOfTheBay = 30;         // degrees a second
constexpr Vec3 kStraightOut = kBeforeTheBay * (1 / kReversingSeconds);

// CanReverse is false if a building stands where the car would drive.
bool CanReverse(Vec3 bay, Vec3 speed, float turnSpeed) {
  constexpr int kSteps = 12;
  constexpr float kHalfWidth = 0.75f, kHalfLength = 2;
  Physics::Sync();
  for (int step = 0; step <= kSteps; ++step) {
    const float seconds = kReversingSeconds * float(step) / kSteps;
    if (GuestFixedPoint::IsOnAPlot(bay + speed * seconds)) return false;
    const Quat turned = Quat::AngleAxis(turnSpeed * seconds, Vec3::Up());
    for (const float along : {kHalfWidth - kHalfLength, 0.f, kHalfLength - kHalfWidth}) {
      const Vec3 point = bay + speed * seconds + turned * Vec3{0, 1, along};
      for (const Collider* solid : Physics::OverlapSphere(point, kHalfWidth, {.triggers = false, .movers = false}))
        if (solid->Owner().GetAbove<BuildCell>()) return false;
    }
  }
  return true;
}

// IsDetour is true if the player has built so that a car would drive to the way point and back again.
bool IsDetour(Vec3 from, Vec3 wayPoint, Vec3 next) {
  constexpr size_t kNodesMore = 16;  // half a metre each
  const NavGrid* grid = NavGrid::Active();
  const size_t straight = grid ? grid->FindRoad(from, next).size() : 0;
  if (straight == 0) return false;
  return grid->FindRoad(from, wayPoint).size() + grid->FindRoad(wayPoint, next).size() > straight + kNodesMore;
}

}  // namespace

bool GuestCarUnit::IsBayOpen(Vec3 bay) {
  return CanReverse(bay, kStraightOut, 0) && !GuestFixedPoint::Current().RoadTo(bay).empty();
}

void GuestCarUnit::OnCreated() {
  HOOK_OVER(&GuestCarUnit::OnCreated, Component::OnCreated, this);
  agent = &Owner().GetOrAdd<NpcMoveAI>();
  aimTrans = &Object::Create("aim==>gusetCar0");
  aimTrans->SetPosition(Owner().Position());
  agent->target = aimTrans;
  agent->speed = kCarSpeed;
  agent->turnSpeed = kCarTurnSpeed;
  agent->margin = kCarMargin;
  agent->nextWaypointDistance = kCornerCut;
  agent->isVehicle = true;
}

void GuestCarUnit::InitialGuestCarUnit(CarState carState, bool park, ParkDirection direction, Vec3 start, Vec3 end) {
  HOOK(script::overload<void(CarState, bool, ParkDirection, Vec3, Vec3)>(&GuestCarUnit::InitialGuestCarUnit), this,
       carState, park, direction, start, end);
  state = carState;
  inThePark = park;
  parkDirection = direction;
  startPoint = start;
  endPoint = end;
}

void GuestCarUnit::InitialGuestCarUnit(CarState carState, bool park, ParkDirection direction, Vec3 start, Vec3 end,
                                       const std::string& guid, int id, int checkOut) {
  using Form = void(CarState, bool, ParkDirection, Vec3, Vec3, const std::string&, int, int);
  HOOK(script::overload<Form>(&GuestCarUnit::InitialGuestCarUnit), this, carState, park, direction, start, end, guid,
       id, checkOut);
  InitialGuestCarUnit(carState, park, direction, start, end);
  guestGUID = guid;
  guestID = id;
  outCheck = checkOut;
}

void GuestCarUnit::InitialGuestCarUnit(CarState carState, bool park, ParkDirection direction, Vec3 start, Vec3 end,
                                       const std::string& guid, int id, int checkOut, Vec3 room, Vec3 stop) {
  using Form = void(CarState, bool, ParkDirection, Vec3, Vec3, const std::string&, int, int, Vec3, Vec3);
  HOOK(script::overload<Form>(&GuestCarUnit::InitialGuestCarUnit), this, carState, park, direction, start, end, guid,
       id, checkOut, room, stop);
  InitialGuestCarUnit(carState, park, direction, start, end, guid, id, checkOut);
  guestRoomPoint = room;
  guestStopPoint = stop;
}

void GuestCarUnit::OnStarted() {
  HOOK_OVER(&GuestCarUnit::OnStarted, Component::OnStarted, this);
  const GuestFixedPoint& at = GuestFixedPoint::Current();
  enterPathStack = PointArrayDispose({at.P_CarPath_D, at.P_CarPath_C, at.P_CarPath_B});
  leavePathStack = PointArrayDispose({at.P_CarPath_E, at.P_CarPath_B, at.P_CarPath_C, at.P_CarPath_D});
  if (parkDirection == ParkDirection::E) {
    rotateTarget = endPoint + Vec3{4, 0, 0};
    appearPosition = endPoint + Vec3{1, 0, 1.5f};
  } else if (parkDirection == ParkDirection::N) {
    rotateTarget = endPoint + Vec3{0, 0, 4};
    appearPosition = endPoint + Vec3{-1, 0, -3};
  }
  if (at.slotsAreBays && inThePark) {
    enterPathStack.pointList.insert(enterPathStack.pointList.begin(), endPoint + kBeforeTheBay);
    tempX = kOutOfTheBay.x, tempZ = kOutOfTheBay.z, tmpAngle = kTurnOutOfTheBay;
  }

  if (state == CarState::Arrived) CarArrived();
  if (state != CarState::IsComing) return;
  Owner().LookAt(at.P_CarPath_B);
  step_ = &GuestCarUnit::CarComingUpdate;
}

void GuestCarUnit::OnFrame() {
  Brake();
  if (step_) (this->*step_)();
  CarArriveAndLoadGuestJudge();
}

void GuestCarUnit::Brake() {
  constexpr float kHalfACar = 2.3f;
  if (throttle_ < 1) agent->speed = speed_;
  const bool drives = agent->canMove || state == CarState::Leaving;
  if (!drives) brakes_ = {};
  const float reach = enterFindPathOver ? Distance(Owner().Position(), endPoint) + kHalfACar : kFarAhead;
  throttle_ = drives ? brakes_.Throttle(*this, reach) : 1;
  speed_ = agent->speed;
  agent->speed *= throttle_;
}

void GuestCarUnit::OnDestroyed() {
  HOOK_OVER(&GuestCarUnit::OnDestroyed, Component::OnDestroyed, this);
  Destroy(aimTrans.Get());
  if (GuestManager* manager = GuestManager::instance()) manager->RemoveCarUnit(guestGUID);
}

// An aim to which no way leads counts as reached, so that the car drives on to the next one.
bool GuestCarUnit::IsAtAim() const {
  return IsOver(agent->EndOfWay(carCheckDic));
}

// FollowRoad is true once the road's last way point is reached.
bool GuestCarUnit::FollowRoad(PointArrayDispose& road, bool& first) {
  if (!std::exchange(first, false) && !IsAtAim()) return false;
  do {
    if (!road.GetNextPoint(tempVector3)) return true;
  } while (!road.pointList.empty() && IsDetour(Owner().Position(), tempVector3, road.pointList.back()));
  agent->Follow(*aimTrans, tempVector3, agent->speed);
  return false;
}

// A parked car is solid, so that figures walk around it.
void GuestCarUnit::SetParked(bool parked) {
  agent->canMove = !parked;
  if (auto* animator = Owner().Get<Animator>()) animator->SetFloat("Speed", parked ? 0 : 1);
  if (auto* body = Owner().Get<BoxCollider>()) body->SetEnabled(parked);
  if (GuestManager* manager = GuestManager::instance()) manager->ObstaclesChanged();
}

void GuestCarUnit::CarArrived() {
  HOOK(&GuestCarUnit::CarArrived, this);
  Owner().SetPosition(endPoint);
  aimTrans->SetPosition(endPoint);
  GuestManager::RotateTarget(Owner(), rotateTarget);
  SetParked(true);
}

void GuestCarUnit::CarComingUpdate() {
  HOOK(&GuestCarUnit::CarComingUpdate, this);
  if (inThePark && !FollowRoad(enterPathStack, firstSetEnterAimTarget)) return;
  enterFindPathOver = true;
  agent->Follow(*aimTrans, endPoint, agent->speed);
  step_ = nullptr;
  SoundFrom(Owner(), "car_arrive");
}

void GuestCarUnit::CarArriveAndLoadGuestJudge() {
  HOOK(&GuestCarUnit::CarArriveAndLoadGuestJudge, this);
  if (!enterFindPathOver || throttle_ < 1 || !IsAtAim()) return;
  enterFindPathOver = false;
  if (agent->EndOfWay(carCheckDic) == WayEnd::NoWay) ParkHere();
  Run(DelayLoadGuest());
}

// ParkHere is for a car that cannot reach its bay, because the player has built on the road since the car came in.
void GuestCarUnit::ParkHere() {
  constexpr float kBesideTheDoor = 1.5f;
  inThePark = false;  // it leaves without reversing
  endPoint = Owner().Position();
  rotateTarget = endPoint + Owner().Forward();
  appearPosition = endPoint - Owner().Right() * kBesideTheDoor;
}

Routine GuestCarUnit::DelayLoadGuest() {
  HOOK_ROUTINE(&GuestCarUnit::DelayLoadGuest, this);
  AWAIT(Seconds(0.5f));
  CarArrived();
  AWAIT(Seconds(1));
  if (GuestManager* manager = GuestManager::instance(); manager && !guestGUID.empty() && state != CarState::Leaving) {
    manager->LoadGuest(guestID, appearPosition, guestGUID, OutCheck2Boolean(outCheck), endPoint, guestRoomPoint,
                       guestStopPoint, parkDirection);
  }
}

bool GuestCarUnit::OutCheck2Boolean(int checkOut) const {
  HOOK(&GuestCarUnit::OutCheck2Boolean, this, checkOut);
  return checkOut != 0;
}

void GuestCarUnit::CarLeave() {
  HOOK(&GuestCarUnit::CarLeave, this);
  if (std::exchange(state, CarState::Leaving) == CarState::Leaving) return;
  StopRoutines();
  enterFindPathOver = false;
  const bool isInABay = inThePark && !agent->canMove && GuestFixedPoint::Current().slotsAreBays;
  if (isInABay && !IsBayOpen(endPoint))
    Run(LeaveLater());
  else
    SetOut();
}

// LeaveLater is for a car that the player has built in. It stays parked until its way is free. If that does not happen
// by day, the car vanishes at nightfall, when the picture is dark.
Routine GuestCarUnit::LeaveLater() {
  while (!IsBayOpen(endPoint)) {
    AWAIT(Until([next = Clock::Time() + 1] { return IsGuestsNight() || Clock::Time() >= next; }));
    if (!IsGuestsNight()) continue;
    Destroy(&Owner());
    co_return;
  }
  SetOut();
}

void GuestCarUnit::SetOut() {
  SetParked(false);
  SoundFrom(Owner(), "car_leave");
  if (inThePark)
    ReversingCar();
  else
    aimTrans->SetPosition(GuestFixedPoint::Current().P_CarPath_E);
  step_ = &GuestCarUnit::LeaveUpdate;
}

void GuestCarUnit::ReversingCar() {
  HOOK(&GuestCarUnit::ReversingCar, this);
  agent->canMove = false;
  if (!GuestFixedPoint::Current().slotsAreBays || CanReverse(endPoint, {tempX, 0, tempZ}, tmpAngle)) return;
  // A car that was still on its way when the player closed its bay turns back without reversing.
  if (!IsBayOpen(endPoint)) timer = kReversingSeconds;
  tempX = tmpAngle = 0;
  tempZ = kStraightOut.z;
}

void GuestCarUnit::CtrlCar() {
  HOOK(&GuestCarUnit::CtrlCar, this);
  const float seconds = Clock::Delta() * throttle_;
  timer += seconds;
  carCanStartLeave = agent->canMove = timer >= kReversingSeconds;
  if (carCanStartLeave) return;
  Owner().SetPosition(Owner().Position() + Vec3{tempX, 0, tempZ} * seconds);
  Owner().SetRotation(Quat::AngleAxis(tmpAngle * seconds, Vec3::Up()) * Owner().Rotation());
}

void GuestCarUnit::LeaveUpdate() {
  HOOK(&GuestCarUnit::LeaveUpdate, this);
  if (inThePark && !carCanStartLeave) CtrlCar();
  if (inThePark ? !carCanStartLeave || !FollowRoad(leavePathStack, firstSetLeaveAimTarget) : !IsAtAim()) return;
  step_ = nullptr;
  Destroy(&Owner());
}

void GuestCarUnit::InitialGuestCarUnit(Vec3 start, Vec3 end, bool coming, bool arrived) {
  HOOK(script::overload<void(Vec3, Vec3, bool, bool)>(&GuestCarUnit::InitialGuestCarUnit), this, start, end, coming,
       arrived);
  startPoint = start;
  endPoint = end;
  isComing = coming;
  isArrive = arrived;
}

void GuestCarUnit::SetFirestTargetPoint() {
  HOOK(&GuestCarUnit::SetFirestTargetPoint, this);
  const GuestFixedPoint& at = GuestFixedPoint::Current();
  if (!isArrive) aimTrans->SetPosition(isComing ? at.P_CarPath_B : at.P_CarPath_D);
}

void GuestCarUnit::ArriveTargetJudge(bool unused) {
  HOOK(&GuestCarUnit::ArriveTargetJudge, this, unused);
  bool first = false;
  if (FollowRoad(enterPathStack, first)) isArrive = true;
}

TYPES(GuestCarUnit);

}  // namespace game
