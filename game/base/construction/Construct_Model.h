// The building that the building windows are about. Whoever opens one of them writes it here first.
#pragma once

#include "game/data/buildings/BuildingNet.h"
#include "game/framework/ui/UIView.h"

namespace game {

class Construct_Model : public UIModel {
 public:
  std::shared_ptr<BuildingNet> InteractTarget;
  BuildFunc TargetControl = BuildFunc::Build;  // what the construction window is to do
  FIELDS(Construct_Model, InteractTarget, TargetControl)

  static Construct_Model& Current() { return Face::facade().ModifyModel<Construct_Model>(); }

  // Opens the construction window for the target; for a level-up, unless the level check tells why not.
  void Begin(BuildFunc action);
};

}  // namespace game
