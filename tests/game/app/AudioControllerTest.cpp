#include "game/audio/AudioController.h"

#include "engine/assets/Resources.h"
#include "game/audio/SoundPlayer.h"
#include "tests/support/engine/Recorder.h"
#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

class AudioControllerTest : public WorldTest {
 protected:
  AudioController& audio = AudioController::Instance();
};

TEST_F(AudioControllerTest, AskingForThePlayingMusicChangesNothing) {
  audio.BGMPlay(1002, "BGM_Free_2", 1);
  const Ref<AudioSource> first = audio.BGMAudioSource;
  audio.BGMPlay(1002, "BGM_Free_2", 1);
  RunSeconds(200, 1);
  EXPECT_TRUE(first->IsPlaying());

  audio.BGMPause();
  audio.BGMPlay(1002, "BGM_Free_2", 1);
  RunFrames();
  EXPECT_FALSE(first);
  audio.BGMPlay(7, "Missing", 1);
  EXPECT_FALSE(audio.BGMAudioSource);
  EXPECT_TRUE(TakeComplaints().empty());
}

TEST_F(AudioControllerTest, ThePlayersVolumeMovesEverythingAndThatOfTheEffectsLeavesTheMusicAlone) {
  PerWorld<Recorder>();
  const auto isHeard = [&] {
    RunFrames(2);
    PerWorld<Recorder>().Begin();
    RunSeconds(0.6);
    return PerWorld<Recorder>().End("volume").peak > -60;
  };
  audio.SoundPlay("Sound/fire");
  EXPECT_TRUE(isHeard());
  audio.Set_DefaultVolue(0);
  EXPECT_FALSE(isHeard());
  audio.Set_DefaultVolue(1);
  audio.Set_DefaultClioVolue(0);
  EXPECT_FALSE(isHeard());
  audio.BGMPlay(1, "BGM_Disc_1", 1);
  EXPECT_TRUE(isHeard());
  audio.Set_DefaultVolue(0);
  EXPECT_FALSE(isHeard());
}

TEST_F(AudioControllerTest, MusicDiesAwayWhereItChanges) {
  audio.BGMPlay(1, "BGM_Disc_1", 1);
  const Ref<AudioSource> first = audio.BGMAudioSource;
  RunSeconds(1);
  const float full = first->volume;
  audio.BGMPlay(2, "BGM_Disc_2", 1);
  RunSeconds(0.25);
  ASSERT_TRUE(first);
  EXPECT_NEAR(first->volume, full / 2, full / 4);
  RunSeconds(0.3);
  EXPECT_FALSE(first);
  EXPECT_EQ(audio.BGMAudioSource->volume, full);
}

TEST_F(AudioControllerTest, TenOfOneEffectPlayToTheirEndEvenInAPausedGame) {
  Clock::SetTimeScale(0);
  for (int i = 0; i < 12; ++i) audio.SoundPlay("Sound/victory");
  RunFrames(5);
  EXPECT_EQ(audio.Owner().ChildCount(), 10);
  RunSeconds(audio.LastAudioSource->clip->Length());
  EXPECT_EQ(audio.Owner().ChildCount(), 0);
  audio.SoundPlay("Sound/victory");
  EXPECT_EQ(audio.Owner().ChildCount(), 1);
}

TEST_F(AudioControllerTest, ACharacterBreathesEachTimeItJogs) {
  const auto clips = engine::Resources::Load<RoleAudioSources>(RoleAudioSources::kPath);
  EachField(TypeOf<RoleAudioSources>(), clips.get(), [](const Field& field, void* slot) {
    EXPECT_NE(static_cast<AudioClipDataBase*>(slot)->Clip(), nullptr) << field.name;
  });

  auto& hero = Object::Create("hero").Add<SoundPlayer>();
  hero.move_Jogging = clips->heavybreath_male;
  hero.Init();
  hero.SetVolume(0.5f);
  hero.Play_Hurt();  // an empty slot
  for (int jog = 0; jog < 2; ++jog) {
    EXPECT_FALSE(hero.player->IsPlaying());
    hero.Play_Move_Jogging();
    EXPECT_TRUE(hero.player->IsPlaying());
    hero.Stop_Move_Jogging();
  }
  EXPECT_EQ(hero.player->volume, clips->heavybreath_male.originalVolume * 0.5f);
}

}  // namespace
}  // namespace game
