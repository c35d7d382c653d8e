/*
 * Every sound gets a child object with its own source, made and started by NewSource. Music has
 * one current source, and BGMStop lets go of it at once while it fades on its own. Effects are
 * removed by a routine that waits for the length of the clip. The player's setting reaches music
 * through the volume of its source and effects through the volume of their group, and BGMSetVolume
 * updates both.
 */
#include "game/audio/AudioController.h"

#include "engine/animation/Tweens.h"
#include "engine/assets/Resources.h"
#include "engine/scene/World.h"

namespace game {
namespace {

// The sea goes through BGMPlay as a piece with this id, so a second Play_Sea does not start it
// again.
constexpr int kSeaId = 999;
constexpr Vec3 kShore{55, 0, 32};
constexpr float kEffects = 0.85f;  // the volume of effects relative to the music

}  // namespace

AudioController& AudioController::Instance() {
  HOOK(&AudioController::Instance);
  // The slot belongs to the current world, so each world makes its own controller on first use.
  // The object is kept across scenes, and its music and effects, being its children, stay with it.
  Ref<AudioController>& instance = PerWorld<Ref<AudioController>>();
  if (!instance) {
    Object& object = Object::Create("AudioController");
    object.KeepAcrossScenes();
    instance = &object.Add<AudioController>();
  }
  return *instance;
}

float AudioController::_DefaultVolue() const {
  HOOK(&AudioController::_DefaultVolue, this);
  return defaultVolume;
}

void AudioController::Set_DefaultVolue(float value) {
  HOOK(&AudioController::Set_DefaultVolue, this, value);
  BGMSetVolume(value);
}

float AudioController::_DefaultClioVolue() const {
  HOOK(&AudioController::_DefaultClioVolue, this);
  return defaultClipVolume;
}

void AudioController::Set_DefaultClioVolue(float value) {
  HOOK(&AudioController::Set_DefaultClioVolue, this, value);
  defaultClipVolume = value;
  // The setting itself stays the same. The call is needed to work out the group volume of the
  // effects again from the new share.
  BGMSetVolume(defaultVolume);
}

void AudioController::BGMPlay(int id, const std::string& bgmname, float volume) {
  HOOK(&AudioController::BGMPlay, this, id, bgmname, volume);
  // Only the id is compared: while that piece plays, another name or volume is ignored. The source
  // is tested too, because BGMStop leaves bgmData as it was.
  if (bgmData && bgmData->id == id && BGMAudioSource && BGMAudioSource->IsPlaying()) return;
  BGMStop();
  bgmData = BGMData{id, volume};
  if (!bgmname.empty()) PlayLoopBGMAudioClip(GetResAudioClip("BGM/" + bgmname), volume * defaultVolume, "LoopSound");
}

void AudioController::PlayLoopBGMAudioClip(std::shared_ptr<AudioClip> clip, float volume, const std::string& name) {
  HOOK(&AudioController::PlayLoopBGMAudioClip, this, clip, volume, name);
  if (!clip) return;
  BGMAudioSource = &NewSource(name, std::move(clip), volume);
  BGMAudioSource->loop = true;
  BGMAudioSource->group = AudioGroup::Music;
}

void AudioController::BGMSetVolume(float volume) {
  HOOK(&AudioController::BGMSetVolume, this, volume);
  defaultVolume = volume;
  // With a setting of 0.5 and a share of 1, effects get 0.5 * 1 * 0.85 = 0.425, and a piece with
  // volume 2 gets 1. The piece's own volume is kept in bgmData so that repeated changes of the
  // setting do not multiply up.
  AudioSource::SetGroupVolume(AudioGroup::Effects, volume * defaultClipVolume * kEffects);
  if (BGMAudioSource && bgmData) BGMAudioSource->volume = bgmData->volume * volume;
}

void AudioController::BGMStop() {
  HOOK(&AudioController::BGMStop, this);
  if (BGMAudioSource) DieAway(*BGMAudioSource);
  // Clearing the reference now lets the next piece start during the fade, and keeps BGMSetVolume
  // from writing to a volume that the tween is lowering.
  BGMAudioSource = nullptr;
}

void AudioController::DieAway(AudioSource& music) {
  constexpr float kSeconds = 0.5f;
  const auto end = [&music] { Destroy(&music.Owner()); };
  if (!music.IsPlaying()) return end();
  const auto volume = [&music] { return music.volume; };
  const auto setVolume = [&music](float value) { music.volume = value; };
  // The fade starts from the present volume and runs unscaled, so music also ends while the game
  // is paused. The whole child object goes with it, not just the source.
  tween::Value(music, volume, setVolume, 0.0f, kSeconds).Unscaled().OnComplete({&music, end});
}

void AudioController::BGMPause() {
  HOOK(&AudioController::BGMPause, this);
  if (BGMAudioSource) BGMAudioSource->Pause();
}

void AudioController::BGMReplay() {
  HOOK(&AudioController::BGMReplay, this);
  if (BGMAudioSource) BGMAudioSource->Play();
}

void AudioController::Play_Sea() {
  HOOK(&AudioController::Play_Sea, this);
  BGMPlay(kSeaId, "BGM_SeaWave", 2);
  // There is no source if the clip was not found.
  if (!BGMAudioSource) return;
  BGMAudioSource->Owner().SetPosition(kShore);
  BGMAudioSource->maxDistance = 500;
  BGMAudioSource->spatialBlend = 1;
}

void AudioController::Stop_Sea() {
  HOOK(&AudioController::Stop_Sea, this);
  // This ends whatever music is current, even if it is not the sea.
  BGMStop();
}

void AudioController::SoundPlay(const std::string& audioname, float volume) {
  HOOK(&AudioController::SoundPlay, this, audioname, volume);
  // With a limit of 10, an eleventh copy is dropped while ten are still counted.
  const auto clip = AudioDictionary.Get(audioname) < MaxAudioCount ? GetResAudioClip(audioname) : nullptr;
  if (!clip) return;
  Run(CountWhilePlaying(audioname, clip->Length()));
  PlayClip(clip, volume);
}

// These sounds are not counted towards MaxAudioCount and do not become LastAudioSource, so
// SoundPause does not reach them.
void AudioController::SoundPlayAt(const std::string& audioname, Vec3 place, float earshot, float volume, float pitch) {
  HOOK(&AudioController::SoundPlayAt, this, audioname, place, earshot, volume, pitch);
  const auto clip = engine::Resources::Load<AudioClip>(ResourcePath + audioname);
  if (!clip) return;
  AudioSource& source = NewSource(audioname, clip, volume);
  source.Owner().SetPosition(place);
  source.spatialBlend = 1;
  source.maxDistance = earshot;
  source.pitch = pitch;
  // Pitch changes how long the clip lasts: 2 seconds at pitch 0.5 take 4. The pitch must therefore
  // be above zero.
  Run(RemoveAfter(&source.Owner(), clip->Length() / pitch));
}

void AudioController::SoundPause(const std::string& audioname) {
  HOOK(&AudioController::SoundPause, this, audioname);
  if (LastAudioSource) LastAudioSource->Pause();
}

void AudioController::SoundAllPause() {
  HOOK(&AudioController::SoundAllPause, this);
  for (AudioSource* source : World::Current().FindAllByType<AudioSource>()) source->Pause();
}

void AudioController::SoundStop(const std::string& audioname) {
  HOOK(&AudioController::SoundStop, this, audioname);
  // One call stops one sound. Doomed children are passed over, so a second call goes on to the
  // next sound of that name instead of finding the same one again.
  for (Object* child : Owner().Children())
    if (child->name == audioname && !child->IsDoomed()) return Destroy(child);
}

void AudioController::PlayClip(std::shared_ptr<AudioClip> audioClip, float volume, const std::string& name) {
  HOOK(&AudioController::PlayClip, this, audioClip, volume, name);
  if (!audioClip) return;
  LastAudioSource = &NewSource(name.empty() ? "SoundClip" : name, audioClip, volume);
  Run(RemoveAfter(&LastAudioSource->Owner(), audioClip->Length()));
}

void AudioController::PlayClipOneShot(int clipId) {
  HOOK(&AudioController::PlayClipOneShot, this, clipId);
  PlayClip(GetResAudioClip("Sound/normal_btn_onclick"), 1, "clickSound");
}

std::shared_ptr<AudioClip> AudioController::GetResAudioClip(const std::string& aduioname) {
  HOOK(&AudioController::GetResAudioClip, aduioname);
  return engine::Resources::Find<AudioClip>(ResourcePath + aduioname);
}

AudioSource& AudioController::NewSource(const std::string& name, std::shared_ptr<AudioClip> clip, float volume) {
  auto& source = Owner().AddChild(name).Add<AudioSource>();
  source.clip = std::move(clip);
  source.volume = volume;
  source.Play();
  return source;
}

// CountWhilePlaying and RemoveAfter wait in real time, because clips play in real time: a click in a paused game is
// heard to its end.
Routine AudioController::CountWhilePlaying(std::string audioname, float seconds) {
  // The name is taken by value because the routine outlives the call that started it. The entry is
  // removed at zero, so the dictionary holds only effects that are still counted.
  ++AudioDictionary[audioname];
  AWAIT(RealSeconds(seconds));
  if (--AudioDictionary[audioname] == 0) AudioDictionary.Remove(audioname);
}

// A Ref is held during the wait because SoundStop may destroy the sound earlier.
Routine AudioController::RemoveAfter(Ref<Object> sound, float seconds) {
  AWAIT(RealSeconds(seconds));
  Destroy(sound.Get());
}

const bool kAudioControllerConstants =
    script::Expose<&AudioController::MaxAudioCount, &AudioController::ResourcePath>();
// AudioType is the kind of a clip, for scripts.
enum class AudioType { Bgm, Sound };
ENUM(AudioType, Bgm, Sound)
TYPES_BY([](TypeTable& types) { types.AddAs<AudioType>("AudioController.AudioType"); });
TYPES(AudioController);
LIVE_FIELDS(AudioController, defaultVolume, defaultClipVolume);

}  // namespace game
