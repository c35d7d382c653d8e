// Footsteps plays a footfall, and stirs a little dust, for every stride that its object covers on the ground, and
// matches the speed of the walking animation to the ground covered.
#pragma once

#include "engine/animation/ParticleSystem.h"
#include "game/Common.h"

namespace game {

class Footsteps : public Component {
 public:
  std::vector<std::string> sounds;  // played in turn by the object's AudioSource
  float stride = 0.85f;
  float strideSeconds = 0.35f;  // seconds for one stride in the walking clip
  Ref<ParticleSystem> dust;
  FIELDS(Footsteps, sounds, stride, strideSeconds, dust)

  void OnStarted() override { last_ = Owner().Position(); }
  void OnLate() override;

 private:
  void KeepPace(float moved);
  void Step();

  Vec3 last_;
  float walked_ = 0;
  size_t steps_ = 0;
};

}  // namespace game
