// FEATURE registers a feature, at the end of its one source file (services/README.md has a whole one):
//   FEATURE(Hens) {
//     feature.Keeps<Coop>();
//     feature.Serves("logic.henHandler.feed", Feed);
//     feature.Runs(kLaying);
//   }
// Features take their turns in the order of their names.
#pragma once

#include <functional>

#include "services/motel/Timers.h"

namespace services {

inline constexpr const char* kUserInfoRoute = "logic.userHandler.userInfo";

// The parts of the login burst, in their order: a record may name only what the game has already been told of.
enum class Burst { Buildings, Heroes, Jobs, Stock, Rest, Day };

class Features {
 public:
  using Step = void (*)(Player&);
  using Handler = std::function<Answer(Player&, const json::object& body)>;
  using Addition = void (*)(Player&, json::object& answer);
  using Listener = void (*)(Player&, const Happening&);

  // Keeps gives every account a record of this feature, which Player::State returns. `first` fills it: for a new
  // player, and for an old one whose account does not have it yet.
  template <class State>
  void Keeps(Step first = nullptr) {
    Keep({State::kName, [](Player& player) { player.State<State>(); }, first});
  }

  // Serves takes the game's own record from game/net/requests, which names the route. A body that does not fit the
  // record is refused before the handler sees it.
  template <class Request>
  void Serves(Answer (*handler)(Player&, const Request&)) {
    Serves(Request::kRoute.route, handler);
  }
  // With a route of its own, for a record that travels several routes, or that only scripts send.
  template <class Request>
  void Serves(const std::string& route, Answer (*handler)(Player&, const Request&)) {
    ServesRaw(route, [handler](Player& player, const json::object& body) -> Answer {
      Request request;
      return Read(engine::TypeOf<Request>(), &request, body) ? handler(player, request) : Code::BadRequest;
    });
  }
  void Serves(const std::string& route, Answer (*handler)(Player&));
  void ServesRaw(const std::string& route, Handler handler);
  // AddsTo puts this feature's keys into the answer of another feature's route, if that route has succeeded.
  void AddsTo(const std::string& route, Addition addition) { additions.emplace(route, addition); }

  void Runs(const TimerKind& kind);
  // AtLogin pushes what the game must know after a sign-in or a reconnection.
  void AtLogin(Step step, Burst part = Burst::Rest) { burst.emplace(part, step); }
  // EachMorning runs after the new day has begun and the allowances are renewed; not on the first day.
  void EachMorning(Step step) { mornings.push_back(step); }
  // AsTimePasses is for what grows steadily. It is called for every stretch between two timers' ends, at no regular
  // pace.
  void AsTimePasses(void (*step)(Player&, int seconds)) { passings.push_back(step); }
  // Hears calls `listener` after the rule that reported the happening, on the same draft. An empty `what` hears
  // everything.
  void Hears(const std::string& what, Listener listener) { listeners.push_back({what, listener}); }
  // Mends is called for every stored account when the services start, to repair what no longer fits the tables. `step`
  // returns true if it has changed anything.
  void Mends(bool (*step)(Player&)) { menders.push_back(step); }

  // All returns what all features have registered, for the server.
  static const Features& All();
  static bool List(std::string_view name, void (*describe)(Features&));  // before main starts

  struct Kept {
    std::string name{};
    Step open = nullptr, first = nullptr;
  };

  std::vector<Kept> states;
  std::map<std::string, Handler> routes;
  std::multimap<std::string, Addition> additions;
  std::map<std::string, TimerKind> timerKinds;
  std::multimap<Burst, Step> burst;
  std::vector<Step> mornings;
  std::vector<bool (*)(Player&)> menders;
  std::vector<void (*)(Player&, int)> passings;
  std::vector<std::pair<std::string, Listener>> listeners;

 private:
  void Keep(Kept state);
  static bool Read(const engine::Type& type, void* request, const json::object& body);
};

}  // namespace services

#define FEATURE(Name)                                                                       \
  static void Describe##Name(Features& feature);                                            \
  [[maybe_unused]] static const bool kListed##Name = Features::List(#Name, Describe##Name); \
  static void Describe##Name(Features& feature)
