// ContactReporter compares the contacts of a physics step with those of the last one and tells the listeners on both
// sides.
#pragma once

#include <vector>

#include "engine/physics/Collider.h"

namespace engine {

struct Contact {
  struct Side {
    Ref<Collider> collider{};
    uint64_t ticket = 0;

    bool IsStillOn() const { return collider && collider->Ticket() == ticket; }
  };

  Side first{};
  Side second{};
  bool isTrigger = false;
  Vec3 point{};
  Vec3 normal{};  // from the second towards the first
};

class ContactReporter {
 public:
  // Exits are reported first, so that a figure that steps from one zone into the next is never in both.
  void Report(std::vector<Contact> contacts);

 private:
  std::vector<Contact> last_;              // sorted by pair
  std::vector<Ref<Component>> listeners_;  // of the contact that is being told
};

}  // namespace engine
