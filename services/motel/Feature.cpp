/*
 * Collects the features that source files list before main, and lets each describe itself once,
 * when All is first called. The list is sorted by name, so the order of their turns does not
 * depend on which file is initialized first. A route, timer or record name that is claimed twice
 * ends in a logic_error.
 */
#include "services/motel/Feature.h"

namespace services {
namespace {

std::multimap<std::string_view, void (*)(Features&)>& ListedFeatures() {
  // A local static is built on first use, so List works whichever file's initializer runs first.
  static std::multimap<std::string_view, void (*)(Features&)> listed;
  return listed;
}

void RequireFirst(bool first, const std::string& name) {
  if (!first) throw std::logic_error("two features claim " + name);
}

}  // namespace

void Features::Serves(const std::string& route, Answer (*handler)(Player&)) {
  ServesRaw(route, [handler](Player& player, const json::object&) { return handler(player); });
}

void Features::ServesRaw(const std::string& route, Handler handler) {
  RequireFirst(routes.emplace(route, std::move(handler)).second, route);
}

void Features::Runs(const TimerKind& kind) {
  RequireFirst(timerKinds.emplace(kind.name, kind).second, kind.name);
}

const Features& Features::All() {
  static const Features all = [] {
    Features features;
    for (const auto& entry : ListedFeatures()) entry.second(features);
    return features;
  }();
  return all;
}

bool Features::List(std::string_view name, void (*describe)(Features&)) {
  ListedFeatures().emplace(name, describe);
  return true;
}

void Features::Keep(Kept state) {
  for (const Kept& other : states) RequireFirst(other.name != state.name, state.name);
  states.push_back(std::move(state));
}

bool Features::Read(const engine::Type& type, void* request, const json::object& body) {
  try {
    engine::ReadNested(type, request, body);
    return true;
  } catch (const std::exception&) {
    // A failure to read becomes false, which Serves answers with BadRequest.
    return false;
  }
}

}  // namespace services
