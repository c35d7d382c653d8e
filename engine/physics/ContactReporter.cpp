// Listeners may destroy or switch off anything, so both sides are checked again before every call.
#include "engine/physics/ContactReporter.h"

#include "engine/physics/Contacts.h"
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

bool ByPair(const Contact& a, const Contact& b) {
  const auto key = [](const Contact& c) {
    return std::tuple(std::min(c.first.ticket, c.second.ticket), std::max(c.first.ticket, c.second.ticket),
                      c.isTrigger);
  };
  return key(a) < key(b);
}

template <class Listener, class Argument>
void TellListeners(const Contact::Side& self, const Contact::Side& other, void (Listener::*method)(Argument),
                   std::type_identity_t<Argument> argument) {
  if (!self.IsStillOn()) return;
  const std::vector<Listener*> found = self.collider->Owner().GetAll<Listener>();
  const std::vector<Ref<Listener>> listeners(found.begin(), found.end());
  for (const Ref<Listener>& listener : listeners) {
    if (!listener || !self.IsStillOn() || !other.IsStillOn()) continue;
    Guarded("a contact", [&] { (listener.Get()->*method)(argument); });
  }
}

void Tell(const Contact& contact, const Phase& phase) {
  const Contact::Side& first = contact.first;
  const Contact::Side& second = contact.second;
  if (contact.isTrigger) {
    TellListeners(first, second, phase.trigger, second.collider.Get());
    TellListeners(second, first, phase.trigger, first.collider.Get());
  } else {
    TellListeners(first, second, phase.collision, {second.collider, contact.point, contact.normal});
    TellListeners(second, first, phase.collision, {first.collider, contact.point, -contact.normal});
  }
}

}  // namespace

void ContactReporter::Report(std::vector<Contact> contacts) {
  std::sort(contacts.begin(), contacts.end(), ByPair);
  const auto holds = [](const std::vector<Contact>& list, const Contact& contact) {
    return std::binary_search(list.begin(), list.end(), contact, ByPair);
  };
  for (const Contact& contact : last_) {
    if (!holds(contacts, contact)) Tell(contact, kExit);
  }
  for (const Contact& contact : contacts) Tell(contact, holds(last_, contact) ? kStay : kEnter);
  last_ = std::move(contacts);
}

}  // namespace engine
