// Makes the sign-in's classes known to scene files, the window registry and scripts.
#pragma once

namespace engine {
class TypeTable;
}

namespace game {

void RegisterAccountTypes(engine::TypeTable& types);

}  // namespace game
