#include "game/base/scenery/Footsteps.h"

#include "engine/assets/Resources.h"
#include "engine/audio/AudioSource.h"

namespace game {

void Footsteps::OnLate() {
  const Vec3 here = Owner().Position();
  const float moved = (here - std::exchange(last_, here)).Flat().Length();
  if (moved > stride) return;  // it was put there
  walked_ += moved;
  if (walked_ < stride) return;
  walked_ -= stride;
  Step();
}

void Footsteps::Step() {
  if (dust) dust->Play();
  AudioSource* source = Owner().Get<AudioSource>();
  if (source && !sounds.empty()) source->PlayOneShot(Resources::Load<AudioClip>(sounds[steps_++ % sounds.size()]));
}

}  // namespace game
