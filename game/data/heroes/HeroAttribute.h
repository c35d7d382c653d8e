// HeroAttribute is the live record of one hero: what the server has said about the hero, and what the hero's figure is
// doing.
#pragma once

#include "engine/core/Int2.h"
#include "game/data/buildings/BuildingRecords.h"
#include "game/data/heroes/HeroRecords.h"
#include "game/data/heroes/NpcMsgBase.h"
#include "game/data/tables/rows/HeroPROP.h"

namespace game {

struct BioLevelFix;

enum class HeroLockState { None, Lock, Unlock };
ENUM(HeroLockState, None, Lock, Unlock)

enum class HeroPerformanceType {
  SearchGet,
  SearchTimes,
  ExplotionGet,
  ExplotionTimes,
  FellingGet,
  MiningGet,
  NearDieTimes,
  KillEnemyNum,
  LiveTimes
};
ENUM(HeroPerformanceType, SearchGet, SearchTimes, ExplotionGet, ExplotionTimes, FellingGet, MiningGet, NearDieTimes,
     KillEnemyNum, LiveTimes)

class HeroAttribute : public Hookable {
 public:
  HeroAttribute();

  bool IsRecruited() const { return heroLockState != HeroLockState::Lock; }
  // BioLevel returns the row of the hero's bio level, or null.
  const BioLevelFix* BioLevel() const;

  void UpdateProcess(const std::shared_ptr<BuildingProcessNet>& job);
  void RemoveProgress();

  void UpdateActivityCout(ActivityType type, int count);
  // GetActivityCout returns what is left of the allowance. It is negative if the server has counted more.
  int GetActivityCout(ActivityType type) const;

  int heroId = 0;
  std::string heroGUID;  // empty until the server has reported the hero
  HeroLockState heroLockState = HeroLockState::Lock;
  int bioLevel = 0;
  std::vector<int> currNpcEquibBadage;
  Dictionary<HeroPROP, float> heroAttributePoint;
  int currRadiation = 0, currFatigueValue = 99;
  int currPropContribution = 0, currPropContributionBuild = 0, currTreatedCount = 0;
  Dictionary<HeroPerformanceType, int> currHeroPerformanceData;
  Dictionary<ActivityType, int> heroActivityAccumulated;
  std::shared_ptr<BuildingProcessNet> processNet;  // the job that the hero works on

  // The figure's present order, kept here so that a figure made later resumes it.
  NpcAiState currNpcState = NpcAiState::None;
  Vec3 currPos{}, currLookPos{}, currUsePos{}, currUseLookPos{};
  Int2 currGrid{};
  float walkSpeed = 0, runSpeed = 0;

  FIELDS(HeroAttribute, heroId, heroGUID, heroLockState, bioLevel, currNpcEquibBadage, heroAttributePoint,
         currRadiation, currFatigueValue, currPropContribution, currPropContributionBuild, currTreatedCount,
         currHeroPerformanceData, heroActivityAccumulated, processNet, currNpcState, currPos, currLookPos, currUsePos,
         currUseLookPos, currGrid, walkSpeed, runSpeed)

 private:
  int Allowance(ActivityType type) const;
};

}  // namespace game
