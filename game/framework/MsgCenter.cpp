// Sending without values, and registering receivers.
#include "game/framework/MsgCenter.h"

#include "game/Common.h"
#include "game/framework/Face.h"
#include "game/framework/MsgProcess.h"

namespace game {

void MsgCenter::SendMsg(MsgBase& msg) {
  HOOK(&MsgCenter::SendMsg, msg);
  Face::facade().SendMessage(msg.msgId, &msg);
}

void MsgCenter::SendMsgEasy(MsgId msgId) {
  HOOK(static_cast<void (*)(MsgId)>(&MsgCenter::SendMsgEasy), msgId);
  std::unique_ptr<MsgBase> message = MsgBase::Create();
  SendMsg(message->SetValue(msgId));
  MsgBase::Cache(std::move(message), kMostIdleMessages);
}

void MsgCenter::RegistMsg(MsgProcess* receiver) {
  HOOK(&MsgCenter::RegistMsg, receiver);
  Face::facade().RegisterEvent(receiver);
}

void MsgCenter::UnRegistMsg(MsgProcess* receiver) {
  HOOK(&MsgCenter::UnRegistMsg, receiver);
  Face::facade().RemoveEvent(receiver);
}

}  // namespace game
