#include "engine/Engine.h"

#include "engine/input/Gestures.h"
#include "engine/navigation/NavGrid.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Object.h"
#include "engine/scene/TypeTable.h"

namespace engine {

void RegisterEngineTypes(TypeTable& types) {
  types.Add<Vec2, Vec3, Vec4, Quat, Color, Rect, Ray, Bounds, Int2, Object>();
  types.Add<DragRecognizer, PinchRecognizer>();
  RegisterPhysicsTypes(types);
  RegisterNavigationTypes(types);
}

}  // namespace engine
