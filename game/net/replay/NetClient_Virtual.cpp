/*
 * Answers the game from a recording. Request turns each question into a record and hands it to the
 * InternalBehaviour component, which in each frame moves its own clock on, releases the pushes
 * that are due and compares the waiting questions with the front reply. Its messages reach the
 * client's queue through `enqueue`, which ReplaceNet sets once the client exists.
 */
#include "game/net/replay/NetClient_Virtual.h"

#include "game/Common.h"

#include <limits>

namespace game {

void NetClient_Virtual::ReplaceNet() {
  HOOK(&NetClient_Virtual::ReplaceNet);
  auto client = std::make_shared<NetClient_Virtual>();
  // The function lives in a component on a scene object, so a shared pointer here would keep the
  // client alive as long as that component.
  client->player_->enqueue = [owner = std::weak_ptr(client)](NetMessage message) {
    if (auto alive = owner.lock()) alive->Enqueue(std::move(message));
  };
  Install(std::move(client));
}

NetClient_Virtual::NetClient_Virtual() : NetClient(NetClientType::GameServer) {
  HOOK_NEW();
  Object& object = Object::Create("#Net_Virtual#");
  object.KeepAcrossScenes();
  player_ = &object.Add<InternalBehaviour>();
  Log::Warning("Connect:{}!", "OnNetHandShake");
}

bool NetClient_Virtual::Request(const std::string& route, const JsonObject& message, const std::string& callbackName) {
  HOOK_OVER(&NetClient_Virtual::Request, NetClient::Request, this, route, message, callbackName);
  Log::Warning("Request:{}--{}!", route, callbackName);
  // Recorded requests have their tokens masked, so an unmasked question with a token would never
  // equal its record in OnFrame.
  player_->Ask({.callbackName = callbackName, .route = route, .message = NetMessage_Record::MaskedText(message)});
  return true;
}

void NetClient_Virtual::On(const std::string& eventName, const std::string& callbackName) {
  HOOK_AS("NetClient_Virtual.on", &NetClient_Virtual::On, this, eventName, callbackName);
  Log::Warning("on:{}--{}!", eventName, callbackName.empty() ? eventName : callbackName);
}

void NetClient_Virtual::Disconnect() {
  HOOK_OVER(&NetClient_Virtual::Disconnect, NetClient::Disconnect, this);
  if (player_) engine::Destroy(&player_->Owner());
  Forget();
}

void NetClient_Virtual::InternalBehaviour::OnCreated() {
  std::optional<NetMessage_Record_List> recording = NetMessage_Record_List::Load();
  if (!recording) return;
  pushes_.assign(recording->push.begin(), recording->push.end());
  replies_.assign(recording->quest.begin(), recording->quest.end());
}

float NetClient_Virtual::InternalBehaviour::UpperLimit() const {
  // Once the replies are used up, nothing holds the clock back and the remaining pushes still come
  // at their times.
  return replies_.empty() ? std::numeric_limits<float>::max() : replies_.front().time;
}

void NetClient_Virtual::InternalBehaviour::DeliverDuePushes() {
  // Stops at the first push that is not due, which relies on the recorded order. The comparison is
  // strict: with the clock held at 5.0, a push of 4.9 goes out and one of 5.0 waits.
  for (; !pushes_.empty() && pushes_.front().time < time; pushes_.pop_front()) enqueue(pushes_.front().Read());
}

void NetClient_Virtual::InternalBehaviour::OnFrame() {
  if (!enqueue) return;
  // `time` may reach the limit itself, because a fast server answers the handshake and the sign-in in less than one
  // frame.
  time = std::min(time + Clock::UnscaledDelta() * time_scale, UpperLimit());
  DeliverDuePushes();

  while (!asked_.empty()) {
    const NetMessage_Record request = std::move(asked_.front());
    asked_.pop_front();
    if (replies_.empty()) continue;
    const NetMessage_Record& next = replies_.front();
    // A question that differs from the front reply is dropped, and the reply stays for a later
    // question.
    if (request.route != next.route || request.callbackName != next.callbackName || request.message != next.message)
      continue;
    // Jumping to the reply's time releases the pushes recorded before it. With the clock at 3.0
    // and the reply at 5.0, a push of 4.2 is delivered first, then the reply.
    time = next.time;
    DeliverDuePushes();
    enqueue(next.Read());
    // `next` refers to the front element, so it must be read before this.
    replies_.pop_front();
    return;
  }
}

TYPES(NetClient_Virtual);
LIVE_FIELDS(NetClient_Virtual::InternalBehaviour, enqueue);

}  // namespace game
