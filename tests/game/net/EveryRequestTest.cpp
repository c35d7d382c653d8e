// Every request that the game sends in the motel, at a moment when something breaks. Afterwards the motel must be as if
// nothing had broken, or as if the request had never been sent, and the game must show that.
#include <fmt/ranges.h>
#include <gmock/gmock.h>

#include <random>

#include "game/data/player/LoginInfo.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/data/tables/rows/Facilities.h"
#include "game/net/NetClient.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/AccountRequests.h"
#include "game/net/requests/ArmRequests.h"
#include "game/net/requests/BuildingRequests.h"
#include "game/net/requests/DayRequests.h"
#include "game/net/requests/FacilityRequests.h"
#include "game/net/requests/FieldRequests.h"
#include "game/net/requests/HeroRequests.h"
#include "game/net/requests/ItemRequests.h"
#include "game/net/requests/NeighbourRequests.h"
#include "game/net/requests/OutingRequests.h"
#include "game/net/requests/ShopRequests.h"
#include "game/tutorial/steps/TeachRequest.h"
#include "services/motel/Feature.h"
#include "services/motel/Gear.h"
#include "services/motel/Happening.h"
#include "services/motel/Heroes.h"
#include "tests/game/production/BusyMotel.h"
#include "tests/support/Killed.h"
#include "tests/support/instep/Comparison.h"

namespace game {
namespace {

using services::Account;
using services::Code;

// Pairs a route with a blank body. The body comes from writing a default-constructed record, so
// its keys are the ones the game itself would write, and Guesser later puts values in place of the
// blanks.
struct Asked {
  Route route{};
  json::object body{};  // the request's keys, with empty values

