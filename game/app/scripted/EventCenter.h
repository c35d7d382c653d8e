// EventCenter is an empty component that scenes may carry. Scripts give it its behaviour.
#pragma once

#include "game/Common.h"

namespace game {

class EventCenter : public Component {
 public:
  FIELDS(EventCenter)

  void LoadScene(uint16_t eventId) { HOOK_INLINE(&EventCenter::LoadScene, this, eventId); }
};

}  // namespace game
