// Counts what the calling thread takes from the heap, for tests of code that must take nothing.
#pragma once

#include <cstddef>

#include "engine/core/FunctionRef.h"

namespace game {

size_t CountAllocations(engine::FunctionRef<void()> work);

}  // namespace game
