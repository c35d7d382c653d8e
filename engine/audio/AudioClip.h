// AudioClip is a sound from the content: Resources::Load<AudioClip>("Audio/…"). A short clip is decoded once, when it
// first plays; a long one is decoded as it plays.
#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>

namespace engine {

class AudioClip {
 public:
  static constexpr std::string_view kExtension = ".ogg";

  explicit AudioClip(std::string encoded);  // throws if the bytes are no sound
  AudioClip(const AudioClip&) = delete;

  float Length() const { return float(frames_) / float(sampleRate_); }  // seconds
  int Channels() const { return channels_; }
  int SampleRate() const { return sampleRate_; }
  int64_t Frames() const { return frames_; }

 private:
  friend class ClipReader;
  friend class AudioOutput;

  std::string encoded_;
  int64_t frames_ = 0;
  int channels_ = 1;
  int sampleRate_ = 1;
  std::shared_ptr<const unsigned> buffer_;  // the decoded sound, in the output's memory
};

// ClipReader decodes a clip from its start. The clip must outlive it.
class ClipReader {
 public:
  explicit ClipReader(const AudioClip& clip);
  ~ClipReader();

  // Read fills interleaved samples and returns their number. Fewer than asked for means the end of the clip.
  size_t Read(std::span<int16_t> samples);
  void Rewind();

 private:
  friend class AudioClip;
  struct Decoder;

  std::unique_ptr<Decoder> decoder_;
};

}  // namespace engine
