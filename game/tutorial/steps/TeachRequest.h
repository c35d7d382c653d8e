// Tells the server that a guide, a part of the tutorial, is done.
#pragma once

#include "game/net/NetRequest.h"

namespace game {

struct TeachRequest : NetRequest {
  static constexpr Route kRoute{"logic.guideHandler.finish", "TeachResponse"};
  int guideID = 0;

  bool Request() const;
  FIELDS(TeachRequest, guideID)
};

}  // namespace game
