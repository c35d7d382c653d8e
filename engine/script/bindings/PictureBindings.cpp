// PictureBindings exposes what scripts see of the camera, models, the day's light and animation.
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/animation/ParticleSystem.h"
#include "engine/animation/TweenPath.h"
#include "engine/render/Camera.h"
#include "engine/render/Daylight.h"
#include "engine/render/Model.h"
#include "engine/script/Hook.h"

namespace engine::script {
namespace {

const bool kPictureBindingsExposed[] = {
    Expose<&Camera::Main, &Camera::WorldToScreen, &Camera::ScreenToWorld, &Camera::ScreenToRay>(),
    Expose<&Model::SetModel, &Daylight::SetHour>(),
    Expose<&Animator::SetTrigger, &Animator::ResetTrigger, &Animator::SetBool, &Animator::SetInt, &Animator::SetFloat,
           &Animator::GetBool, &Animator::GetInt, &Animator::GetFloat, &Animator::HasState, &Animator::CurrentState>(),
    Expose<&ClipPlayer::Play, &ClipPlayer::Queue, &ClipPlayer::Stop>(),
    Expose<&ParticleSystem::Play, &ParticleSystem::Stop, &ParticleSystem::IsPlaying>(),
    Expose<&TweenPath::Play, &TweenPath::Pause, &TweenPath::Restart, &TweenPath::IsPlaying>(),
};

}  // namespace
}  // namespace engine::script
