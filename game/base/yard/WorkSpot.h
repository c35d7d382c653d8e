// WorkSpot is a place besides the buildings at which the avatar is offered something to do. Its trigger covers the
// ground on which the avatar must stand.
#pragma once

#include "game/Common.h"

namespace game {

class WorkSpot : public Component {
 public:
  static constexpr const char* kSign = "Here";  // the child that hangs over the spot while the player is awaited

  bool isOffered = false;  // the avatar stands there
  FIELDS(WorkSpot, isOffered)

  virtual void Use() {}  // takes the offer
};

}  // namespace game
