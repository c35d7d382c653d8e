// How a lower floor reaches the one thing above it that does a job. Below stands the interface and the call; above, a
// line in a source file says who answers:
//   Provided<IApplication>()->ReLogin();
//   PROVIDES(IApplication, &PerWorld<Application>());
// The expression is worked out at every call, and may be null.
#pragma once

#include "engine/core/Fields.h"

namespace game {

template <class Interface>
inline Interface* (*provider)() = nullptr;

template <class Interface>
Interface* Provided() {
  return provider<Interface> ? provider<Interface>() : nullptr;
}

}  // namespace game

#define PROVIDES(Interface, ...)                                \
  [[maybe_unused]] static const auto ENGINE_UNIQUE(kProvided) = \
      (::game::provider<Interface> = []() -> Interface* { return __VA_ARGS__; })
