// BuildLight and BuildGround make what every place on the road needs: its light, its floor and its walls.
#pragma once

#include "engine/physics/Collider.h"
#include "game/offline/road/StopPlan.h"

namespace game::offline {

void BuildLight(const StopPlan& stop, Object& root);
void BuildGround(const StopPlan& stop, Object& root);
// AddBoxes covers all cells that have one of the signs.
std::vector<BoxCollider*> AddBoxes(const StopPlan& stop, Object& holder, std::string_view signs, float height);

// RoadBackdrop makes the scenery and the ground of a plan, with nothing to do there. Its object lies at the origin.
class RoadBackdrop : public Component {
 public:
  std::string plan;  // a name in content/Plans/Road
  FIELDS(RoadBackdrop, plan)

  void OnLoaded() override;
};

}  // namespace game::offline
