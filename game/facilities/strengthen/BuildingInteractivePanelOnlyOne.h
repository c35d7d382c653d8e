// BuildingInteractivePanelOnlyOne is the base of the facilities' entry windows. When it opens, it closes the entry
// windows of all other buildings.
#pragma once

#include "game/framework/ui/UIView.h"

namespace game {

class BuildingInteractivePanelOnlyOne : public UIView {
 public:
  FIELDS(BuildingInteractivePanelOnlyOne)

  void OpenWindow() override;
};

}  // namespace game
