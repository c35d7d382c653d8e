// The components and enumerations of this folder that files and scripts know by name.
#pragma once

namespace engine {

class TypeTable;

void RegisterAnimationTypes(TypeTable& types);

}  // namespace engine
