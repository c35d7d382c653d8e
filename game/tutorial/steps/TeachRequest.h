// TeachRequest tells the server that a guide, a part of the tutorial, is done.
#pragma once

#include "game/data/tables/TxT.h"
#include "game/net/NetRequest.h"

namespace game {

// The question before all lessons are skipped.
constexpr TxT kSkipLessons{25051};

struct TeachRequest : NetRequest {
  static constexpr Route kRoute{.route = "logic.guideHandler.finish", .back = "TeachResponse", .quiet = true};
  int guideID = 0;

  bool Request() const;
  static void SkipLessons();  // reports the last guide; the answer leads to the motel
  FIELDS(TeachRequest, guideID)
};

}  // namespace game
