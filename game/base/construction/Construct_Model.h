// Construct_Model holds the building that the building windows are about. Code that opens one of these windows sets it
// first.
#pragma once

#include "game/data/buildings/BuildingNet.h"
#include "game/framework/ui/UIView.h"

namespace game {

class Construct_Model : public UIModel {
 public:
  std::shared_ptr<BuildingNet> InteractTarget;
  BuildFunc TargetControl = BuildFunc::Build;  // the action that the construction window is for
  FIELDS(Construct_Model, InteractTarget, TargetControl)

  static Construct_Model& Current() { return Face::facade().ModifyModel<Construct_Model>(); }

  // Begin opens the construction window for InteractTarget. A level-up that the level check refuses shows the reason
  // instead.
  void Begin(BuildFunc action);
};

}  // namespace game
