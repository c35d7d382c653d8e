#include "tests/support/engine/Recorder.h"

#include <gtest/gtest.h>
#include <sndfile.h>

#include <filesystem>

#include "engine/audio/AudioOutput.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

void Save(const std::vector<float>& stereo, const std::filesystem::path& file) {
  std::filesystem::create_directories(file.parent_path());
  SF_INFO format{.frames = 0,
                 .samplerate = AudioOutput::kSampleRate,
                 .channels = 2,
                 .format = SF_FORMAT_WAV | SF_FORMAT_FLOAT,
                 .sections = 0,
                 .seekable = 0};
  SNDFILE* sound = sf_open(file.c_str(), SFM_WRITE, &format);
  ASSERT_TRUE(sound) << file;
  sf_write_float(sound, stereo.data(), sf_count_t(stereo.size()));
  sf_close(sound);
}

}  // namespace

// Listen runs once the frame's sounds have been set.
Recorder::Recorder() {
  EXPECT_TRUE(PerWorld<AudioOutput>().OpenRecorder());
  World::Current().At(Stage::Layout, Act<&Recorder::Listen>(this));
}

void Recorder::Begin() {
  heard_.clear();
}

void Recorder::Listen() {
  owed_ += Clock::UnscaledDelta() * AudioOutput::kSampleRate;
  const int frames = int(owed_);
  owed_ -= frames;
  const std::vector<float> samples = PerWorld<AudioOutput>().Mix(frames);
  heard_.insert(heard_.end(), samples.begin(), samples.end());
}

Loudness Recorder::End(const std::string& name) {
  if (const char* folder = std::getenv("SHOTS")) Save(heard_, std::filesystem::path(folder) / (name + ".wav"));
  return MeasureLoudness(heard_, AudioOutput::kSampleRate);
}

}  // namespace engine
