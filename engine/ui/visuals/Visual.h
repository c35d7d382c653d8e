// Visual is the base of everything that is drawn in a rectangle and that pointers can hit.
#pragma once
#include "engine/ui/Rectangle.h"

namespace engine::ui {

class Painter;

class Visual : public Widget {
 public:
  Color color;
  bool catchesPointers = true;
  float reach = 0;  // The visual also catches pointers this far beyond its rectangle.
  FIELDS(Visual, color, catchesPointers, reach)

  // CrossFadeColor takes a second tint, which multiplies `color`, to the target in unscaled time.
  void CrossFadeColor(Color target, float seconds);
  void CrossFadeAlpha(float alpha, float seconds) { CrossFadeColor(fadeTo_.WithAlpha(alpha), seconds); }
  Color CrossFade() const;

  // Measure returns the size that the visual asks for; a height may depend on the width.
  virtual float Measure(Axis /*axis*/, float /*width*/) { return 0; }

  // Draw may change the painter's brush, which then holds for the object's children, too.
  virtual void Draw(Painter& painter, const Area& area) = 0;

 private:
  Color fadeFrom_;
  Color fadeTo_;
  double fadeStart_ = 0;
  float fadeSeconds_ = 0;
};

// ProgressSince returns the share, 0 to 1, of a motion that began at `start`, in real time.
float ProgressSince(double start, float seconds);

inline float EaseOut(float t) {
  return 1 - (1 - t) * (1 - t);
}

}  // namespace engine::ui
