// WayEnd says whether a walker's way is over, and why.
#pragma once

namespace engine {

enum class WayEnd {
  GoesOn,
  Arrived,  // for a target inside an obstacle: at the nearest place to stand
  HeldUp,   // something stands in the way
  NoWay
};

constexpr bool IsOver(WayEnd end) {
  return end != WayEnd::GoesOn;
}

}  // namespace engine
