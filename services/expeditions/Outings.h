// Heroes who are away. Every way out of the motel goes through here, so that nobody stays away for ever, and no haul is
// lost or counts twice:
//   const std::string guid = SendOut(player, *hero, place, seconds).guid;
//   ...
//   BringHome(player, guid, haul);
// Who has not been brought home when his time is up comes home by himself. What he has found can still be booked then,
// until he sets out again.
#pragma once

#include "services/motel/Player.h"

namespace services {

struct Outing {
  std::string guid{}, heroGUID{};
  int place = 0;                    // the id of its scene
  std::vector<std::string> arms{};  // GUIDs; they wear out when he comes home
  bool isOver = false;              // the haul is booked
  std::vector<Stack> trunk{};       // what is already safe in the car
  FIELDS(Outing, guid, heroGUID, place, arms, isOver, trunk)
};

namespace happened {

// His time was up before anybody brought him home. `id` is the place.
inline constexpr const char* kLeftBehind = "LeftBehind";
// Once for every outing, however it ended. `id` is the place.
inline constexpr const char* kCameHome = "CameHome";

}  // namespace happened

// For a hero who is free (CheckFree). Until he is home no other work can be started with him. The result lasts until
// somebody else sets out.
Outing& SendOut(Player& player, const Hero& hero, int place, int seconds, std::vector<std::string> arms = {});
Outing* FindOuting(const Player& player, const std::string& guid);
// The running or last one of that hero; null if he was never out.
Outing* OutingOf(const Player& player, const std::string& heroGUID);
bool IsAway(const Player& player, const Outing& outing);

// He is home, and what is in the trunk and in the haul is the player's: things as they were found, and the currencies
// Food, Water, Fuel, Score and Pb, as far as the place can give them. A second call for the same outing gives nothing
// more. False if there is no such outing. `bag` is for the player's log: who has fallen, or given up, comes without it.
enum class Bag { IsHome, StayedThere };
bool BringHome(Player& player, const std::string& guid, std::span<const ItemInfo> haul = {}, Bag bag = Bag::IsHome);

// Where a report gives the total of a currency, and not the things that were found: so much petrol, renown or score as
// the cans, notes or souvenirs that it came in.
ItemInfo AsFound(const Design& design, ItemType kind, int amount);

// The part of a haul that can have been found at the place, or at so many visits to the best of several.
std::vector<ItemInfo> FoundAt(const Design& design, int place, std::span<const ItemInfo> haul);
std::vector<ItemInfo> FoundAt(const Design& design, std::span<const int> places, int visits,
                              std::span<const ItemInfo> haul);

}  // namespace services
