/*
 * Maps route names to handlers that share one signature, whatever request record each of them
 * takes. Add wraps a handler to fit, Find looks it up, and AllRoutes builds the whole table.
 */
#include "services/motel/Routes.h"

namespace services {

void Routes::Add(const std::string& route, Answer (*handler)(Player&)) {
  // Assigning through [] means that a later Add for the same route silently replaces the earlier
  // handler.
  handlers_[route] = [handler](Player& player, const json::object&) { return handler(player); };
}

void Routes::AddEcho(const std::string& route) {
  handlers_[route] = [](Player&, const json::object& body) { return body; };
}

const Routes::Handler* Routes::Find(const std::string& route) const {
  const auto found = handlers_.find(route);
  return found == handlers_.end() ? nullptr : &found->second;
}

bool Routes::Read(const engine::Type& type, void* request, const json::object& body) {
  try {
    engine::ReadNested(type, request, body);
    return true;
  } catch (const std::exception&) {
    // The exception ends here, and Add's wrapper answers BadRequest without calling the handler.
    return false;
  }
}

Routes AllRoutes() {
  Routes routes;
  AddUserRoutes(routes);
  AddDayRoutes(routes);
  AddBuildRoutes(routes);
  AddRepairRoutes(routes);
  AddStrengthenRoutes(routes);
  AddAgentRoutes(routes);
  AddGameMasterRoutes(routes);
  routes.AddEcho("logic.testHandler.testMessageType");
  return routes;
}

}  // namespace services
