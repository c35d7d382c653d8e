// The base of the facilities' entry windows. Of the windows that a building opens with, only one is shown at a time.
#pragma once

#include "game/framework/ui/UIView.h"

namespace game {

class BuildingInteractivePanelOnlyOne : public UIView {
 public:
  FIELDS(BuildingInteractivePanelOnlyOne)

  void OpenWindow() override;
};

}  // namespace game
