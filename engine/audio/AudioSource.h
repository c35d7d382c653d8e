// AudioSource plays clips at an object. Clips run in real time, also at time scale 0, and end when the source is
// switched off.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/audio/AudioOutput.h"
#include "engine/scene/Component.h"

namespace engine {

// Each group has a volume of its own, which the player sets.
enum class AudioGroup { Effects, Music };
ENUM(AudioGroup, Effects, Music)

class AudioSource : public Component {
 public:
  std::shared_ptr<AudioClip> clip;
  std::string sound;  // in files: the path of the clip
  float volume = 1;
  float pitch = 1;
  bool loop = false;
  bool playWhenEnabled = false;
  float spatialBlend = 0;  // 0: heard alike everywhere; 1: fades with the distance to the listener, and is panned
  float maxDistance = 30;  // from here on the sound has faded away
  AudioGroup group = AudioGroup::Effects;
  FIELDS(AudioSource, clip, sound, volume, pitch, loop, playWhenEnabled, spatialBlend, maxDistance, group)

  static float GroupVolume(AudioGroup group);
  static void SetGroupVolume(AudioGroup group, float volume);

  void Play();  // from the start, or continues after Pause
  void PlayOneShot(std::shared_ptr<AudioClip> shot, float volumeFactor = 1);  // over the sounds that play already
  void Pause();
  void Stop();
  bool IsPlaying() const;

  void OnEnabled() override;
  void OnDisabled() override { Stop(); }

 private:
  friend class AudioMixer;

  struct Playing {
    std::shared_ptr<AudioClip> clip{};
    bool isMain = false;
    float volumeFactor = 1;
    float position = -1;  // seconds; below 0 until the clip has been heard
    std::unique_ptr<Voice> voice{};
  };

  void Start(std::shared_ptr<AudioClip> what, bool isMain, float volumeFactor);
  void Advance(float seconds, const Object* listener);

  std::vector<Playing> playing_;
  bool paused_ = false;
};

// AudioListener is the place from which sources are heard: the latest one that is enabled. Without any, distance makes
// no difference.
class AudioListener : public Component {
 public:
  FIELDS(AudioListener)

  void OnEnabled() override;
  void OnDisabled() override;
};

}  // namespace engine
