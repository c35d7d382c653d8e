// Account holds what every feature needs to know of a player; what belongs to one feature is in `states`. The fields
// carry the names that they have on the wire, so that a record is sent as it is stored. Times are countdowns in whole
// seconds, true at the moment `Account::clock`.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "game/data/depot/ItemNet.h"
#include "game/data/heroes/HeroRecords.h"
#include "game/data/player/PlayerRecords.h"
#include "game/data/tables/rows/BuildState.h"
#include "services/accounts/States.h"

namespace services {

using Resources = game::UserResource;
using Stack = game::ItemNet;
// Activity says how much of something rationed was used today. A ration of the whole motel has no hero.
using Activity = game::HeroActivityNet;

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

struct Hero {
  std::string heroGUID{};
  int heroID = 0, posX = 0, posZ = 0, level = 1, workLevel = 1, workExp = 0;
  FIELDS(Hero, heroGUID, heroID, posX, posZ, level, workLevel, workExp)
};

// Timer is anything that ends after a while: see motel/Timers.h. It belongs to the building and the heroes that it
// names.
struct Timer {
  std::string kind{}, eventGUID{};
  std::string buildingGUID{};
  std::vector<std::string> heroIdList{};
  int leftTime = 0, usedTime = 0;
  bool paused = false;
  int processID = 1;      // tells the jobs of one building apart
  std::string data{};     // a job's JSON text for the game
  std::string payload{};  // any number or record, for the timer's own kind
  FIELDS(Timer, kind, eventGUID, buildingGUID, heroIdList, leftTime, usedTime, paused, processID, data, payload)

  template <class T>
  void Carry(const T& value) {
    payload = engine::ToJsonText(engine::WriteNested(value));
  }

  template <class T>
  T Carried() const {
    return engine::FromJson<T>(engine::ParseJson(payload));
  }
};

struct Account {
  std::string userID{}, name{}, nickname{}, tokenDigest{};
  int lastGuid = 0;
  int64_t clock = 0, leftAt = 0;  // seconds since 1970; `leftAt` is when the player last left
  int64_t chance = 0;             // the state of the account's random numbers
  std::vector<int> guides{};
  Resources resource{};
  std::vector<Stack> items{};
  std::vector<Building> buildings{};
  std::vector<Hero> heroes{};
  std::vector<Activity> activities{};
  std::vector<Timer> timers{};
  std::vector<Timer> endedTimers{};  // until the game has surely heard of their end
  game::DayNet day{};
  std::vector<std::string> purchaseDigests{};
  FIELDS(Account, userID, name, nickname, tokenDigest, lastGuid, clock, leftAt, chance, guides, resource, items,
         buildings, heroes, activities, timers, endedTimers, day, purchaseDigests)

  States states{};
};

boost::json::value WriteAccount(const Account& account);
// ReadAccount uses the record up. It throws if the record does not fit.
Account ReadAccount(boost::json::value record);

inline bool operator==(const Account& a, const Account& b) {
  return IsSame(engine::TypeOf<Account>(), &a, &b) && a.states == b.states;
}

}  // namespace services
