#include "engine/input/InputMethod.h"

#include "engine/core/Clock.h"
#include "engine/core/PerWorld.h"

namespace engine {
namespace {

struct Wanted {
  Rect place;
  int64_t frame = -1;
};

}  // namespace

void InputMethod::Want(Vec2 lowerLeft, Vec2 upperRight) {
  const Vec2 size = upperRight - lowerLeft;
  PerWorld<Wanted>() = {{lowerLeft.x, lowerLeft.y, size.x, size.y}, Clock::FrameNumber()};
}

std::optional<Rect> InputMethod::WantedAt() {
  const Wanted& wanted = PerWorld<Wanted>();
  return wanted.frame == Clock::FrameNumber() ? std::optional(wanted.place) : std::nullopt;
}

}  // namespace engine
