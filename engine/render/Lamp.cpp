#include "engine/render/Lamp.h"

#include "engine/scene/TypeTable.h"

namespace engine {

TYPES(Lamp);

}  // namespace engine
