/*
 * Each AudioSource keeps a list of what it is playing, with a position that follows the clock.
 * Start adds to the list and enters the source with the world's AudioMixer, which moves it on once
 * a frame at Stage::Audio. Advance works out loudness and pan, passes them to the voices and drops
 * what has reached its end. A voice may be null, and the timing stays the same without it.
 */
#include "engine/audio/AudioSource.h"

#include "engine/assets/Resources.h"
#include "engine/scene/TypeTable.h"
#include "engine/scene/World.h"

namespace engine {

// AudioMixer moves every sounding source on, once a frame.
class AudioMixer {
 public:
  AudioMixer() { World::Current().At(Stage::Audio, Act<&AudioMixer::Advance>(this)); }

  // ShareOf returns the share of its own volume at which a clip is played. If the same clip has just begun elsewhere,
  // the copies together are only as loud as the loudest of them.
  float ShareOf(const AudioClip& clip, float loudness) {
    constexpr double kAtOnce = 0.05;  // seconds
    // The time is that of the first copy and later copies do not renew it, so a steady stream of
    // copies still begins afresh after 0.05 seconds.
    std::erase_if(begun_, [](const Begun& other) { return Clock::RealTime() > other.time + kAtOnce; });
    const auto same = std::ranges::find(begun_, &clip, &Begun::clip);
    if (same == begun_.end()) {
      begun_.push_back({&clip, loudness, Clock::RealTime()});
      return 1;
    }
    // After a copy at 0.8, one at 1.0 gets the share 0.2, and together they reach 1.0. A third at
    // 0.5 gets 0.
    const float heard = std::exchange(same->loudness, std::max(same->loudness, loudness));
    return loudness > heard ? 1 - heard / loudness : 0;
  }

  std::array<float, 2> groupVolumes{1, 1};
  std::vector<Ref<AudioSource>> sounding;
  std::vector<Ref<AudioListener>> listeners;

 private:
  struct Begun {
    // Compared but never followed, so the clip may be gone by now.
    const AudioClip* clip = nullptr;
    float loudness = 0;
    double time = 0;
  };

  void Advance() {
    // The listener enabled last is the one that hears. When it is disabled, the one before it
    // takes over.
    const Object* listener = listeners.empty() ? nullptr : &listeners.back()->Owner();
    std::erase_if(sounding, [](const Ref<AudioSource>& source) { return !source || source->playing_.empty(); });
    for (const Ref<AudioSource>& source : sounding) source->Advance(Clock::UnscaledDelta(), listener);
  }

  std::vector<Begun> begun_;
};

namespace {

constexpr float kWidestPan = 0.7f;  // a sound on one ear alone would seem like a fault

}  // namespace

float AudioSource::GroupVolume(AudioGroup group) {
  return PerWorld<AudioMixer>().groupVolumes.at(size_t(group));
}

void AudioSource::SetGroupVolume(AudioGroup group, float volume) {
  PerWorld<AudioMixer>().groupVolumes.at(size_t(group)) = Clamp01(volume);
}

void AudioSource::OnEnabled() {
  if (!clip && !sound.empty()) clip = Resources::Load<AudioClip>(sound);
  if (playWhenEnabled) Play();
}

void AudioSource::Play() {
  const auto isCurrent = [this](const Playing& playing) { return playing.isMain && playing.clip == clip; };
  // After Pause, the same clip goes on where it was. If the clip has been changed, or nothing was
  // paused, it starts from the beginning. One-shots play on in either case.
  if (std::exchange(paused_, false) && std::any_of(playing_.begin(), playing_.end(), isCurrent)) return;
  std::erase_if(playing_, [](const Playing& playing) { return playing.isMain; });
  Start(clip, true, 1);
}

void AudioSource::PlayOneShot(std::shared_ptr<AudioClip> shot, float volumeFactor) {
  Start(std::move(shot), false, volumeFactor);
}

void AudioSource::Pause() {
  // Pausing a silent source does nothing, or its next one-shot would begin paused.
  paused_ = !playing_.empty();
}

void AudioSource::Stop() {
  playing_.clear();
  paused_ = false;
}

bool AudioSource::IsPlaying() const {
  return !playing_.empty() && !paused_;
}

void AudioSource::Start(std::shared_ptr<AudioClip> what, bool isMain, float volumeFactor) {
  if (!what || !IsRunning()) return;
  auto& sounding = PerWorld<AudioMixer>().sounding;
  if (std::find(sounding.begin(), sounding.end(), this) == sounding.end()) sounding.push_back(this);
  // The position -1 marks a clip that Advance has not yet seen.
  playing_.push_back({what, isMain, volumeFactor, -1, PerWorld<AudioOutput>().MakeVoice(what)});
}

void AudioSource::Advance(float seconds, const Object* listener) {
  float loudness = volume * GroupVolume(group) * PerWorld<AudioOutput>().masterVolume;
  float pan = 0;
  if (listener && spatialBlend > 0) {
    const Vec3 offset = Owner().Position() - listener->Position();
    // At 5 of 20 units nearness is 0.75, so a fully spatial sound keeps 0.5625 of its loudness.
    const float nearness = 1 - InverseLerp(0, maxDistance, offset.Length());
    loudness *= Lerp(1.0f, nearness * nearness, spatialBlend);
    pan = Dot(offset.Normalized(), listener->Right()) * Clamp01(spatialBlend) * kWidestPan;
  }

  const World& world = World::Current();
  // A time scale of 0 does not silence a world that is seen, since sounds run on unscaled time.
  const bool standsUnseen = !world.IsSeen() && Clock::TimeScale() == 0;
  const bool paused = paused_ || world.IsPaused() || standsUnseen;
  for (Playing& playing : playing_) {
    const bool loops = loop && playing.isMain;
    if (playing.position < 0) {
      playing.position = 0;  // a clip starts when it is first heard, so the time before this frame does not count
      // The share is taken once and kept for the whole clip. Loops are left out, as they would
      // stay quieter for good.
      if (!loops)
        playing.volumeFactor *= PerWorld<AudioMixer>().ShareOf(*playing.clip, loudness * playing.volumeFactor);
    } else if (!paused)
      playing.position += seconds * std::max(0.0f, pitch);
    // Wrapping keeps a loop below its length, so the test at the end does not remove it.
    if (loops) playing.position = Repeat(playing.position, playing.clip->Length());
    // Called while paused too, since this is how the voice learns of the pause.
    if (playing.voice) playing.voice->Update({loudness * playing.volumeFactor, pitch, pan, loops, paused});
  }
  std::erase_if(playing_, [](const Playing& playing) { return playing.position >= playing.clip->Length(); });
}

void AudioListener::OnEnabled() {
  PerWorld<AudioMixer>().listeners.push_back(this);
}

void AudioListener::OnDisabled() {
  std::erase(PerWorld<AudioMixer>().listeners, this);
}

TYPES(AudioSource, AudioListener, AudioGroup);

}  // namespace engine
