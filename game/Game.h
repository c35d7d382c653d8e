// The game as its launcher and its tests see it.
#pragma once

namespace engine {
class TypeTable;
}

namespace game {

// Tells the current world about the classes of all areas, so that files and scripts can name them.
void RegisterGameTypes(engine::TypeTable& types);

}  // namespace game
