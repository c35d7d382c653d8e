// The base of everything that is drawn in a rectangle and that pointers can hit.
#pragma once
#include "engine/ui/Rectangle.h"

namespace engine::ui {

class Painter;

class Visual : public Widget {
 public:
  Color color;
  bool catchesPointers = true;
  float reach = 0;  // How far beyond its rectangle it catches them.
  FIELDS(Visual, color, catchesPointers, reach)

  // Takes a second tint, which multiplies `color`, to the target in unscaled time.
  void CrossFadeColor(Color target, float seconds);
  void CrossFadeAlpha(float alpha, float seconds) { CrossFadeColor(fadeTo_.WithAlpha(alpha), seconds); }
  Color CrossFade() const;

  // The size it would like; a height may depend on the width.
  virtual float Measure(Axis /*axis*/, float /*width*/) { return 0; }

  // What it changes in the painter's brush holds for the object's children, too.
  virtual void Draw(Painter& painter, const Area& area) = 0;

 private:
  Color fadeFrom_;
  Color fadeTo_;
  double fadeStart_ = 0;
  float fadeSeconds_ = 0;
};

// How far a motion that began at `start`, in real time, has come: 0 to 1.
float ProgressSince(double start, float seconds);

inline float EaseOut(float t) {
  return 1 - (1 - t) * (1 - t);
}

}  // namespace engine::ui
