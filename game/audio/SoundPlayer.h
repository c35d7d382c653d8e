// SoundPlayer plays a character's own sounds, on the audio source of its object. The character's view fills the slots
// from RoleAudioSources. A slot without a clip is skipped.
#pragma once

#include <memory>
#include <string>

#include "engine/audio/AudioSource.h"
#include "game/Common.h"

namespace game {

struct AudioClipDataBase {
  std::string clipName{};  // the clip's path in the content
  float originalVolume = 1;
  FIELDS(AudioClipDataBase, clipName, originalVolume)

  std::shared_ptr<AudioClip> Clip() const;
};

struct RoleAudioSources {
  static constexpr const char* kPath = "Audio/RoleAudioClips";

  AudioClipDataBase move_Run_Out{}, move_Run_In{}, move_GhostRun_Out{}, move_GhostRun_In{}, search{};
  AudioClipDataBase bat_Light{}, bat_Skill{}, axe_Light{}, axe_Skill{}, knife_Light{}, knife_Skill{};
  AudioClipDataBase heavybreath_male{}, heavybreath_female{}, heart_male{}, heart_female{};
  FIELDS(RoleAudioSources, move_Run_Out, move_Run_In, move_GhostRun_Out, move_GhostRun_In, search, bat_Light, bat_Skill,
         axe_Light, axe_Skill, knife_Light, knife_Skill, heavybreath_male, heavybreath_female, heart_male, heart_female)
};

class SoundPlayer : public Component {
 public:
  AudioClipDataBase weapon_Light, weapon_Skill, move_Run, move_GhostRun, move_Jogging, search, hurt;
  float changeVolume = 1;  // the factor for distance and noise
  Ref<AudioSource> player;
  FIELDS(SoundPlayer, weapon_Light, weapon_Skill, move_Run, move_GhostRun, move_Jogging, search, hurt, changeVolume,
         originalVolume, player)

  void Init();
  void SetVolume(float value);
  void DoVolume();

  // These sounds play once, over whatever is playing.
  void Play_Hurt();
  void Play_Weapon_Light();
  void Play_Weapon_Skill();
  void Play_Move_Run();
  void Play_Move_GoghstRun();

  // These sounds loop. They share the source, so the end of the search also ends the breathing.
  void SearchSound(bool start);
  void Play_Move_Jogging();
  void Stop_Move_Jogging();
  void Play_Search();  // empty for scripts to replace

  void PlayOnce(const AudioClipDataBase& slot);

 private:
  std::shared_ptr<AudioClip> Prepare(const AudioClipDataBase& slot);
  void PlayLoop(const AudioClipDataBase& slot);
  bool IsJogging() const;

  float originalVolume = 1;  // of the clip that was started last
};

}  // namespace game
