#include "engine/Engine.h"

#include "engine/scene/Object.h"
#include "engine/scene/TypeTable.h"

namespace engine {

void RegisterEngineTypes(TypeTable& types) {
  types.Add<Vec2, Vec3, Vec4, Quat, Color, Rect, Ray, Bounds, Object>();
}

}  // namespace engine
