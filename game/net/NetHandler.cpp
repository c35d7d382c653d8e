/*
 * Keeps two tables from a name to a function, one for replies and pushes and one for answers lost
 * with the line. The macros of NetHandler.h fill them from static initialisers, and Proceeds
 * decides, before a handler's body runs, whether a failed message is still applied.
 */
#include "game/net/NetHandler.h"

#include "game/net/NetRequest.h"

namespace game {
namespace {

// Handlers fills before main starts and is constant from then on.
Dictionary<std::string, NetHandler>& Handlers() {
  // Being local, the table is built by the first call, whichever source file's initialiser makes
  // it.
  static Dictionary<std::string, NetHandler> handlers;
  return handlers;
}
Dictionary<std::string, NetHandler>& LossHandlers() {
  static Dictionary<std::string, NetHandler> handlers;
  return handlers;
}

}  // namespace

bool Proceeds(const NetMessage& message, OnError onError) {
  if (message.OK() || onError == OnError::Untested) return true;
  constexpr int kSeeWhetherItIsDone = 28120;
  const bool mayBeDone = message.code == NetCode::LINE_LOST;
  // On a quiet route LINE_LOST shows no tip, but code 500 still shows text 500.
  const bool isNews = onError != OnError::Silent && !(mayBeDone && NetRequest::IsQuiet(message.route));
  if (isNews) Post(UIMsgBoxTip::Show, mayBeDone ? kSeeWhetherItIsDone : message.code);
  return onError == OnError::TipAndGoOn;
}

bool ListNetHandler(std::string_view name, NetHandler handler) {
  if (!Handlers().Add(name, handler)) throw std::logic_error(fmt::format("two handlers are named {}", name));
  return true;
}

NetHandler FindNetHandler(std::string_view name) {
  return Handlers().Get(name);
}

bool ListLossHandler(std::string_view name, NetHandler handler) {
  return LossHandlers().Add(name, handler);
}

NetHandler FindLossHandler(std::string_view name) {
  return LossHandlers().Get(name);
}

}  // namespace game
