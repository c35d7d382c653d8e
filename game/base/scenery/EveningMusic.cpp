#include "game/base/scenery/EveningMusic.h"

#include "engine/scene/World.h"
#include "game/audio/AudioController.h"

namespace game {

void EveningMusic::OnStarted() {
  daylight_ = World::Current().FindByType<Daylight>();
  source_ = Owner().Get<AudioSource>();
}

void EveningMusic::OnFrame() {
  constexpr float kFadeSeconds = 3;
  if (!daylight_ || !source_) return;
  const AudioController& audio = AudioController::Instance();
  AudioSource* record = audio.BGMAudioSource.Get();
  if (!record || !record->IsPlaying() || !audio.bgmData || audio.bgmData->id != usualRecord) {
    fader_.reset();
    return source_->Stop();
  }

  const float wanted = daylight_->Hour() >= from || daylight_->Hour() < until ? 1 : -1;
  const float fader = MoveTowards(fader_.value_or(wanted), wanted, Clock::UnscaledDelta() / kFadeSeconds);
  const float volume = audio.bgmData->volume * audio._DefaultVolue();
  fader_ = fader;
  record->volume = volume * Clamp01(-fader);
  source_->volume = volume * Clamp01(fader);
  if (source_->IsPlaying() != (fader > 0)) fader > 0 ? source_->Play() : source_->Stop();
}

TYPES(EveningMusic);

}  // namespace game
