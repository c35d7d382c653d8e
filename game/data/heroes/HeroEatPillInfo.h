// HeroEatPillInfo holds the time limits that pills, training and books have put on the heroes.
#pragma once

#include "game/data/Countdowns.h"
#include "game/data/heroes/HeroEatPillTimeLimitNet.h"

namespace game {

class HeroEatPillInfo : public Hookable {
 public:
  using Limits = Dictionary<std::string, HeroEatPillTimeLimitNet>;  // by event GUID

  HeroEatPillInfo();

  void AddEatPillLimitTimeData(const HeroEatPillTimeLimitNet& limit);
  void RemoveEatPillLimitTimeData(const std::string& heroGUID, const std::string& eventGUID);
  const Limits* GetEatPillTimeLimitByHeroGUID(const std::string& heroGUID) const;
  const HeroEatPillTimeLimitNet* GetEatPillTimeLimit(const std::string& heroGUID, int limitType,
                                                     int limitSubType) const;
  void ClearFields();

  // The key is the hero's GUID. A limit that has run out stays until the server ends it.
  Dictionary<std::string, Limits> allNetData;
  bool EatPillRecordTimeBegin = false;  // the countdown runs

  FIELDS(HeroEatPillInfo, allNetData, EatPillRecordTimeBegin)

 private:
  void OneSecond();

  TimerActions timers_;
};

}  // namespace game
