// MsgCenter is the short way to post on the bus:  MsgCenter::SendMsgEasy(UIMsgBoxTip::Show, code);
// Types must match the receiver's exactly. To send a value as another type, name the type:
// SendMsgEasy<IProgressBar*>(id, this).
#pragma once

#include "engine/script/Value.h"
#include "game/framework/Messages.h"

namespace game {

class MsgProcess;

// MsgPayload is the type in which a value is sent: literals and views become std::string.
template <class T>
using MsgPayload =
    std::conditional_t<std::is_convertible_v<const T&, std::string_view>, std::string, std::remove_const_t<T>>;

struct MsgCenter {
  // SendMsg leaves the message to the caller.
  static void SendMsg(MsgBase& msg);

  static void SendMsgEasy(MsgId msgId);

  template <class T>
  static void SendMsgEasy(MsgId msgId, const T& data) {
    Send<MsgParam<MsgPayload<T>>>(MsgCenter(), msgId, data);
  }

  template <class T, class U>
  static void SendMsgEasy(MsgId msgId, const T& data, const U& param) {
    Send<MsgParamDouble<MsgPayload<T>, MsgPayload<U>>>(MsgCenter(), msgId, data, param);
  }

  // SendMsgParam is for scripts, which name the types in text. It throws, and sends nothing, if no message class has
  // such values.
  struct EasyParam;
  static void SendMsgParam(MsgId msgId, EasyParam data);
  static void SendMsgParam(MsgId msgId, EasyParam data, EasyParam param);

  static void RegistMsg(MsgProcess* receiver);
  static void UnRegistMsg(MsgProcess* receiver);

 private:
  friend class MsgSender;

  template <class M, class Sender, class... V>
  static void Send(const Sender& sender, MsgId msgId, const V&... values) {
    std::unique_ptr<M> message = M::Create();
    sender.SendFilled(message->SetValue(msgId, values...));
    M::Cache(std::move(message), M::kMostIdle);
  }

  // SendFilled has the hook that all forms of SendMsgEasy with values share.
  static void SendFilled(MsgBase& msg);
  // SendAny is SendMsgEasy for scripts: whole numbers are sent as int, other numbers as float, functions as Action<>.
  static void SendAny(MsgId msgId, const engine::script::Value& data, const engine::script::Value& param);
};

// MsgSender gives a class the functions for sending as its own members.
class MsgSender {
 public:
  virtual ~MsgSender() = default;

  void SendMsg(MsgBase& msg) const;
  void SendMsgEasy(MsgId msgId) const;

  template <class T>
  void SendMsgEasy(MsgId msgId, const T& data) const {
    MsgCenter::Send<MsgParam<MsgPayload<T>>>(*this, msgId, data);
  }

  template <class T, class U>
  void SendMsgEasy(MsgId msgId, const T& data, const U& param) const {
    MsgCenter::Send<MsgParamDouble<MsgPayload<T>, MsgPayload<U>>>(*this, msgId, data, param);
  }

 private:
  friend struct MsgCenter;
  void SendFilled(MsgBase& msg) const;
  void SendAny(MsgId msgId, const engine::script::Value& data, const engine::script::Value& param) const;
};

}  // namespace game
