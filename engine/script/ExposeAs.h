// ExposeAs is for fields that scripts know by a further name.
#pragma once

#include "engine/script/Hook.h"

namespace engine::script {
namespace detail {

template <auto kField>
struct Renamed;

template <class C, class T, T C::*kField>
struct Renamed<kField> {
  static T& Get(C& object) { return object.*kField; }
  static constinit inline auto slot = Method<T& (*)(C&)>::MakeSlot(SlotKind::Exposed, nullptr, nullptr, Get);
};

}  // namespace detail

// ExposeAs<&Lamp::glow>("Lamp", "get_Shine") lets scripts read and write lamp.Shine. A field can have one such name.
template <auto kField>
bool ExposeAs(const char* className, const char* getter) {
  detail::Renamed<kField>::slot.owner = className;
  detail::Renamed<kField>::slot.name = getter;
  return List(detail::Renamed<kField>::slot);
}

}  // namespace engine::script
