/*
 * Hands out the numbered slots by which a Ref tells whether its target still lives.
 */
#include "engine/core/Ref.h"

namespace engine {

uint32_t Slots::Take() {
  if (freed.empty()) {
    generation.push_back(2);
    return uint32_t(generation.size() - 1);
  }
  const uint32_t slot = freed.back();
  freed.pop_back();
  return slot;
}

void Slots::Release(uint32_t slot) {
  ++generation[slot];
  freed.push_back(slot);
}

Entry::~Entry() {
  Expire();
}

void Entry::Expire() {
  // Slot 0 marks an expired entry, so Expire followed by the destructor releases once.
  if (slot_ != 0) slots.Release(slot_);
  slot_ = 0;
  generation_ = 1;
}

void ThrowAbsentRef() {
  throw AbsentRef();
}

}  // namespace engine
