#include "services/outings/Outings.h"

#include "game/data/rules/Matches.h"
#include "game/data/rules/Worth.h"
#include "game/data/tables/rows/Loot.h"
#include "services/motel/Feature.h"
#include "services/motel/Jobs.h"
#include "services/motel/News.h"
#include "services/motel/Notices.h"
#include "services/outings/Fighters.h"

namespace services {
namespace {

// This file in content/Services says for each place how many containers there can hold which row of loot.
constexpr const char* kContainers = "Containers.json";

struct Travels {
  std::vector<Outing> outings{};  // each hero's latest; before them, those whose bag is on another machine
  FIELDS(Travels, outings)
};

// ForgetTheOldest limits the number of bags that wait on other machines: such a machine may never be used again.
void ForgetTheOldest(std::vector<Outing>& outings) {
  constexpr int kMostBagsElsewhere = 8;
  while (std::ranges::count_if(outings, &Outing::isUntold) > kMostBagsElsewhere)
    outings.erase(std::ranges::find_if(outings, &Outing::isUntold));
}

// An outing is forgotten if the tables no longer have its hero.
bool ForgetOutingsOfUnknownHeroes(Player& player) {
  return std::erase_if(player.State<Travels>().outings,
                       [&](const Outing& outing) { return !player.FindHero(outing.heroGUID); }) > 0;
}

void LeaveBehind(Player& player, const Timer& absence) {
  Outing* outing = OutingOf(player, absence.heroIdList.at(0));
  if (!outing) return;
  outing->leftBehind = outing->begun + absence.usedTime;
  player.Report({.what = happened::kLeftBehind, .id = outing->place, .heroGUID = outing->heroGUID});
}

// A client whose line broke on the way to a match shows the hero as away. Only this push corrects that.
void TellHeroIsBack(Player& player, const Timer& absence) {
  const Outing* outing = FindOuting(player, absence.eventGUID);
  if (!outing || !game::FindMatchPlace(static_cast<game::GameSceneID>(outing->place))) return;
  if (CheckFree(player, player.FindHero(outing->heroGUID)) == Code::Ok)  // the hero may be at work by the next sign-in
    player.Push("OnLeavePvp", {{"heroGUID", outing->heroGUID}});
}

constexpr TimerKind kAway{.name = "Away", .blocksHeroes = true, .ends = LeaveBehind, .tells = TellHeroIsBack};

// A find is one kind of thing from one container. A player cannot pick up more finds than this.
constexpr int kFindsASecond = 1;

ItemInfo WorthOf(const Design& design, const ItemInfo& stack) {
  const game::Item_Fix* item = design.FindItem(int(stack.itemType), stack.itemID);
  if (!item || stack.itemCount <= 0) return {};
  const ItemInfo currency = game::rules::WorthAtHome(*item);
  return currency.itemCount > 0 ? currency : ItemInfo{stack.itemType, stack.itemID, 1};
}

// Amounts of items and currencies. Food, money and the like count as the currency that they turn into.
using Amounts = std::map<std::pair<ItemType, int>, int64_t>;

// MostIn returns the most that one container with that row of loot can hold.
Amounts MostIn(const Design& design, int row) {
  Amounts most;
  const auto add = [&](const ItemInfo& stack) {
    const ItemInfo worth = WorthOf(design, stack);
    if (worth.itemCount > 0) most[{worth.itemType, worth.itemID}] += int64_t{stack.itemCount} * worth.itemCount;
  };
  if (const auto* loot = design.Find<game::BonusConfigFix>(row)) {
    for (const auto* list : {&loot->safeList, &loot->randomList})
      for (const game::BonusConfigData& entry : *list) add({entry.type, entry.id, entry.maxNum});
  }
  if (const auto* reward = design.Find<game::BounsDataFix>(row))
    for (const game::BounsDataFix_Item& slot : reward->Slots()) add({slot.itemType, slot.itemID, slot.itemCount});
  return most;
}

constexpr const char* kBroughtHome = "OnBroughtHome";

// Earlier versions kept the lists among the timers. They took a list for read if the player was there for some seconds
// after it had come.
struct Brought {
  std::vector<Stack> items{};
  int64_t at = 0;
  FIELDS(Brought, items, at)

