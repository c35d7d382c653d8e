// All that the servers know of one player. The fields carry the names they have on the wire, so that a record is sent
// as it is stored. Times are countdowns in whole seconds, true at the moment `Account::clock`.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Type.h"
#include "game/data/tables/rows/BuildType.h"

namespace services {

struct Resources {
  int water = 0, propBuild = 0, fuel = 0, food = 0, score = 0, hope = 0, hopeMax = 0, portal = 0, pb = 0,
      reputation = 0;
  float gas = 0;
  FIELDS(Resources, water, propBuild, fuel, food, score, hope, hopeMax, portal, pb, reputation, gas)
  bool operator==(const Resources&) const = default;
};

struct Stack {
  int itemType = 0, itemID = 0, count = 0;
  FIELDS(Stack, itemType, itemID, count)
  bool operator==(const Stack&) const = default;
};

struct Building {
  std::string buildingGUID{};
  int buildingID = 0, posX = 0, posZ = 0, orientation = 0;
  game::BuildState status = game::BuildState::Normal;
  int buildingLvID = 0, curHp = 0, radiationStatus = 0, skillLvID = 0;
  int enhance = 0, enhanceValue = 0, enhanceLevel = 1;
  FIELDS(Building, buildingGUID, buildingID, posX, posZ, orientation, status, buildingLvID, curHp, radiationStatus,
         skillLvID, enhance, enhanceValue, enhanceLevel)
  bool operator==(const Building&) const = default;

  bool Is(game::BuildType type) const { return buildingID == static_cast<int>(type); }
  bool Finished() const { return status > game::BuildState::Building; }
};

// The numbers are those by which the game master's window labels a job.
enum class JobKind { Construction = 1, DoorSkill = 4, QuickRepair = 5, Agent = 25 };
ENUM(JobKind, Construction, DoorSkill, QuickRepair, Agent)

struct Job {
  static constexpr int kRunning = 2, kPaused = 3;

  std::string buildingGUID{};
  std::vector<std::string> heroIdList{};
  int buildLeftTime = 0, usedTime = 0, processID = 1;
  std::string data{};
  int status = kRunning;
  JobKind kind = JobKind::Construction;
  int gain = 0;  // what its end adds; the kind knows of what
  std::string eventGUID{};
  FIELDS(Job, buildingGUID, heroIdList, buildLeftTime, usedTime, processID, data, status, kind, gain, eventGUID)
  bool operator==(const Job&) const = default;
};

struct Hero {
  std::string heroGUID{};
  int heroID = 0, posX = 0, posZ = 0, level = 1, workLevel = 1, workExp = 0;
  FIELDS(Hero, heroGUID, heroID, posX, posZ, level, workLevel, workExp)
  bool operator==(const Hero&) const = default;
};

// How much of something rationed was used today. Strengthening is counted for the motel, without a hero.
struct Activity {
  std::string heroGUID{};
  int activityType = 0, accumulated = 0;
  FIELDS(Activity, heroGUID, activityType, accumulated)
  bool operator==(const Activity&) const = default;
};

struct Day {
  static constexpr int kDay = 1001, kNight = 1002;

  int dayCount = 1, day = 1, dayOrNight = kDay, totalTime = 0, leftTime = 0, pause = 0, relativeDay = 1;
  int heldFor = 0;  // since the phase ran out
  FIELDS(Day, dayCount, day, dayOrNight, totalTime, leftTime, pause, relativeDay, heldFor)
  bool operator==(const Day&) const = default;
};

struct NightResult {
  int gateDestroyed = 0, towerDestroyed = 0, destroyedCount = 0, brokenCount = 0;
  FIELDS(NightResult, gateDestroyed, towerDestroyed, destroyedCount, brokenCount)
  bool operator==(const NightResult&) const = default;
};

struct Account {
  std::string userID{}, name{}, nickname{}, tokenDigest{};
  int loginDays = 0, lastLoginDate = 0, lastGuid = 0;
  int64_t clock = 0;
  std::vector<int> guides{};
  Resources resource{};
  std::vector<Stack> items{};
  std::vector<Building> buildings{};
  std::vector<Hero> heroes{};
  std::vector<Activity> activities{};
  std::vector<Job> jobs{};
  std::vector<Job> endedJobs{};  // until the client has surely heard of their end
  Day day{};
  NightResult lastNight{};
  std::vector<std::string> purchaseDigests{};
  FIELDS(Account, userID, name, nickname, tokenDigest, loginDays, lastLoginDate, lastGuid, clock, guides, resource,
         items, buildings, heroes, activities, jobs, endedJobs, day, lastNight, purchaseDigests)
  bool operator==(const Account&) const = default;
};

}  // namespace services
