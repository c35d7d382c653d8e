/*
 * Plays one character's sounds through a single source, which Init must find or add before
 * anything is heard. Single sounds and loops both pass through Prepare, which looks up the clip
 * and sets the volume for it. The source is shared, so starting any sound also changes the volume
 * of a loop that is running.
 */
#include "game/audio/SoundPlayer.h"

#include "engine/assets/Resources.h"

namespace game {

std::shared_ptr<AudioClip> AudioClipDataBase::Clip() const {
  return engine::Resources::Find<AudioClip>(clipName);
}

void SoundPlayer::Init() {
  HOOK(&SoundPlayer::Init, this);
  player = &Owner().GetOrAdd<AudioSource>();
}

void SoundPlayer::SetVolume(float value) {
  HOOK(&SoundPlayer::SetVolume, this, value);
  changeVolume = value;
  DoVolume();
}

void SoundPlayer::DoVolume() {
  HOOK(&SoundPlayer::DoVolume, this);
  // A clip at 0.8 with a factor of 0.5 plays at 0.4.
  if (player) player->volume = originalVolume * changeVolume;
}

void SoundPlayer::Play_Hurt() {
  HOOK(&SoundPlayer::Play_Hurt, this);
  PlayOnce(hurt);
}

void SoundPlayer::Play_Weapon_Light() {
  HOOK(&SoundPlayer::Play_Weapon_Light, this);
  PlayOnce(weapon_Light);
}

void SoundPlayer::Play_Weapon_Skill() {
  HOOK(&SoundPlayer::Play_Weapon_Skill, this);
  PlayOnce(weapon_Skill);
}

void SoundPlayer::Play_Move_Run() {
  HOOK(&SoundPlayer::Play_Move_Run, this);
  PlayOnce(move_Run);
}

void SoundPlayer::Play_Move_GoghstRun() {
  HOOK(&SoundPlayer::Play_Move_GoghstRun, this);
  PlayOnce(move_GhostRun);
}

void SoundPlayer::SearchSound(bool start) {
  HOOK(&SoundPlayer::SearchSound, this, start);
  if (start)
    PlayLoop(search);
  else if (player && !search.clipName.empty())
    player->Stop();
}

void SoundPlayer::Play_Move_Jogging() {
  HOOK(&SoundPlayer::Play_Move_Jogging, this);
  // The test keeps repeated calls from starting the loop again from its beginning.
  if (!IsJogging()) PlayLoop(move_Jogging);
}

void SoundPlayer::Stop_Move_Jogging() {
  HOOK(&SoundPlayer::Stop_Move_Jogging, this);
  if (IsJogging()) player->Stop();
}

void SoundPlayer::Play_Search() {
  HOOK(&SoundPlayer::Play_Search, this);
}

std::shared_ptr<AudioClip> SoundPlayer::Prepare(const AudioClipDataBase& slot) {
  std::shared_ptr<AudioClip> clip = player ? slot.Clip() : nullptr;
  // Leaving before the volume is touched means that an empty slot does not disturb the sound that
  // is playing.
  if (!clip) return nullptr;
  originalVolume = slot.originalVolume;
  DoVolume();
  return clip;
}

void SoundPlayer::PlayOnce(const AudioClipDataBase& slot) {
  if (auto clip = Prepare(slot)) player->PlayOneShot(std::move(clip));
}

void SoundPlayer::PlayLoop(const AudioClipDataBase& slot) {
  auto clip = Prepare(slot);
  if (!clip) return;
  player->clip = std::move(clip);
  player->loop = true;
  player->Play();
}

bool SoundPlayer::IsJogging() const {
  // The source's clip is tested first, because an empty source and an empty slot would otherwise
  // compare equal.
  return player && player->clip && player->clip == move_Jogging.Clip() && player->IsPlaying();
}

TYPES(SoundPlayer, RoleAudioSources);

}  // namespace game
