// Tells the type table about the classes of the application root and the framework.
#pragma once

namespace engine {
class TypeTable;
}

namespace game {

void RegisterAppTypes(engine::TypeTable& types);

}  // namespace game
