// BuildConstructionView has the buttons for placing a building. BuildSceneMapGaEv keeps the state of the placement.
#pragma once

#include "engine/ui/controls/Button.h"
#include "game/base/yard/BuildSceneMap.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

struct PlacingArrow;

class BuildConstructionView : public UIPanel {
 public:
  bool simpleModel = false;  // the view sets itself up, without the window manager
  FIELDS(BuildConstructionView, simpleModel)

  PanelTables Tables() override;
  void Initial() override;
  void Show() override;
  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;

 private:
  void Open();
  void Close();
  void ShowState(bool placeable, BuildMoveArrow locks);
  void Ensure();
  void Cancel();

  ui::Button& ArrowButton(const PlacingArrow& arrow) const;
  void Step(const PlacingArrow& arrow, double pause);
  void Grab(const ui::Event& event);
  void Drag(const ui::Event& event);
  void LetGo(const ui::Event& event);

  double nextStep_ = 0;  // real time at which a held key or arrow repeats its step
  int finger_ = 0;       // the finger that dragged the building last; others are ignored
  Vec3 grip_;            // from the ground under that finger to the building's middle
};

}  // namespace game
