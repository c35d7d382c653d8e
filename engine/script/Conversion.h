// Conversion.h is for classes that scripts see otherwise than compiled code does.
#pragma once

#include "engine/core/Log.h"
#include "engine/core/Ref.h"
#include "engine/script/Value.h"

namespace engine::script {

// A Conversion is for a class whose contents are not its FIELDS: it makes one from the value that a script gives.
using Conversion = void (*)(const Value& given, void* place);
bool ListConversion(TypeGetter type, Conversion convert);  // call this and the two below before main starts

// An Implementation is for an interface with one method: it makes an object that calls a function, so that scripts may
// pass a function for the interface.
using Implementation = std::shared_ptr<void> (*)(const Callable& function);
bool ListImplementation(TypeGetter interface, Implementation implement);

// An OtherHalf is for a class that compiled code has split in two: it finds the object that answers for members that
// the class itself lacks. The other half may be missing.
using OtherHalf = void* (*)(void* object);
bool ListOtherHalf(TypeGetter type, TypeGetter other, OtherHalf find);

// This one makes a T from the function.
template <class T, class Interface>
bool ListImplementation() {
  return ListImplementation(TypeOf<Interface>, [](const Callable& function) -> std::shared_ptr<void> {
    return std::shared_ptr<Interface>(std::make_shared<T>(function));
  });
}

// SCRIPTED makes the usual Implementation:
//   SCRIPTED(IReadyListener, OnReady, (GameEntity & entity), &entity);
// An error in the script's function is logged and does not stop the compiled code that calls it.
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
