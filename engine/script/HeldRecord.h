// HeldRecord is for functions that take any compiled record from a script and walk its fields.
#pragma once

#include "engine/script/Value.h"

namespace engine::script {

// A HeldRecord points to the record itself, not to a copy, and is valid for the length of the call.
struct HeldRecord {
  explicit HeldRecord(const Value& value);  // throws unless it is of a class in the type table

  const Type* type = nullptr;
  void* address = nullptr;
};

}  // namespace engine::script
