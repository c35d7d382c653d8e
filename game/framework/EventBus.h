// EventBus has the receiver lists of all message ids, and the dispatch. A send is synchronous and re-entrant: receivers
// run in the order of registration, a receiver that registers meanwhile still gets the message, and a receiver's
// exception reaches the sender.
#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/core/Dictionary.h"
#include "game/framework/Messages.h"

namespace game {

// IEvent is a receiver. A receiver that is no component must be removed before it is destroyed.
class IEvent {
 public:
  virtual ~IEvent() = default;
  virtual std::vector<MsgId> MessageID() const = 0;
  virtual void Process(IMessage& message) = 0;
  // KindsOf returns the kinds of values that the receiver takes with this id, as far as it can tell.
  virtual std::vector<const MsgKind*> KindsOf(MsgId) const { return {}; }

 private:
  friend class EventBus;
  int key_ = 0;
};

class EventBus : public engine::Hookable {
 public:
  FIELDS(EventBus)

  // RegisterEvent returns the receiver's key, or 0 for null. It throws if the receiver is registered already.
  int RegisterEvent(IEvent* events);
  void RemoveEvent(IEvent* events);
  void RemoveEvent(int hash);

  // Listen adds one more id for a receiver, which must list it in MessageID from now on.
  void Listen(MsgId id, IEvent& receiver);

  void SendMessage(MsgId id, MsgBase* body, std::string_view type = {});
  void ExecuteEvent(IMessage& message);

  size_t ReceiverCount(MsgId id) const;
  std::vector<const MsgKind*> KindsOf(MsgId id) const;  // what all receivers of this id take

 private:
  struct Receiver {
    explicit Receiver(IEvent& target);
    bool IsAlive() const { return engine::slots.generation[slot] == generation; }
    void Drop() { slot = 0, generation = 1; }

    IEvent* event;
    // The slot and generation of a component. For other receivers they are (0, 0), which counts as alive until Drop,
    // because the generation of slot 0 is always 0.
    uint32_t slot = 0;
    uint32_t generation = 0;
  };

  struct List {
    std::vector<Receiver> receivers{};
    int walks = 0;
    bool hasGaps = false;

    void CloseGaps();
  };

  // Two levels of pages make Find two loads instead of a search, and only the pages in use exist.
  using Page = std::array<List, 256>;
  List* Find(MsgId id) const { return eventTree_[id >> 8] ? &(*eventTree_[id >> 8])[id & 255] : nullptr; }

  std::array<std::unique_ptr<Page>, 256> eventTree_;
  engine::Dictionary<int, Receiver> eventHash_;
  int lastKey_ = 0;
};

}  // namespace game
