// ContentChanged is raised when resources begin to come from another source, as after an update. Code that keeps
// something made from resources, outside the cache of Resources, then drops it or reads it again.
#pragma once

#include "engine/core/Signal.h"

namespace engine {

Signal<>& ContentChanged();

}  // namespace engine
