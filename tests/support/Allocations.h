// CountAllocations counts the heap allocations of `work` on the calling thread, for tests of code that must not
// allocate.
#pragma once

#include <cstddef>

#include "engine/core/FunctionRef.h"

namespace game {

size_t CountAllocations(engine::FunctionRef<void()> work);

}  // namespace game
