// Tells the current world about all of the engine's components, so that files and scripts can name them.
#pragma once

namespace engine {

class TypeTable;

void RegisterEngineTypes(TypeTable& types);

}  // namespace engine