  // Takes the route as an argument because one record may serve several routes; Of is for records
  // that carry their own in kRoute.
  template <class Record>
  static Asked With(const Route& route) {
    return {route, WriteNested(Record{}).as_object()};
  }
  template <class Record>
  static Asked Of() {
    return With<Record>(Record::kRoute);
  }
};

// AllThatIsAsked lists the requests in an order in which each makes later ones possible.
std::vector<Asked> AllThatIsAsked() {
  // Upgrade, repair and tear all send an AppointedPersonRequest and differ in the two strings of
  // the route, so these are given here by hand.
  const auto job = [](const char* route, const char* back) {
    return Asked::With<AppointedPersonRequest>({route, back});
  };
  // Each request is really sent, and its result stays in the account for the next. A construction
  // is therefore built before it is moved, offline training is started before it is paused and
  // paused before it is resumed, and tearing down comes near the end.
  return {
      Asked::Of<NickNameRequest>(),
      Asked::Of<TeachRequest>(),
      Asked::Of<HeroStatusRequest>(),
      Asked::Of<UnseenRequest>(),
      Asked::Of<ShownRequest>(),
      Asked::Of<ChargeRequest>(),
      Asked::Of<PBOverdraftRequest>(),
      Asked::Of<ReceiveGasRequset>(),
      Asked::Of<AliveDayRequest>(),
      Asked::Of<EmailReadRequest>(),
      Asked::Of<AchievementConfirmRequest>(),
      Asked::Of<SeekSalvationRequest>(),
      Asked::Of<QuerySalvationRequest>(),
      Asked::Of<GetRankListRequest>(),
      Asked::Of<GetShopItemsRequest>(),
      Asked::Of<TradItemRequest>(),
      Asked::Of<ScoreExchangeRequest>(),
      Asked::Of<ShopsRequest>(),
      Asked::Of<DayAndNightRequest>(),
      Asked::Of<ClearHistoryRequest>(),
      Asked::Of<BuildConstructionRequest>(),
      Asked::Of<MoveConstructionRequest>(),
      job("logic.buildHandler.upgrade", "UpdateUpgradeOK"),
      job("logic.buildHandler.repaire", "UpdateRepaireOK"),
      Asked::Of<DefenseDoorRequest>(),
      Asked::Of<EnhanceConstructionRequest>(),
      Asked::Of<EnhanceUpgradeConstructionRequest>(),
      Asked::Of<AddFuel>(),
      Asked::Of<TowerCoreRequest>(),
      Asked::Of<GramophoneResquest>(),
      Asked::Of<Produce>(),
      Asked::Of<DeCompose>(),
      Asked::Of<Compose>(),
      Asked::Of<CookRequest>(),
      Asked::Of<ProduceDrug>(),
      Asked::Of<WeaponFatoryRequset>(),
      Asked::Of<Warehouse_DEL_Request>(),
      Asked::Of<Equipment_DEL_Request>(),
      Asked::Of<RepairToolShopRequest>(),
      Asked::Of<UsePropRequest>(),
      Asked::Of<ArmEquipEnhanceRequest>(),
      Asked::Of<ArmEquipUpgradeRequest>(),
      Asked::Of<ArmEquipUsePartRequest>(),
      Asked::Of<ArmEquipRemovePartRequest>(),
      Asked::Of<BadgeEnhanceRequest>(),
      Asked::Of<EmblemUpdateRequest>(),
      Asked::Of<OemHandlerStartRequest>(),
      Asked::Of<OemHandlerPauseRequest>(),
      Asked::Of<OemHandlerResumeRequest>(),
      Asked::Of<StartOfflineTrainRequest>(),
      Asked::Of<PauseOfflineTrainRequest>(),
      Asked::Of<ResumeOfflineTrainRequest>(),
      Asked::Of<TreateRequest>(),
      Asked::Of<ReadRequest>(),
      Asked::Of<TrainRequest>(),
      Asked::Of<CarUpdateRequest>(),
      Asked::Of<MarchStartRequest>(),
      Asked::Of<MarchCancelRequest>(),
      job("logic.buildHandler.tear", "UpdateTearOK"),
      Asked::Of<RepairBuilding>(),
  };
}

// Stories play these on any line: outings, nights, matches, sowing, and help for other players.
constexpr std::string_view kPlayedElsewhere[] = {"logic.dungeonHandler.",
                                                 "logic.islandHandler.",
                                                 "logic.pvpHandler.",
                                                 "logic.nightHandler.",
                                                 "logic.plantHandler.",
                                                 "logic.resHandler.hunger",
                                                 "logic.salvationHandler.help",
                                                 "logic.marchHandler.finish",
                                                 "chat.",
                                                 "gm.",
                                                 "logic.testHandler.",
                                                 "logic.userHandler.userInfo",
                                                 "logic.buildHandler.buildOK",
                                                 "logic.buildHandler.tearOK"};

// The order counts: Play and Send compare with >=, so Game and Services also lose the answer, as
// Answer does. A new value must keep to this order and get its name in kBreaks at the same index.
enum class Break { Nothing, Request, Answer, Game, Services };

constexpr const char* kBreaks[] = {"NothingBreaks", "RequestIsLost", "AnswerIsLost", "GameIsKilled",
                                   "ServicesAreKilled"};

// Guesser makes bodies that a rule might accept, from what the player has.
class Guesser {
 public:
  // Keeps a reference, so the account must outlive the guesser and should not change while guesses
  // are drawn from it. FindOneThatIsTaken passes a const copy for this reason.
  explicit Guesser(const Account& own) : own_(own) {}

  // Works on its own copy of the body, so the blank one can be filled again for the next try. Only
  // the top-level keys choose a guess; nested values are made whole by the rule for their key.
  json::object Fill(json::object body) {
    for (auto& [key, value] : body) value = Guess(key, value);
    return body;
  }

 private:
  // Both ends belong to the range. Where they are equal the value is fixed, as with water, which
  // is 0 in every guess.
  struct Range {
    std::string_view key;
    int least, most;
  };
  // A range may hold numbers that the server refuses. That costs only another try, whereas a range
  // without any acceptable number would make the whole search fail.
  static constexpr Range kRanges[] = {{"buildingID", 1011, 1032},
                                      {"posX", 0, 70},
                                      {"posZ", 0, 45},
                                      {"trainID", 1001, 1010},
                                      {"treatmentID", 1001, 1006},
                                      {"bookID", 1001, 1004},
                                      {"discID", 1001, 1005},
                                      {"weaponID", 1001, 1010},
                                      {"randomQualityID", 1001, 1002},
                                      {"listType", 1, 8},
                                      {"shopID", 1, 2},
                                      {"tradeID", 1001, 1040},
                                      {"achievementID", 1001, 1058},
                                      {"emailID", 1, 3},
                                      {"emblemType", 1, 15},
                                      {"slotID", 1, 5},
                                      {"attribute", 1, 3},
                                      {"guideID", 10000, 10000},
                                      {"processID", 1, 1},
                                      {"times", 1, 1},
                                      {"count", 1, 1},
                                      {"food", 1, 1},
                                      {"water", 0, 0},
                                      {"fuel", 0, 0}};

