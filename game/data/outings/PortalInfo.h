// PortalInfo is the motel's portal: heroes walk there before they set out, and the car stands there.
#pragma once

#include "game/Common.h"
#include "game/data/tables/rows/Outings.h"

namespace game {

class PortalInfo : public Hookable {
 public:
  PortalInfo();

  Vec3 GetPortalHeroPos() const;
  void ClearFields();

  PVEPortalFix pvePortalData;

  FIELDS(PortalInfo, pvePortalData)
};

}  // namespace game
