// How EventBus registers receivers and dispatches messages. Removing a receiver only marks it; the gaps are closed when
// no send is walking through the list.
#include "game/framework/EventBus.h"

#include <algorithm>

#include "game/Common.h"

namespace game {

EventBus::Receiver::Receiver(IEvent& target) : event(&target) {
  if (const auto* entry = dynamic_cast<const Entry*>(&target)) {
    slot = entry->Slot();
    generation = entry->Generation();
  }
}

void EventBus::List::CloseGaps() {
  if (walks > 0) return;
  std::erase_if(receivers, [](const Receiver& receiver) { return !receiver.IsAlive(); });
  hasGaps = false;
}

int EventBus::RegisterEvent(IEvent* events) {
  HOOK(&EventBus::RegisterEvent, this, events);
  if (!events) return 0;
  for (MsgId id : events->MessageID()) Listen(id, *events);
  if (events->key_ != 0) throw std::logic_error("a message receiver was registered twice");
  for (const auto& [key, receiver] : eventHash_) {
    if (!receiver.IsAlive()) eventHash_.Remove(int(key));  // a receiver that was destroyed without being removed
  }
  events->key_ = ++lastKey_;
  eventHash_.Add(events->key_, Receiver(*events));
  return events->key_;
}

void EventBus::Listen(MsgId id, IEvent& receiver) {
  if (!Find(id)) eventTree_[id >> 8] = std::make_unique<Page>();
  List& list = *Find(id);
  list.CloseGaps();
  auto same = [&](const Receiver& other) { return other.event == &receiver && other.IsAlive(); };
  if (std::none_of(list.receivers.begin(), list.receivers.end(), same)) list.receivers.emplace_back(receiver);
}

void EventBus::RemoveEvent(IEvent* events) {
  HOOK(script::overload<void(IEvent*)>(&EventBus::RemoveEvent), this, events);
  if (!events) return;
  for (MsgId id : events->MessageID()) {
    List* list = Find(id);
    if (!list) continue;
    for (Receiver& receiver : list->receivers) {
      if (receiver.event == events) receiver.Drop();
    }
  }
  eventHash_.Remove(std::exchange(events->key_, 0));
}

void EventBus::RemoveEvent(int hash) {
  HOOK(script::overload<void(int)>(&EventBus::RemoveEvent), this, hash);
  const Receiver* receiver = eventHash_.Find(hash);
  if (receiver && receiver->IsAlive()) RemoveEvent(receiver->event);
  eventHash_.Remove(hash);
}

void EventBus::SendMessage(MsgId id, MsgBase* body, std::string_view type) {
  HOOK(&EventBus::SendMessage, this, id, body, type);
  std::unique_ptr<UsualMessage> message = UsualMessage::Create();
  ExecuteEvent(message->SetValue(id, body, type));
  UsualMessage::Cache(std::move(message), kMostIdleMessages);
}

void EventBus::ExecuteEvent(IMessage& message) {
  HOOK(&EventBus::ExecuteEvent, this, message);
  List* list = Find(message.ID);
  if (!list) return;

  struct Walk {
    explicit Walk(List& walked) : list(walked) { ++list.walks; }
    ~Walk() {
      --list.walks;
      if (list.hasGaps) list.CloseGaps();
    }
    List& list;
  } walk(*list);

  // The loop counts, because the list may grow meanwhile.
  for (size_t i = 0; i < list->receivers.size(); ++i) {
    const Receiver& receiver = list->receivers[i];
    if (receiver.IsAlive())
      receiver.event->Process(message);
    else
      list->hasGaps = true;
  }
}

size_t EventBus::ReceiverCount(MsgId id) const {
  const List* list = Find(id);
  return list ? std::count_if(list->receivers.begin(), list->receivers.end(), std::mem_fn(&Receiver::IsAlive)) : 0;
}

std::vector<const MsgKind*> EventBus::KindsOf(MsgId id) const {
  std::vector<const MsgKind*> kinds;
  const List* list = Find(id);
  for (const Receiver& receiver : list ? list->receivers : std::vector<Receiver>()) {
    if (!receiver.IsAlive()) continue;
    const std::vector<const MsgKind*> taken = receiver.event->KindsOf(id);
    kinds.insert(kinds.end(), taken.begin(), taken.end());
  }
  return kinds;
}

}  // namespace game
