// How a feature enters itself, at the end of its one source file (services/README.md has a whole one):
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

  // Its record in every account, which Player::State gives. `first` fills it: for a new player, and for an old one
  // whose account does not have it yet.
  template <class State>
  void Keeps(Step first = nullptr) {
    Keep({State::kName, [](Player& player) { player.State<State>(); }, first});
  }

  // The handler takes the game's own record from game/net/requests, which names the route. A body that does not fit
  // the record is refused before the handler sees it.
  template <class Request>
  void Serves(Answer (*handler)(Player&, const Request&)) {
    Serves(Request::kRoute.route, handler);
  }
  // For a record that travels several routes, or that only scripts send.
  template <class Request>
  void Serves(const std::string& route, Answer (*handler)(Player&, const Request&)) {
    ServesRaw(route, [handler](Player& player, const json::object& body) -> Answer {
      Request request;
      return Read(engine::TypeOf<Request>(), &request, body) ? handler(player, request) : Code::BadRequest;
    });
  }
  void Serves(const std::string& route, Answer (*handler)(Player&));
  void ServesRaw(const std::string& route, Handler handler);
  // Puts its own keys into the answer of another feature's route, when that one has succeeded.
  void AddsTo(const std::string& route, Addition addition) { additions.emplace(route, addition); }

  void Runs(const TimerKind& kind);
  // Pushes what the game must know after a sign-in or a reconnection.
  void AtLogin(Step step, Burst part = Burst::Rest) { burst.emplace(part, step); }
  // After the new day has begun and the allowances are renewed; not on the first day.
  void EachMorning(Step step) { mornings.push_back(step); }
  // For what grows steadily. It is called for every stretch between two timers' ends, at no regular pace.
  void AsTimePasses(void (*step)(Player&, int seconds)) { passings.push_back(step); }
  // Called when the rule that reported it is through, on the same draft. An empty `what` hears everything.
  void Hears(const std::string& what, Listener listener) { listeners.push_back({what, listener}); }
  // Called for every stored account when the services start, to put right what no longer fits the tables. True if
  // anything had to be.
  void Mends(bool (*step)(Player&)) { menders.push_back(step); }

  // What all features have entered, for the server.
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
