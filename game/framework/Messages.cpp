// The list of message classes, and the envelope's text.
#include "game/framework/Messages.h"

#include <fmt/core.h>

namespace game {

std::vector<const MsgKind*>& AllMsgKinds() {
  static std::vector<const MsgKind*> kinds;
  return kinds;
}

engine::script::Loan MsgBase::Lend(size_t index) {
  if (!kind) return {};
  return {{kind->types[index], kind->callbacks[index], engine::script::Passing::Read}, kind->valuesOf(*this)[index]};
}

std::string UsualMessage::ToString() const {
  const char* body = !Body ? "null" : !Body->kind ? "MsgBase" : Body->kind->types[1] ? "MsgParamDouble" : "MsgParam";
  return fmt::format("Message ID: {}\nBody:{}\nType:{}", ID, body, Type.empty() ? "null" : Type);
}

}  // namespace game
