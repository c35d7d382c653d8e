// Names the classes of keys and cursor to files and scripts.
#pragma once

#include "engine/scene/TypeTable.h"

namespace game {

void RegisterInputTypes(engine::TypeTable& types);

}  // namespace game
