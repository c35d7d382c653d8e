// UIPanelData holds measures of the mini-map and the main screen. Only scripts read them, through Configs.
#pragma once

#include "engine/core/Math.h"
#include "engine/core/Type.h"

namespace game {

struct UIPanelData {
  float outerTaskOpenTime = 0.3f;
  engine::Vec2 PVP4_SmallMapSize{256, 256};
  engine::Vec2 PVP4_MiddleMapSize{163.84f, 163.84f};
  engine::Vec2 PVP4_SmallMapCenter{75, 75};
  engine::Vec2 PVE_SmallMapSize{256, 256};
  engine::Vec2 PVE_MiddleMapSize{163.84f, 163.84f};
  engine::Vec2 PVE_SmallMapCenter{75, 75};
  engine::Vec2 PVP16_SmallMapSize{512, 512};
  engine::Vec2 PVP16_MiddleMapSize{512, 512};
  engine::Vec2 PVP16_SmallMapCenter{256, 256};
  FIELDS(UIPanelData, outerTaskOpenTime, PVP4_SmallMapSize, PVP4_MiddleMapSize, PVP4_SmallMapCenter, PVE_SmallMapSize,
         PVE_MiddleMapSize, PVE_SmallMapCenter, PVP16_SmallMapSize, PVP16_MiddleMapSize, PVP16_SmallMapCenter)
};

}  // namespace game
