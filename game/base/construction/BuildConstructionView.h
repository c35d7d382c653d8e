// The buttons for placing a building. It holds no state of the placement: that is BuildSceneMapGaEv's.
#pragma once

#include "game/base/grid/BuildSceneMap.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

class BuildConstructionView : public UIPanel {
 public:
  bool simpleModel = false;  // it sets itself up, without the window manager
  FIELDS(BuildConstructionView, simpleModel)

  PanelTables Tables() override;
  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;

 private:
  void Open();
  void Close();
  void ShowState(bool placeable, BuildMoveArrow locks);
  void Ensure();
  void Cancel();

  double nextStep_ = 0;  // of a key that is held, in real time
};

}  // namespace game
