// AudioController plays all music, effects and clicks. The clips are under content/AudioClips. A missing clip is not
// heard, and is no error.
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
  float volume = 0;  // of this piece, multiplied by the player's setting
  FIELDS(BGMData, id, volume)
};

class AudioController : public Component {
 public:
  static constexpr int MaxAudioCount = 10;  // how often one effect can play at once
  static constexpr const char* ResourcePath = "AudioClips/";

  Ref<AudioSource> BGMAudioSource;
  Ref<AudioSource> LastAudioSource;  // plays the latest effect
  std::optional<BGMData> bgmData;
  FIELDS(AudioController, BGMAudioSource, LastAudioSource, bgmData, AudioDictionary)

  static AudioController& Instance();

  // _DefaultVolue is the player's setting, which all sounds follow. _DefaultClioVolue is the share of it that effects
  // have.
  float _DefaultVolue() const;
  void Set_DefaultVolue(float value);
  float _DefaultClioVolue() const;
  void Set_DefaultClioVolue(float value);

  // Music loops, and fades out when it ends. BGMPlay changes nothing if the music with that id is already playing. An
  // empty name stands for silence.
  void BGMPlay(int id, const std::string& bgmname, float volume);
  void BGMSetVolume(float volume);
  void BGMStop();
  void BGMPause();
  void BGMReplay();
  void Play_Sea();  // the sound of the sea, heard from the shore
  void Stop_Sea();

  // Effects are named by their path below AudioClips: "Sound/coin".
  void SoundPlay(const std::string& audioname, float volume = 1);
  // SoundPlay from a place: the sound comes from its side, and cannot be heard at `earshot` metres from the listener.
  void SoundPlayAt(const std::string& audioname, Vec3 place, float earshot, float volume = 1, float pitch = 1);
  void SoundPause(const std::string& audioname);  // pauses the latest effect, whatever its name
  void SoundAllPause();                           // pauses every source in the scene
  void SoundStop(const std::string& audioname);   // takes the name that was given to PlayClip
  void PlayClip(std::shared_ptr<AudioClip> audioClip, float volume, const std::string& name = {});
  void PlayClipOneShot(int clipId);  // plays the click, whatever the id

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
  Dictionary<std::string, int> AudioDictionary;  // how often each effect is playing now
};

}  // namespace game
