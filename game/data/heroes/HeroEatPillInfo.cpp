#include "game/data/heroes/HeroEatPillInfo.h"

#include "game/Common.h"

namespace game {

HeroEatPillInfo::HeroEatPillInfo() {
  HOOK_NEW();
  timers_.Attach(TimerAction::OneSecond, [this] { OneSecond(); });
}

void HeroEatPillInfo::ClearFields() {
  HOOK(&HeroEatPillInfo::ClearFields, this);
  timers_.Detach();
}

void HeroEatPillInfo::AddEatPillLimitTimeData(const HeroEatPillTimeLimitNet& limit) {
  HOOK(&HeroEatPillInfo::AddEatPillLimitTimeData, this, limit);
  allNetData[limit.heroGUID].Set(limit.eventGUID, limit);
}

void HeroEatPillInfo::RemoveEatPillLimitTimeData(const std::string& heroGUID, const std::string& eventGUID) {
  HOOK(&HeroEatPillInfo::RemoveEatPillLimitTimeData, this, heroGUID, eventGUID);
  if (Limits* limits = allNetData.Find(heroGUID)) limits->Remove(eventGUID);
}

const HeroEatPillInfo::Limits* HeroEatPillInfo::GetEatPillTimeLimitByHeroGUID(const std::string& heroGUID) const {
  HOOK(&HeroEatPillInfo::GetEatPillTimeLimitByHeroGUID, this, heroGUID);
  return allNetData.Find(heroGUID);
}

const HeroEatPillTimeLimitNet* HeroEatPillInfo::GetEatPillTimeLimit(const std::string& heroGUID, int limitType,
                                                                    int limitSubType) const {
  HOOK(&HeroEatPillInfo::GetEatPillTimeLimit, this, heroGUID, limitType, limitSubType);
  const Limits* limits = allNetData.Find(heroGUID);
  if (!limits) return nullptr;
  for (const auto& [event, limit] : *limits)
    if (limit.limitType == limitType && limit.limitSubType == limitSubType) return &limit;
  return nullptr;
}

void HeroEatPillInfo::OneSecond() {
  HOOK(&HeroEatPillInfo::OneSecond, this);
  if (!EatPillRecordTimeBegin) return;
  for (auto& [hero, limits] : allNetData)
    for (auto& [event, limit] : limits) CountDown(limit.leftTime, limit.usedTime);
}

TYPES(HeroEatPillInfo);

}  // namespace game
