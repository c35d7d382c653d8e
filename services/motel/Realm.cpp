/*
 * Runs the players' requests and the passing of their time against the stored accounts. Work is
 * done on a Draft, which Run commits only if the answer is Ok. Tick, Arrive and Leave bring an
 * account up to the realm's clock through CatchUp, which ends the timers that are due. The
 * audience holds the connected lines, and Tick looks after just the players in it.
 */
#include "services/motel/Realm.h"

#include <ctime>
#include <random>

#include "engine/core/Log.h"
#include "game/net/requests/NeighbourRequests.h"
#include "services/motel/Draft.h"
#include "services/motel/Feature.h"
#include "services/motel/Mending.h"
#include "services/motel/NewAccount.h"
#include "services/motel/Tidings.h"

namespace services {
namespace {

constexpr int kWholeTutorial = 10000;  // the guide that stands for all others
constexpr int64_t kSaveEvery = 60;     // seconds of the day clock that a kill may cost

bool IsSaveDue(const Account& account, int64_t now) {
  // Compares whole minutes, not the time passed: from 119 to 120 a save is due, from 60 to 119 it
  // is not.
  return now / kSaveEvery != account.clock / kSaveEvery;
}

Answer Handle(Player& player, const std::string& route, const json::object& body) {
  const Features& features = Features::All();
  Answer answer = features.routes.at(route)(player, body);
  const auto [first, end] = features.additions.equal_range(route);
  // Additions extend the body of an accepted answer; a refusal goes out as it is.
  for (auto entry = first; entry != end && answer.code == Code::Ok; ++entry) entry->second(player, answer.body);
  return answer;
}

}  // namespace

Realm::Realm(AccountStore& accounts, const Design& design, const Options& options)
    : accounts(accounts), design(design), options_(options), timeAtStart_(options.now.value_or(std::time(nullptr))) {
  MendAccounts(accounts, design);
}

const Account& Realm::AccountNamed(const std::string& name) {
  if (!accounts.FindByName(name)) {
    Account account{.userID = accounts.NextUserID(), .name = name, .clock = Now(), .leftAt = Now()};
    // The user id is added so that accounts made from one fixed seed roll differently, yet the
    // same in each run: seed 5 and id 12 start at 17. The id must be numeric, or stoll throws.
    account.chance = int64_t{options_.seed ? *options_.seed : std::random_device()()} + std::stoll(account.userID);
    Player player(account, design, accounts);
    FoundMotel(player, options_.firstMotel);
    if (!options_.tutorial && account.guides.empty()) account.guides = {kWholeTutorial};
    // Stored only once it is founded, so that an exception leaves no half-made account behind.
    accounts.Add(account);
  }
  // Looked up again because the local account ends with its block.
  return *accounts.FindByName(name);
}

Answer Realm::Run(const Seat& seat, Work work) {
  Draft draft(*this, seat);
  Answer answer = work(draft.Owner());
  // A refusal may have paid part of a price already; without a commit, that is dropped with the
  // draft.
  if (answer.code == Code::Ok) draft.Commit();
  return answer;
}

bool Realm::IsGameMaster(const Account& account) const {
  return std::ranges::count(options_.gameMasters, account.name) > 0;
}

Answer Realm::Serve(const Seat& seat, const std::string& route, const json::object& body) {
  // Asked before the route is looked up, so others get NoRight for any "gm." name, known or not.
  if (route.starts_with("gm.") && !IsGameMaster(*accounts.Find(seat.userID))) return Code::NoRight;
  if (!Features::All().routes.contains(route)) return Code::UnknownRoute;
  // Chat routes are served only on a chat line, and the rest only on other lines.
  if (route.starts_with("chat.") != (seat.line == LineKind::Chat)) return Code::UnknownRoute;

  return Run(seat, [&](Player& player) { return Handle(player, route, body); });
}

Telling Realm::WouldTell(const std::string& userID) {
  Draft draft(*this, {userID});  // never committed
  Answer answer = Handle(draft.Owner(), kUserInfoRoute, {});
  return {std::move(answer.body), draft.Owner().pushes};
}

void Realm::Arrive(const Seat& seat, Audience::Outlet outlet) {
  if (seat.line == LineKind::Game) {
    // The absence is worked off before LookBack reports the return. If either throws, the seat is
    // not added to the audience.
    CatchUp(seat.userID);
    Run(seat, [](Player& player) {
      player.LookBack();
      return Code::Ok;
    });
  }
  audience.Add(seat, std::move(outlet));
  if (seat.line == LineKind::Chat) audience.Join(seat, game::kGlobalChannel, true);
}

void Realm::Leave(const Seat& seat) {
  if (seat.line != LineKind::Game) return audience.Remove(seat);
  CatchUpOrLog(seat.userID);
  // Read while the seat is still there. A player who had already looked away is not reported as
  // leaving twice.
  const bool hasLookedAway = !audience.IsSeen(seat.userID);
  audience.Remove(seat);
  try {
    Run(seat, [hasLookedAway](Player& player) {
      if (!hasLookedAway) player.LookAway();
      return Code::Ok;
    });
    accounts.SaveRemembered(seat.userID);
  } catch (const std::exception& error) {
    engine::Log::Error("The last minute of {} was not saved: {}", seat.userID, error.what());
  }
}

void Realm::ForgetEndedTimers(const std::string& userID) {
  // Spares the copy of the whole account when there is nothing to clear.
  if (accounts.Find(userID)->endedTimers.empty()) return;
  Account account = *accounts.Find(userID);
  account.endedTimers.clear();
  accounts.Remember(std::move(account));
}

int64_t Realm::Now() const {
  const std::chrono::duration<double> running = std::chrono::steady_clock::now() - started_;
  // The steady clock ignores changes to the system's time. At speed 60, ten real seconds add 600.
  return timeAtStart_ + static_cast<int64_t>(running.count() * options_.speed);
}

void Realm::CatchUp(const std::string& userID) {
  const Account& stored = accounts.All().at(userID);
  if (stored.clock == Now()) return;
  // A timer whose end throws is given up. Otherwise no request of the player could ever succeed.
  for (std::vector<std::string> failed;;) {
    // Each attempt starts again from the stored account, without the timers that have failed so
    // far. Exceptions other than TimerFailure end the loop and reach the caller.
    Draft draft(*this, {userID});
    Player& player = draft.Owner();
    const auto hasFailed = [&](const Timer& timer) {
      return std::count(failed.begin(), failed.end(), timer.eventGUID);
    };
    // A failed timer that was started during the catch-up cannot be taken out, so the absence then has no effect.
    if (std::erase_if(player.account.timers, hasFailed) != failed.size()) player.account.clock = Now();
    try {
      draft.BringUpToNow(player);
      return draft.Commit(IsSaveDue(stored, Now()) ? Draft::Saving::IfChanged : Draft::Saving::IfTold);
    } catch (const TimerFailure& failure) {
      engine::Log::Error("In the motel of {}, {}", stored.name, failure.what());
      failed.push_back(failure.eventGUID);
    }
  }
}

void Realm::Tick() {
  const int64_t now = Now();
  if (std::exchange(lastTick_, now) == now) return;
  for (const std::string& userID : audience.Players()) {
    const Account& account = *accounts.Find(userID);
    const int next = SecondsToNextEnd(account, design, audience.IsSeen(userID));
    // With the clock at 1000 and the next end 30 seconds off, the account is caught up at 1020,
    // where a new minute begins, and again at 1030.
    if (now - account.clock >= next || IsSaveDue(account, now)) CatchUpOrLog(userID);
  }
}

// Moves the clock for the whole realm, but works off the time at once only for players in the
// audience; others catch up when they arrive.
void Realm::SkipTime(int seconds) {
  timeAtStart_ += seconds;
  for (const std::string& userID : audience.Players()) CatchUpOrLog(userID);
}

// CatchUpOrLog loses no time if it fails: the next attempt goes on from the stored account.
void Realm::CatchUpOrLog(const std::string& userID) {
  try {
    CatchUp(userID);
    waiting_.erase(userID);
  } catch (const NotSaved& error) {
    // Already waiting means already told: the log and the player hear of it once, until a catch-up
    // succeeds and clears the entry.
    if (!waiting_.insert(userID).second) return;
    engine::Log::Error("Time stands still for {}: {}", userID, error.what());
    audience.Push({userID}, kServiceNotice, NoticeOf(int(Code::NotSaved)));
  } catch (const std::exception& error) {
    engine::Log::Error("Time stands still for {}: {}", userID, error.what());
  }
}

}  // namespace services