  bool IsRead(const Account& account) const {
    constexpr int kSecondsToSeeIt = 5;
    return at > 0 && at + kSecondsToSeeIt < account.leftAt;
  }
};

constexpr TimerKind kFormerList{.name = "Homecoming"};

bool TellOfFormerLists(Player& player) {
  std::vector<Timer>& ended = player.account.endedTimers;
  const std::vector<Timer> before = ended;
  std::erase_if(ended, [](const Timer& timer) { return timer == kFormerList; });
  for (const Timer& timer : before) {
    if (!(timer == kFormerList)) continue;
    const auto brought = timer.Carried<Brought>();
    if (!brought.IsRead(player.account)) TellUntilShown(player, kBroughtHome, {{"items", WriteNested(brought.items)}});
  }
  return ended.size() != before.size();
}

// Homecoming gives the player what the hero brings home, and lists it in a message of its own. So the client does not
// mistake it for what was gained in the motel meanwhile.
class Homecoming {
 public:
  explicit Homecoming(Player& player) : player_(player) {}

  void Give(const ItemInfo& found) {
    const ItemInfo worth = WorthOf(player_.design, found);
    const ItemInfo given{worth.itemType, worth.itemID, worth.itemCount * found.itemCount};
    player_.GiveUntold(given);
    // Petrol and renown have no picture of their own, so the list shows the cans and notes that they came in.
    Note(given.itemType == ItemType::Resource ? given : found);
  }

  // Tell returns false if there is nothing to list, and no lost bag to tell of.
  bool Tell(const Outing& outing, const std::vector<OwnedArm>& usedUp, Bag bag) const {
    const bool isLost = bag == Bag::StayedThere;
    if (gains_.empty() && !isLost) return false;
    const bool isOfAMatch = game::FindMatchPlace(static_cast<game::GameSceneID>(outing.place)) != nullptr;
    TellUntilShown(player_, kBroughtHome,
                   {{"outing", outing.guid},
                    {"heroID", HeroNumber(player_, outing.heroGUID)},
                    {"items", WriteNested(gains_)},
                    {"wornOut", WriteNested(usedUp)},
                    {"isLost", isLost},
                    {"isOfAMatch", isOfAMatch}});
    return true;
  }

 private:
  void Note(const ItemInfo& gain) {
    if (gain.itemCount < 1) return;
    Stack* known = FindIn(gains_, [&](const Stack& stack) {
      return stack.itemType == int(gain.itemType) && stack.itemID == gain.itemID;
    });
    (known ? *known : gains_.emplace_back(Stack{int(gain.itemType), gain.itemID, 0})).count += gain.itemCount;
  }

