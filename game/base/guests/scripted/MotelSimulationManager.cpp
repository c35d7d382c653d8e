#include "game/base/guests/scripted/MotelSimulationManager.h"

#include "engine/core/Format.h"
#include "engine/core/Random.h"
#include "game/framework/MessageIds.h"
#include "game/framework/MsgCenter.h"

namespace game {

constexpr int kLeastFatigue = 30, kMostFatigue = 100, kFatigueStep = 10;

bool MotelSimulationTools::ProbabilityHitJudge(int percent) {
  HOOK(&MotelSimulationTools::ProbabilityHitJudge, percent);
  return Random::Range(0, 100) < percent;
}

int MotelSimulationTools::GetBaseGratuity(int fatigueRate) {
  HOOK(&MotelSimulationTools::GetBaseGratuity, fatigueRate);
  constexpr int kTips[] = {30, 44, 60, 78, 98, 120, 144, 170};
  const bool listed = fatigueRate >= kLeastFatigue && fatigueRate <= kMostFatigue && fatigueRate % kFatigueStep == 0;
  return kTips[listed ? (fatigueRate - kLeastFatigue) / kFatigueStep : 0];
}

int MotelSimulationTools::GetGratuityCoefficient(int fatigueRate) {
  HOOK(&MotelSimulationTools::GetGratuityCoefficient, fatigueRate);
  if (fatigueRate >= kLeastFatigue && fatigueRate <= kMostFatigue)
    return (fatigueRate - kLeastFatigue) / kFatigueStep * 2 + 5;
  Log::Error("传入系数(疲劳度)有误: {}", fatigueRate);
  return 5;
}

MotelGuestInfo::MotelGuestInfo(int id, int fatigue, int arrived) {
  HOOK_NEW(id, fatigue, arrived);
  using Tools = MotelSimulationTools;
  guestID = id;
  fatigueRate = fatigue;
  arrivedTime = arrived;
  restTime = fatigue / kFatigueStep;
  gratuityRate = shoppingRate = fatigue - kLeastFatigue;
  if (Tools::ProbabilityHitJudge(shoppingRate)) shoppingExpense = 10;
  if (Tools::ProbabilityHitJudge(gratuityRate))
    gratuityExpense = float(Tools::GetBaseGratuity(fatigue) * Tools::GetGratuityCoefficient(fatigue)) / 100;
}

void MotelSimulationManager::InitialBaseInfo() {
  HOOK(&MotelSimulationManager::InitialBaseInfo, this);
  ClearCurrData();
}

void MotelSimulationManager::ClearCurrData() {
  HOOK(&MotelSimulationManager::ClearCurrData, this);
  parm = &Owner().GetOrAdd<GuestSimulationParm>();
  currSimuTime = 0;
  motelLevel = parm->motelLevel;
  stepSimuTime = parm->gusetRefreshInterval;
  roomNumMax = motelLevel * parm->roomNum;
  newArriveGuest = checkInNewArriveGuest = nonCheckInNewArriveGuest = leaveGuest = {};
  roomDic.Clear();
  guestDic.Clear();
  originGuestID = originRoomID = 1000;
  AddRooms(roomNumMax);
}

void MotelSimulationManager::AddRooms(int count) {
  for (int i = 0; i < count; ++i) {
    const int id = ++originRoomID;
    roomDic.Add(id, {.roomID = id});
  }
}

void MotelSimulationManager::MotelLevelUp() {
  HOOK(&MotelSimulationManager::MotelLevelUp, this);
  AddRooms(2);
}

bool MotelSimulationManager::CheckRoomState() const {
  HOOK(&MotelSimulationManager::CheckRoomState, this);
  return GetUnUsedRoom() != 0;
}

int MotelSimulationManager::GetUnUsedRoom() const {
  HOOK(&MotelSimulationManager::GetUnUsedRoom, this);
  for (const auto& [id, room] : roomDic)
    if (!room.isUsed) return id;
  return 0;
}

bool MotelSimulationManager::GetAndJudgeUnUsedRoom(int& roomID) const {
  HOOK(&MotelSimulationManager::GetAndJudgeUnUsedRoom, this, roomID);
  roomID = GetUnUsedRoom();
  return roomID != 0;
}

void MotelSimulationManager::StepTime() {
  HOOK(&MotelSimulationManager::StepTime, this);
  Simulate(1);
}

void MotelSimulationManager::StepTimeWithEightTime() {
  HOOK(&MotelSimulationManager::StepTimeWithEightTime, this);
  Simulate(8);
}

void MotelSimulationManager::Simulate(int steps) {
  newArriveGuest = checkInNewArriveGuest = nonCheckInNewArriveGuest = {};
  for (int i = 0; i < steps; ++i) {
    currSimuTime += stepSimuTime;
    Log::Info("simulated time {}", currSimuTime);
    SummaryRoom();
    CreateArriveGuests();
  }
  MsgCenter::SendMsgEasy(GuestSimulation::SetUIInfo, SettlementGuest());
  MsgCenter::SendMsgEasy(GuestSimulation::SetTipUIInfo, SettlementDetailsInfo());
}

void MotelSimulationManager::SummaryRoom() {
  HOOK(&MotelSimulationManager::SummaryRoom, this);
  leaveGuest.clear();
  for (auto& [id, room] : roomDic) {
    if (!room.isUsed || room.guest->arrivedTime + room.guest->restTime > currSimuTime) continue;
    Log::Info("guest {} leaves room {}", room.guest->guestID, id);
    leaveGuest.push_back(std::exchange(room.guest, nullptr)->guestID);
    room.isUsed = false;
  }
}

std::shared_ptr<MotelGuestInfo> MotelSimulationManager::CreateGuest() {
  HOOK(&MotelSimulationManager::CreateGuest, this);
  const int fatigue = kFatigueStep * Random::Range(kLeastFatigue / kFatigueStep, kMostFatigue / kFatigueStep + 1);
  const auto guest = std::make_shared<MotelGuestInfo>(++originGuestID, fatigue, currSimuTime);
  guestDic.Add(guest->guestID, guest);
  return guest;
}

void MotelSimulationManager::CreateArriveGuests() {
  HOOK(&MotelSimulationManager::CreateArriveGuests, this);
  for (int i = 0; i < roomNumMax / 2; ++i) {
    const std::shared_ptr<MotelGuestInfo> guest = CreateGuest();
    newArriveGuest.push_back(guest->guestID);
    guest->checkIn = GetAndJudgeUnUsedRoom(guest->roomID);
    (guest->checkIn ? checkInNewArriveGuest : nonCheckInNewArriveGuest).push_back(guest->guestID);
    Log::Info("guest {} comes at {} for {}: room {}", guest->guestID, currSimuTime, guest->restTime, guest->roomID);
    if (!guest->checkIn) continue;
    MotelRoomInfo& room = roomDic[guest->roomID];
    room.isUsed = true;
    room.guest = guest;
    guest->baseExpense = float(room.baseExpense) * (float(guest->restTime - 3) * 0.1f + 1);
    guest->sumExpense = guest->baseExpense + guest->gratuityExpense + float(guest->shoppingExpense);
  }
}

GuestShowInof MotelSimulationManager::SettlementGuest() const {
  HOOK(&MotelSimulationManager::SettlementGuest, this);
  GuestShowInof totals{.curTime = currSimuTime, .arriveNum = int(guestDic.Size())};
  for (const auto& [id, guest] : guestDic) {
    totals.checkInNmu += guest->checkIn;
    totals.sumExpense += guest->sumExpense;
  }
  return totals;
}

std::string MotelSimulationManager::SettlementDetailsInfo() const {
  HOOK(&MotelSimulationManager::SettlementDetailsInfo, this);
  std::string lines;
  for (const int id : checkInNewArriveGuest) {
    const MotelGuestInfo& guest = *guestDic.Get(id);
    lines += Format("旅客:{0} 到达时间:{1} 停留时间:{2} 房间:{3} 总收入:{4} 基础:{5} 小费:{6} 购物:{7}\n", id,
                    guest.arrivedTime, guest.restTime, guest.roomID, guest.sumExpense, guest.baseExpense,
                    guest.gratuityExpense, guest.shoppingExpense);
  }
  for (const int id : nonCheckInNewArriveGuest)
    lines += Format("旅客:{0} 到达时间:{1} 未成功入住\n", id, guestDic.Get(id)->arrivedTime);
  return lines;
}

TYPES(MotelSimulationManager, GuestSimulationParm, MotelGuestInfo, MotelRoomInfo, GuestShowInof);

}  // namespace game
