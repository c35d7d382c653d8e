/*
 * Clips are played through OpenAL by one of two kinds of voice. MakeVoice gives a short clip a
 * WholeVoice, which shares one decoded buffer with the clip's other voices, and a longer clip a
 * StreamVoice, which decodes chunk by chunk into a queue. Both do their work in Update and must be
 * called every frame. Streams and decoded clips hold the Device, so the context outlasts their
 * sources and buffers.
 */
#include "engine/audio/AudioOutput.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <array>
#include <future>

namespace engine {
namespace {

constexpr float kLongestDecodedWhole = 4;  // seconds
constexpr int kChunkFrames = 4096;
constexpr int kChunks = 16;  // a second and a half, which outlasts the loading of a scene

// OpenAL copies the samples, so the caller may reuse or drop its memory afterwards.
void FillBuffer(ALuint buffer, const AudioClip& clip, std::span<const int16_t> samples) {
  const ALenum format = clip.Channels() == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16;
  alBufferData(buffer, format, samples.data(), ALsizei(samples.size_bytes()), clip.SampleRate());
}

// The volume already includes the distance, so the library only pans: it places each source on a circle around the
// listener.
void Apply(ALuint source, const Voice::Settings& settings) {
  alSourcef(source, AL_GAIN, std::max(0.0f, settings.volume));
  alSourcef(source, AL_PITCH, std::max(0.01f, settings.pitch));
  // Pan 0 is straight ahead at (0, 0, -1), and pan 0.7 gives a depth of about -0.71, still at
  // distance 1. Pan must stay within -1 to 1, or the root is not a number.
  alSource3f(source, AL_POSITION, settings.pan, 0, -std::sqrt(1 - settings.pan * settings.pan));
}

ALint Ask(ALuint source, ALenum property) {
  ALint value = 0;
  alGetSourcei(source, property, &value);
  return value;
}

class WholeVoice : public Voice {
 public:
  WholeVoice(ALuint source, std::shared_ptr<AudioClip> clip, ALuint decoded)
      : clip_(std::move(clip)), source_(source), decoded_(decoded) {}
  // The source goes before clip_ is released, since OpenAL does not delete a buffer that a source
  // still uses.
  ~WholeVoice() override { alDeleteSources(1, &source_); }

  void Update(const Settings& settings) override {
    // Decoding may still be running on its thread. Until the buffer is attached each call looks
    // again, and the sound then starts from its beginning.
    if (Ask(source_, AL_BUFFER) == 0 && !FindDecoded()) return;
    Apply(source_, settings);
    alSourcei(source_, AL_LOOPING, settings.loop);
    const ALint state = Ask(source_, AL_SOURCE_STATE);
    if (settings.paused && state == AL_PLAYING) alSourcePause(source_);
    // AL_STOPPED is left out, so a sound that has played to its end does not start again.
    if (!settings.paused && (state == AL_INITIAL || state == AL_PAUSED)) alSourcePlay(source_);
  }

 private:
  bool FindDecoded() {
    ALint size = 0;
    alGetBufferi(decoded_, AL_SIZE, &size);
    // The buffer is attached only once it has data, because OpenAL refuses to fill a buffer that
    // is in use by a source.
    if (size > 0) alSourcei(source_, AL_BUFFER, ALint(decoded_));
    return size > 0;
  }

  std::shared_ptr<AudioClip> clip_;
  ALuint source_;
  ALuint decoded_;
};

// The sixteen buffers go round between idle_ and the source's queue: Update takes back those that
// were played, and QueueChunk fills and queues them again.
class StreamVoice : public Voice {
 public:
  StreamVoice(ALuint source, std::shared_ptr<AudioClip> clip, std::shared_ptr<void> device)
      : device_(std::move(device)), clip_(std::move(clip)), reader_(*clip_), source_(source) {
    alGenBuffers(kChunks, buffers_.data());
    idle_.assign(buffers_.begin(), buffers_.end());
  }

  ~StreamVoice() override {
    // The source goes first, because buffers that are still queued cannot be deleted.
    alDeleteSources(1, &source_);
    alDeleteBuffers(kChunks, buffers_.data());
  }

  void Update(const Settings& settings) override {
    Apply(source_, settings);
    const ALint state = Ask(source_, AL_SOURCE_STATE);
    for (ALint played = Ask(source_, AL_BUFFERS_PROCESSED); played > 0; --played)
      alSourceUnqueueBuffers(source_, 1, &idle_.emplace_back());
    // Two chunks a call fill the empty queue in eight calls. At 44100 Hz they hold about 0.19
    // seconds, more than a frame uses up.
    for (int i = 0; i < 2 && !idle_.empty(); ++i) QueueChunk(settings.loop);  // spread over frames
    if (settings.paused && state == AL_PLAYING) alSourcePause(source_);
    // A source that ran out of chunks has stopped by itself, and is played again once a chunk is
    // queued. After the end of the clip all buffers are idle, so it stays silent.
    if (!settings.paused && state != AL_PLAYING && idle_.size() < kChunks) alSourcePlay(source_);
  }

