// WorkMainPanelView is an empty panel for scripts to fill. The replies to training and treatment close it.
#pragma once

#include "game/framework/ui/UIPanel.h"

namespace game {

class WorkMainPanelView : public UIPanel {
 public:
  bool simpleModel = false;  // the panel is part of a scene, and sets itself up
  FIELDS(WorkMainPanelView, simpleModel)

  void OnCreated() override;
  void OnStarted() override;
};

}  // namespace game
