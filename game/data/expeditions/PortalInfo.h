// The motel's portal: where heroes walk to before they set out, and where the car stands.
#pragma once

#include "game/Common.h"
#include "game/data/tables/rows/Expeditions.h"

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
