// EntityScripts gives scripts the accessors of a kind of entity, made from its list of components and their fields:
//   const bool kShipExposed = EntityScripts<Ship>::Expose();
//   ship:ReplaceOrder(heading, speed)  ship:AddOrder(…)  ship:RemoveOrder()  ship.order  ship.hasOrder
//   ship.isSunk = true
//   ship:AddSunkListener(listener)  ship:RemoveSunkListener(listener)
// Accessors that change a whole component can be replaced, like any hook.
#pragma once

#include "engine/entity/Entity.h"

namespace engine {

// A ScriptPart is one component of one kind of entity, without its C++ type.
struct ScriptPart {
  enum class Change { Add, Replace, Remove, Raise, Lower };

  TypeGetter entity = nullptr, component = nullptr;
  int index = 0;
  PartSlots* slots = nullptr;
  void* (*get)(void* entity) = nullptr;
  void (*change)(void* entity, Change change, void* value) = nullptr;
};
void ExposePart(const ScriptPart& part);

template <class E>
struct EntityScripts {
  static bool Expose() {
    ExposeAll(static_cast<typename E::PartList*>(nullptr));
    return true;
  }

 private:
  template <class... C>
  static void ExposeAll(std::tuple<C...>*) {
    ((E::partTypes[E::template kIndex<C>] = &TypeOf<C>()), ...);
    (ExposePart({TypeOf<E>, TypeOf<C>, E::template kIndex<C>, &E::slots[E::template kIndex<C>], Get<C>, Change<C>}),
     ...);
  }

  template <class C>
  SCRIPT_ONLY static void* Get(void* entity) {
    return &static_cast<E*>(entity)->template Get<C>();
  }

  template <class C>
  SCRIPT_ONLY static void Change(void* self, ScriptPart::Change change, void* value) {
    using enum ScriptPart::Change;
    E& entity = *static_cast<E*>(self);
    if (change == Add) return entity.Add(std::move(*static_cast<C*>(value)));
    if (change == Replace) return entity.Replace(std::move(*static_cast<C*>(value)));
    if (change == Remove) return entity.template Remove<C>();
    entity.template SetFlag<C>(change == Raise);
  }
};

}  // namespace engine
