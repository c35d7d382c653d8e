// The one player of music, effects and clicks. Clips lie under content/AudioClips; a missing one is simply not heard.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/audio/AudioSource.h"
#include "game/Common.h"

namespace game {

struct BGMData {
  int id = 0;
  float volume = 0;  // the piece's own factor
  FIELDS(BGMData, id, volume)
};

class AudioController : public Component {
 public:
  static constexpr int MaxAudioCount = 10;  // plays of one effect at once
  static constexpr const char* ResourcePath = "AudioClips/";

  Ref<AudioSource> BGMAudioSource;
  Ref<AudioSource> LastAudioSource;  // of the latest effect
  std::optional<BGMData> bgmData;
  FIELDS(AudioController, BGMAudioSource, LastAudioSource, bgmData, AudioDictionary)

  static AudioController& Instance();

  // The music's volume, which starts as the player's setting, and that of all effects.
  float _DefaultVolue() const;
  void Set_DefaultVolue(float value);
  float _DefaultClioVolue() const;
  void Set_DefaultClioVolue(float value);

  // Music loops. Asking for the id that is playing changes nothing; an empty name means silence.
  void BGMPlay(int id, const std::string& bgmname, float volume);
  void BGMSetVolume(float volume);
  void BGMStop();
  void BGMPause();
  void BGMReplay();
  void Play_Sea();  // heard from the shore
  void Stop_Sea();

  // Effects, by their path below AudioClips: "Sound/coin".
  void SoundPlay(const std::string& audioname, float volume = 1);
  void SoundPause(const std::string& audioname);  // the latest effect, whatever its name
  void SoundAllPause();                           // every source in the scene
  void SoundStop(const std::string& audioname);   // by the name given to PlayClip
  void PlayClip(std::shared_ptr<AudioClip> audioClip, float volume, const std::string& name = {});
  void PlayClipOneShot(int clipId);  // every id is the click

 private:
  static std::shared_ptr<AudioClip> GetResAudioClip(const std::string& aduioname);
  void PlayLoopBGMAudioClip(std::shared_ptr<AudioClip> clip, float volume, const std::string& name);
  AudioSource& NewSource(const std::string& name, std::shared_ptr<AudioClip> clip, float volume);
  Routine CountWhilePlaying(std::string audioname, float seconds);
  Routine RemoveAfter(Ref<Object> sound, float seconds);

  // The player's setting counts until it is set: a click at the launch comes before the settings are read.
  std::optional<float> defaultVolume;
  Dictionary<std::string, int> AudioDictionary;  // the running plays of each effect
};

}  // namespace game
