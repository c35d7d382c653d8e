// Makes the classes of the script-side windows known by name.
#pragma once

namespace engine {
class TypeTable;
}

namespace game {

void RegisterScriptFrameTypes(engine::TypeTable& types);

}  // namespace game
