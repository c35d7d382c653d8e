// An account while a request or the passing of time works on it: look-ups, paying and receiving, and the pushes that
// come of it.
#pragma once

#include <span>

#include "game/data/tables/rows/Buildings.h"
#include "services/Answer.h"
#include "services/accounts/AccountStore.h"
#include "services/motel/Design.h"

namespace services {

using game::BuildState;
using game::BuildType;
using game::Config;
using game::ItemInfo;
using game::ItemType;

inline constexpr ItemInfo Water(int count) {
  return {ItemType::Resource, 1002, count};
}

inline constexpr ItemInfo Fuel(int count) {
  return {ItemType::Resource, 1003, count};
}

inline constexpr ItemInfo Pb(int count) {
  return {ItemType::PB, 1001, count};
}

class Player {
 public:
  Player(Account& account, const Design& design, const AccountStore& everyone)
      : account(account), design(design), everyone(everyone) {}

  Building* FindBuilding(const std::string& guid) const;
  Hero* FindHero(const std::string& guid) const;
  Job* JobAt(const Building& building) const;
  Job* JobOf(const Hero& hero) const;
  // Made if there is none yet.
  Activity& ActivityOf(const std::string& heroGUID, int type);
  std::string NewGuid(char kind);

  const game::BuildingFix& TypeOf(const Building& building) const;
  const game::BuildingLvFix& LevelOf(const Building& building) const;
  int TowerLevel() const;
  int BuildPoints() const;
  // Adds hit points; the building is broken for as long as they are too few to work with.
  void Mend(Building& building, int hitPoints) const;

  // Items and resources alike; empty slots of a price are skipped. A refusal may leave part of the price paid: the
  // handler passes it on, and the server drops the draft.
  int Count(const ItemInfo& kind) const;
  Code Pay(const ItemInfo& price);
  Code Pay(std::span<const ItemInfo> price);
  Code PayWaterFor(int workPoints);
  void Give(const ItemInfo& goods);

  json::value ResourceRecord();
  // Adds "resource", and "items" and "delta" for what was paid and given.
  json::object WithStock(json::object body = {});
  void Push(std::string_view name, json::object body);
  void PushActivities();

  Account& account;
  const Design& design;
  const AccountStore& everyone;
  std::vector<std::pair<std::string, json::object>> pushes;

 private:
  int* ResourceFor(const ItemInfo& kind) const;
  void Change(const ItemInfo& kind, int by);

  std::vector<Stack> changed_, gained_;
};

}  // namespace services