  int Between(int least, int most) { return std::uniform_int_distribution(least, most)(chance_); }
  // The list must not be empty. With three elements the index is drawn from 0 to 2; with none the
  // bounds would be 0 and -1, which the distribution does not allow.
  const auto& Any(const auto& list) { return list.at(size_t(Between(0, int(list.size()) - 1))); }

  // Half of the guesses name one piece of something the player owns, and half name one of four
  // made kinds with an ID from 1001 to 1012, which the player need not own. The bound 3 belongs to
  // the four entries of kMade and must change with them.
  json::value Thing() {
    constexpr ItemType kMade[] = {ItemType::Components, ItemType::RawMaterial, ItemType::CookFood, ItemType::DIYPill};
    const ItemNet owned = Any(own_.items);
    const bool isMade = Between(0, 1) == 1;
    return WriteNested(isMade ? ItemNet{int(kMade[Between(0, 3)]), Between(1001, 1012), 1}
                              : ItemNet{owned.itemType, owned.itemID, 1});
  }

  // Looks for the key among the ranges first, then among the identifiers that the account holds,
  // then among a few fixed values. The GUIDs are taken from the account because a random one would
  // hardly ever match.
  json::value Guess(std::string_view key, const json::value& blank) {
    if (const auto* range = std::ranges::find(kRanges, key, &Range::key); range != std::end(kRanges))
      return Between(range->least, range->most);
    if (key == "buildingGUID" || key == "carGUID") return json::string(Any(own_.buildings).buildingGUID);
    if (key == "heroGUID") return json::string(Any(own_.heroes).heroGUID);
    if (key == "heroIdList") return json::array{json::string(Any(own_.heroes).heroGUID)};
    if (key == "armGUID") return json::string(Any(own_.states.Of<services::Gear>().pieces).armGUID);
    if (key == "weaponGUIDs")
      return json::array{json::string(Any(own_.states.Of<services::Armoury>().arms).weaponGUID)};
    if (key == "eventGUID") return json::string(Any(own_.timers).eventGUID);
    if (key == "nickname") return "The Last Bed";
    if (key == "item") return Thing();
    if (key == "items") return json::array{Thing()};
    if (key == "seeds") return json::array{Between(1001, 1004)};
    if (key == "days") return json::array{1};
    if (key == "purchaseGoogle") return json::object{{"productId", "pb_1001"}, {"token", "receipt"}};
    // A key without a rule keeps its blank value. If a new request needs more than that, its key
    // must get a rule here, or the search may find nothing.
    return blank;
  }

  const Account& own_;
  // The fixed seed makes each new guesser draw the same numbers, so a failure can be repeated. The
  // second search after EndAllJobs therefore differs only through the changed account.
  std::mt19937 chance_{7};
};

// Runs the server's own rules on a copy of the account to learn what a request should lead to,
// then sends the request through the game, breaks something on the way, and compares the stored
// account with that forecast. The parameter says what breaks and stays the same for the whole
// test.
class EveryRequestTest : public MotelTest, public testing::WithParamInterface<Break> {
 protected:
  static constexpr const char* kName = "Tess";

  // The account is stocked while the game is running, so the game is closed and signed in once
  // more at the end. It then starts from the stocked account and not from what it loaded before.
  EveryRequestTest() {
    asksItself = true;
    Quit();
    Return();
    OnServer(BusyMotel::AddWorkshops);
    OnServer(StockUp);
    KillTheServices(servers, home, content);  // the restart takes the tickets back
    Quit();
    Return();
  }

  void Return() {
    Launch();
    SignIn(kName);
    AttendTheMeeting();
  }

