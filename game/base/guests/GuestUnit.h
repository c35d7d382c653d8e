// GuestUnit is the figure of one guest. The guest greets the avatar, passes the day according to GuestBehaviorMode,
// and vanishes into a room; in the morning the figure is made anew, says goodbye and leaves. It only shows what the
// server has decided.
//
//   FindingOwner -> Talk -> (Wandering <-> Idling / FindingStopPos -> Staying) -> GoSleep
//   GetUp -> (Wandering <-> Idling / FindingStopPos -> Staying) -> FindingOwner -> Talk -> Leave
#pragma once

#include "game/base/guests/GuestCommonInfo.h"
#include "game/base/heroes/NpcCtrl.h"
#include "game/base/night/AnimatorModels.h"

namespace game {

enum class GuestState { None, FindingStopPos, Staying, Wandering, Idling, GoSleep, GetUp, FindingOwner, Talk, Leave };
ENUM(GuestState, None, FindingStopPos, Staying, Wandering, Idling, GoSleep, GetUp, FindingOwner, Talk, Leave)

class GuestUnit : public Component {
 public:
  std::string guestGUID;
  int guestID = 0;
  Vec3 parkPoint, appearPoint;
  ParkDirection parkDir = ParkDirection::E;
  Vec3 roomPoint, stopPoint;
  std::string guestPath = "Character/Monster/", guestName = "Monster_10002_";
  bool vehicles = false;
  std::string vehiclesPath, vehiclesName;
  int existenceDays = 1;
  int bornTime = 0, goSleepTime = 0, leaveRoomTime = 0, leaveMotelTime = 0;
  GuestBehaviorMode guestMode = GuestBehaviorMode::Active;
  int talkID = 0, checkGuestTime = 0;
  GuestState curState = GuestState::None;
  bool stateChanged = false;  // the state's enter function is due in the next frame
  bool guestWillLeave = false;
  Ref<NpcMoveAI> agent;
  Ref<AnimatorBaseModel> aniCtrl;
  Ref<Object> aimTrans;
  bool atBridgeIsChange = false, atBridge = false, firstJudge = true;
  float talkTimer = 0, getUpTime = 10, rollIdleTime = 1, idleTimer = 0;
  FIELDS(GuestUnit, guestGUID, guestID, parkPoint, appearPoint, parkDir, roomPoint, stopPoint, guestPath, guestName,
         vehicles, vehiclesPath, vehiclesName, existenceDays, bornTime, goSleepTime, leaveRoomTime, leaveMotelTime,
         guestMode, talkID, checkGuestTime, curState, stateChanged, guestWillLeave, agent, aniCtrl, aimTrans,
         atBridgeIsChange, atBridge, firstJudge, talkTimer, getUpTime, rollIdleTime, idleTimer)

  void InitialParameter(const std::string& guid, int id, bool checkOut, Vec3 park, Vec3 appear, ParkDirection direction,
                        Vec3 room, Vec3 stop);
  void InitialParameter(const std::string& guid, int id, bool checkOut, Vec3 park, Vec3 room);
  void ChangeState(GuestState state);
  void Change2GetUpState();

  // Seconds until that time of the guest's timetable; 0 when it is past.
  int GoSleepTimes() const;
  int LeaveRoomTimes() const;
  int LeaveMotelTimes() const;
  Object* OldMan() const;
  Vec3 RandomTargetPos() const;

  // For scripts, in GuestScripted.cpp.
  void GuestUnitInitial(int id, const std::string& path, const std::string& name, int days, int leaveRoom);
  void GuestUnitInitial(int id, const std::string& path, const std::string& name, int days, int leaveRoom, bool byCar,
                        const std::string& carPath, const std::string& carName);
  void SetParameterFun(GuestBehaviorMode mode);
  std::string SplicingGUID(int currentDay, int id, int rankID) const;
  void GuestStateBehaviourUpdatePerSecond();
  void PostitonCorrectSceneUpdate();
  void GuestPostionYValueCorrect();
  float BridgeLinearFunction1(float z) const;
  float BridgeLinearFunction2(float z) const;

  void OnCreated() override { InitialGuest(); }
  void OnStarted() override;
  void OnFrame() override;
  void OnDestroyed() override;

 private:
  static constexpr int kFirstGoodbye = 5, kLines = 10;

  struct Steps {
    void (GuestUnit::*enter)() = nullptr;
    void (GuestUnit::*update)() = nullptr;
  };
  static Steps StepsOf(GuestState state);

  void InitialGuest();
  void LoadFixData();
  GuestBehaviorMode GetGuestBehaviorMode(int value) const;
  void SetParkDir();

  void FindOwnerBehaviour();
  void FindOwnerUpdate();
  void TalkBehaviour();
  void TalkUpdate();
  void FindingStopPosBehaviour();
  void FindingStopPosUpdate();
  void StayingBehaviour();
  void StayingUpdate();
  void StayingGuestLookAtOwner();
  void GradualRotateTarget(Object& target);
  void WanderingBehaviour();
  void WanderingUpdate();
  void IdlingBehaviour();
  void IdlingUpdate();
  void GoSleepBehaviour();
  void GoSleepUpdate();
  void GetUpBehaviour();
  void guestStateJudge();
  void GetUpUpdate();
  void LeaveBehaviour();
  void LeaveUpdate();

  void Next(GuestState state);
  GuestState Pastime(GuestState ofOneInAHurry) const;
  bool FollowTimetable();
  void WalkTo(Vec3 goal);
  void Stand();
  void Say(int line);
};

}  // namespace game
