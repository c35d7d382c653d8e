// Solo outings: stops, drives and the island, which the client plays without other players. The client reports how they
// went, so a report is believed only as far as the place, the trunk and the tank allow.
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Item_Fix.h"
#include "services/outings/Car.h"
#include "services/outings/Missions.h"
#include "services/outings/Outings.h"

#include "game/data/outings/DungeonFinishData.h"
#include "game/data/rules/Boot.h"
#include "game/data/rules/CarRules.h"
#include "game/data/rules/Visits.h"
#include "game/net/requests/OutingRequests.h"
#include "services/motel/DayClock.h"
#include "services/motel/Feature.h"
#include "services/motel/Jobs.h"
#include "services/outings/Fighters.h"

namespace services {
namespace {

constexpr Code kOutingIsOver{21804}, kNotInTheTrunk{21805}, kNoSuchLeg{21806}, kCarIsOut{21808};

constexpr int kIsland = 5000;                 // id of its mission
constexpr int kIslandPatience = 90;           // seconds without a heartbeat, after which the hero comes home
constexpr int kShortestCrossing = 30;         // seconds; six islands cannot be crossed in less
constexpr int kLongestOuting = 24 * 60 * 60;  // seconds; a minimized game stands still overnight
constexpr int kLastStop = 5;
// How the island can end. 1 means that the hero left before the exit.
constexpr int kFellOnTheIsland = 2, kReachedItsExit = 3;

// What is kept of a solo outing beside its Outing.
struct SoloOuting {
  std::string guid{};
  int mission = 0;
  int stop = 0, searched = 0;     // on a drive: the last stop that was reached, and the last that was left
  std::vector<Stack> lastFind{};  // what went into the trunk at that stop
  float tank = 0;                 // litres
  int leg = 0;                    // kilometres driven to that stop
  float burnt = 0;                // litres burnt on that leg
  bool hasBegun = false;          // the client has shown that the hero is on the island, or on a drive at that stop
  FIELDS(SoloOuting, guid, mission, stop, searched, lastFind, tank, leg, burnt, hasBegun)
};

// Accounts on disk know this record and its field by these names.
struct Runs {
  std::vector<SoloOuting> runs{};
  FIELDS(Runs, runs)
};

SoloOuting* FindSolo(const Player& player, const std::string& guid) {
  return FindIn(player.State<Runs>().runs, [&](const SoloOuting& solo) { return solo.guid == guid; });
}

// A SoloOuting can outlast its Outing, which is dropped when the hero sets out again.
struct Known {
  SoloOuting* solo = nullptr;
  Outing* outing = nullptr;

