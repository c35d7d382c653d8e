// Listeners may destroy or switch off anything, so ContactReporter checks both sides again before every call.
#include "engine/physics/ContactReporter.h"

#include "engine/physics/Contacts.h"
#include "engine/scene/ComponentCast.h"
#include "engine/scene/Object.h"

namespace engine {
namespace {

struct Phase {
  void (TriggerListener::*trigger)(Collider*);
  void (CollisionListener::*collision)(const Collision&);
};
constexpr Phase kEnter{&TriggerListener::OnTriggerEnter, &CollisionListener::OnCollisionEnter};
constexpr Phase kStay{&TriggerListener::OnTriggerStay, &CollisionListener::OnCollisionStay};
constexpr Phase kExit{&TriggerListener::OnTriggerExit, &CollisionListener::OnCollisionExit};

// The lower ticket comes first in the key, so a pair with tickets (7, 3) equals one with (3, 7).
// Since isTrigger is part of it, a solid pair that becomes a trigger pair ends with a collision
// exit and begins with a trigger enter.
bool ByPair(const Contact& a, const Contact& b) {
  const auto key = [](const Contact& c) {
    return std::tuple(std::min(c.first.ticket, c.second.ticket), std::max(c.first.ticket, c.second.ticket),
                      c.isTrigger);
  };
  return key(a) < key(b);
}

// `listeners` is only reused memory: lasting contacts come in every step, and must take nothing from the heap.
template <class Listener, class Argument>
void TellListeners(std::vector<Ref<Component>>& listeners, const Contact::Side& self, const Contact::Side& other,
                   void (Listener::*method)(Argument), std::type_identity_t<Argument> argument) {
  // A collider that was switched off and on again has a new ticket, so it counts as gone for the
  // contacts found before.
  if (!self.IsStillOn()) return;
  listeners.clear();
  // The listeners are gathered before the first call, because a listener may change the object's
  // components, which would upset a loop over them.
  for (const auto& component : self.collider->Owner().Components())
    if (!component->IsDoomed() && As<Listener>(*component)) listeners.push_back(component.get());
  for (const Ref<Component>& listener : listeners) {
    if (!listener || !self.IsStillOn() || !other.IsStillOn()) continue;
    Guarded("a contact", [&] { (As<Listener>(*listener)->*method)(argument); });
  }
}

void Tell(std::vector<Ref<Component>>& listeners, const Contact& contact, const Phase& phase) {
  const Contact::Side& first = contact.first;
  const Contact::Side& second = contact.second;
  if (contact.isTrigger) {
    TellListeners(listeners, first, second, phase.trigger, second.collider.Get());
    TellListeners(listeners, second, first, phase.trigger, first.collider.Get());
  } else {
    TellListeners(listeners, first, second, phase.collision, {second.collider, contact.point, contact.normal});
    TellListeners(listeners, second, first, phase.collision, {first.collider, contact.point, -contact.normal});
  }
}

}  // namespace

// If the last step had pairs A and B and this one has B and C, A gets an exit, B a stay and C an
// enter. Both lists must be sorted for the binary search, and last_ may be replaced only at the
// end, as it decides between stay and enter.
void ContactReporter::Report(std::vector<Contact> contacts) {
  std::sort(contacts.begin(), contacts.end(), ByPair);
  const auto holds = [](const std::vector<Contact>& list, const Contact& contact) {
    return std::binary_search(list.begin(), list.end(), contact, ByPair);
  };
  for (const Contact& contact : last_) {
    if (!holds(contacts, contact)) Tell(listeners_, contact, kExit);
  }
  for (const Contact& contact : contacts) Tell(listeners_, contact, holds(last_, contact) ? kStay : kEnter);
  last_ = std::move(contacts);
}

}  // namespace engine
