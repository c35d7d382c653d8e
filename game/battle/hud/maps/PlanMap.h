// PlanMap shows a place from above, drawn from its plan: ground, walls, the safe zone's edge, and a sign on every exit,
// door and stall. Its object is the window onto the map.
#pragma once

#include "game/Common.h"
#include "game/battle/hud/maps/PlaceSketch.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

class PlanMap : public Component {
 public:
  bool pinsExit = false;  // the nearest exit stays at the border when it is out of sight
  FIELDS(PlanMap, pinsExit)

  void LookAt(Vec3 middle, float unitsPerMetre);
  void ShowAllOutdoors();
  Vec3 PointOf(Vec3 world) const;  // the offset from the middle of the window

 private:
  using Sign = PlaceSketch::Sign;

  void Load();
  void ShowSigns();
  void ShowZone();

  Ref<Component> loadedFor_;  // the scene whose plan is loaded
  PlaceSketch sketch_;
  Vec3 middle_;
  float scale_ = 1;
  kit::Node beyond_, ground_, sign_, circle_, line_;
};

}  // namespace game
