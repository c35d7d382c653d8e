// An Entity is a fixed list of plain components, each of which it has or has not. They lie inside it, so changing one
// allocates nothing.
//   struct Ship : EntityOf<NumberComponent, OrderComponent, SunkComponent> { FIELDS(Ship) };
//   ship.Replace(OrderComponent{north});      // runs the systems that wait for an order, also if it is the same
//   ship.Get<OrderComponent>().speed = 3;     // runs no system
//   ship.SetFlag<SunkComponent>(true);
#pragma once

#include <algorithm>
#include <bitset>
#include <tuple>

#include "engine/script/Slot.h"

namespace engine {

class ContextBase;

// A Matcher states which components an entity must have, as bits of their indexes.
struct Matcher {
  uint64_t allOf = 0, anyOf = 0;

  constexpr bool Matches(uint64_t parts) const { return (parts & allOf) == allOf && (!anyOf || (parts & anyOf)); }
};

class Entity : public Entry {
 public:
  static constexpr size_t kMostCollectors = 128;  // of one context

  int creationIndex = 0;
  FIELDS(Entity, creationIndex)

  bool HasPart(int index) const { return parts_ >> index & 1; }
  bool Matches(Matcher matcher) const { return matcher.Matches(parts_); }

 protected:
  // Leaving and Arrived are called around every change of a component, so that the context's index and collectors
  // follow at once.
  void Leaving(int index);
  void Arrived(int index);
  [[noreturn, gnu::cold]] static void ThrowMisuse(const char* what, const char* component);

 private:
  friend class ContextBase;
  friend class Collector;

  uint64_t parts_ = 0;
  ContextBase* context_ = nullptr;
  std::bitset<kMostCollectors> collected_;
};

// PartSlots are the accessors of one component as scripts know them; see EntityScripts.h.
struct PartSlots {
  script::Slot add, replace, remove, setFlag;
};
// CallPartReplacement returns false if the entity's own accessor must run as well.
bool CallPartReplacement(script::Slot& slot, void* entity, const Type* component, void* value);

template <class... Parts>
class EntityOf : public Entity {
 public:
  static_assert(sizeof...(Parts) <= 64);
  static constexpr int TotalComponents = sizeof...(Parts);
  static constexpr const char* componentNames[] = {Parts::kName...};
  using PartList = std::tuple<Parts...>;

  template <class C>
  static constexpr int kIndex = [] {
    static_assert((std::is_same_v<C, Parts> || ...), "this kind of entity has no such component");
    int index = 0;
    static_cast<void>(((std::is_same_v<C, Parts> || (++index, false)) || ...));
    return index;
  }();

  template <class... C>
  static constexpr Matcher AllOf() {
    return {.allOf = ((uint64_t(1) << kIndex<C>) | ...)};
  }
  template <class... C>
  static constexpr Matcher AnyOf() {
    return {.anyOf = AllOf<C...>().allOf};
  }

  template <class C>
  bool Has() const {
    return HasPart(kIndex<C>);
  }

  // Get throws if the entity lacks the component.
  template <class C>
  C& Get() {
    if (!Has<C>()) ThrowMisuse("lacks", C::kName);
    return std::get<C>(values_);
  }
  template <class C>
  const C& Get() const {
    return const_cast<EntityOf*>(this)->Get<C>();
  }

  template <class C>
  C* Find() {
    return Has<C>() ? &std::get<C>(values_) : nullptr;
  }

  // Add throws if the entity has the component already.
  template <class C>
  void Add(C value) {
    if (Scripted(slots[kIndex<C>].add, &value)) return;
    if (Has<C>()) ThrowMisuse("already has", C::kName);
    Store(std::move(value));
  }

  // Replace adds the component if the entity lacks it.
  template <class C>
  void Replace(C value) {
    if (!Scripted(slots[kIndex<C>].replace, &value)) Store(std::move(value));
  }

  template <class C>
  void Remove() {
    if (Scripted<C>(slots[kIndex<C>].remove, nullptr)) return;
    C& value = Get<C>();
    Leaving(kIndex<C>);
    value = C();
  }

  // SetFlag is for a component without fields. Setting a flag to the value that it has runs no system.
  template <class C>
  void SetFlag(bool on) {
    if (script::Slot& slot = slots[kIndex<C>].setFlag;
        slot.replacement && CallPartReplacement(slot, this, nullptr, &on)) [[unlikely]]
      return;
    if (on == Has<C>()) return;
    on ? Arrived(kIndex<C>) : Leaving(kIndex<C>);
  }

  // AddListener is for a component whose `value` is a list of listeners. They are told in the order in which they were
  // added.
  template <class C>
  void AddListener(typename decltype(C::value)::value_type listener) {
    C list = Has<C>() ? std::move(Get<C>()) : C();
    list.value.push_back(listener);
    Replace(std::move(list));
  }

  template <class C>
  void RemoveListener(typename decltype(C::value)::value_type listener, bool removeComponentWhenEmpty = true) {
    C list = std::move(Get<C>());
    if (auto found = std::find(list.value.begin(), list.value.end(), listener); found != list.value.end())
      list.value.erase(found);
    list.value.empty() && removeComponentWhenEmpty ? Remove<C>() : Replace(std::move(list));
  }

  static constinit inline PartSlots slots[sizeof...(Parts)] = {};

 private:
  template <class C>
  void Store(C value) {
    if (Has<C>()) Leaving(kIndex<C>);
    std::get<C>(values_) = std::move(value);
    Arrived(kIndex<C>);
  }

  template <class C>
  bool Scripted(script::Slot& slot, C* value) {
    if (!slot.replacement) [[likely]]
      return false;
    return CallPartReplacement(slot, this, value ? partTypes[kIndex<C>] : nullptr, value);
  }

  template <class>
  friend struct EntityScripts;
  static constinit inline const Type* partTypes[sizeof...(Parts)] = {};

  PartList values_;
};

}  // namespace engine
