// TweenPath moves its object along an authored, rounded path that starts where the object first stood.
#pragma once

#include "engine/animation/Tween.h"
#include "engine/scene/Object.h"

namespace engine {

class TweenPath : public Component {
 public:
  std::vector<Vec3> points;  // in the world
  float seconds = 5;
  Ease ease = Ease::InOutSine;
  bool facesAhead = true;
  FIELDS(TweenPath, points, seconds, ease, facesAhead)

  void Play();  // continues after a pause
  void Pause() { tween_.Pause(); }
  void Restart();
  bool IsPlaying() const { return tween_.IsPlaying(); }

 private:
  void Prepare();
  Vec3 PointAt(float distance) const;
  void Show(float progress);

  Tween tween_;
  std::vector<Vec3> line_;
  std::vector<float> distances_;  // along the line, to each of its points
};

}  // namespace engine
