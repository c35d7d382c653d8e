// PlayerInfo is the player's live state: identity, resources, the motel's day clock and the countdowns that the server
// has started. The reply handlers update it; in between it runs its clocks from the central timer.
#pragma once

#include "game/data/Countdowns.h"
#include "game/data/depot/ArmEquipDataInfo.h"
#include "game/data/heroes/HeroEatPillTimeLimitNet.h"
#include "game/data/json/JsonObject.h"
#include "game/data/player/PlayerRecords.h"
#include "game/data/tables/rows/IdentityValueType.h"

namespace game {

class PlayerInfo : public Hookable {
 public:
  // The bits of `gasState`.
  static constexpr int kGasBonusHeld = 1, kGasOfDayOpen = 2;

  PlayerInfo();

  void UpdateUserInfo(const JsonObject& reply);
  void UpdateUserInfo(const UserInfo& user);
  void UpdateUserPVPBack(const UserInfo& user);
  void UpdateAssestsData(const JsonObject& resource);
  // GetAbsolutelyPbPoint returns the PB that the player may spend: what the player owns and may owe.
  int GetAbsolutelyPbPoint() const;

  void UpdateDayData(const DayResponse& record);
  void UpdateDayData(const DayNet& record);
  void Analysis_Day(const JsonObject& reply);
  void Analysis_Tips(const JsonObject& reply);
  // UpdateGuest keeps one entry for each guest, however often the server names the guest.
  void UpdateGuest(const GuestNet& guest);

  void UpdateGasBonus(int bonus);
  void UpdateGasTime(int seconds);
  void UpdatePBOverdraft(const HeroEatPillTimeLimitNet& limit);
  void SubPBOverdraft(const std::string& event);
  void UpdateSalvationTime(const HeroEatPillTimeLimitNet& limit);
  void RemoveSalvationTime(const std::string& event);
  void UpdateSalvation(const game::SalvationNet& request);
  void UpdateStamina(const StaminaNet& record);

  void ClearFields();

  // Account.
  std::string userID = "0";
  std::string nickName;
  bool dayReady = false;  // the player has a name, so the first day may begin
  int loginDays = 0;
  std::vector<int> teachGuides;  // finished steps of the tutorial
  int gameCount = 0, winCount = 0, killCount = 0;
  int Score = 0, GameCount = 0, WinCount = 0, KillCount = 0;  // as of the sign-in
  BgmData_PlayerInfo bgmData{1001, "BGM_Free_1", 1};
  bool loadIsDone = false;  // a scene has been entered and not yet left

  // Resources.
  Dictionary<IdentityValueType, int> currAssestsData;
  int currHopeValue = 0, maxHopeValue = 0;
  int propBuild = 0, addPortal = 0;
  int configPbPoint = 0;  // how far PB may fall below zero
  bool sellsPb = false;   // the server has a store that sells PB
  int progress = 0;       // of the repair-tool shop
  float gas = 0;
  int gasGet = 0, gasState = 0, gasBonus = 0, gasNextTimeLeft = 0;
  ArmEquipDataInfo armInfo;

  // The day clock is not clamped: it runs past the end of the day until the next day record sets it.
  DayType dayType = DayType::Day;
  int currDays = 0, day = 0, relativeDay = 0;
  int currTime = 0, endTime = 2500, leftTime = 2500;  // seconds of this day or night
  int DaylightLeft() const {                          // seconds; 0 at night and while the clock stands still
    return recordTime && dayType == DayType::Day ? std::max(0, endTime - currTime) : 0;
  }
  int pause = 0;
  // The server then holds its clock until the night has begun.
  bool DayHasRunOut() const { return dayType == DayType::Day && pause == 1 && leftTime <= 0; }
  bool IsDay() const { return dayType == DayType::Day && !DayHasRunOut(); }  // from dawn to dusk
  bool isChangeDay = false;
  bool recordTime = false;  // the clock runs
  bool lineIsLost = false;  // the day waits while the connection to the server is lost
  bool dayWaits = false;  // it also waits while the game is not visible, or the player has a report or question to read
  float deltTime = 0;     // the fraction of a second that is not counted yet
  bool ishow = true;      // true until the clock first runs

  // The night.
  int needFood = 0, useFuel = 0, hungerLeftTime = 0;
  bool canStartNight = false, endDefenceModule = false, allowSkipDefenceModule = false, reconnect2Day = false;
  std::vector<int> suggestTips;

  // Guests, as a list and by GUID; the flags tell the guest manager that there is news.
  std::vector<std::shared_ptr<GuestNet>> guestInfo;
  Dictionary<std::string, std::shared_ptr<GuestNet>> guestInfos;
  bool getGuestNetPush = false, getGuestDayPush = false;

  // The countdowns end nothing by themselves: the server says when something ends.
  std::string eventGUID;  // of the last outing started
  bool isPbOverdraft = false;
  Dictionary<std::string, HeroEatPillTimeLimitNet> pbOverdraft;  // by event
  bool isSalvation = false;
  std::optional<HeroEatPillTimeLimitNet> salvationTimeLimit;
  std::optional<game::SalvationNet> SalvationNet;
  bool isUpdateStamina = false;
  std::optional<StaminaNet> stamina;

  FIELDS(PlayerInfo, userID, nickName, dayReady, loginDays, teachGuides, gameCount, winCount, killCount, Score,
         GameCount, WinCount, KillCount, bgmData, loadIsDone, currAssestsData, currHopeValue, maxHopeValue, propBuild,
         addPortal, configPbPoint, sellsPb, progress, gas, gasGet, gasState, gasBonus, gasNextTimeLeft, armInfo,
         dayType, currDays, day, relativeDay, currTime, endTime, leftTime, pause, isChangeDay, recordTime, lineIsLost,
         dayWaits, deltTime, ishow, needFood, useFuel, hungerLeftTime, canStartNight, endDefenceModule,
         allowSkipDefenceModule, reconnect2Day, suggestTips, guestInfo, guestInfos, getGuestNetPush, getGuestDayPush,
         eventGUID, isPbOverdraft, pbOverdraft, isSalvation, salvationTimeLimit, SalvationNet, isUpdateStamina, stamina)

 private:
  template <class DayRecord>
  void SetClock(const DayRecord& record);
  void SetGasState(int bit, bool set);

  void StepDayClock();
  void OnSecondUpdate();
  void OnePBOverdraftSecond();
  void OnSalvationSecond();
  void OnStaminaSecond();
  void OnGasTimeSecond();

  TimerActions timers_;
};

}  // namespace game
