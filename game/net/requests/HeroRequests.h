// What the server is told about the heroes: where in the yard they stand.
#pragma once

#include "game/net/NetRequest.h"

namespace game {

struct HeroStatus {
  std::string heroGUID{};
  int posX = 0, posZ = 0;  // the cell of the grid
  FIELDS(HeroStatus, heroGUID, posX, posZ)
};

struct HeroStatusRequest : NetRequest {
  static constexpr Route kRoute{.route = "logic.heroHandler.saveStatus", .back = "HeroStatusResponse", .quiet = true};
  std::vector<HeroStatus> statuses;

  bool Request() const {
    HOOK_INLINE(&HeroStatusRequest::Request, this);
    return Send(*this);
  }
  FIELDS(HeroStatusRequest, statuses)
};

}  // namespace game
