// Names the classes of the window framework to files and scripts.
#pragma once

#include "engine/scene/TypeTable.h"

namespace game {

void RegisterWindowTypes(engine::TypeTable& types);

}  // namespace game
