// MotelSimulationManager is a toy for tuning: an abstract motel whose guests come in batches, stay by their tiredness
// and pay by chance. It has nothing to do with the real guests. A script opens its window:
// UIWindows.OpenWindow(WindowID.MotelGuestSimulation).
#pragma once

#include "game/Common.h"

namespace game {

struct GuestSimulationParm : Component {
  int motelLevel = 1, roomNum = 2;  // `roomNum`: rooms for each level
  int gusetRefreshInterval = 3;     // time units in one step
  int simulationSumTime = 24, baseMotelExpense = 100, baseGratuity = 30;
  FIELDS(GuestSimulationParm, motelLevel, roomNum, gusetRefreshInterval, simulationSumTime, baseMotelExpense,
         baseGratuity)
};

struct MotelSimulationTools {
  static bool ProbabilityHitJudge(int percent);
  static int GetBaseGratuity(int fatigueRate);
  static int GetGratuityCoefficient(int fatigueRate);
};

struct MotelGuestInfo : Hookable {
  int guestID = 0, fatigueRate = 0, restTime = 0, arrivedTime = 0;
  float baseExpense = 0, gratuityExpense = 0;
  int gratuityRate = 0, shoppingRate = 0, shoppingExpense = 0;
  float sumExpense = 0;
  bool checkIn = false;
  int roomID = 0;
  FIELDS(MotelGuestInfo, guestID, fatigueRate, restTime, arrivedTime, baseExpense, gratuityExpense, gratuityRate,
         shoppingRate, shoppingExpense, sumExpense, checkIn, roomID)

  MotelGuestInfo() = default;
  MotelGuestInfo(int id, int fatigue, int arrived);  // draws the guest's purchase and tip by chance
};

struct MotelRoomInfo {
  int roomID = 0;
  bool isUsed = false;
  int baseExpense = 10;
  std::shared_ptr<MotelGuestInfo> guest{};
  FIELDS(MotelRoomInfo, roomID, isUsed, baseExpense, guest)
};

// GuestShowInof has the totals since the last reset.
struct GuestShowInof {
  int curTime = 0;
  float sumExpense = 0;
  int arriveNum = 0, checkInNmu = 0;
  FIELDS(GuestShowInof, curTime, sumExpense, arriveNum, checkInNmu)
};

class MotelSimulationManager : public Component {
 public:
  int motelLevel = 0, roomNumMax = 0, currSimuTime = 0, stepSimuTime = 3;
  int originGuestID = 1000, originRoomID = 1000;  // the ids that were given out last
  Dictionary<int, MotelRoomInfo> roomDic;
  Dictionary<int, std::shared_ptr<MotelGuestInfo>> guestDic;
  std::vector<int> newArriveGuest, checkInNewArriveGuest, nonCheckInNewArriveGuest, leaveGuest;
  Ref<GuestSimulationParm> parm;
  FIELDS(MotelSimulationManager, motelLevel, roomNumMax, currSimuTime, stepSimuTime, originGuestID, originRoomID,
         roomDic, guestDic, newArriveGuest, checkInNewArriveGuest, nonCheckInNewArriveGuest, leaveGuest, parm)

  // StepTime and StepTimeWithEightTime post the totals, and a line for each arrival.
  void StepTime();
  void StepTimeWithEightTime();
  void ClearCurrData();

  void MotelLevelUp();
  bool CheckRoomState() const;  // whether any room is free
  int GetUnUsedRoom() const;    // 0 if no room is free

  void OnStarted() override { InitialBaseInfo(); }

 private:
  void InitialBaseInfo();
  std::shared_ptr<MotelGuestInfo> CreateGuest();
  void CreateArriveGuests();
  bool GetAndJudgeUnUsedRoom(int& roomID) const;
  void SummaryRoom();
  GuestShowInof SettlementGuest() const;
  std::string SettlementDetailsInfo() const;

  void Simulate(int steps);
  void AddRooms(int count);
};

}  // namespace game
