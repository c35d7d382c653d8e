// A Frame is the unit that travels over a line. README.md beside this file describes its bytes.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

enum class FrameKind : uint8_t { Handshake = 1, Request, Reply, Push, Kick, Heartbeat };

struct Frame {
  static constexpr size_t kMaxName = 255;
  static constexpr size_t kMaxBody = 1 << 20;

  FrameKind kind = FrameKind::Heartbeat;
  uint32_t id = 0;  // pairs a reply with its request
  std::string name{};
  std::string body{};

  bool Fits() const { return name.size() <= kMaxName && body.size() <= kMaxBody; }
  void AppendTo(std::string& bytes) const;
  bool operator==(const Frame&) const = default;
};

// FrameReader cuts a stream of bytes, arriving in pieces of any size, into frames.
class FrameReader {
 public:
  void Feed(std::string_view bytes);
  // Next returns nothing while the next frame is incomplete, and for good once the stream is broken.
  std::optional<Frame> Next();
  bool Broken() const { return broken_; }

 private:
  std::string bytes_;
  size_t consumed_ = 0;
  bool broken_ = false;
};

}  // namespace engine
