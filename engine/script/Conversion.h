// For classes that scripts see otherwise than compiled code does.
#pragma once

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

// The usual implementation: T is made from the function.
template <class T, class Interface>
bool ListImplementation() {
  return ListImplementation(TypeOf<Interface>, [](const Callable& function) -> std::shared_ptr<void> {
    return std::shared_ptr<Interface>(std::make_shared<T>(function));
  });
}

}  // namespace engine::script
