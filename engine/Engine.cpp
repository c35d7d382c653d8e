/*
 * Fills one TypeTable with the engine's types. Basic values, fixed-point numbers, audio and input
 * are added here directly, while rendering, animation, UI, physics and navigation each add their
 * own through a function, so a new type of theirs belongs in that function.
 */
#include "engine/Engine.h"

#include "engine/animation/AnimationTypes.h"
#include "engine/audio/AudioSource.h"
#include "engine/fixed/FPMatrix.h"
#include "engine/input/Gestures.h"
#include "engine/input/Key.h"
#include "engine/navigation/NavGrid.h"
#include "engine/physics/Physics.h"
#include "engine/render/RenderTypes.h"
#include "engine/scene/Object.h"
#include "engine/scene/TypeTable.h"
#include "engine/ui/Widgets.h"

namespace engine {

void RegisterEngineTypes(TypeTable& types) {
  types.Add<Vec2, Vec3, Vec4, Quat, Color, Rect, Ray, Bounds, Int2, Object>();
  types.Add<FP, FPVec2, FPVec3, FPQuat, FPMatrix>();
  types.Add<AudioSource, AudioListener, AudioGroup>();
  types.Add<Key, DragRecognizer, PinchRecognizer>();
  RegisterRenderTypes(types);
  RegisterAnimationTypes(types);
  ui::RegisterUiTypes(types);
  RegisterPhysicsTypes(types);
  RegisterNavigationTypes(types);
}

}  // namespace engine
