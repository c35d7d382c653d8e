// SizeFitter makes a rectangle as wide or as high as its content: its text, its layout or its children.
#pragma once
#include "engine/ui/Rectangle.h"

namespace engine::ui {

class SizeFitter final : public Widget {
 public:
  FIELDS(SizeFitter, width, height)

  bool Fits(Axis axis) const { return axis == kAcross ? width : height; }
  void Fit(Axis axis, bool on) { ChangeLayout(axis == kAcross ? width : height, on); }

 private:
  bool width = false;
  bool height = false;
};

}  // namespace engine::ui
