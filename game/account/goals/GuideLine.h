// Marks on the motel's ground that lead the old man to a place.
#pragma once

#include "engine/scene/Pool.h"
#include "game/Common.h"

namespace game {

class GuideLine {
 public:
  GuideLine();
  ~GuideLine();

  // Clear the old line first. The marks appear when the way has been found.
  void DrawTo(Vec3 place);
  // In every frame: there is a line, and a new one for whoever has strayed from it.
  void LeadTo(Vec3 place);
  void Clear();

 private:
  void Show(const std::vector<Vec3>& corners);
  void PutMark(Vec3 place, Vec3 way);

  Ref<Object> parent_, pattern_;
  engine::ObjectPool marks_;
  std::vector<Vec3> way_;       // where it begins, and its marks
  std::shared_ptr<int> asked_;  // the request under way; dropped with its answer if it comes too late
};

}  // namespace game
