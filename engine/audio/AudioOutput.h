// AudioOutput is the way to the speakers. Until it is opened nothing is decoded or heard, but audio sources behave the
// same: the clock decides what is playing, never the device.
#pragma once

#include <memory>
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/core/Math.h"

namespace engine {

// A Voice plays one clip on the output. It falls silent when it is dropped.
class Voice {
 public:
  struct Settings {
    float volume = 1;
    float pitch = 1;
    float pan = 0;  // -1 left to 1 right; for mono clips
    bool loop = false;
    bool paused = false;
  };

  virtual ~Voice() = default;
  virtual void Update(const Settings& settings) = 0;  // every frame; the first call starts it
};

// There is one AudioOutput per world: PerWorld<AudioOutput>().
class AudioOutput {
 public:
  static constexpr int kSampleRate = 44100;

  AudioOutput();
  ~AudioOutput();

  // OpenDevice opens the system's sound card. It returns false if there is none; the game then runs silent.
  bool OpenDevice();

  // OpenRecorder mixes into memory instead, so that a test can listen. Mix returns the next stereo frames, left and
  // right in turn.
  bool OpenRecorder();
  std::vector<float> Mix(int frames);

  // MakeVoice returns null while the output is closed, or when all voices are busy.
  std::unique_ptr<Voice> MakeVoice(const std::shared_ptr<AudioClip>& clip);

  float masterVolume = 1;

 private:
  struct Device;
  bool Open(void* handle, const int* attributes);

  std::shared_ptr<Device> device_;  // voices and buffers keep it open
};

}  // namespace engine
