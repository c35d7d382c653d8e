/*
 * Picks the method that gets a message, by its id and by the kind of its values. Kinds are
 * compared by address, which works because each message class has a single static MsgKind. An
 * exact match is called at once, and a method without a kind is the fallback.
 */
#include "game/framework/MsgHandlers.h"

#include <algorithm>

#include "engine/script/bridge/Lineage.h"
#include "game/Common.h"

namespace game {
namespace {

std::string Describe(const MsgKind* kind) {
  if (!kind) return "no value";
  const auto [first, second] = kind->types;
  return script::NameOf(first()) + (second ? " and " + script::NameOf(second()) : "");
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

// A message without values has a null kind, so it goes to the first method added without a kind.
// One whose values match no method goes to the last such method.
void MsgHandlers::Deliver(void* self, MsgBase* msg, const std::type_info& receiver) const {
  if (!msg) return;
  const Handler* takesAny = nullptr;
  for (const Handler& handler : handlers_) {
    if (handler.id != msg->msgId) continue;
    if (handler.kind == msg->kind) return handler.call(self, *msg);
    if (!handler.kind) takesAny = &handler;
  }
  if (takesAny) return takesAny->call(self, *msg);
  std::string taken;
  for (const MsgKind* kind : KindsOf(msg->msgId)) taken += (taken.empty() ? "" : " or ") + Describe(kind);
  // An empty list means that no method has this id, which is no cause for a warning.
  if (!taken.empty())
    Log::Warning("{} takes message {} with {}, not with {}", script::ClassName(receiver), msg->msgId, taken,
                 Describe(msg->kind));
}

}  // namespace game
