// Provided<> reaches an object that implements an interface on a higher floor. The interface and the call stand below;
// a line in a source file above says which object it is:
//   Provided<IApplication>()->ReLogin();
//   PROVIDES(IApplication, &PerWorld<Application>());
// The expression is evaluated at every call, and may be null.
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
