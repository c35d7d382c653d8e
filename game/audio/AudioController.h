// The one player of music, effects and clicks. Clips lie under content/AudioClips; a missing one is simply not heard.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/audio/AudioSource.h"
#include "game/Common.h"
#include "game/data/local/PrefSetting.h"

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

  // The player's setting, which everything follows, and what the effects have of it.
  float _DefaultVolue() const;
  void Set_DefaultVolue(float value);
  float _DefaultClioVolue() const;
  void Set_DefaultClioVolue(float value);

  // Music loops, and dies away when it ends. Asking for the id that is playing changes nothing; an empty name means
  // silence.
  void BGMPlay(int id, const std::string& bgmname, float volume);
  void BGMSetVolume(float volume);
  void BGMStop();
  void BGMPause();
  void BGMReplay();
  void Play_Sea();  // heard from the shore
  void Stop_Sea();

  // Effects, by their path below AudioClips: "Sound/coin".
  void SoundPlay(const std::string& audioname, float volume = 1);
  // The same from a place, on its side. It has faded away `earshot` metres from the listener.
  void SoundPlayAt(const std::string& audioname, Vec3 place, float earshot, float volume = 1, float pitch = 1);
  void SoundPause(const std::string& audioname);  // the latest effect, whatever its name
  void SoundAllPause();                           // every source in the scene
  void SoundStop(const std::string& audioname);   // by the name given to PlayClip
  void PlayClip(std::shared_ptr<AudioClip> audioClip, float volume, const std::string& name = {});
  void PlayClipOneShot(int clipId);  // every id is the click

  void OnCreated() override { BGMSetVolume(defaultVolume); }

 private:
  static std::shared_ptr<AudioClip> GetResAudioClip(const std::string& aduioname);
  static void DieAway(AudioSource& music);
  void PlayLoopBGMAudioClip(std::shared_ptr<AudioClip> clip, float volume, const std::string& name);
  AudioSource& NewSource(const std::string& name, std::shared_ptr<AudioClip> clip, float volume);
  Routine CountWhilePlaying(std::string audioname, float seconds);
  Routine RemoveAfter(Ref<Object> sound, float seconds);

  float defaultVolume = PrefSetting::PS().V_Main();
  float defaultClipVolume = 1;
  Dictionary<std::string, int> AudioDictionary;  // the running plays of each effect
};

}  // namespace game
