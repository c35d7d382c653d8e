// The hero's way back to the car: round those who would fight him and have not noticed him, as long as there is room.
#pragma once

#include "engine/navigation/WalkMap.h"
#include "game/Common.h"
#include "game/offline/Names.h"

namespace game::offline {

class QuietWay {
 public:
  // Where to go next. The goal itself comes last, and at once if nobody watches or somebody is after him already.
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
  Vec3 corner_;  // the middle of its first cell
  int surveyed_ = -1;
  std::vector<Vec3> corners_;
  Vec3 goal_;
  double planAgainAt_ = 0;
};

}  // namespace game::offline
