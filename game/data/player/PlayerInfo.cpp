#include "game/data/player/PlayerInfo.h"

#include "game/Common.h"
#include "game/data/GameData.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Config.h"
#include "game/framework/MessageIds.h"
#include "game/framework/MsgCenter.h"

namespace game {
namespace {

constexpr std::pair<const char*, IdentityValueType> kCounterKeys[] = {
    {"food", IdentityValueType::Food},   {"water", IdentityValueType::Water},
    {"fuel", IdentityValueType::Energy}, {"score", IdentityValueType::Score},
    {"pb", IdentityValueType::PB},       {"reputation", IdentityValueType::Renown}};

// Scripts know these three fields under a second name, too.
auto GetPBOverdraft(const PlayerInfo& player) {
  return player.pbOverdraft;
}

bool GetIsSalvation(const PlayerInfo& player) {
  return player.isSalvation;
}

auto GetSalvationTimeLimit(const PlayerInfo& player) {
  return player.salvationTimeLimit;
}

const bool kPlayerInfoExposed = script::Expose<&GetPBOverdraft, &GetIsSalvation, &GetSalvationTimeLimit>("PlayerInfo");

}  // namespace

PlayerInfo::PlayerInfo() {
  HOOK_NEW();
  using enum IdentityValueType;
  for (auto counter : {Food, Water, Energy, PB, Score, SearchPoint, Renown}) currAssestsData.Add(counter, 0);
  currHopeValue = GameData::Static().ConfigData<int>(Config::InitHopeVal);
  configPbPoint = GameData::Static().ConfigData<int>(Config::PBOverdraftNum);

  timers_.Attach(TimerAction::OnUpdate, [this] { StepDayClock(); });
  timers_.Attach(TimerAction::OneSecond, [this] { OnSecondUpdate(); });
  timers_.Attach(TimerAction::OneSecondRealtime, [this] { OnePBOverdraftSecond(); });
  timers_.Attach(TimerAction::OneSecondRealtime, [this] { OnSalvationSecond(); });
  timers_.Attach(TimerAction::OneSecondRealtime, [this] { OnStaminaSecond(); });
  timers_.Attach(TimerAction::OneSecondRealtime, [this] { OnGasTimeSecond(); });
}

void PlayerInfo::ClearFields() {
  HOOK(&PlayerInfo::ClearFields, this);
  timers_.Detach();
}

void PlayerInfo::UpdateUserInfo(const JsonObject& reply) {
  HOOK(script::overload<void(const JsonObject&)>(&PlayerInfo::UpdateUserInfo), this, reply);
  reply.Take("score", Score);
  reply.Take("gameCount", GameCount);
  reply.Take("winCount", WinCount);
  reply.Take("killCount", KillCount);
}

void PlayerInfo::UpdateUserInfo(const UserInfo& user) {
  HOOK(script::overload<void(const UserInfo&)>(&PlayerInfo::UpdateUserInfo), this, user);
  if (user.userID) userID = *user.userID;
  if (!user.nickname.empty()) {
    if (nickName.empty()) dayReady = true;
    nickName = user.nickname;
  }
  UpdateUserPVPBack(user);
}

void PlayerInfo::UpdateUserPVPBack(const UserInfo& user) {
  HOOK(&PlayerInfo::UpdateUserPVPBack, this, user);
  if (user.gameCount != 0) gameCount = user.gameCount;
  if (user.winCount != 0) winCount = user.winCount;
  if (user.killCount != 0) killCount = user.killCount;
}

void PlayerInfo::UpdateAssestsData(const JsonObject& resource) {
  HOOK(&PlayerInfo::UpdateAssestsData, this, resource);
  for (auto [key, counter] : kCounterKeys)
    if (auto amount = resource.Find<int>(key)) currAssestsData.Set(counter, *amount);
  resource.Take("propBuild", propBuild);
  resource.Take("hope", currHopeValue);
  resource.Take("hopeMax", maxHopeValue);
  resource.Take("portal", addPortal);
  resource.Take("gas", gas);
  if (auto bonus = resource.Find<int>("gasbonus")) UpdateGasBonus(*bonus);
}

int PlayerInfo::GetAbsolutelyPbPoint() const {
  HOOK(&PlayerInfo::GetAbsolutelyPbPoint, this);
  return configPbPoint + currAssestsData.Get(IdentityValueType::PB);
}

template <class DayRecord>
void PlayerInfo::SetClock(const DayRecord& record) {
  currDays = record.dayCount;
  endTime = record.totalTime;
  leftTime = record.leftTime;
  currTime = record.totalTime - record.leftTime;
  dayType = static_cast<DayType>(record.dayOrNight);
  day = record.day;
  isChangeDay = record.isChange == 1;
  lineIsLost = false;
}

void PlayerInfo::UpdateDayData(const DayResponse& record) {
  HOOK(script::overload<void(const DayResponse&)>(&PlayerInfo::UpdateDayData), this, record);
  SetClock(record);
}

void PlayerInfo::UpdateDayData(const DayNet& record) {
  HOOK(script::overload<void(const DayNet&)>(&PlayerInfo::UpdateDayData), this, record);
  SetClock(record);
  relativeDay = record.relativeDay;
  pause = record.pause;
  gasGet = record.gas;
  SetGasState(kGasOfDayOpen, record.gas != 1);
  MsgCenter::SendMsgEasy(UIMainPanel::UpdateAccountRelate);
}

void PlayerInfo::Analysis_Day(const JsonObject& reply) {
  HOOK(&PlayerInfo::Analysis_Day, this, reply);
  auto record = reply.Find<DayNet>("day");
  if (!record) return;
  UpdateDayData(*record);
  MsgCenter::SendMsgEasy(UIMainPanel::UpdateDay);
  MsgCenter::SendMsgEasy(UIMainPanel::UpdateAccountRelate);
  reply.Take("needFood", needFood);
}

void PlayerInfo::Analysis_Tips(const JsonObject& reply) {
  HOOK(&PlayerInfo::Analysis_Tips, this, reply);
  reply.Take("tips", suggestTips);
}

void PlayerInfo::UpdateGuest(const GuestNet& guest) {
  HOOK(&PlayerInfo::UpdateGuest, this, guest);
  if (auto* known = guestInfos.Find(guest.guestGUID)) {
    (*known)->checkOut = guest.checkOut;
    return;
  }
  guestInfo.push_back(std::make_shared<GuestNet>(guest));
  guestInfos.Add(guest.guestGUID, guestInfo.back());
}

void PlayerInfo::SetGasState(int bit, bool set) {
  gasState = set ? gasState | bit : gasState & ~bit;
}

void PlayerInfo::UpdateGasBonus(int bonus) {
  HOOK(&PlayerInfo::UpdateGasBonus, this, bonus);
  gasBonus = bonus;
  SetGasState(kGasBonusHeld, bonus != 0);
  MsgCenter::SendMsgEasy(UIMainPanel::UpdateAccountRelate);
}

void PlayerInfo::UpdateGasTime(int seconds) {
  HOOK(&PlayerInfo::UpdateGasTime, this, seconds);
  gasNextTimeLeft = seconds;
}

void PlayerInfo::UpdatePBOverdraft(const HeroEatPillTimeLimitNet& limit) {
  HOOK(&PlayerInfo::UpdatePBOverdraft, this, limit);
  pbOverdraft.Set(limit.eventGUID, limit);
  isPbOverdraft = true;
}

void PlayerInfo::SubPBOverdraft(const std::string& event) {
  HOOK(&PlayerInfo::SubPBOverdraft, this, event);
  if (pbOverdraft.Remove(event)) isPbOverdraft = !pbOverdraft.Empty();
}

void PlayerInfo::UpdateSalvationTime(const HeroEatPillTimeLimitNet& limit) {
  HOOK(&PlayerInfo::UpdateSalvationTime, this, limit);
  isSalvation = true;
  salvationTimeLimit = limit;
}

void PlayerInfo::RemoveSalvationTime(const std::string& event) {
  HOOK(&PlayerInfo::RemoveSalvationTime, this, event);
  if (!salvationTimeLimit || salvationTimeLimit->eventGUID != event) return;
  isSalvation = false;
  salvationTimeLimit.reset();
}

void PlayerInfo::UpdateSalvation(const game::SalvationNet& request) {
  HOOK(&PlayerInfo::UpdateSalvation, this, request);
  SalvationNet = request;
}

void PlayerInfo::UpdateStamina(const StaminaNet& record) {
  HOOK(&PlayerInfo::UpdateStamina, this, record);
  stamina = record;
  isUpdateStamina = true;
  MsgCenter::SendMsgEasy(UIMainPanel::UpdateAccountRelate);
}

// StepDayClock counts a long frame in full, because the server's day goes on while the game stalls.
void PlayerInfo::StepDayClock() {
  if (!recordTime || ((lineIsLost || dayWaits) && dayType == DayType::Day)) return;
  ishow = false;
  int seconds = TakeWholeSeconds(deltTime, Clock::UnscaledDelta() * Clock::TimeScale());
  currTime += seconds;
  leftTime -= seconds;
}

void PlayerInfo::OnSecondUpdate() {
  HOOK(&PlayerInfo::OnSecondUpdate, this);
  if (hungerLeftTime > 0) --hungerLeftTime;
}

void PlayerInfo::OnePBOverdraftSecond() {
  HOOK(&PlayerInfo::OnePBOverdraftSecond, this);
  if (!isPbOverdraft) return;
  for (auto& [event, limit] : pbOverdraft) CountDown(limit.leftTime, limit.usedTime);
}

void PlayerInfo::OnSalvationSecond() {
  HOOK(&PlayerInfo::OnSalvationSecond, this);
  if (isSalvation && salvationTimeLimit) CountDown(salvationTimeLimit->leftTime, salvationTimeLimit->usedTime);
}

void PlayerInfo::OnStaminaSecond() {
  HOOK(&PlayerInfo::OnStaminaSecond, this);
  if (isUpdateStamina && stamina) CountDown(stamina->leftTime, stamina->usedTime);
}

void PlayerInfo::OnGasTimeSecond() {
  HOOK(&PlayerInfo::OnGasTimeSecond, this);
  if (gasBonus != 1 && gasNextTimeLeft > 0) --gasNextTimeLeft;
}

TYPES(PlayerInfo);

}  // namespace game
