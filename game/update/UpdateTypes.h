// Tells the type table about the updater, the bundle manager and the channels.
#pragma once

namespace engine {
class TypeTable;
}

namespace game {

void RegisterUpdateTypes(engine::TypeTable& types);

}  // namespace game
