// The short way to post on the bus:  MsgCenter::SendMsgEasy(UIMsgBoxTip::Show, code);
// Types must match the receiver's exactly. To send a value as another type, name it: SendMsgEasy<IProgressBar*>(id,
// this).
#pragma once

#include "game/framework/Messages.h"

namespace game {

class MsgProcess;

// Literals and views travel as std::string.
template <class T>
using MsgPayload =
    std::conditional_t<std::is_convertible_v<const T&, std::string_view>, std::string, std::remove_const_t<T>>;

struct MsgCenter {
  // The message stays the caller's.
  static void SendMsg(MsgBase& msg);

  static void SendMsgEasy(MsgId msgId);

  template <class T>
  static void SendMsgEasy(MsgId msgId, const T& data) {
    Send<MsgParam<MsgPayload<T>>>(msgId, data);
  }

  template <class T, class U>
  static void SendMsgEasy(MsgId msgId, const T& data, const U& param) {
    Send<MsgParamDouble<MsgPayload<T>, MsgPayload<U>>>(msgId, data, param);
  }

  // For scripts, which name the types in text. Throws, and sends nothing, if no message carries such values.
  struct EasyParam;
  static void SendMsgParam(MsgId msgId, EasyParam data);
  static void SendMsgParam(MsgId msgId, EasyParam data, EasyParam param);

  static void RegistMsg(MsgProcess* receiver);
  static void UnRegistMsg(MsgProcess* receiver);

 private:
  template <class M, class... V>
  static void Send(MsgId msgId, const V&... values) {
    std::unique_ptr<M> message = M::Create();
    SendMsg(message->SetValue(msgId, values...));
    M::Cache(std::move(message), M::kMostIdle);
  }
};

// Gives a class the senders as its own members.
struct MsgSender {
  static void SendMsg(MsgBase& msg) { MsgCenter::SendMsg(msg); }
  static void SendMsgEasy(MsgId msgId) { MsgCenter::SendMsgEasy(msgId); }

  template <class T>
  static void SendMsgEasy(MsgId msgId, const T& data) {
    MsgCenter::SendMsgEasy<T>(msgId, data);
  }

  template <class T, class U>
  static void SendMsgEasy(MsgId msgId, const T& data, const U& param) {
    MsgCenter::SendMsgEasy<T, U>(msgId, data, param);
  }
};

}  // namespace game
