// RoleDamageInfoPanelView shows the numbers that drift away from the victim of a hit: loose digits for the damage that
// the hero deals, and a red plate for the damage that the hero takes.
#pragma once

#include "game/battle/hud/HudPanel.h"
#include "game/data/roles/HudSources.h"

namespace game {

class RoleDamageInfoPanelView : public HudPanel {
 public:
  FIELDS(RoleDamageInfoPanelView)

  void OnCreated() override;
  void Initial() override;
  void SetTarget(const RoleDamageInfo& hit);

 private:
  WidgetPool gridPool;
};

}  // namespace game
