#include "engine/socket/Frame.h"

namespace engine {
namespace {

constexpr size_t kHeaderSize = 10;

void AppendNumber(std::string& bytes, uint32_t number) {
  for (int shift = 0; shift < 32; shift += 8) bytes.push_back(static_cast<char>(number >> shift));
}

uint32_t ReadNumber(std::string_view bytes) {
  uint32_t number = 0;
  for (int i = 3; i >= 0; --i) number = number << 8 | static_cast<uint8_t>(bytes[i]);
  return number;
}

}  // namespace

void Frame::AppendTo(std::string& bytes) const {
  bytes.push_back(static_cast<char>(kind));
  bytes.push_back(static_cast<char>(name.size()));
  AppendNumber(bytes, id);
  AppendNumber(bytes, static_cast<uint32_t>(body.size()));
  bytes += name;
  bytes += body;
}

void FrameReader::Feed(std::string_view bytes) {
  bytes_.erase(0, consumed_);
  consumed_ = 0;
  bytes_ += bytes;
}

std::optional<Frame> FrameReader::Next() {
  const std::string_view rest = std::string_view(bytes_).substr(consumed_);
  if (broken_ || rest.size() < kHeaderSize) return std::nullopt;

  const auto kind = static_cast<FrameKind>(rest[0]);
  const size_t nameSize = static_cast<uint8_t>(rest[1]);
  const size_t bodySize = ReadNumber(rest.substr(6));
  broken_ = kind < FrameKind::Handshake || kind > FrameKind::Heartbeat || bodySize > Frame::kMaxBody;
  if (broken_ || rest.size() < kHeaderSize + nameSize + bodySize) return std::nullopt;

  consumed_ += kHeaderSize + nameSize + bodySize;
  return Frame{kind, ReadNumber(rest.substr(2)), std::string(rest.substr(kHeaderSize, nameSize)),
               std::string(rest.substr(kHeaderSize + nameSize, bodySize))};
}

}  // namespace engine
