// ComponentCast tells which classes and interfaces a component has besides its own class.
#pragma once

#include "engine/scene/Component.h"

namespace engine {

// IsA tells whether the component's class, or one that this derives from, has that name.
bool IsA(const Component& component, std::string_view typeName);

// CastAsBefore is a dynamic_cast for searches that ask many components in every frame: the answer is worked out once
// for each pair of classes.
using ComponentCaster = void* (*)(Component*);
void* CastAsBefore(ComponentCaster cast, Component& component);

// In As, T may be a base class or an interface.
template <class T>
T* As(Component& component) {
  return static_cast<T*>(CastAsBefore([](Component* any) -> void* { return dynamic_cast<T*>(any); }, component));
}

}  // namespace engine
