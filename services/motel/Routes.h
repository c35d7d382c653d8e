// The game server's routes. A handler family lives in one file of handlers/ and enters its routes in one function; a
// new family adds that function to the list in Routes.cpp.
#pragma once

#include <functional>

#include "services/motel/Player.h"

namespace services {

inline constexpr const char* kUserInfoRoute = "logic.userHandler.userInfo";

class Routes {
 public:
  using Handler = std::function<Answer(Player&, const json::object& body)>;

  // A body that does not fit the handler's request record is refused before the handler sees it.
  template <class Request>
  void Add(const std::string& route, Answer (*handler)(Player&, const Request&)) {
    handlers_[route] = [handler](Player& player, const json::object& body) -> Answer {
      Request request;
      return Read(engine::TypeOf<Request>(), &request, body) ? handler(player, request) : Code::BadRequest;
    };
  }

  void Add(const std::string& route, Answer (*handler)(Player&));
  void AddEcho(const std::string& route);
  const Handler* Find(const std::string& route) const;
  const std::map<std::string, Handler>& All() const { return handlers_; }

 private:
  static bool Read(const engine::Type& type, void* request, const json::object& body);

  std::map<std::string, Handler> handlers_;
};

Routes AllRoutes();

// The body of the many requests that only name a building.
struct BuildingRequest {
  std::string buildingGUID{};
  FIELDS(BuildingRequest, buildingGUID)
};

void AddUserRoutes(Routes& routes);
void AddDayRoutes(Routes& routes);
void AddBuildRoutes(Routes& routes);
void AddRepairRoutes(Routes& routes);
void AddStrengthenRoutes(Routes& routes);
void AddAgentRoutes(Routes& routes);
void AddGameMasterRoutes(Routes& routes);

}  // namespace services
