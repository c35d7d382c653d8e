/*
 * Writes frames as bytes and cuts them out of a stream again: kind at byte 0, name size at 1, id
 * at 2, body size at 6, then name and body.
 */
#include "engine/socket/Frame.h"

#include "engine/core/Bytes.h"

namespace engine {
namespace {

constexpr size_t kHeaderSize = 10;
constexpr size_t kMostKept = 1 << 16;  // the memory kept for later frames, once everything has been read

}  // namespace

// Fits must hold, since the name's size is written as a single byte.
void Frame::AppendTo(std::string& bytes) const {
  bytes.push_back(static_cast<char>(kind));
  bytes.push_back(static_cast<char>(name.size()));
  AppendUint32(bytes, id);
  AppendUint32(bytes, static_cast<uint32_t>(body.size()));
  bytes += name;
  bytes += body;
}

void FrameReader::Feed(std::string_view bytes) {
  // Read bytes are dropped here and not in Next, so many small frames cost one move of the rest.
  bytes_.erase(0, consumed_);
  consumed_ = 0;
  bytes_ += bytes;
}

std::optional<Frame> FrameReader::Next() {
  const std::string_view rest = std::string_view(bytes_).substr(consumed_);
  if (broken_ || rest.size() < kHeaderSize) return std::nullopt;

  const auto kind = static_cast<FrameKind>(rest[0]);
  const size_t nameSize = static_cast<uint8_t>(rest[1]);
  const size_t bodySize = ReadUint32(rest.substr(6));
  // The header is judged before the body has arrived, so an excessive size breaks the stream
  // instead of filling memory.
  broken_ = kind < FrameKind::Handshake || kind > FrameKind::Heartbeat || bodySize > Frame::kMaxBody;
  if (broken_ || rest.size() < kHeaderSize + nameSize + bodySize) return std::nullopt;

  Frame frame{kind, ReadUint32(rest.substr(2)), std::string(rest.substr(kHeaderSize, nameSize)),
              std::string(rest.substr(kHeaderSize + nameSize, bodySize))};
  consumed_ += kHeaderSize + nameSize + bodySize;
  if (consumed_ == bytes_.size() && bytes_.capacity() > kMostKept) {
    bytes_.clear();
    bytes_.shrink_to_fit();
    consumed_ = 0;
  }
  return frame;
}

}  // namespace engine
