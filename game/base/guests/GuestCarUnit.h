// GuestCarUnit is a guest's car: it drives to its slot, lets the guest out, waits, and drives off when the guest
// leaves. It only moves an aim; the path follower beside it finds the way.
#pragma once

#include "game/base/guests/CarBrakes.h"
#include "game/base/guests/GuestCommonInfo.h"
#include "game/base/heroes/NpcCtrl.h"

namespace game {

class GuestCarUnit : public Component {
 public:
  Ref<NpcMoveAI> agent;
  Ref<Object> aimTrans;
  std::string guestGUID;
  int guestID = 1002, outCheck = 0;
  PointArrayDispose enterPathStack, leavePathStack;
  float carCheckDic = 2;  // metres from an aim at which the aim is reached
  Vec3 guestRoomPoint, guestStopPoint;
  Vec3 startPoint = GuestFixedPoint::Current().P_CarPath_A, endPoint;
  CarState state = CarState::None;
  ParkDirection parkDirection = ParkDirection::N;
  Vec3 rotateTarget, appearPosition;  // where the parked car looks, and where the guest gets out
  bool isArrive = false, isComing = true, inThePark = false;
  bool firstSetEnterAimTarget = true, firstSetLeaveAimTarget = true, enterFindPathOver = false;
  bool carCanStartLeave = false;
  float tempX = 1.5f, tempZ = -2, tmpAngle = -30;  // metres and degrees a second, while the car reverses
  float timer = 0;
  Vec3 tempVector3;  // the last way point taken
  FIELDS(GuestCarUnit, agent, aimTrans, guestGUID, guestID, outCheck, enterPathStack, leavePathStack, carCheckDic,
         guestRoomPoint, guestStopPoint, startPoint, endPoint, state, parkDirection, rotateTarget, appearPosition,
         isArrive, isComing, inThePark, firstSetEnterAimTarget, firstSetLeaveAimTarget, enterFindPathOver,
         carCanStartLeave, tempX, tempZ, tmpAngle, timer, tempVector3)

  // IsBayOpen is false if the player has built before the bay or across the road that leads there.
  static bool IsBayOpen(Vec3 bay);

  // To be called before the car's first frame.
  void InitialGuestCarUnit(CarState carState, bool park, ParkDirection direction, Vec3 start, Vec3 end);
  void InitialGuestCarUnit(CarState carState, bool park, ParkDirection direction, Vec3 start, Vec3 end,
                           const std::string& guid, int id, int checkOut);
  void InitialGuestCarUnit(CarState carState, bool park, ParkDirection direction, Vec3 start, Vec3 end,
                           const std::string& guid, int id, int checkOut, Vec3 room, Vec3 stop);
  void CarLeave();
  Vec3 Heading() const { return brakes_.Heading(); }  // zero while it is parked
  bool OutCheck2Boolean(int checkOut) const;

  // For scripts that drive a car by themselves.
  void InitialGuestCarUnit(Vec3 start, Vec3 end, bool coming, bool arrived);
  void SetFirestTargetPoint();
  void ArriveTargetJudge(bool);

  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;
  void OnDestroyed() override;

 private:
  void Brake();
  void CarArrived();
  void CarComingUpdate();
  void CarArriveAndLoadGuestJudge();
  void ParkHere();
  Routine DelayLoadGuest();
  Routine LeaveLater();
  void SetOut();
  void ReversingCar();
  void CtrlCar();
  void LeaveUpdate();

  bool FollowRoad(PointArrayDispose& road, bool& first);
  bool IsAtAim() const;
  void SetParked(bool parked);

  void (GuestCarUnit::*step_)() = nullptr;
  CarBrakes brakes_;
  float throttle_ = 1, speed_ = 0;  // speed_ is the speed on a free way
};

}  // namespace game
