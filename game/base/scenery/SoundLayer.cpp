#include "game/base/scenery/SoundLayer.h"

namespace game {

void SoundLayer::OnStarted() {
  curve_.keys = volumes;
  daylight_ = World::Current().FindByType<Daylight>();
  source_ = Owner().Get<AudioSource>();
}

void SoundLayer::OnFrame() {
  constexpr float kSwellPerSecond = 0.15f;  // keeps the sound smooth when the hour jumps
  if (!daylight_ || !source_) return;
  source_->volume = MoveTowards(source_->volume, curve_.At(daylight_->Hour()), kSwellPerSecond * Clock::Delta());
}

TYPES(SoundLayer);

}  // namespace game
