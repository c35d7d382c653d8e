// A component that scenes may carry, for scripts to give a meaning to.
#pragma once

#include "game/Common.h"

namespace game {

class EventCenter : public Component {
 public:
  FIELDS(EventCenter)

  void LoadScene(uint16_t eventId) { HOOK_INLINE(&EventCenter::LoadScene, this, eventId); }
};

}  // namespace game
