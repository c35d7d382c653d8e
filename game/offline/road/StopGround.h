// What a place on the road needs whoever plays there: its light, its floor and its walls.
#pragma once

#include "engine/physics/Collider.h"
#include "game/offline/road/StopPlan.h"

namespace game::offline {

void BuildLight(const StopPlan& stop, Object& root);
void BuildGround(const StopPlan& stop, Object& root);
// Over all cells with one of the signs.
std::vector<BoxCollider*> AddBoxes(const StopPlan& stop, Object& holder, std::string_view signs, float height);

// A plan's scenery and ground without anything to do there. Its object lies at the origin.
class RoadBackdrop : public Component {
 public:
  std::string plan;  // a name in content/Plans/Road
  FIELDS(RoadBackdrop, plan)

  void OnLoaded() override;
};

}  // namespace game::offline
