#include "game/framework/MsgHandlers.h"

#include <algorithm>

#include "game/Common.h"

namespace game {
namespace {

std::string ValueTypesOf(const MsgBase& msg) {
  if (!msg.kind) return "";
  const auto [first, second] = msg.kind->types;
  return second ? fmt::format("{}, {}", first().name, second().name) : std::string(first().name);
}

}  // namespace

std::vector<MsgId> MsgHandlers::Ids() const {
  std::vector<MsgId> ids;
  for (const Handler& handler : handlers_)
    if (std::ranges::count(ids, handler.id) == 0) ids.push_back(handler.id);
  return ids;
}

std::vector<const MsgKind*> MsgHandlers::KindsOf(MsgId id) const {
  std::vector<const MsgKind*> kinds;
  for (const Handler& handler : handlers_)
    if (handler.id == id && handler.kind) kinds.push_back(handler.kind);
  return kinds;
}

void MsgHandlers::Deliver(void* self, MsgBase* msg, const std::type_info& receiver) const {
  if (!msg) return;
  const Handler* takesAny = nullptr;
  bool takesOthers = false;
  for (const Handler& handler : handlers_) {
    if (handler.id != msg->msgId) continue;
    if (handler.kind == msg->kind) return handler.call(self, *msg);
    handler.kind ? takesOthers = true : bool(takesAny = &handler);
  }
  if (takesAny) return takesAny->call(self, *msg);
  if (takesOthers)
    Log::Warning("{} takes message {} with other values than ({})", engine::script::ClassName(receiver), msg->msgId,
                 ValueTypesOf(*msg));
}

}  // namespace game
