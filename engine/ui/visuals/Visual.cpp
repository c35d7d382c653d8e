#include "engine/ui/visuals/Visual.h"

#include "engine/core/Clock.h"

namespace engine::ui {

void Visual::CrossFadeColor(Color target, float seconds) {
  fadeFrom_ = CrossFade();
  fadeTo_ = target;
  fadeStart_ = Clock::RealTime();
  fadeSeconds_ = seconds;
}

Color Visual::CrossFade() const {
  return Lerp(fadeFrom_, fadeTo_, ProgressSince(fadeStart_, fadeSeconds_));
}

float ProgressSince(double start, float seconds) {
  return seconds > 0 ? Clamp01(static_cast<float>(Clock::RealTime() - start) / seconds) : 1;
}

}  // namespace engine::ui
