// RoleOtherRoleTipPanelView has the arrows around the hero that point at what the hero hears: in a match at all players
// within earshot, on a stop at the nearest box that calls for it.
#pragma once

#include "game/battle/hud/HudPanel.h"
#include "game/data/roles/HudSources.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

class RoleOtherRoleTipPanelView : public HudPanel {
 public:
  float hearDis = 0;
  bool isOffLine = false;
  FIELDS(RoleOtherRoleTipPanelView, hearDis, isOffLine, noiseItemList, playerInoise)

  void OnCreated() override;
  void Initial() override;
  void OnLate() override;

 private:
  void SetMianPlayer(INoise* listener);
  void SetOtherINoise(INoise* source, bool offered);
  void SetHearDis(float distance);
  float DistanceTo(const INoise& source) const;
  std::vector<INoise*> Marked() const;
  void Aim(Object& arrow, const INoise& source) const;

  std::vector<Ref<INoise>> noiseItemList;
  Ref<INoise> playerInoise;
  kit::Node noisePre, pveRect;
};

}  // namespace game
