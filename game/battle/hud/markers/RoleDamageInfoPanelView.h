// The numbers that drift away from whoever is hit: loose digits for what the hero deals, a red plate for what he takes.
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
