// For classes that scripts see otherwise than compiled code does.
#pragma once

#include "engine/core/Log.h"
#include "engine/core/Ref.h"
#include "engine/script/Value.h"

namespace engine::script {

// One whose contents are not its FIELDS: says how it is made of what a script gives for it.
using Conversion = void (*)(const Value& given, void* place);
bool ListConversion(TypeGetter type, Conversion convert);  // these three: before main starts

// An interface with one method: gives an object that calls a function, so that scripts may pass one.
using Implementation = std::shared_ptr<void> (*)(const Callable& function);
bool ListImplementation(TypeGetter interface, Implementation implement);

// One that compiled code has split in two: the other half answers for what the class itself lacks. It may be missing.
using OtherHalf = void* (*)(void* object);
bool ListOtherHalf(TypeGetter type, TypeGetter other, OtherHalf find);

// T is made from the function.
template <class T, class Interface>
bool ListImplementation() {
  return ListImplementation(TypeOf<Interface>, [](const Callable& function) -> std::shared_ptr<void> {
    return std::shared_ptr<Interface>(std::make_shared<T>(function));
  });
}

// SCRIPTED(IReadyListener, OnReady, (GameEntity & entity), &entity);
//
// The usual implementation. A mistake in the function must not stop whoever calls it.
#define SCRIPTED(Interface, Method, parameters, ...)                                               \
  struct Scripted##Interface : engine::Entry, Interface {                                          \
    explicit Scripted##Interface(const engine::script::Callable& scripted) : function(scripted) {} \
    void Method parameters override {                                                              \
      engine::Guarded("a script's " #Method, [&] { function({__VA_ARGS__}); });                    \
    }                                                                                              \
    engine::script::Callable function;                                                             \
  };                                                                                               \
  const bool k##Interface##Scripted = engine::script::ListImplementation<Scripted##Interface, Interface>()

}  // namespace engine::script
