// NET_HANDLER states, in a source file of the feature, what the session does with a reply or a push:
//   NET_HANDLER(CookResponse, StopWithTip) {
//     AnalysisItems(reply);
//   }
// The body sees the `message` and its response, `reply`. Scripts know the handler as a method of NetBehaviour.
#pragma once

#include "game/framework/MessageIds.h"
#include "game/framework/MsgCenter.h"
#include "game/net/NetMessage.h"

namespace game {

// OnError says what becomes of a message whose code is not OK. The tip is the text whose id is that code.
enum class OnError { StopWithTip, TipAndGoOn, Silent, Untested };

// Proceeds shows the tip, if `onError` asks for one, and returns whether the message is to be applied.
bool Proceeds(const NetMessage& message, OnError onError);

using NetHandler = void (*)(const NetMessage&);
bool ListNetHandler(std::string_view name, NetHandler handler);  // called before main starts
NetHandler FindNetHandler(std::string_view name);

// ANSWER_LOST states what remains to be done if the answer to a request was lost with the line. It runs after the burst
// of the reconnection. The burst does not say whether the request was carried out, but the model shows it:
//   ANSWER_LOST(NickNameResponse) {
//     if (!model::Player().nickName.empty()) Welcome();
//   }
// The body sees the `lost` message, which holds the request.
bool ListLossHandler(std::string_view name, NetHandler handler);  // called before main starts
NetHandler FindLossHandler(std::string_view name);

template <class... Values>
void Post(MsgId id, const Values&... values) {
  MsgCenter::SendMsgEasy(id, values...);
}

}  // namespace game

#define ANSWER_LOST(Name)                                                                         \
  static void MakeUpFor##Name(const NetMessage& lost);                                            \
  [[maybe_unused]] static const bool kMakesUpFor##Name = ListLossHandler(#Name, MakeUpFor##Name); \
  static void MakeUpFor##Name([[maybe_unused]] const NetMessage& lost)

#define NET_HANDLER(Name, onError)                                                   \
  static void Apply##Name(const NetMessage& message, const JsonObject& reply);       \
  static void Name(const NetMessage& message) {                                      \
    HOOK_AS("NetBehaviour." #Name, &Name, message);                                  \
    if (Proceeds(message, OnError::onError)) Apply##Name(message, message.response); \
  }                                                                                  \
  [[maybe_unused]] static const bool kListed##Name = ListNetHandler(#Name, Name);    \
  static void Apply##Name([[maybe_unused]] const NetMessage& message, [[maybe_unused]] const JsonObject& reply)
