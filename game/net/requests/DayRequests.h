// The question for the time of day, which the motel asks when it opens.
#pragma once

#include "game/net/NetRequest.h"

namespace game {

struct DayAndNightRequest : NetRequest {
  static constexpr Route kRoute{.route = "logic.commHandler.day", .back = "DayResponseCallBack", .quiet = true};

  bool Request() const {
    HOOK_INLINE(&DayAndNightRequest::Request, this);
    return Send(*this);
  }
  FIELDS(DayAndNightRequest)
};

}  // namespace game
