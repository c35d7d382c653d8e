// Outings of heroes. Whatever sends a hero out of the motel uses these functions, so that every hero comes home again,
// and no haul is lost or counted twice:
//   const std::string guid = SendOut(player, *hero, place, seconds).guid;
//   ...
//   BringHome(player, guid, haul);
// A hero whose time is up comes home without BringHome. BringHome can still book what the
// hero has found, until that hero sets out again.
#pragma once

#include "services/motel/Player.h"

namespace services {

struct Outing {
  std::string guid{}, heroGUID{};
  int place = 0;                    // id of the scene
  std::vector<std::string> arms{};  // GUIDs; they wear out when the hero comes home
  bool isOver = false;              // the haul is booked
  bool waits = false;               // at the portal, for a match that has not begun
  std::vector<Stack> trunk{};       // what is already safe in the car
  int64_t begun = 0;                // seconds since 1970
  int64_t leftBehind = 0;           // when the hero's time ran out; 0 if the hero was brought home before
  bool isUntold = false;            // it is over, but a client that did not know the haul has ended it
  std::vector<Stack> unloaded{};    // what the trunk held at that moment
  FIELDS(Outing, guid, heroGUID, place, arms, isOver, waits, trunk, begun, leftBehind, isUntold, unloaded)
};

namespace happened {

// The hero's time ran out before the client ended the outing. `id` is the place.
inline constexpr const char* kLeftBehind = "LeftBehind";
// Reported once for every outing, however it ended, unless the hero turned round at the portal. `id` is the place.
inline constexpr const char* kCameHome = "CameHome";

}  // namespace happened

// SendOut needs a hero who is free (CheckFree). The hero can do no other work until the outing ends. The returned
// reference is valid until the next call of SendOut.
Outing& SendOut(Player& player, const Hero& hero, int place, int seconds, std::vector<std::string> arms = {});
Outing* FindOuting(const Player& player, const std::string& guid);
// OutingOf returns the hero's current or latest outing; null if the hero has never been away.
Outing* OutingOf(const Player& player, const std::string& heroGUID);
bool IsAway(const Player& player, const Outing& outing);

// Haul is what a client reports as found: things as they were found, and the currencies Food, Water, Fuel, Score and
// Pb.
struct Haul {
  std::span<const ItemInfo> claimed{};
  int seconds = 0;   // that the hero had for finding it
  ItemInfo saved{};  // what the way home did not cost; not checked against the place
};

// BringHome ends the outing, and gives the player the trunk and as much of the haul as the place and the time there
// allow. A second call for the same outing gives nothing more. It returns false if there is no such outing. `bag` is
// for the player's log: a hero who has fallen, or has given up, comes home without the bag.
enum class Bag { IsHome, StayedThere };
bool BringHome(Player& player, const std::string& guid, const Haul& haul = {}, Bag bag = Bag::IsHome);
// BookLate gives the player `found`, which must have been checked already, for an outing that is over and `isUntold`.
void BookLate(Player& player, Outing& outing, std::span<const ItemInfo> found);
// TimeAway returns the outing's length so far, or its whole length, in seconds.
int TimeAway(const Player& player, const Outing& outing);

// AsFound converts the total of a currency into things that were found: petrol, renown or score into the cans, notes or
// souvenirs that it came in.
ItemInfo AsFound(const Design& design, ItemType kind, int amount);

// Findable knows what can have been found on an outing, whatever a client reports: no more than the place holds, and no
// more than there was time to pick up. What Take returns is subtracted from the rest.
class Findable {
 public:
  static constexpr int kAsLongAsItTakes = 1'000'000;

  // Of several places the one with the most counts, once for each of the `visits`.
  Findable(const Design& design, std::span<const int> places, int visits, int seconds);
  Findable(const Design& design, int place, int seconds = kAsLongAsItTakes)
      : Findable(design, std::span(&place, 1), 1, seconds) {}

  // Take returns how many of the stack can have been found.
  int Take(const ItemInfo& stack);
  std::vector<ItemInfo> Take(std::span<const ItemInfo> haul);

 private:
  // All amounts are in what the things are worth at home.
  struct Kind {
    int64_t left = 0, inOneContainer = 0, taken = 0, finds = 0;
  };

  const Design& design_;
  std::map<std::pair<ItemType, int>, Kind> kinds_;
  int64_t findsLeft_;
};

}  // namespace services
