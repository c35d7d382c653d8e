// A Ref is a weak reference to an object or a component. The scene owns them; all other code keeps a Ref, which reads
// as absent once its target is destroyed.
#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <stdexcept>
#include <type_traits>
#include <vector>

#include "engine/core/Hookable.h"

namespace engine {

// Slots holds a generation for each slot. The generation rises when the slot's holder ends, which makes every reference
// to the holder absent at once.
struct Slots {
  std::vector<uint32_t> generation{0};  // slot 0 is never alive
  std::vector<uint32_t> freed;

  uint32_t Take();
  void Release(uint32_t slot);
};
inline Slots slots;

// Entry is the base of everything that a Ref can point to.
class Entry : public Hookable {
 public:
  Entry() : slot_(slots.Take()), generation_(slots.generation[slot_]) {}
  Entry(const Entry&) = delete;
  Entry& operator=(const Entry&) = delete;
  virtual ~Entry();

  uint32_t Slot() const { return slot_; }
  uint32_t Generation() const { return generation_; }

 protected:
  // From Expire on, all references read as absent, though the entry's memory is still there.
  void Expire();

 private:
  uint32_t slot_;
  uint32_t generation_;
};

struct AbsentRef : std::runtime_error {
  AbsentRef() : runtime_error("used a reference to something absent or destroyed") {}
};
[[noreturn, gnu::cold]] void ThrowAbsentRef();

// T is an object, a component or an interface of one. A Ref is plain data: copying it costs nothing.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}

  template <class U>
  requires std::convertible_to<U*, T*> Ref(U* target) {
    const Entry* entry = nullptr;
    if constexpr (std::is_convertible_v<U*, const Entry*>)
      entry = target;
    else
      entry = dynamic_cast<const Entry*>(target);
    if (!entry) return;
    target_ = target;
    slot_ = entry->Slot();
    generation_ = entry->Generation();
  }

  template <class U>
  requires std::convertible_to<U*, T*> Ref(const Ref<U>& other)
      : target_(other.Get()), slot_(other.slot_), generation_(other.generation_) {}

  T* Get() const { return slots.generation[slot_] == generation_ ? target_ : nullptr; }

  // Using an absent Ref throws, which ends only the callback that is running.
  T* operator->() const {
    if (T* target = Get()) return target;
    ThrowAbsentRef();
  }
  T& operator*() const { return *operator->(); }
  explicit operator bool() const { return Get() != nullptr; }

  friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
  friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }
  friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }

 private:
  template <class>
  friend class Ref;

  T* target_ = nullptr;
  uint32_t slot_ = 0;
  uint32_t generation_ = 1;
};

}  // namespace engine
