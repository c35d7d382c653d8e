/*
 * Keeps the wanted place per world and stamps each request with the frame number, so that a
 * request lapses by itself in the next frame and KeepOut wins over Want in whichever order the two
 * are called.
 */
#include "engine/input/InputMethod.h"

#include "engine/core/Clock.h"
#include "engine/core/PerWorld.h"

namespace engine {
namespace {

struct Wanted {
  Rect place;
  int64_t inFrame = -1;
  int64_t keptOutOf = -1;
};

}  // namespace

void InputMethod::Want(Vec2 lowerLeft, Vec2 upperRight) {
  const Vec2 size = upperRight - lowerLeft;
  PerWorld<Wanted>().place = {lowerLeft.x, lowerLeft.y, size.x, size.y};
  PerWorld<Wanted>().inFrame = Clock::FrameNumber();
}

void InputMethod::KeepOut() {
  PerWorld<Wanted>().keptOutOf = Clock::FrameNumber();
}

std::optional<Rect> InputMethod::WantedAt() {
  const Wanted& wanted = PerWorld<Wanted>();
  const int64_t frame = Clock::FrameNumber();
  return wanted.inFrame == frame && wanted.keptOutOf != frame ? std::optional(wanted.place) : std::nullopt;
}

}  // namespace engine