  explicit operator bool() const { return solo && outing; }
};

// FindSolo returns nothing if the outing is of another kind: each kind has its own routes, with different costs and
// gains.
Known FindSolo(const Player& player, const std::string& guid, game::TaskType kind) {
  const Known known{FindSolo(player, guid), FindOuting(player, guid)};
  const auto* mission = known ? player.design.Find<game::MarchMissionFix>(known.solo->mission) : nullptr;
  return mission && game::TaskType(mission->BehaviorType) == kind ? known : Known{};
}

Known FindDrive(const Player& player, const std::string& guid) {
  const Known drive = FindSolo(player, guid, game::TaskType::OffLineMap);
  return drive && !drive.outing->isOver ? drive : Known{};
}

json::object WithFighter(const Player& player, const Outing& outing, json::object body) {
  const Fighter fighter = FighterOf(player, outing.heroGUID, outing.arms);
  const game::HeroNet hero{.heroGUID = fighter.heroGUID,
                           .heroID = fighter.heroID,
                           .propRadiation = GrowthOf(player, *player.FindHero(outing.heroGUID)).radiation,
                           .level = fighter.bioLevel,
                           .props = fighter.props};
  body["hero"] = WriteNested(hero);
  body["weapons"] = WriteNested(fighter.weapons);
  body["trains"] = WriteNested(fighter.trains);
  return body;
}

// An outing counts towards the day's number when it ends. So CheckMission must also be told of those under way.
int UnderWay(const Player& player, int mission) {
  return int(std::ranges::count_if(player.State<Runs>().runs, [&](const SoloOuting& solo) {
    const Outing* outing = FindOuting(player, solo.guid);
    return solo.mission == mission && outing && !outing->isOver;
  }));
}

Code CheckDeparture(const Player& player, const game::MarchMissionFix& mission, const std::string& heroGUID,
                    const std::vector<std::string>& arms) {
  if (const Code code = CheckMission(player, mission, UnderWay(player, mission.MissionID)); code != Code::Ok)
    return code;
  if (IsNight(player)) return Code::NotNow;
  if (const Code code = CheckFree(player, player.FindHero(heroGUID)); code != Code::Ok) return code;
  Code refusal = Code::Ok;
  FighterOf(player, heroGUID, arms, &refusal);
  return refusal;
}

SoloOuting& Depart(Player& player, const game::MarchMissionFix& mission, const std::string& heroGUID,
                   std::vector<std::string> arms, int seconds) {
  const Outing outing = SendOut(player, *player.FindHero(heroGUID), mission.SceneID, seconds, std::move(arms));
  std::vector<SoloOuting>& runs = player.State<Runs>().runs;
  std::erase_if(runs, [&](const SoloOuting& solo) { return !FindOuting(player, solo.guid); });
  return runs.emplace_back(SoloOuting{.guid = outing.guid, .mission = mission.MissionID});
}

// An outing that was broken off, because the game was closed or the line was lost, is not counted.
void CountVisit(Player& player, const std::string& guid) {
  const SoloOuting* solo = FindSolo(player, guid);
  const Outing* outing = FindOuting(player, guid);
  if (solo && outing && (!outing->isOver || outing->isUntold)) CountMission(player, solo->mission);
}

struct Return {
  std::string guid{};
  int radiation = 0;
  std::vector<ItemInfo> haul{};
  Bag bag = Bag::IsHome;
  ItemInfo saved{};  // by leaving the island through its exit
};

Bag BagAfter(int status) {
  return game::PVEFinishStatus(status) == game::PVEFinishStatus::PlayerDie ? Bag::StayedThere : Bag::IsHome;
}

// An outing that is over already gets the same answer again, because the first answer may have been lost.
Answer EndOuting(Player& player, const Return& back) {
  Outing* outing = FindOuting(player, back.guid);
  if (!outing || !FindSolo(player, back.guid)) return kOutingIsOver;
  if (outing->isUntold) {  // the hero has been home since, and may be at work
    std::vector<ItemInfo> found = Findable(player.design, outing->place, TimeAway(player, *outing)).Take(back.haul);
    found.push_back(back.saved);
    BookLate(player, *outing, found);
    return player.WithStock({{"isLate", true}});
  }
  Hero& hero = *player.FindHero(outing->heroGUID);
  if (!outing->isOver) {
    int& radiation = GrowthOf(player, hero).radiation;
    const int now = std::clamp(back.radiation, radiation, std::max(radiation, 100));
    if (std::exchange(radiation, now) != now) player.Push("OnUpdateHeros", {{"heros", HeroRecords(player)}});
  }
  BringHome(player, back.guid, {back.haul, TimeAway(player, *outing), back.saved}, back.bag);
  return player.WithStock({{"heroGUID", hero.heroGUID},
                           {"hero", WriteNested(game::HeroNet{.heroGUID = hero.heroGUID,
                                                              .heroID = hero.heroID,
                                                              .propRadiation = GrowthOf(player, hero).radiation,
                                                              .level = hero.level})}});
}

template <class Finish>
std::vector<ItemInfo> HaulOf(const Design& design, const Finish& finish) {
  std::vector<ItemInfo> haul{Food(finish.food), Water(finish.water), Fuel(finish.fuel), Pb(finish.pb),
                             AsFound(design, ItemType::Renown, finish.reputation)};
  for (const Stack& stack : finish.items) haul.push_back({ItemType(stack.itemType), stack.itemID, stack.count});
  return haul;
}

// ---- Stops that are searched alone.

Answer StartStop(Player& player, const game::DungeonSingleStartRequest& request) {
  const game::MarchMissionFix* mission = player.design.Find<game::MarchMissionFix>(request.missionID);
  if (!mission || mission->BehaviorType != int(game::TaskType::OffLine) || mission->SceneID != request.sceneID)
    return Code::BadRequest;
  if (const Code code = CheckDeparture(player, *mission, request.heroGUID, request.weapons); code != Code::Ok)
    return code;

  const SoloOuting solo = Depart(player, *mission, request.heroGUID, request.weapons, kLongestOuting);
  return WithFighter(player, *FindOuting(player, solo.guid),
                     {{"dungeonGUID", solo.guid}, {"sceneID", request.sceneID}, {"missionID", request.missionID}});
}

Answer EndStop(Player& player, const game::DungeonSingleFinishRequest& request) {
  if (!FindSolo(player, request.dungeonGUID, game::TaskType::OffLine)) return kOutingIsOver;
  CountVisit(player, request.dungeonGUID);
  Return back{.guid = request.dungeonGUID, .radiation = request.propRadiation, .bag = BagAfter(request.status)};
  if (game::PVEFinishStatus(request.status) == game::PVEFinishStatus::returnBuild) {
    back.haul = HaulOf(player.design, request);
    back.haul.push_back(AsFound(player.design, ItemType::Gas, int(std::clamp(request.gas, 0.f, 1e6f))));
  }
  return EndOuting(player, back);
}

// ---- Drives. The server keeps the trunk, so the client does not report its contents at the end.

std::vector<int> AllStops(const Design& design) {
  std::vector<int> stops;
  for (const auto& [id, row] : design.All<game::OffLineSceneFix>())
    if (row->IsActive) stops.push_back(id);
  return stops;
}

int WeightOf(const Design& design, const Stack& stack) {
  const game::Item_Fix* item = design.FindItem(stack.itemType, stack.itemID);
  return item ? item->itemWeight : 0;
}

void AddTo(std::vector<Stack>& trunk, const Stack& change) {
  Stack* known = FindIn(
      trunk, [&](const Stack& stack) { return stack.itemType == change.itemType && stack.itemID == change.itemID; });
  (known ? *known : trunk.emplace_back(Stack{change.itemType, change.itemID, 0})).count += change.count;
  std::erase_if(trunk, [](const Stack& stack) { return stack.count <= 0; });
}

int CountIn(const std::vector<Stack>& trunk, const ItemInfo& kind) {
  const Stack* known = FindIn(
      trunk, [&](const Stack& stack) { return stack.itemType == int(kind.itemType) && stack.itemID == kind.itemID; });
  return known ? known->count : 0;
}

std::vector<ItemInfo> AsItems(const std::vector<Stack>& stacks) {
  std::vector<ItemInfo> items;
  for (const Stack& stack : stacks) items.push_back({ItemType(stack.itemType), stack.itemID, stack.count});
  return items;
}

// Load leaves out what does not fit or cannot have been found, and returns what it has moved.
std::vector<Stack> Load(Player& player, Outing& outing, int stops, const std::vector<Stack>& bag) {
  const Design& design = player.design;
  Findable findable(design, AllStops(design), stops, TimeAway(player, outing));
  int64_t room = CarOf(player).Carries(design);
  for (const Stack& stack : outing.trunk) {
    room -= int64_t{WeightOf(design, stack)} * stack.count;
    findable.Take({ItemType(stack.itemType), stack.itemID, stack.count});
  }
  std::vector<ItemInfo> found = findable.Take(AsItems(bag));
  const auto rowOf = [&](const ItemInfo& stack) { return design.FindItem(int(stack.itemType), stack.itemID); };
  std::vector<Stack> moved;
  for (const ItemInfo& stack : game::rules::LoadBoot(found, room, rowOf)) {
    moved.push_back({int(stack.itemType), stack.itemID, stack.itemCount});
    AddTo(outing.trunk, moved.back());
  }
  return moved;
}

bool IsTheCarOut(const Player& player, int mission) {
  return std::ranges::any_of(player.State<Runs>().runs, [&](const SoloOuting& solo) {
    const Outing* outing = FindOuting(player, solo.guid);
    return solo.mission == mission && outing && IsAway(player, *outing);
  });
}

Answer StartDrive(Player& player, const game::DungeonStartRequest& request) {
  const auto* mission = player.design.Last<game::MarchMissionFix>(
      [](const auto& row) { return row.BehaviorType == int(game::TaskType::OffLineMap); });
  const Building* car = player.FindFinished(BuildType::Car);
  if (!mission || !car) return Code::NoSuchBuilding;
  const auto no = game::rules::MayDrive(CheckIdle(player, car) != Code::Ok, car->status == BuildState::Broken,
                                        player.account.resource.gas, player.design.All<game::ConfigFix>());
  if (no != game::rules::Refusal::None) return Code(no);
  if (IsTheCarOut(player, mission->MissionID)) return kCarIsOut;
  if (const Code code = CheckDeparture(player, *mission, request.heroGUID, request.weapons); code != Code::Ok)
    return code;

  SoloOuting& solo = Depart(player, *mission, request.heroGUID, request.weapons, kLongestOuting);
  solo.tank = std::min(player.account.resource.gas, float(CarOf(player).Holds(player.design)));
  return json::object{{"dungeonGUID", solo.guid}, {"gas", solo.tank}, {"heroGUID", request.heroGUID}};
}

bool IsALeg(const Design& design, int stop, int length) {
  int least = INT_MAX, most = 0;
  for (const auto& [id, row] : design.All<game::OffLineSceneFix>()) {
    if (!row->IsActive) continue;
    least = std::min(least, row->DisMin);
    most = std::max(most, row->DisMax);
  }
  const int further = game::rules::kFurtherAtEachStop * (stop - 1);
  return length >= least + further && length <= most + further;
}

// The last leg has been paid for, and the hero has not left the stop at its end yet.
bool IsOnTheLastLeg(const SoloOuting& solo) {
  return solo.searched != solo.stop;
}

// If the client never got the answer to DriveOn, the hero may choose another stop, and this leg's petrol is given back.
// A client that has opened the boot at the stop did get the answer.
void TakeBackTheLeg(Player& player, SoloOuting& solo) {
  if (!IsOnTheLastLeg(solo) || solo.hasBegun) return;
  const float petrol = std::exchange(solo.burnt, 0);
  player.account.resource.gas += petrol;
  solo.tank += petrol;
  solo.searched = --solo.stop;
}

Code TakeTheRoad(Player& player, SoloOuting& solo, const game::DungeonStartFightRequest& request) {
  if (request.pointID != solo.stop + 1 || IsOnTheLastLeg(solo) || solo.stop == kLastStop ||
      !IsALeg(player.design, request.pointID, request.length))
    return kNoSuchLeg;
  const float needed = game::rules::PetrolFor(request.length, CarOf(player).Burns(player.design));
  if (!game::rules::IsPetrolEnough(solo.tank, needed)) return Code::NotEnoughPetrol;
  const float petrol = std::min(needed, solo.tank);
  if (const Code code = player.BurnPetrol(petrol); code != Code::Ok) return code;
  solo.tank -= petrol;
  solo.burnt = petrol;
  solo.leg = request.length;
  solo.hasBegun = false;
  ++solo.stop;
  return Code::Ok;
}

// A repeated request for the same leg costs nothing more and gets the same answer.
Answer DriveOn(Player& player, const game::DungeonStartFightRequest& request) {
  const auto [solo, outing] = FindDrive(player, request.dungeonGUID);
  if (!solo || !IsAway(player, *outing)) return kOutingIsOver;
  const bool isAskedAgain = request.pointID == solo->stop && IsOnTheLastLeg(*solo);
  if (!isAskedAgain || request.length != solo->leg) {
    if (isAskedAgain) TakeBackTheLeg(player, *solo);
    if (const Code code = TakeTheRoad(player, *solo, request); code != Code::Ok) return code;
  }
  return WithFighter(player, *outing, {{"gas", solo->tank}});
}

// LeaveStopLate books the bag of the last stop, which is reported after the car is home.
Answer LeaveStopLate(Player& player, const game::DungeonFinishFightRequest& request) {
  const auto [solo, outing] = FindSolo(player, request.dungeonGUID, game::TaskType::OffLineMap);
  if (!solo || !outing->isUntold || request.pointID != solo->stop) return kOutingIsOver;
  std::vector<ItemInfo> found;
  if (IsOnTheLastLeg(*solo)) {
    outing->trunk = outing->unloaded;
    solo->lastFind = Load(player, *outing, solo->stop, request.items);
    outing->trunk.clear();
    solo->searched = solo->stop;
    found = AsItems(solo->lastFind);
  }
  BookLate(player, *outing, found);
  return player.WithStock({{"delta", WriteNested(solo->lastFind)}, {"isLate", true}});
}

Answer LeaveStop(Player& player, const game::DungeonFinishFightRequest& request) {
  const auto [solo, outing] = FindDrive(player, request.dungeonGUID);
  if (!solo) return LeaveStopLate(player, request);
  if (request.pointID != solo->stop) return kNoSuchLeg;
  if (std::exchange(solo->searched, solo->stop) != solo->stop)
    solo->lastFind = Load(player, *outing, solo->stop, request.items);
  return json::object{{"delta", WriteNested(solo->lastFind)}};
}

Answer PutIn(Player& player, const game::DungeonPutItemRequest& request) {
  const auto [solo, outing] = FindDrive(player, request.dungeonGUID);
  if (!solo) return kOutingIsOver;
  solo->hasBegun = true;
  return json::object{{"delta", WriteNested(Load(player, *outing, solo->stop, request.items))}};
}

Answer TakeOut(Player& player, const game::DungeonRemoveRequest& request) {
  const auto [solo, outing] = FindDrive(player, request.dungeonGUID);
  if (!solo) return kOutingIsOver;
  for (const Stack& stack : request.items) {
    if (stack.count <= 0 || CountIn(outing->trunk, {ItemType(stack.itemType), stack.itemID}) < stack.count)
      return kNotInTheTrunk;
    AddTo(outing->trunk, {stack.itemType, stack.itemID, -stack.count});
  }
  return json::object{{"delta", WriteNested(request.items)}};
}

// Only scripts send this request.
Answer NoteProgress(Player& player, const game::DungeonUpdateRequest& request) {
  return FindSolo(player, request.dungeonGUID) ? Code::Ok : kOutingIsOver;
}

// If the client never got the answer that begins the crossing, there was no crossing, and the fuel is given back.
void RepayTheBoat(Player& player, const std::string& guid) {
  const SoloOuting* solo = FindSolo(player, guid);
  const Outing* outing = FindOuting(player, guid);
  if (solo && solo->mission == kIsland && !solo->hasBegun && outing && !outing->isOver)
    player.Give(Fuel(player.design.Get<game::MarchMissionFix>(kIsland).CastValue));
}

// If the player signs in on another machine during an outing, that client ends the outing without knowing the haul. The
// client that played it still has the bag, and reports it when the player signs in there again.
bool KnowsNothingOfTheHaul(const Player& player, const game::DungeonFinishRequest& request) {
  const Outing* outing = FindOuting(player, request.dungeonGUID);
  const Known drive = FindSolo(player, request.dungeonGUID, game::TaskType::OffLineMap);
  return game::PVEFinishStatus(request.status) == game::PVEFinishStatus::OffLine && outing &&
         (!outing->isOver || outing->isUntold) && (!drive || IsOnTheLastLeg(*drive.solo));
}

// EndAnySoloOuting ends a drive, and a solo outing of any other kind whose game was closed in the middle.
Answer EndAnySoloOuting(Player& player, const game::DungeonFinishRequest& request) {
  const bool isUntold = KnowsNothingOfTheHaul(player, request);
  RepayTheBoat(player, request.dungeonGUID);
  const bool isOnTheMap = game::PVEFinishStatus(request.status) == game::PVEFinishStatus::returnBuild;
  if (const Known drive = FindDrive(player, request.dungeonGUID); drive && isOnTheMap)
    TakeBackTheLeg(player, *drive.solo);
  if (Outing* outing = FindOuting(player, request.dungeonGUID); outing && !outing->isOver) {
    outing->unloaded = outing->trunk;
    if (isUntold && outing->leftBehind == 0) outing->leftBehind = outing->begun + TimeAway(player, *outing);
  }
  Answer answer = EndOuting(
      player, {.guid = request.dungeonGUID, .radiation = request.propRadiation, .bag = BagAfter(request.status)});
  if (isUntold) FindOuting(player, request.dungeonGUID)->isUntold = true;
  return answer;
}

// ---- The island.

Answer StartIsland(Player& player, const game::PVE_IslandStartRequest& request) {
  const auto& mission = player.design.Get<game::MarchMissionFix>(kIsland);
  if (const Code code = CheckDeparture(player, mission, request.heroGUID, request.weapons); code != Code::Ok)
    return code;
  if (const Code code = player.Pay(Fuel(mission.CastValue)); code != Code::Ok) return code;

  const SoloOuting solo = Depart(player, mission, request.heroGUID, request.weapons, kIslandPatience);
  return player.WithStock(WithFighter(player, *FindOuting(player, solo.guid), {{"islandGUID", solo.guid}}));
}

Answer HearFromIsland(Player& player, const game::HeartbeatRequest& request) {
  const auto [solo, outing] = FindSolo(player, request.islandGUID, game::TaskType::PVETask);
  if (!solo) return kOutingIsOver;
  solo->hasBegun |= !outing->isOver;  // from now on the boat's fuel is not given back
  if (Timer* absence = FindEvent(player, solo->guid)) absence->leftTime = kIslandPatience;
  return Code::Ok;
}

Answer EndIsland(Player& player, const game::PVE_IslandFinishRequest& request) {
  const auto [solo, outing] = FindSolo(player, request.islandGUID, game::TaskType::PVETask);
  if (!solo) return kOutingIsOver;
  CountVisit(player, request.islandGUID);
  Return back{request.islandGUID, request.propRadiation};
  if (request.finishMethod == kFellOnTheIsland)
    back.bag = Bag::StayedThere;
  else
    back.haul = HaulOf(player.design, request);
  const auto& mission = player.design.Get<game::MarchMissionFix>(kIsland);
  const bool wasRepaid = outing->isUntold && !solo->hasBegun;
  const bool hasCrossed =
      !wasRepaid || std::ranges::any_of(back.haul, [](const ItemInfo& find) { return find.itemCount > 0; });
  if (request.finishMethod == kReachedItsExit && hasCrossed && TimeAway(player, *outing) >= kShortestCrossing)
    back.saved = Fuel(game::rules::SavedAtTheExit(mission));
  Answer answer = EndOuting(player, back);
  // The player may have spent the fuel since. The hero comes home all the same.
  if (wasRepaid && hasCrossed) player.Pay(Fuel(std::min(mission.CastValue, player.account.resource.fuel)));
  return answer;
}

// ---- For solo outings of every kind.

// PushOpenOutings names the outings that the client may have forgotten; a client that has forgotten one ends it. An
// outing that is over is named if its bag has not been reported.
void PushOpenOutings(Player& player) {
  for (const SoloOuting& solo : player.State<Runs>().runs) {
    const Outing* outing = FindOuting(player, solo.guid);
    if (outing && (!outing->isOver || outing->isUntold))
      player.Push("OnUpdateDungeon", {{"dungeonGUID", solo.guid},
                                      {"items", WriteNested(outing->isOver ? outing->unloaded : outing->trunk)},
                                      {"isOver", outing->isOver}});
  }
}

// A night can begin only while the player is in the motel, so an outing that is still open was forgotten by the client.
void CallHome(Player& player, const Happening&) {
  for (const SoloOuting& solo : player.State<Runs>().runs) BringHome(player, solo.guid);
}

}  // namespace

FEATURE(SoloOutings) {
  feature.Keeps<Runs>();
  feature.Serves(StartStop);
  feature.Serves(EndStop);
  feature.Serves(StartDrive);
  feature.Serves(DriveOn);
  feature.Serves(LeaveStop);
  feature.Serves(PutIn);
  feature.Serves(TakeOut);
  feature.Serves(NoteProgress);
  feature.Serves(EndAnySoloOuting);
  feature.Serves(StartIsland);
  feature.Serves(HearFromIsland);
  feature.Serves(EndIsland);
  feature.AtLogin(PushOpenOutings);
  feature.Hears(happened::kNightBegan, CallHome);
}

}  // namespace services
