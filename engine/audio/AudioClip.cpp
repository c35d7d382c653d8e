#include "engine/audio/AudioClip.h"

#include <sndfile.h>

#include <algorithm>
#include <stdexcept>

#include "engine/core/Bytes.h"

namespace engine {

// Decoder lets libsndfile, which reads files, read a clip's bytes as if they were a file.
struct ClipReader::Decoder {
  explicit Decoder(std::string_view encoded) : bytes(encoded) {
    SF_VIRTUAL_IO io{Length, Seek, Read, nullptr, Tell};
    file = sf_open_virtual(&io, SFM_READ, &info, this);
    if (!file) throw std::runtime_error(std::string("not a sound: ") + sf_strerror(nullptr));
    sf_command(file, SFC_SET_CLIPPING, nullptr, SF_TRUE);
  }
  ~Decoder() { sf_close(file); }

  static Decoder& Of(void* self) { return *static_cast<Decoder*>(self); }
  static sf_count_t Length(void* self) { return sf_count_t(Of(self).bytes.size()); }
  static sf_count_t Tell(void* self) { return Of(self).position; }

  static sf_count_t Seek(sf_count_t offset, int whence, void* self) {
    const sf_count_t origin = whence == SEEK_CUR ? Tell(self) : whence == SEEK_END ? Length(self) : 0;
    return Of(self).position = std::clamp<sf_count_t>(origin + offset, 0, Length(self));
  }

  static sf_count_t Read(void* to, sf_count_t count, void* self) {
    const size_t copied = Of(self).bytes.copy(static_cast<char*>(to), size_t(count), size_t(Tell(self)));
    Of(self).position += sf_count_t(copied);
    return sf_count_t(copied);
  }

  std::string_view bytes;
  sf_count_t position = 0;
  SF_INFO info{};
  SNDFILE* file = nullptr;
};

// AudioClip reads the length from the file's bytes: the first page begins with the format, and the last one states how
// many samples have been played by its end. Opening a decoder for this would cost a frame when a sound first plays.
AudioClip::AudioClip(std::string encoded) : encoded_(std::move(encoded)) {
  constexpr std::string_view kFormat("\x01vorbis\0\0\0\0", 11), kPage = "OggS";
  constexpr size_t kLongestPageHead = 282, kChannels = 11, kRate = 12, kPlayed = 6;
  const std::string_view file = encoded_;
  const size_t format = file.substr(0, kLongestPageHead + kFormat.size()).find(kFormat), last = file.rfind(kPage);
  if (format == file.npos || last < format) throw std::runtime_error("not a sound");

  frames_ = ReadUint32(file.substr(last + kPlayed));
  channels_ = uint8_t(file[format + kChannels]);
  sampleRate_ = int(ReadUint32(file.substr(format + kRate)));
  if (channels_ < 1 || channels_ > 2 || sampleRate_ < 1 || frames_ < 1)
    throw std::runtime_error("a sound is mono or stereo, and not empty");
}

ClipReader::ClipReader(const AudioClip& clip) : decoder_(std::make_unique<Decoder>(clip.encoded_)) {}
ClipReader::~ClipReader() = default;

size_t ClipReader::Read(std::span<int16_t> samples) {
  return size_t(sf_read_short(decoder_->file, samples.data(), sf_count_t(samples.size())));
}

void ClipReader::Rewind() {
  sf_seek(decoder_->file, 0, SEEK_SET);
}

}  // namespace engine
