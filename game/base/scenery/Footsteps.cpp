#include "game/base/scenery/Footsteps.h"

#include "engine/animation/Animator.h"
#include "engine/assets/Resources.h"
#include "engine/audio/AudioSource.h"

namespace game {

void Footsteps::OnLate() {
  const Vec3 here = Owner().Position();
  const float moved = (here - std::exchange(last_, here)).Flat().Length();
  if (moved > stride) return;  // the object was moved there, not walked
  KeepPace(moved);
  walked_ = moved > 0 ? walked_ + moved : 0;
  if (walked_ < stride) return;
  walked_ -= stride;
  Step();
}

void Footsteps::KeepPace(float moved) {
  constexpr float kSlowest = 0.4f, kFastest = 2;
  Animator* animator = Owner().Get<Animator>();
  if (!animator || Clock::Delta() <= 0) return;
  animator->speed = moved > 0 ? std::clamp(moved / stride * strideSeconds / Clock::Delta(), kSlowest, kFastest) : 1;
}

void Footsteps::Step() {
  if (dust) dust->Play();
  AudioSource* source = Owner().Get<AudioSource>();
  if (source && !sounds.empty()) source->PlayOneShot(Resources::Load<AudioClip>(sounds[steps_++ % sounds.size()]));
}

TYPES(Footsteps);

}  // namespace game