  // Gives the account enough of everything that the requests have something to act on: items,
  // workshops, supplies, damaged buildings and irradiated heroes.
  static void StockUp(services::Player& player) {
    // Tries 60 IDs from each of three starts, such as 1001 to 1060, for each item type. HasItem
    // skips the gaps in the numbering, and each item that exists is given 30 times.
    for (int type = int(ItemType::Material_Rubbish); type <= int(ItemType::Other); ++type)
      for (const int first : {1001, 2001, 3001})
        for (int id = first; id < first + 60; ++id)
          if (player.design.HasItem(type, id)) player.Give({ItemType(type), id, 30});
    player.Pay({ItemType::Book, 1003, 30});
    for (const BuildType type : {BuildType::MixMachine, BuildType::Desk}) Put(player, type);
    // The pump is looked up after both calls of Put, because adding to the buildings may move them
    // in memory and leave an earlier pointer dangling. Its enhancement is raised to the limit of
    // its level.
    services::Building& pump = *player.FindFinished(BuildType::WaterPump);
    pump.enhance = player.design.Get<OfflineBuildingFixedData>(pump.buildingID).GetLimitWithLv(pump.enhanceLevel);
    // The states are written out as JSON, one entry is replaced, and all are read back. The
    // achievement is marked as achieved, so there is one to confirm.
    json::object states = player.account.states.Write();
    states["GoalBook"] = json::object{
        {"records", json::array(1, json::object{{"achievementID", 1001}, {"progress", 1}, {"achieved", 1}})}};
    player.account.states = services::States(states);
    player.account.resource.score = 5000;
    player.account.resource.pb = 5000;
    player.account.resource.water = 5000;
    player.account.resource.fuel = 5000;
    player.account.resource.food = 0;
    // Missing health gives the repair requests something to mend.
    for (services::Building& building : player.account.buildings) building.curHp -= 20;
    for (services::Hero& hero : player.account.heroes) {
      hero.level = 3;
      services::GrowthOf(player, hero).radiation = 60;
    }
  }

  // Tries the places column by column, (0,0), (0,1) up to (0,59), then (1,0), and takes the first
  // that fits. A full yard throws, so the tests do not go on without the building.
  static void Put(services::Player& player, BuildType type) {
    auto building = services::NewBuilding(player, player.design.Get<BuildingFix>(int(type)));
    for (building.posX = 0; building.posX < 80; ++building.posX)
      for (building.posZ = 0; building.posZ < 60; ++building.posZ)
        if (services::Fits(player, building)) return player.account.buildings.push_back(building);
    throw std::logic_error("there is no room for it");
  }

  // Copies the account while the servers lend it, so that comparisons work on a snapshot that no
  // longer changes.
  Account Stored() {
    Account copy;
    servers->WithAccount(model::Login().UserID, [&](Account& account) { copy = account; });
    return copy;
  }

  // After returns the account as `deed` would leave it, or nothing if it is refused. It saves and pushes nothing.
  std::optional<Account> After(FunctionRef<Code(services::Player&)> deed) {
    // A type of its own, known only here, so that the catch below cannot swallow a real error from
    // the deed.
    struct NeverMind {};
    std::optional<Account> after;
    refusal_ = Code::ServerError;
    try {
      OnServer([&](services::Player& player) {
        player.isGameMaster = true;
        refusal_ = deed(player);
        // Listeners may report something new in their turn. Calling them until they have nothing
        // left brings such consequences into the copy as well.
        while (player.TellListeners()) {
        }
        if (refusal_ == Code::Ok) after = player.account;
        // Leaves OnServer before it gets to the steps that save and push. The copy has to be taken
        // before this line.
        throw NeverMind();
      });
    } catch (const NeverMind&) {
    }
    return after;
  }

  // Calls the server's handler for the route directly, without the network. Where something breaks
  // the player also leaves and comes back, and that can change the account too, so it belongs to
  // the expected result.
  std::optional<Account> AfterAsking(const Asked& asked, const json::object& body) {
    return After([&](services::Player& player) {
      const Code code = services::Features::All().routes.at(asked.route.route)(player, body).code;
      if (code == Code::Ok && GetParam() != Break::Nothing) ComeBack(player);
      return code;
    });
  }

  // The order is that of a broken line: first gone, then back. It returns Ok so that it can be
  // handed to After as a deed of its own, which Play does for the account without the request.
  static Code ComeBack(services::Player& player) {
    player.Report({.what = services::happened::kLeft});
    player.Report({.what = services::happened::kCameBack});
    return Code::Ok;
  }

  // EndAllJobs makes all heroes free again, and lets the game know.
  void EndAllJobs() {
    // Walks over a copy of the timers, because finishing one may change the account's list. Paused
    // jobs and jobs without heroes are left alone.
    OnServer([](services::Player& player) {
      for (const services::Timer& timer : std::vector(player.account.timers))
        if (services::KindOf(timer).isJob && !timer.paused && !timer.heroIdList.empty())
          services::FinishTimer(player, timer);
    });
  }