  Player& player_;
  std::vector<Stack> gains_;
};

// TellHomecoming writes the return from a match, the island or a stop into the player's log.
void TellHomecoming(Player& player, const Outing& outing, const std::vector<OwnedArm>& usedUp, Bag bag, Shown shown) {
  json::array arms;
  for (const OwnedArm& arm : usedUp) arms.push_back(json::array{arm.weaponType, arm.weaponID});
  const int hero = HeroNumber(player, outing.heroGUID);
  const game::GameSceneID place{outing.place};
  const game::MatchPlace* match = game::FindMatchPlace(place);
  json::array numbers{hero};
  if (match) numbers.insert(numbers.end(), {0, match->mission});
  numbers.emplace_back(std::move(arms));
  if (bag == Bag::StayedThere) numbers.emplace_back(1);
  const bool fromTheIsland = place == game::GameSceneID::PVE_Fuel_Beh;
  Notify(player,
         match           ? Notice::PVPBack
         : fromTheIsland ? Notice::PVEBack
                         : Notice::DungeonBack,
         std::move(numbers), shown);
}

}  // namespace

Outing& SendOut(Player& player, const Hero& hero, int place, int seconds, std::vector<std::string> arms) {
  if (const Outing* last = OutingOf(player, hero.heroGUID)) BringHome(player, last->guid);
  std::vector<Outing>& outings = player.State<Travels>().outings;
  std::erase_if(outings, [&](const Outing& outing) { return outing.heroGUID == hero.heroGUID && !outing.isUntold; });
  ForgetTheOldest(outings);
  const Timer absence = StartTimer(player, kAway, seconds, {.heroIdList = {hero.heroGUID}});
  return outings.emplace_back(Outing{.guid = absence.eventGUID,
                                     .heroGUID = hero.heroGUID,
                                     .place = place,
                                     .arms = std::move(arms),
                                     .begun = player.Now()});
}

Outing* FindOuting(const Player& player, const std::string& guid) {
  return FindIn(player.State<Travels>().outings, [&](const Outing& outing) { return outing.guid == guid; });
}

Outing* OutingOf(const Player& player, const std::string& heroGUID) {
  Outing* latest = nullptr;
  for (Outing& outing : player.State<Travels>().outings)
    if (outing.heroGUID == heroGUID) latest = &outing;
  return latest;
}

bool IsAway(const Player& player, const Outing& outing) {
  return FindEvent(player, outing.guid) != nullptr;
}

bool BringHome(Player& player, const std::string& guid, const Haul& haul, Bag bag) {
  Outing* outing = FindOuting(player, guid);
  if (!outing) return false;
  if (const Timer* absence = FindEvent(player, guid)) CancelTimer(player, *absence);
  if (std::exchange(outing->isOver, true) || outing->waits) return true;
  const std::vector<OwnedArm> usedUp = WearOut(player, outing->arms);
  Homecoming homecoming(player);
  for (const Stack& stack : std::exchange(outing->trunk, {}))
    homecoming.Give({ItemType(stack.itemType), stack.itemID, stack.count});
  for (const ItemInfo& found : Findable(player.design, outing->place, haul.seconds).Take(haul.claimed))
    homecoming.Give(found);
  homecoming.Give(haul.saved);
  const bool isTold = homecoming.Tell(*outing, usedUp, bag);
  player.Report({.what = happened::kCameHome, .id = outing->place, .heroGUID = outing->heroGUID});
  TellHomecoming(player, *outing, usedUp, bag, isTold ? Shown::InAWindow : Shown::AtOnce);
  return true;
}

void BookLate(Player& player, Outing& outing, std::span<const ItemInfo> found) {
  if (!std::exchange(outing.isUntold, false)) return;
  Homecoming homecoming(player);
  for (const ItemInfo& stack : found) homecoming.Give(stack);
  homecoming.Tell(outing, {}, Bag::IsHome);
}

// The timer is preferred to `begun`, because the machine's clock may have been set back since the departure.
int TimeAway(const Player& player, const Outing& outing) {
  if (const Timer* absence = FindEvent(player, outing.guid)) return absence->usedTime;
  const int64_t end = outing.leftBehind ? outing.leftBehind : player.Now();
  return int(std::clamp<int64_t>(end - outing.begun, 0, Findable::kAsLongAsItTakes));
}

ItemInfo AsFound(const Design& design, ItemType kind, int amount) {
  const int first = 1001;
  const int each = WorthOf(design, {kind, first, 1}).itemCount;
  return {kind, first, each > 0 ? amount / each : 0};
}

Findable::Findable(const Design& design, std::span<const int> places, int visits, int seconds)
    : design_(design), findsLeft_(int64_t{kFindsASecond} * std::max(0, seconds)) {
  const json::object& containers = design.ServiceFile(kContainers).as_object();
  for (const int place : places) {
    const json::value* held = containers.if_contains(std::to_string(place));
    if (!held) continue;
    Amounts here;
    for (const auto& [row, howMany] : held->as_object()) {
      for (const auto& [kind, most] : MostIn(design, std::stoi(std::string(row)))) {
        here[kind] += most * howMany.as_int64() * visits;
        kinds_[kind].inOneContainer = std::max(kinds_[kind].inOneContainer, most);
      }
    }
    for (const auto& [kind, most] : here) kinds_[kind].left = std::max(kinds_[kind].left, most);
  }
}

int Findable::Take(const ItemInfo& stack) {
  const ItemInfo worth = WorthOf(design_, stack);
  const auto found = kinds_.find({worth.itemType, worth.itemID});
  if (worth.itemCount == 0 || found == kinds_.end()) return 0;
  Kind& kind = found->second;
  const int64_t inTime = (kind.finds + findsLeft_) * kind.inOneContainer - kind.taken;
  const int64_t count = std::min<int64_t>(stack.itemCount, std::min(kind.left, inTime) / worth.itemCount);
  kind.left -= count * worth.itemCount;
  kind.taken += count * worth.itemCount;
  const int64_t finds = (kind.taken + kind.inOneContainer - 1) / kind.inOneContainer;
  findsLeft_ -= finds - std::exchange(kind.finds, finds);
  return int(count);
}

std::vector<ItemInfo> Findable::Take(std::span<const ItemInfo> haul) {
  std::vector<ItemInfo> taken;
  for (ItemInfo stack : haul) {
    stack.itemCount = Take(stack);
    if (stack.itemCount > 0) taken.push_back(stack);
  }
  return taken;
}

FEATURE(Outings) {
  feature.Keeps<Travels>();
  feature.Runs(kAway);
  feature.Runs(kFormerList);
  feature.Mends(ForgetOutingsOfUnknownHeroes);
  feature.Mends(TellOfFormerLists);
}

}  // namespace services
