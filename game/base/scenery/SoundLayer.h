// SoundLayer lets the looping sound on its object swell and fade with the hour of the scene's daylight.
#pragma once

#include "engine/animation/Clip.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/Daylight.h"
#include "engine/scene/World.h"
#include "game/Common.h"

namespace game {

class SoundLayer : public Component {
 public:
  std::vector<Vec2> volumes;  // x: hour, y: volume
  FIELDS(SoundLayer, volumes)

  void OnStarted() override;
  void OnFrame() override;

 private:
  Curve curve_;
  Ref<Daylight> daylight_;
  Ref<AudioSource> source_;
};

}  // namespace game
