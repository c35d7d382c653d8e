#include "game/base/construction/Construct_Model.h"

#include "game/base/work/BuildingCheck.h"
#include "game/framework/ui/kit/Talk.h"

namespace game {

void Construct_Model::Begin(BuildFunc action) {
  if (!InteractTarget) return;
  if (action == BuildFunc::LevelUp && kit::Refused(BuildingCheck::Instance().IsLevelCheck(*InteractTarget))) return;
  TargetControl = action;
  UIWindows::OpenWindow(WindowID::Construct);
}

TYPES(Construct_Model);

}  // namespace game
