// How a receiving component joins the bus and finds the method for a message.
#include "game/framework/MsgProcess.h"

#include <algorithm>

#include "game/Common.h"
#include "game/framework/Face.h"

namespace game {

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
  if (takesAny) takesAny->call(*this, *msg);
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
