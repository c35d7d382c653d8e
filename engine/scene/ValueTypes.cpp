// ValueTypes.cpp enters the plain values of the folders below the scene, which know nothing of the type table.
#include "engine/core/Int2.h"
#include "engine/core/Math.h"
#include "engine/fixed/FP.h"
#include "engine/fixed/FPMatrix.h"
#include "engine/fixed/FPVector.h"
#include "engine/input/Key.h"
#include "engine/scene/TypeTable.h"

namespace engine {

TYPES(Vec2, Vec3, Vec4, Quat, Color, Rect, Ray, Bounds);

TYPES(Int2);

TYPES(FP);

TYPES(FPVec2, FPVec3, FPQuat);

TYPES(FPMatrix);

TYPES(Key);

}  // namespace engine
