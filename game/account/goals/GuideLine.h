// GuideLine puts marks on the motel's ground that lead the avatar to a place.
#pragma once

#include "engine/scene/Pool.h"
#include "game/Common.h"

namespace game {

class GuideLine {
 public:
  GuideLine();
  ~GuideLine();

  // Call Clear before if there is an old line. When the path has been found, the marks appear one after the other, from
  // the avatar on, so that a player who asks for the way sees an answer even if the same line was there before.
  void DrawTo(Vec3 place);
  // Call LeadTo again and again. It draws the line, and moves it at once when the avatar has strayed from it, or when
  // the place has moved, as the dog does.
  void LeadTo(Vec3 place);
  void Clear();

 private:
  void Show(const std::vector<Vec3>& corners);
  void PutMark(Vec3 place, Vec3 way, float delay);

  Ref<Object> parent_, pattern_;
  engine::ObjectPool marks_;
  Vec3 goal_;
  bool unrolls_ = true;         // the marks appear one after the other
  std::vector<Vec3> way_;       // the point where the line begins, and its marks
  std::shared_ptr<int> asked_;  // the path request under way; reset if its answer is no longer wanted
};

}  // namespace game
