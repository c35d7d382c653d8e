// Player is an account while a request or the passing of time works on it: look-ups, paying and receiving, and the
// pushes that result. It works on a draft: nothing counts, and no game is told, until all of it has been saved.
#pragma once

#include <algorithm>
#include <span>

#include "game/data/tables/rows/ItemType.h"
#include "services/Answer.h"
#include "services/accounts/AccountStore.h"
#include "services/motel/Design.h"
#include "services/motel/Happening.h"

namespace game {
struct BuildingFix;
struct BuildingLvFix;
}  // namespace game

namespace services {

class Draft;

using game::ActivityType;
using game::BuildState;
using game::BuildType;
using game::Config;
using game::ItemInfo;
using game::ItemType;

// The currencies, as prices and goods.
template <ItemType kType, int kId>
constexpr ItemInfo Amount(int count) {
  return {kType, kId, count};
}
inline constexpr auto Food = Amount<ItemType::Resource, 1001>, Water = Amount<ItemType::Resource, 1002>,
                      Fuel = Amount<ItemType::Resource, 1003>, Score = Amount<ItemType::Resource, 1004>,
                      Pb = Amount<ItemType::Resource, 1005>, Renown = Amount<ItemType::Renown, 1001>,
                      Petrol = Amount<ItemType::Gas, 1001>;

// FindIn returns the first element for which the test holds, or null.
template <class List, class Test>
auto* FindIn(List& list, Test test) {
  const auto found = std::find_if(std::begin(list), std::end(list), test);
  return found == std::end(list) ? nullptr : &*found;
}

// IsBroken says whether a finished building has too few hit points to work with. The `status` of its record follows
// from that.
bool IsBroken(const Design& design, const Building& building);

class Player {
 public:
  // Without a draft, the player has no access to other players or to channels.
  Player(Account& account, const Design& design, const AccountStore& everyone, Draft* draft = nullptr);

  // State returns a feature's own record: see Features::Keeps.
  template <class Record>
  Record& State() const {
    return account.states.Of<Record>();
  }

  Building* FindBuilding(const std::string& guid) const;
  Building* FindFinished(BuildType type) const;  // the first
  Hero* FindHero(const std::string& guid) const;
  std::string NewGuid(char kind);

  // Now returns seconds since 1970, as of the request or of the timer that is ending.
  int64_t Now() const { return account.clock; }
  // Roll excludes `end`; an empty range gives `least`. A refused request does not use up its rolls.
  int Roll(int least, int end);

  const game::BuildingFix& TypeOf(const Building& building) const;
  const game::BuildingLvFix& LevelOf(const Building& building) const;
  int TowerLevel() const;
  int BuildPoints() const;
  // Mend adds hit points. The building stays broken for as long as they are too few to work with.
  void Mend(Building& building, int hitPoints) const;

  // ActivityOf returns today's count, made if there is none yet; every morning sets it to 0.
  Activity& ActivityOf(const std::string& heroGUID, ActivityType type);
  int AllowanceLeft(const Hero& hero, ActivityType type);
  void PushActivities();

  // Count and Pay take items and resources alike; empty slots of a price are skipped. A refusal may leave part of the
  // price paid, so the handler must return it, and the server then drops the draft.
  int Count(const ItemInfo& kind) const;
  Code Pay(const ItemInfo& price);
  Code Pay(std::span<const ItemInfo> price);
  Code PayWaterFor(int workPoints, int savedPercent = 0);
  Code BurnPetrol(float amount);  // petrol is the one currency that has fractions
  void Give(const ItemInfo& goods);
  void GiveUntold(const ItemInfo& goods);  // for callers that tell the game of the gain in a message of their own

  json::value ResourceRecord();
  // WithStock adds "resource", and "items" and "delta" for what was paid and given. Changes that no message carries are
  // pushed without it, too.
  json::object WithStock(json::object body = {});
  // Push sends to the player's game, behind the answer. It does nothing if the game is not connected: the login burst
  // must then say the same.
  void Push(std::string_view name, json::object body);

  void Report(Happening happening);
  void Report(const char* what, const Building& building, int amount = 1);

  // LookAway is called when the game's line ends, or when the game says that the player has stopped looking at it.
  void LookAway();
  void LookBack();

  // Other opens another player on the same draft, brought up to now; null if there is none. To only read, use
  // `everyone`.
  Player* Other(const std::string& userID);
  // Join and Leave concern the line by which the request came. The line leaves all channels when it ends.
  void Join(const std::string& channel);
  void Leave(const std::string& channel);
  bool IsIn(const std::string& channel) const;
  bool IsInvited(const std::string& channel) const;  // to the channel of the player's match
  void Broadcast(const std::string& channel, std::string_view name, json::object body);

  // For the server.
  bool TellListeners();  // false if there was nothing to tell
  void PushUntoldStock();

  Account& account;
  const Design& design;
  const AccountStore& everyone;
  bool isConnected = true;  // the player's game is connected
  bool isLooking = true;    // the player looks at it; if not, time passes as during an absence
  bool isGameMaster = false;
  std::vector<std::pair<std::string, json::object>> pushes;

 private:
  void Change(const ItemInfo& kind, int by);
  Draft& Company() const;

  Draft* draft_;
  std::vector<Stack> changed_, gained_;
  json::value toldResource_;
  std::vector<Happening> unheard_;
};

}  // namespace services