  // Draws up to 5000 bodies and returns the first that the server's rule accepts. If none is, busy
  // heroes may be the reason, so all jobs are ended and the search runs once more. Only EndAllJobs
  // changes the real account; the guesses run inside After.
  std::optional<json::object> FindOneThatIsTaken(const Asked& asked) {
    constexpr int kTries = 5000;
    // A set names each refusal once in the failure message, however many thousand tries met it.
    std::set<int> refusals;
    std::optional<json::object> taken;
    const auto guess = [&](services::Player& player) {
      const Account own = player.account;
      Guesser guesser(own);
      for (int tries = 0; tries < kTries && !taken; ++tries) {
        const json::object body = guesser.Fill(asked.body);
        const Code code = services::Features::All().routes.at(asked.route.route)(player, body).code;
        // Put back after each try, accepted or not, so that every body is judged against the same
        // account.
        player.account = own;
        code == Code::Ok ? void(taken = body) : void(refusals.insert(int(code)));
      }
      // What counts has already gone out through taken. A refusal spares After the copy of the
      // account.
      return Code::BadRequest;
    };
    After(guess);
    if (!taken) {
      EndAllJobs();
      After(guess);
    }
    if (!taken) ADD_FAILURE() << "the server refuses every guess: " << fmt::format("{}", fmt::join(refusals, ", "));
    return taken;
  }

  // Essence holds what counts, by its place: no times, no keys, and not where the heroes stand.
  static Said Essence(const Account& account) {
    Said said;
    Note(said, "", services::WriteAccount(account));
    return said;
  }

  // The index is part of the path, so the order of a list counts. Empty lists and records leave no
  // entry and thus compare equal to missing ones.
  static void Note(Said& said, const std::string& place, const json::value& value) {
    if (const json::array* list = value.if_array()) {
      for (size_t i = 0; i < list->size(); ++i) Note(said, fmt::format("{}/{}", place, i), list->at(i));
    } else if (const json::object* record = value.if_object()) {
      for (const auto& [key, element] : *record)
        if (Counts(*record, key)) Note(said, fmt::format("{}/{}", place, std::string(key)), element);
    } else {
      said[place] = ToJsonText(value);
    }
  }

  // Decides by the key and by its neighbours in the same record. posX is left out beside a heroID
  // but counts for a building, and accumulated is left out only for Oem work. The names in kSpent
  // are left out at any depth.
  static bool Counts(const json::object& record, std::string_view key) {
    constexpr std::string_view kSpent[] = {"leftTime", "usedTime", "clock", "leftAt", "endedTimers", "tokenDigest"};
    const json::value* activity = record.if_contains("activityType");
    const bool isWorkTime = activity && *activity == int(ActivityType::Oem) && key == "accumulated";
    const bool isPlace = record.contains("heroID") && key.starts_with("pos");
    return !isWorkTime && !isPlace && !std::ranges::count(kSpent, key);
  }

  // Takes the forecast by value because it is brought up to date here. If its clock stands at 100
  // and the stored one at 160, 60 are passed in the forecast before the two are compared; a stored
  // clock that is behind passes nothing.
  void ExpectThat(Account due) {
    const Account is = Stored();
    services::Player player(due, design_, noOtherAccounts_);
    player.isConnected = false;
    services::PassTime(player, int(std::max<int64_t>(0, is.clock - due.clock)));  // new services move the clock on
    if (GetParam() == Break::Services) ComeBack(player);
    while (player.TellListeners()) {
    }
    EXPECT_THAT(WhatDiffers(Essence(due), Essence(is)), testing::IsEmpty());
  }

  void Send(const Asked& asked, const json::object& body) {
    ASSERT_TRUE(NetRequest::Request(asked.route, JsonObject(body)));
    // Both kills wait until the client has nothing waiting, so that they fall after the request
    // has gone out and not before it.
    if (GetParam() >= Break::Game) {
      ASSERT_TRUE(WaitUntil([] { return NetClient::GetInstance(NetClientType::GameServer).WaitingCount() == 0; }));
    }
    if (GetParam() == Break::Game) {
      KillTheGame(home, [this] { Quit(); });
      Return();
    }
    if (GetParam() == Break::Services) KillTheServices(servers, home, content);
    // Whatever broke, the line must be quiet again and a few frames must have run before the
    // caller looks at the game.
    AwaitQuietLine();
    RunFrames(3);
  }

