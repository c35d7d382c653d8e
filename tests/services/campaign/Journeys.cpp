/*
 * Sends one free hero on an outing and brings home what was found. GoOut picks the way; each way
 * asks the server for a start, lets the time of the journey pass, draws the outcome by chance and
 * reports it. A way that returns false makes GoOut try the next one. Search settles the haul for
 * all of them, from the boxes of the place and the weight that can be carried.
 */
#include "tests/services/campaign/Journeys.h"

#include <fmt/format.h>

#include "engine/core/Random.h"
#include "game/data/rules/CarRules.h"
#include "game/data/rules/LootRolls.h"
#include "game/data/rules/Matches.h"
#include "game/data/rules/Worth.h"
#include "game/data/tables/rows/Items.h"
#include "game/data/tables/rows/Outings.h"
#include "game/net/requests/MatchRequests.h"
#include "game/net/requests/OutingRequests.h"
#include "services/matches/Portal.h"
#include "services/motel/Heroes.h"
#include "services/outings/Car.h"
#include "services/outings/Fighters.h"
#include "services/outings/Missions.h"
#include "tests/services/campaign/Supplies.h"

namespace services {
namespace {

using engine::Random;
using Mission = game::MarchMissionFix;

constexpr int kSecondsAtAStop = 240, kSecondsOfAMatch = 420, kSecondsOnTheIsland = 300;
constexpr int kSecondsOfALeg = 20, kSecondsAtAStopOfTheDrive = 110;
constexpr int kRadiationOfAJourney = 8;
constexpr float kComesBackFromAMatch = 0.65f, kComesBackFromTheRoad = 0.9f;

// BoxesToOpen returns how many of a place's `count` boxes with that row of loot a player would open. It leaves out what
// defeated enemies drop, rewards for an escort, safes, and the lighthouse's cells. Of hampers there is one, at the far
// end of each stop.
int BoxesToOpen(int row, int count) {
  // These two rows give one box whatever the count. They are tested first because both lie outside
  // the ranges below, which would make them 0: row 1005 with a count of 4 gives 4 boxes, row 1007
  // gives 1, and row 1008 none.
  constexpr int kHamper = 1007, kTheLorrysLoad = 1011;
  if (row == kHamper || row == kTheLorrysLoad) return 1;
  return row <= 1006 || (row > 3000 && row < 3400) ? count : 0;
}

// Open returns what can be taken home from a box with that row of loot.
std::vector<Stack> Open(const Design& design, int row) {
  const auto draw = [](int least, int end) { return Random::Range(least, end); };
  const auto item = [&](ItemType type, int id) { return design.FindItem(int(type), id); };
  std::vector<Stack> found;
  // A row without loot leaves the result empty, so such a box costs the player a turn in Search
  // and yields nothing.
  if (const auto* loot = design.Find<game::BonusConfigFix>(row))
    for (const auto& find : game::loot::Remaining(game::loot::RollCapped(*loot, item, draw)))
      if (!game::rules::StaysOnTheRoad(find.itemType, find.itemId))
        found.push_back({int(find.itemType), find.itemId, find.itemNum});
  return found;
}

// ValueAtHome values rubbish by what the crusher makes of it.
int ValueAtHome(Household& home, const Stack& stack) {
  // The value is that of a single piece, whatever the stack's count, since Search divides it by
  // the weight of one piece. Rubbish without a row of its own is valued like any other item.
  const ItemInfo one{ItemType(stack.itemType), stack.itemID, 1};
  const auto* rubbish =
      one.itemType == ItemType::Material_Rubbish ? home.design.Find<game::Item_14RuFix>(one.itemID) : nullptr;
  return rubbish ? ValueOf(home.design, home.design.Get<game::BonusCrushFix>(rubbish->CrushBonusID).Yield())
                 : ValueOf(home.design, std::span(&one, 1));
}

// Search opens `boxes` of the place's boxes, taken at random, and packs the bag with what is worth the most for its
// weight.
std::vector<Stack> Search(Household& home, int place, int boxes, int grams) {
  const Design& design = home.design;
  std::vector<int> rows;
  const json::value places = design.ServiceFile("Containers.json");
  // Each box becomes an entry of its own, so a row with more boxes is drawn more often. Counts of
  // 2 for row 1001 and 3 for row 1007 give the entries 1001, 1001, 1007. The place must have a key
  // in the file, because at() throws without one.
  for (const auto& [key, count] : places.at(std::to_string(place)).as_object()) {
    const int row = std::stoi(std::string(key));
    rows.insert(rows.end(), size_t(BoxesToOpen(row, int(count.as_int64()))), row);
  }

  std::vector<Stack> found, bag;
  for (; boxes > 0 && !rows.empty(); --boxes) {
    const auto row = rows.begin() + Random::Range(0, int(rows.size()));
    for (const Stack& stack : Open(design, *row)) found.push_back(stack);
    // A box that has been opened cannot be drawn again, and the search ends early when none is
    // left.
    rows.erase(row);
  }
  const auto weight = [&](const Stack& stack) {
    // At least one gram, because the weight is a divisor below.
    return std::max(1, design.FindItem(stack.itemType, stack.itemID)->itemWeight);
  };
  std::ranges::stable_sort(found, std::greater(),
                           [&](const Stack& stack) { return float(ValueAtHome(home, stack)) / float(weight(stack)); });
  for (Stack stack : found) {
    // A stack may be taken in part. With 1000 grams of room and 5 pieces of 300 grams, 3 are
    // packed and 100 grams remain, which a lighter stack further down may still fill.
    stack.count = std::min(stack.count, grams / weight(stack));
    grams -= stack.count * weight(stack);
    if (stack.count > 0) bag.push_back(stack);
  }
  return bag;
}

// ArmsFor returns the first arm that the hero may take along, if there is one.
std::vector<std::string> ArmsFor(Household& home, const Hero& hero) {
  for (const OwnedArm& arm : home.Motel().State<Armoury>().arms) {
    Code refusal = Code::Ok;
    // FighterOf is called only for its refusal, which starts as Ok for each arm. If every arm is
    // refused, the hero goes without one.
    FighterOf(home.Motel(), hero.heroGUID, {arm.weaponGUID}, &refusal);
    if (refusal == Code::Ok) return {arm.weaponGUID};
  }
  return {};
}

int BagOf(Household& home, const Hero& hero) {
  return int(AttributeOf(home.Motel(), hero, game::HeroPROP::LOAD));
}

int RadiationAfter(Household& home, const Hero& hero) {
  // Range leaves out its end, so a journey adds 0 to 15 to the radiation that the hero has now.
  return GrowthOf(home.Motel(), hero).radiation + Random::Range(0, 2 * kRadiationOfAJourney);
}

bool IsOpen(Household& home, const Mission& mission) {
  return mission.IsOpen && CheckMission(home.Motel(), mission) == Code::Ok;
}

// Choose returns one of the three most dangerous missions that are open.
const Mission* Choose(Household& home, game::TaskType kind) {
  std::vector<const Mission*> open;
  for (const auto& [id, mission] : home.design.All<Mission>())
    if (mission->BehaviorType == int(kind) && IsOpen(home, *mission)) open.push_back(mission.get());
  // The most dangerous come first, and the draw is among the first three at most: of dangers 50,
  // 40, 30 and 20, the last is never chosen. With two open missions, either may come up.
  std::ranges::stable_sort(open, std::greater(), &Mission::DangerValue);
  return open.empty() ? nullptr : open[size_t(Random::Range(0, std::min(3, int(open.size()))))];
}

bool GoToAStop(Household& home, const Hero& hero) {
  const Mission* mission = Choose(home, game::TaskType::OffLine);
  if (!mission || home.Ask(game::DungeonSingleStartRequest{.missionID = mission->MissionID,
                                                           .sceneID = mission->SceneID,
                                                           .heroGUID = hero.heroGUID,
                                                           .weapons = ArmsFor(home, hero)}) != Code::Ok)
    return false;
  // The purpose changes only after the start has been granted, so a refused try leaves the
  // ledger's heading as it was.
  home.For(mission->MarchName);
  const std::string guid = FromJson<std::string>(home.Reply().at("dungeonGUID"));
  const int boxes = Random::Range(9, 16), bag = BagOf(home, hero), radiation = RadiationAfter(home, hero);
  home.Pass(kSecondsAtAStop);
  // Death is the default, with no items; the draw below turns it into a return with a haul. The
  // radiation counts either way.
  game::DungeonSingleFinishRequest finish{.dungeonGUID = guid, .status = int(game::PVEFinishStatus::PlayerDie)};
  finish.propRadiation = radiation;
  if (Random::Value() < kComesBackFromTheRoad) {
    finish.status = int(game::PVEFinishStatus::returnBuild);
    finish.items = Search(home, mission->SceneID, boxes, bag);
  }
  return home.Ask(finish) == Code::Ok;
}

// DrawStop draws the stops of a drive as the game does: each place once, by its weight at that stop.
int DrawStop(const Design& design, int stop, std::vector<int>& visited) {
  const auto weight = [stop](const game::OffLineSceneFix& row) {
    const int weights[] = {row.Value_1, row.Value_2, row.Value_3, row.Value_4, row.Value_5};
    return weights[stop - 1];
  };
  std::vector<int> lots;
  for (const auto& [id, row] : design.All<game::OffLineSceneFix>())
    if (row->IsActive && std::ranges::count(visited, id) == 0) lots.insert(lots.end(), size_t(weight(*row)), id);
  // 0 means that no place is left to visit, and Drive then goes home.
  if (lots.empty()) return 0;
  return visited.emplace_back(lots[size_t(Random::Range(0, int(lots.size())))]);
}

int WeightOf(const Design& design, const std::vector<Stack>& items) {
  int grams = 0;
  for (const Stack& stack : items) grams += stack.count * design.FindItem(stack.itemType, stack.itemID)->itemWeight;
  return grams;
}

// Drive turns back when the boot is nearly full.
bool Drive(Household& home, const Hero& hero) {
  constexpr int kHardlyAnyRoom = 3000;  // grams
  if (home.Ask(game::DungeonStartRequest{.heroGUID = hero.heroGUID, .weapons = ArmsFor(home, hero)}) != Code::Ok)
    return false;
  home.For("A drive");
  const std::string guid = FromJson<std::string>(home.Reply().at("dungeonGUID"));
  const int bag = BagOf(home, hero), radiation = RadiationAfter(home, hero);
  int room = CarOf(home.Motel()).Carries(home.design);
  std::vector<int> visited;
  // A boot for 20000 grams that takes 9000 and then 8500 has 2500 left, which is not above 3000,
  // so there is no third stop.
  for (int stop = 1; stop <= 5 && room > kHardlyAnyRoom; ++stop) {
    const int place = DrawStop(home.design, stop, visited);
    if (place == 0) break;
    const auto& row = home.design.Get<game::OffLineSceneFix>(place);
    const int one = Random::Range(row.DisMin, row.DisMax + 1), other = Random::Range(row.DisMin, row.DisMax + 1);
    // The better of two draws counts, so lengths lean towards DisMax. Draws of 12 and 17 give 17
    // at the first stop, and 17 plus twice kFurtherAtEachStop at the third.
    const int length = std::max(one, other) + game::rules::kFurtherAtEachStop * (stop - 1);  // longer finds more
    if (home.Ask(game::DungeonStartFightRequest{.dungeonGUID = guid, .pointID = stop, .length = length}) != Code::Ok)
      break;
    home.Pass(kSecondsOfALeg + kSecondsAtAStopOfTheDrive);
    game::DungeonFinishFightRequest find{.dungeonGUID = guid, .pointID = stop};
    // The bag is empty again at each stop, while the boot fills up over the whole drive, so the
    // smaller of the two sets the limit.
    find.items = Search(home, place, Random::Range(8, 13), std::min(bag, room));
    room -= WeightOf(home.design, find.items);
    if (home.Ask(find) != Code::Ok) return false;
  }
  // A stop that was refused, or a lack of places, only ends the loop; the drive is still finished
  // here with what was found so far.
  return home.Ask(game::DungeonFinishRequest{.dungeonGUID = guid, .status = 1, .propRadiation = radiation}) == Code::Ok;
}

bool GoToTheIsland(Household& home, const Hero& hero) {
  if (home.Ask(game::PVE_IslandStartRequest{.heroGUID = hero.heroGUID, .weapons = ArmsFor(home, hero)}) != Code::Ok)
    return false;
  home.For("The island");
  const std::string guid = FromJson<std::string>(home.Reply().at("islandGUID"));
  const int bag = BagOf(home, hero), radiation = RadiationAfter(home, hero);
  // The 300 seconds pass in five minutes with a heartbeat after each, whose answer does not matter
  // here.
  for (int seconds = 0; seconds < kSecondsOnTheIsland; seconds += 60) {
    home.Pass(60);
    home.Ask(game::HeartbeatRequest{.islandGUID = guid});
  }
  const int kFell = 2, kExit = 3;
  // As at a stop, the hero falls and brings nothing unless the draw below says otherwise.
  game::PVE_IslandFinishRequest finish{.islandGUID = guid, .finishMethod = kFell, .propRadiation = radiation};
  if (Random::Value() < kComesBackFromTheRoad) {
    finish.finishMethod = kExit;
    finish.items = Search(home, int(game::GameSceneID::PVE_Fuel_Beh), Random::Range(8, 14), bag);
  }
  return home.Ask(finish) == Code::Ok;
}

// PlayAMatch enters the portal through a route; the rest is between the relay and the game server.
bool PlayAMatch(Household& home, const Hero& hero) {
  const Mission* mission = Choose(home, game::TaskType::PVPTask);
  const game::MatchPlace* place = mission ? game::FindMatchPlaceOf(mission->MissionID) : nullptr;
  if (!place || home.Ask(game::PvpPortalStartRequest{
                    .heroGUID = hero.heroGUID, .missionID = mission->MissionID, .playerCount = 1}) != Code::Ok)
    return false;
  home.For(mission->MarchName);
  const int bag = BagOf(home, hero);
  std::string outing;
  // Entering and beginning are one piece of work. The outing's name is kept outside it, because
  // BookMatch needs it after the match.
  home.Do([&](Player& player) {
    Answer entered = EnterMatch(player, {.heroID = hero.heroID, .scene = int(place->scene)});
    outing = FromJson<std::string>(entered.body.at("outing"));
    return BeginMatch(player, outing);
  });
  home.Pass(kSecondsOfAMatch);
  // A killed hero gets the full 30 of radiation and no items; one who escapes gets 0 to 29.
  MatchEnd end{.reason = MatchEnd::kKilled,
               .kill = Random::Range(0, 3),
               .radiation = 30,
               .frameNum = kSecondsOfAMatch * kFramesASecond};
  if (Random::Value() < kComesBackFromAMatch) {
    end.reason = MatchEnd::kEscaped;
    end.radiation = Random::Range(0, 30);
    for (const Stack& stack : Search(home, int(place->scene), Random::Range(7, 13), bag))
      end.items.insert(end.items.end(), {stack.itemType, stack.itemID, stack.count});
  }
  return home.Do([&](Player& player) { return BookMatch(player, outing, end); }) == Code::Ok;
}

}  // namespace

// Traveller picks the free hero with the least radiation, the earlier one if two are equal, and
// returns null if none is free. The pointer leads into Motel(), so it holds only until the next
// Ask, Do or Pass.
const Hero* Traveller(Household& home) {
  const Hero* best = nullptr;
  const auto radiation = [&](const Hero& hero) { return GrowthOf(home.Motel(), hero).radiation; };
  for (const Hero& hero : home.Motel().account.heroes)
    if (home.IsFree(hero) && (!best || radiation(hero) < radiation(*best))) best = &hero;
  return best;
}

void GoOut(Household& home) {
  using Way = bool (*)(Household&, const Hero&);
  const Way ways[] = {GoToAStop, Drive, PlayAMatch, Drive, GoToTheIsland, Drive};
  const Hero* found = Traveller(home);
  if (!found) return home.Note("no hero was free to go out");
  // The hero is copied because the ways send requests, and each of these replaces the Player that
  // found points into.
  const Hero hero = *found;
  constexpr int kPlentyOfPetrol = 12;
  // A refused drive is no loss: the round of ways below is tried as well.
  if (home.Count(Petrol(0)) >= kPlentyOfPetrol && Drive(home, hero)) return;
  const int count = int(std::size(ways));
  // The day sets where the round begins, and each way gets one try. Day 1 starts with GoToAStop,
  // day 3 with PlayAMatch, and day 8 with 7 % 6 = 1, a drive. Days must count from 1, or the index
  // would be negative.
  for (int way = home.Motel().account.day.dayCount - 1, tries = 0; tries < count; ++way, ++tries)
    if (ways[way % count](home, hero)) return;
  home.Note("there was no way out");
}

}  // namespace services
