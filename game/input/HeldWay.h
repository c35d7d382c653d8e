// A way that he holds, by keys or with a thumb, since he has asked for something that is done standing.
#pragma once

namespace game {

// It does not take him off again. Whoever lets go of one of two keys turns it by 45 degrees, and a thumb is never quite
// still; but a quarter turn is meant.
template <class Way>
bool IsStillHeld(const Way& way, const Way& since) {
  const auto likeness = Dot(way.Normalized(), since.Normalized());
  return likeness + likeness > 1;
}

}  // namespace game
