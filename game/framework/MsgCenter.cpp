// How MsgCenter sends messages without values, and registers receivers.
#include "game/framework/MsgCenter.h"

#include "game/Common.h"
#include "game/framework/Face.h"
#include "game/framework/MsgProcess.h"

namespace game {

// The bus is given the id that is stored in the message, so SetValue has to run before this.
void MsgCenter::SendMsg(MsgBase& msg) {
  HOOK(&MsgCenter::SendMsg, msg);
  Face::facade().SendMessage(msg.msgId, &msg);
}

// The message is out of the pool while it is being sent, so a receiver that sends in turn gets a
// different one. It goes back only after SendMsg has returned.
void MsgCenter::SendMsgEasy(MsgId msgId) {
  HOOK(static_cast<void (*)(MsgId)>(&MsgCenter::SendMsgEasy), msgId);
  std::unique_ptr<MsgBase> message = MsgBase::Create();
  SendMsg(message->SetValue(msgId));
  MsgBase::Cache(std::move(message), kMostIdleMessages);
}

// The hook is declared with the signature of SendAny, so one hook serves all value types. With one
// value, the second loan holds null.
void MsgCenter::SendFilled(MsgBase& msg) {
  HOOK_AS("MsgCenter.SendMsgEasy", &MsgCenter::SendAny, msg.msgId, msg.Lend(0), msg.Lend(1));
  SendMsg(msg);
}

void MsgCenter::RegistMsg(MsgProcess* receiver) {
  HOOK(&MsgCenter::RegistMsg, receiver);
  Face::facade().RegisterEvent(receiver);
}

void MsgCenter::UnRegistMsg(MsgProcess* receiver) {
  HOOK(&MsgCenter::UnRegistMsg, receiver);
  Face::facade().RemoveEvent(receiver);
}

void MsgSender::SendMsg(MsgBase& msg) const {
  HOOK(&MsgSender::SendMsg, this, msg);
  MsgCenter::SendMsg(msg);
}

void MsgSender::SendMsgEasy(MsgId msgId) const {
  HOOK(static_cast<void (MsgSender::*)(MsgId) const>(&MsgSender::SendMsgEasy), this, msgId);
  MsgCenter::SendMsgEasy(msgId);
}

// The call goes on through MsgCenter::SendFilled, so a send by a MsgSender passes the hooks of
// both classes.
void MsgSender::SendFilled(MsgBase& msg) const {
  HOOK_AS("MsgSender.SendMsgEasy", &MsgSender::SendAny, this, msg.msgId, msg.Lend(0), msg.Lend(1));
  MsgCenter::SendFilled(msg);
}

void MsgSender::SendAny(MsgId msgId, const script::Value& data, const script::Value& param) const {
  MsgCenter::SendAny(msgId, data, param);
}

}  // namespace game
