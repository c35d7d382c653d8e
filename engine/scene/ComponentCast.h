// What a component is besides its own class.
#pragma once

#include "engine/scene/Component.h"

namespace engine {

// Whether its class, or one that this derives from, has that name.
bool IsA(const Component& component, std::string_view typeName);

// dynamic_cast, for what asks many components in every frame: the answer is worked out once for each pair of classes.
using ComponentCaster = void* (*)(Component*);
void* CastAsBefore(ComponentCaster cast, Component& component);

// T may be a base class or an interface.
template <class T>
T* As(Component& component) {
  return static_cast<T*>(CastAsBefore([](Component* any) -> void* { return dynamic_cast<T*>(any); }, component));
}

}  // namespace engine
