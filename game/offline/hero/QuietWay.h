// QuietWay is the hero's way back to the car. It keeps out of sight of the enemies that have not noticed the hero, if
// there is room.
#pragma once

#include "engine/navigation/NavMesh.h"
#include "engine/navigation/WalkMap.h"
#include "game/Common.h"
#include "game/offline/Names.h"

namespace game::offline {

class QuietWay {
 public:
  // Next returns the point to walk to next. That is the goal itself if no enemy watches, or if one is after the hero
  // already.
  Vec3 Next(OffLineCharactorView& hero, Vec3 goal);

 private:
  struct Watcher {
    Vec3 place{};
    float sight = 0;
  };

  static std::vector<Watcher> WatchersFor(OffLineCharactorView& hero);
  void Plan(Vec3 from, Vec3 goal, const std::vector<Watcher>& watchers);
  void Survey(NavMesh& mesh);  // which square metres can be walked on
  Int2 CellOf(Vec3 place) const { return {RoundToInt(place.x - corner_.x), RoundToInt(place.z - corner_.z)}; }
  Vec3 PlaceOf(Int2 cell) const { return corner_ + Vec3{float(cell.x), 0, float(cell.y)}; }

  WalkMap ground_;
  Vec3 corner_;  // the middle of the first cell of ground_
  int surveyed_ = -1;
  std::vector<Vec3> corners_;
  Vec3 goal_;
  double planAgainAt_ = 0;
};

}  // namespace game::offline
