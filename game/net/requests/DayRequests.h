// What the motel asks when it opens: the time of day, and to forget the away report once it has been read.
#pragma once

#include "game/net/NetRequest.h"

namespace game {

struct DayAndNightRequest : NetRequest {
  static constexpr Route kRoute{.route = "logic.commHandler.day", .back = "DayResponseCallBack", .quiet = true};

  bool Request() const;
  FIELDS(DayAndNightRequest)
};

struct ClearHistoryRequest : NetRequest {
  static constexpr Route kRoute{
      .route = "logic.oemHandler.clearHistory", .back = "ClearHistoryResponse", .quiet = true};

  bool Request() const;
  FIELDS(ClearHistoryRequest)
};

}  // namespace game
