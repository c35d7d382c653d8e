// Sounds a footfall, and stirs a little dust, for every stride that its object covers on the ground.
#pragma once

#include "engine/animation/ParticleSystem.h"
#include "game/Common.h"

namespace game {

class Footsteps : public Component {
 public:
  std::vector<std::string> sounds;  // taken in turn by the object's AudioSource
  float stride = 0.85f;
  Ref<ParticleSystem> dust;
  FIELDS(Footsteps, sounds, stride, dust)

  void OnStarted() override { last_ = Owner().Position(); }
  void OnLate() override;

 private:
  void Step();

  Vec3 last_;
  float walked_ = 0;
  size_t steps_ = 0;
};

}  // namespace game
