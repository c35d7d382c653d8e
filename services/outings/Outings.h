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
  bool waits = false;               // at the portal, for a match that has not begun
  std::vector<Stack> trunk{};       // what is already safe in the car
  int64_t begun = 0;                // seconds since 1970
  int64_t leftBehind = 0;           // when his time was up before anybody brought him home; 0 if it was not
  bool isUntold = false;            // it is over, but a game that knew nothing of the haul has ended it
  std::vector<Stack> unloaded{};    // what was in the trunk then
  FIELDS(Outing, guid, heroGUID, place, arms, isOver, waits, trunk, begun, leftBehind, isUntold, unloaded)
};

namespace happened {

// His time was up before anybody brought him home. `id` is the place.
inline constexpr const char* kLeftBehind = "LeftBehind";
// Once for every outing, however it ended, unless he has turned round at the portal. `id` is the place.
inline constexpr const char* kCameHome = "CameHome";

}  // namespace happened

// For a hero who is free (CheckFree). Until he is home no other work can be started with him. The result lasts until
// somebody else sets out.
Outing& SendOut(Player& player, const Hero& hero, int place, int seconds, std::vector<std::string> arms = {});
Outing* FindOuting(const Player& player, const std::string& guid);
// The running or last one of that hero; null if he was never out.
Outing* OutingOf(const Player& player, const std::string& heroGUID);
bool IsAway(const Player& player, const Outing& outing);

// What a game says that he has found: things as they were found, and the currencies Food, Water, Fuel, Score and Pb.
struct Haul {
  std::span<const ItemInfo> claimed{};
  int seconds = 0;   // that he has had for it
  ItemInfo saved{};  // what the way home has not cost; it needs no believing
};

// He is home, and what is in the trunk and in the haul is the player's, as far as the place and the time there can give
// it. A second call for the same outing gives nothing more. False if there is no such outing. `bag` is for the player's
// log: who has fallen, or given up, comes without it.
enum class Bag { IsHome, StayedThere };
bool BringHome(Player& player, const std::string& guid, const Haul& haul = {}, Bag bag = Bag::IsHome);
// What was found, beyond doubt, on an outing that is over and `isUntold`.
void BookLate(Player& player, Outing& outing, std::span<const ItemInfo> found);
// How long he is, or was, out of the motel, in seconds.
int TimeAway(const Player& player, const Outing& outing);

// Where a report gives the total of a currency, and not the things that were found: so much petrol, renown or score as
// the cans, notes or souvenirs that it came in.
ItemInfo AsFound(const Design& design, ItemType kind, int amount);

// What can have been found on an outing, whatever a game says: no more than lies there, and than there was time to pick
// up. What is taken out of it is not there a second time.
class Findable {
 public:
  static constexpr int kAsLongAsItTakes = 1'000'000;

  // Of several places the best counts, as often as he has searched one.
  Findable(const Design& design, std::span<const int> places, int visits, int seconds);
  Findable(const Design& design, int place, int seconds = kAsLongAsItTakes)
      : Findable(design, std::span(&place, 1), 1, seconds) {}

  // How many of the stack there can have been.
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
