// Raised when resources begin to come from another source, as after an update. Whoever keeps something made from them,
// outside the cache of Resources, drops it or reads it again.
#pragma once

#include "engine/core/Signal.h"

namespace engine {

Signal<>& ContentChanged();

}  // namespace engine
