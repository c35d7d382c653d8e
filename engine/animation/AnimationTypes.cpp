/*
 * Adds this folder's components and enumerations to the table in one call, which
 * RegisterEngineTypes makes for the whole engine.
 */
#include "engine/animation/AnimationTypes.h"

#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/animation/ParticleSystem.h"
#include "engine/animation/TweenPath.h"
#include "engine/scene/TypeTable.h"

namespace engine {

void RegisterAnimationTypes(TypeTable& types) {
  types.Add<Animator, ClipPlayer, LoopMode, ParticleSystem, ParticleLight, TweenPath, Ease>();
}

}  // namespace engine
