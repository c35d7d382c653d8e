/*
 * OnLate notes the real time at which the object's matrix stops being collapsed and forgets it on
 * collapse; Arrival eases from that moment, after the delay.
 */
#include "engine/ui/visuals/Entrance.h"

#include "engine/core/Clock.h"
#include "engine/scene/TypeTable.h"
#include "engine/ui/visuals/Visual.h"

namespace engine::ui {

float Entrance::Arrival() const {
  return shownAt_ ? EaseOut(ProgressSince(*shownAt_ + delay, seconds)) : 0;
}

void Entrance::OnLate() {
  if (Mapping::Of(Owner().WorldMatrix()).IsCollapsed()) {
    shownAt_.reset();
  } else if (!shownAt_) {
    shownAt_ = Clock::RealTime();
  }
}

TYPES(Entrance);

}  // namespace engine::ui