  // Checks the game's side, while ExpectThat checks the server's. A lock that outlived its request
  // would show here with the path of its owner.
  void ExpectNoTraces() {
    EXPECT_TRUE(InStep(2));
    EXPECT_THAT(TakeErrors(), testing::IsEmpty());
    for (const RequestLock* lock : world.FindAllByType<RequestLock>())
      EXPECT_FALSE(RequestLock::IsLocked(&lock->Owner())) << lock->Owner().Path();
  }

  // Finds a body, forecasts both outcomes, arranges the fault, sends, and checks the server and
  // the game. A request that was lost for good is then sent again and must succeed.
  void Play(const Asked& asked) {
    SCOPED_TRACE(asked.route.route);
    const auto body = FindOneThatIsTaken(asked);
    if (!body) return;
    SCOPED_TRACE(ToJsonText(*body));
    // Both results can be dereferenced: ComeBack returns Ok, and the body has just been accepted
    // by the same rule. They must be computed before sending, while the stored account is still
    // the old one.
    const Account before = *After([](services::Player& player) { return ComeBack(player); });
    const Account after = *AfterAsking(asked, *body);
    const std::string route = asked.route.route;
    // DropAt loses the request before it is carried out, DropAfter loses the answer once it is.
    if (GetParam() == Break::Request) servers->Faults().DropAt(route);
    if (GetParam() >= Break::Answer) servers->Faults().DropAfter(route);
    Send(asked, *body);
    // Only a lost request leaves the outcome open. If the game has repeated it by itself the
    // account already equals after; otherwise it must equal before.
    const bool isDone = GetParam() != Break::Request || Essence(Stored()) == Essence(after);  // repeated by the game
    ExpectThat(isDone ? after : before);
    ExpectNoTraces();
    const bool isRepeated = GetParam() == Break::Nothing && asked.route.quiet;  // the game repeats these itself
    if (isDone && !isRepeated) return;
    // Reached in two cases. A lost request that was not repeated now goes through. A quiet request
    // that met no break is sent a second time, and the account must still equal after, so the
    // repetition may not count twice.
    Send(asked, *body);
    ExpectThat(after);
    ExpectNoTraces();
  }

  // MissWhatEnds lets all jobs end at once while the game is not connected.
  void MissWhatEnds() {
    SCOPED_TRACE("what ends meanwhile");
    constexpr int kLongerThanAnything = 3600;
    // A killed game is closed while the time passes and signs in afterwards. In the other cases
    // the line is dropped just before the time is skipped. When nothing breaks, no time is
    // skipped.
    if (GetParam() == Break::Game) {
      Quit();
      servers->SkipTime(kLongerThanAnything);
      Return();
    } else if (GetParam() != Break::Nothing) {
      DropLines();
      servers->SkipTime(kLongerThanAnything);
    }
    AwaitQuietLine();
    RunSeconds(1);
    ExpectNoTraces();
  }

 private:
  // ExpectThat runs the forecast on its own design and an empty store of accounts, apart from the
  // running servers.
  const services::Design design_{content};
  const services::AccountStore noOtherAccounts_{home / "nobody.jsonl"};
  Code refusal_ = Code::Ok;
};

// All requests share one account, so each is played on what the earlier ones left behind.
TEST_P(EveryRequestTest, IsDoneOnceOrNotAtAll) {
  for (const Asked& asked : AllThatIsAsked()) {
    Play(asked);
    if (HasFailure()) return;  // all further failures would follow from this one
  }
  MissWhatEnds();
}
// The enumerator's value picks the name, which becomes part of the test's name and so may hold
// only letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(Breaks, EveryRequestTest,
                         testing::Values(Break::Nothing, Break::Request, Break::Answer, Break::Game, Break::Services),
                         [](const auto& played) { return std::string(kBreaks[int(played.param)]); });

// Starts from every route the server knows and strikes out those played elsewhere and those in
// AllThatIsAsked. A new route fails here until it is listed. The starts are prefixes:
// logic.marchHandler.finish strikes out the finish but leaves the start and the cancel to the
// list.
TEST(EveryRequest, IsPlayedByAStory) {
  std::set<std::string> unplayed;
  for (const auto& entry : services::Features::All().routes) unplayed.insert(entry.first);
  for (const std::string_view start : kPlayedElsewhere)
    std::erase_if(unplayed, [start](const std::string& route) { return route.starts_with(start); });
  for (const Asked& asked : AllThatIsAsked()) unplayed.erase(asked.route.route);
  EXPECT_THAT(unplayed, testing::IsEmpty()) << "add what the game sends there to AllThatIsAsked";
}

}  // namespace
}  // namespace game
