// A Mask cuts off what its object's children draw outside its rectangle; there they are not hit either.
#pragma once
#include "engine/ui/Rectangle.h"

namespace engine::ui {

class Mask final : public Widget {
 public:
  float radius = 0;
  float fade = 0;  // Height of a band at the bottom in which the children fade out.
  FIELDS(Mask, radius, fade)
};

}  // namespace engine::ui
