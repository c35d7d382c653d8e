#include "game/net/RequestLock.h"

#include "engine/ui/visuals/Group.h"
#include "game/framework/ui/UIWindows.h"
#include "game/net/NetBehaviour.h"
#include "game/net/NetClient.h"

namespace game {
namespace {

struct SendingLock {
  Ref<RequestLock> lock;
};

}  // namespace

bool RequestLock::Around(Object* widget, FunctionRef<void()> send, const Outcome& then) {
  if (!widget || IsLocked(widget)) return false;
  auto& lock = widget->GetOrAdd<RequestLock>();
  lock.then_ = then;
  PerWorld<SendingLock>().lock = &lock;
  Guarded("a locking request", send);
  PerWorld<SendingLock>().lock = nullptr;
  if (!lock.asked_) lock.then_ = nullptr;  // `then` may hold a hero or a price, which must be free again
  return lock.asked_.has_value();
}

bool RequestLock::IsLocked(const Object* widget) {
  const auto* lock = widget ? widget->Get<RequestLock>() : nullptr;
  return lock && lock->asked_;
}

void RequestLock::NoteSent(NetClient& client, const std::string& route, const JsonObject& body) {
  RequestLock* lock = std::exchange(PerWorld<SendingLock>().lock, nullptr).Get();
  if (!lock) return;
  UIWindows::Outdate();  // windows must no longer offer what the request takes
  lock->asked_ = NetMessage{
      .clientType = client.ClientType, .route = route, .message = body.Copy(), .number = client.LatestNumber()};
  lock->isLost_ = false;
  lock->client_ = client.weak_from_this();
  lock->SetLocked(true);
  NetClient::RemoveReceiver();
  NetClient::AddReceiver(lock->Owner());
}

void RequestLock::OnNetMessage(const NetMessage& message) {
  if (!asked_ || isLost_) return;
  if (message.clientType != asked_->clientType || message.route != asked_->route) return;
  // Answers that a script or a recording gives have no number.
  const bool isNumbered = message.number != 0 && asked_->number != 0;
  if (isNumbered ? message.number != asked_->number : message.message.Raw() != asked_->message.Raw()) return;
  isLost_ = message.code == NetCode::LINE_LOST && message.clientType == NetClientType::GameServer;
  if (!isLost_) Finish(message);
}

// OnFrame ends a lock that no message will end: after a loss, once the burst of the reconnection is over, and at once
// if the game itself has closed the client.
void RequestLock::OnFrame() {
  if (!asked_) return;
  const NetBehaviour* session = NetBehaviour::Instance();
  const bool isOver = isLost_ ? !session || session->Unanswered().empty() : client_.expired();
  if (!isOver) return;
  NetMessage lost = *asked_;
  lost.code = NetCode::LINE_LOST;
  Finish(lost);
}

// A ui::Group locks the widget, so that the window can still enable and disable its buttons meanwhile.
void RequestLock::SetLocked(bool locked) {
  Owner().GetOrAdd<ui::Group>().interactable = !locked;
}

RequestLock::Outcome RequestLock::Holding(std::vector<ItemInfo> price, const Outcome& then) {
  return [goods = Stock::SetAside(std::move(price)), then](const NetMessage& outcome) { then(outcome); };
}

bool RequestLock::ByMessenger(FunctionRef<void()> send, const Outcome& then) {
  NetBehaviour* session = NetBehaviour::Instance();
  if (!session) return false;
  const Ref<Object> messenger = &session->Owner().AddChild("Messenger");
  const bool isSent = Around(messenger.Get(), send, [messenger, then](const NetMessage& outcome) {
    then(outcome);
    if (messenger) Destroy(messenger.Get());
  });
  if (!isSent) Destroy(messenger.Get());
  return isSent;
}

void RequestLock::Finish(const NetMessage& outcome) {
  asked_.reset();
  SetLocked(false);
  std::exchange(then_, nullptr)(outcome);
}

TYPES(RequestLock);

}  // namespace game