 private:
  void QueueChunk(bool loop) {
    std::array<int16_t, kChunkFrames * 2> memory;
    const std::span chunk = std::span(memory).first(size_t(kChunkFrames * clip_->Channels()));
    size_t count = reader_.Read(chunk);
    // The rest of the chunk comes from the clip's start, so that the loop has no gap. If 1000 of
    // 8192 samples were left, the other 7192 are read after the rewind.
    if (count < chunk.size() && loop) {
      reader_.Rewind();
      count += reader_.Read(chunk.subspan(count));
    }
    if (count == 0) return;
    FillBuffer(idle_.back(), *clip_, chunk.first(count));
    alSourceQueueBuffers(source_, 1, &idle_.back());
    idle_.pop_back();
  }

  std::shared_ptr<void> device_;
  std::shared_ptr<AudioClip> clip_;
  // Declared after clip_, since it is made from the clip and reads the clip's bytes until it is
  // destroyed.
  ClipReader reader_;
  ALuint source_;
  std::array<ALuint, kChunks> buffers_{};
  std::vector<ALuint> idle_;
};

// DecodedClip is filled by a thread of its own, since decoding a sound takes as long as a frame. The clip owns it, and
// so outlives it.
class DecodedClip {
 public:
  DecodedClip(const AudioClip& clip, std::shared_ptr<void> device) : device_(std::move(device)) {
    // The buffer gets its number before the thread starts, so voices can be made at once. Its size
    // stays 0 until it is filled.
    alGenBuffers(1, &buffer);
    decoding = std::async(std::launch::async, [this, &clip] {
      std::vector<int16_t> samples(size_t(clip.Frames() * clip.Channels()));
      // Cut to what was really decoded, which may be less than the clip's header states.
      samples.resize(ClipReader(clip).Read(samples));
      FillBuffer(buffer, clip, samples);
    });
  }

  ~DecodedClip() {
    // The thread uses this object and the clip's bytes, so both must stay until it ends.
    decoding.wait();
    alDeleteBuffers(1, &buffer);
  }

  ALuint buffer = 0;
  std::future<void> decoding;

 private:
  std::shared_ptr<void> device_;
};

}  // namespace

struct AudioOutput::Device {
  ~Device() {
    // A context must not be current when it is destroyed, and it must be gone before its device is
    // closed.
    alcMakeContextCurrent(nullptr);
    if (context) alcDestroyContext(context);
    alcCloseDevice(handle);
  }

  ALCdevice* handle = nullptr;
  ALCcontext* context = nullptr;
  bool records = false;
};

AudioOutput::AudioOutput() = default;
AudioOutput::~AudioOutput() = default;

bool AudioOutput::OpenDevice() {
  return device_ || Open(alcOpenDevice(nullptr), nullptr);
}

bool AudioOutput::OpenRecorder() {
  const ALCint attributes[] = {
      ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_FLOAT_SOFT, ALC_FREQUENCY, kSampleRate, 0};
  if (device_ || !Open(alcLoopbackOpenDeviceSOFT(nullptr), attributes)) return false;
  return device_->records = true;
}

bool AudioOutput::Open(void* handle, const int* attributes) {
  if (!handle) return false;
  auto device = std::make_shared<Device>();
  device->handle = static_cast<ALCdevice*>(handle);
  device->context = alcCreateContext(device->handle, attributes);
  // On failure the local Device closes the handle as it goes, and device_ stays null.
  if (!device->context || !alcMakeContextCurrent(device->context)) return false;
  alDistanceModel(AL_NONE);
  device_ = std::move(device);
  return true;
}

std::vector<float> AudioOutput::Mix(int frames) {
  std::vector<float> samples(size_t(frames) * 2);
  if (device_) alcRenderSamplesSOFT(device_->handle, samples.data(), frames);
  return samples;
}

std::unique_ptr<Voice> AudioOutput::MakeVoice(const std::shared_ptr<AudioClip>& clip) {
  ALuint source = 0;
  if (device_) alGenSources(1, &source);
  // The number stays 0 if the output is closed or OpenAL has no source left.
  if (source == 0) return nullptr;
  if (clip->Length() > kLongestDecodedWhole) return std::make_unique<StreamVoice>(source, clip, device_);
  if (!clip->buffer_) {
    const auto decoded = std::make_shared<DecodedClip>(*clip, device_);
    if (device_->records) decoded->decoding.wait();  // a recording must not depend on the machine's speed
    // This pointer shows the buffer's number but owns the whole DecodedClip, so the clip's header
    // needs to know nothing of OpenAL.
    clip->buffer_ = {decoded, &decoded->buffer};
  }
  return std::make_unique<WholeVoice>(source, clip, *clip->buffer_);
}

}  // namespace engine
