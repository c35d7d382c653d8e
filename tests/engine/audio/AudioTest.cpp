// The sound that would reach the speakers.
#include "engine/assets/Resources.h"
#include "engine/audio/AudioSource.h"
#include "tests/support/engine/WorldTest.h"

namespace engine {
namespace {

// Sums of squared samples, so they grow with the time listened as well as with the volume.
struct Heard {
  double left = 0;
  double right = 0;
  double Both() const { return left + right; }
};

class AudioTest : public WorldTest {
 protected:
  // The output is ready here, since member initializers run before the constructor's body. EXPECT
  // is used because ASSERT returns from its function, which a constructor does not allow.
  AudioTest() { EXPECT_TRUE(output.OpenRecorder()); }

  AudioSource& Play(const std::string& name, bool loop = false) {
    auto& source = Object::Create(name).Add<AudioSource>();
    source.clip = Resources::Load<AudioClip>("AudioClips/" + name);
    source.loop = loop;
    source.Play();
    return source;
  }

  // Listen returns the energy on each side, after a moment for changes to settle.
  Heard Listen(double seconds) {
    Heard heard;
    // Frames -2 and -1 are mixed but not counted. Each turn runs one frame of the world and mixes
    // one frame's length of sound, which keeps the two in step.
    for (int frame = -2; frame < seconds / kFrameLength; ++frame) {
      RunFrames();
      const std::vector<float> samples = output.Mix(int(AudioOutput::kSampleRate * kFrameLength));
      // Left and right samples alternate, left first.
      for (size_t i = 0; frame >= 0 && i < samples.size(); ++i)
        (i % 2 ? heard.right : heard.left) += samples[i] * samples[i];
    }
    return heard;
  }

  AudioOutput& output = PerWorld<AudioOutput>();
};

constexpr double kSilence = 1e-4;

TEST_F(AudioTest, AnEffectSoundsToItsEndEvenWhileGameTimeStands) {
  Clock::SetTimeScale(0);
  const AudioSource& source = Play("Sound/victory");
  EXPECT_GT(Listen(0.5).Both(), 1);
  EXPECT_TRUE(source.IsPlaying());
  // Together with the half second before, this is longer than the clip, so it must have ended.
  Listen(source.clip->Length());
  EXPECT_FALSE(source.IsPlaying());
  EXPECT_LT(Listen(0.2).Both(), kSilence);
}

TEST_F(AudioTest, AStreamedLoopRunsPastItsEndAndObeysPauseAndItsGroup) {
  AudioSource& source = Play("Sound/fire", true);
  source.group = AudioGroup::Music;
  // At four times the speed a quarter of the length reaches the clip's end, and what is heard
  // afterwards comes from the next round. Muting the effects must not touch it, as it belongs to
  // the music.
  source.pitch = 4;
  ASSERT_GT(source.clip->Length(), 4);
  Listen(source.clip->Length() / 4);
  AudioSource::SetGroupVolume(AudioGroup::Effects, 0);
  EXPECT_GT(Listen(0.5).Both(), 0.1);

  source.Pause();
  // This stretch is thrown away to give the pause time to take effect.
  Listen(0.2);
  EXPECT_LT(Listen(0.2).Both(), kSilence);
  source.Play();
  EXPECT_GT(Listen(0.5).Both(), 0.1);
  AudioSource::SetGroupVolume(AudioGroup::Music, 0);
  EXPECT_LT(Listen(0.2).Both(), kSilence);
}

TEST_F(AudioTest, APlacedSoundComesFromItsSideAndFadesWithDistance) {
  // The listener stands at the origin unturned, so positive x is its right.
  Object::Create("ears").Add<AudioListener>();
  AudioSource& source = Play("Sound/fire", true);
  source.spatialBlend = 1;
  source.Owner().SetPosition({3, 0, 0});
  const Heard near = Listen(0.5);
  EXPECT_GT(near.right, near.left * 2);
  source.Owner().SetPosition({source.maxDistance, 0, 0});
  EXPECT_LT(Listen(0.2).Both(), kSilence);
}

TEST_F(AudioTest, SeveralOfOneSoundAtOnceAreAsLoudAsTheLoudest) {
  Play("Sound/victory");
  const double one = Listen(0.5).Both();
  // The world and the mixer both move on by 5 s, so the first sound is over in each before the
  // next ones start.
  RunSeconds(5);
  output.Mix(5 * AudioOutput::kSampleRate);
  // A quiet one starts first, so the loudness cannot simply be that of the earliest. Plainly
  // added, five equal sounds in step would have 25 times the energy of one; the test allows a
  // tenth of difference.
  Play("Sound/victory").volume = 0.2f;
  RunFrames();
  for (int i = 0; i < 5; ++i) Play("Sound/victory");
  EXPECT_NEAR(Listen(0.5).Both(), one, one / 10);
}

TEST_F(AudioTest, WhatIsNoSoundIsRefused) {
  // The beginning is that of an Ogg file, so the refusal has to come from what follows it.
  AddContent("AudioClips/noise.ogg", "OggS and then nothing");
  EXPECT_EQ(Resources::Load<AudioClip>("AudioClips/noise"), nullptr);
  EXPECT_EQ(TakeComplaints().size(), 1u);
}

}  // namespace
}  // namespace engine
