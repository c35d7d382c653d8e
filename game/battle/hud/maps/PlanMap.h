// A battle's place from above, drawn from its plan: ground, walls, the safe zone's edge, and a sign on every exit, door
// and stall. Its object is the window onto the map.
#pragma once

#include "engine/render/Texture.h"
#include "game/Common.h"
#include "game/battle/world/BattleWorld.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

class PlaceDrawing;

class PlanMap : public Component {
 public:
  bool pinsExit = false;  // the nearest exit stays at the border when it is out of sight
  FIELDS(PlanMap, pinsExit)

  // The first row is the southmost.
  static std::shared_ptr<Texture> Paint(const PlaceDrawing& drawing);

  // Without a battle it shows nothing.
  void LookAt(Vec3 middle, float unitsPerMetre);
  void ShowAllOutdoors();
  Vec3 PointOf(Vec3 world) const;  // from the middle of the window

 private:
  struct Sign {
    const char* icon = "";
    Vec3 place{};
    bool isExit = false;
  };

  void Load(const BattleWorld& battle);
  void ShowSigns();
  void ShowZone();

  Ref<const BattleWorld> loadedFor_;
  std::vector<Sign> signs_;
  Vec3 middle_;
  float scale_ = 1;
  kit::Node ground_, sign_, circle_, line_;
};

}  // namespace game
