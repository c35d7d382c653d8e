// How a receiving component joins the bus and finds the method for a message.
#include "game/framework/MsgProcess.h"

#include <algorithm>

#include "game/Common.h"
#include "game/framework/Face.h"

namespace game {
namespace {

std::string ValueTypesOf(const MsgBase& msg) {
  if (!msg.kind) return "";
  const auto [first, second] = msg.kind->types;
  return second ? fmt::format("{}, {}", first().name, second().name) : std::string(first().name);
}

}  // namespace

std::vector<MsgId> MsgProcess::MessageID() const {
  HOOK(&MsgProcess::MessageID, this);
  return msgIds;
}

void MsgProcess::Process(IMessage& message) {
  HOOK(&MsgProcess::Process, this, message);
  ProcessEvent(message.Body);
}

void MsgProcess::ProcessEvent(MsgBase* msg) {
  HOOK(&MsgProcess::ProcessEvent, this, msg);
  if (!msg) return;
  const Handler* takesAny = nullptr;
  for (const Handler& handler : handlers_) {
    if (handler.id != msg->msgId) continue;
    if (handler.kind == msg->kind) return handler.call(*this, *msg);
    if (!handler.kind) takesAny = &handler;
  }
  if (takesAny) return takesAny->call(*this, *msg);
  if (std::any_of(handlers_.begin(), handlers_.end(),
                  [msg](const Handler& handler) { return handler.id == msg->msgId; }))
    Log::Warning("{} takes message {} with other values than ({})", TypeName(), msg->msgId, ValueTypesOf(*msg));
}

void MsgProcess::RegistSelf() {
  HOOK(&MsgProcess::RegistSelf, this);
  MsgCenter::RegistMsg(this);
}

void MsgProcess::UnRegistSelf() {
  HOOK(&MsgProcess::UnRegistSelf, this);
  MsgCenter::UnRegistMsg(this);
}

void MsgProcess::OnDestroyed() {
  HOOK(&MsgProcess::OnDestroyed, this);
  UnRegistSelf();
}

void MsgProcess::AddHandler(MsgId id, Handler handler) {
  handler.id = id;
  handlers_.push_back(handler);
  if (std::find(msgIds.begin(), msgIds.end(), id) == msgIds.end()) msgIds.push_back(id);
  Face::facade().Listen(id, *this);
}

}  // namespace game
