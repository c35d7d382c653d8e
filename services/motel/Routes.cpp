#include "services/motel/Routes.h"

namespace services {

void Routes::Add(const std::string& route, Answer (*handler)(Player&)) {
  handlers_[route] = [handler](Player& player, const json::object&) { return handler(player); };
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
  return routes;
}

}  // namespace services
