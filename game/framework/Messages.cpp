// The list of message classes, and the text of a UsualMessage.
#include "game/framework/Messages.h"

#include <fmt/core.h>

#include "engine/script/Hook.h"

namespace game {
namespace {

engine::script::Loan GetData(MsgBase& message) {
  return message.Lend(0);
}

engine::script::Loan GetParam(MsgBase& message) {
  return message.Lend(1);
}

const bool kMessagesExposed[] = {engine::script::Expose<&GetData, &GetParam>("MsgBase"),
                                 engine::script::Expose<&MsgBase::SetValue, &UsualMessage::SetValue>()};

}  // namespace

// The list is a local static because the kinds add themselves during static initialization, in
// whichever source file runs first. The first call constructs it, so it exists before the first
// push_back.
std::vector<const MsgKind*>& AllMsgKinds() {
  static std::vector<const MsgKind*> kinds;
  return kinds;
}

// A message without values yields an empty loan. With one value, index 1 yields a null type and a
// null pointer, as both arrays hold null there. The index is not checked, so it must be 0 or 1.
engine::script::Loan MsgBase::Lend(size_t index) {
  if (!kind) return {};
  return {{kind->types[index], engine::script::Passing::Read}, kind->valuesOf(*this)[index]};
}

std::string UsualMessage::ToString() const {
  HOOK(&UsualMessage::ToString, this);
  const char* body = !Body ? "null" : !Body->kind ? "MsgBase" : Body->kind->types[1] ? "MsgParamDouble" : "MsgParam";
  return fmt::format("Message ID: {}\nBody:{}\nType:{}", ID, body, Type.empty() ? "null" : Type);
}

LIVE_FIELDS(UsualMessage, Body);

}  // namespace game
