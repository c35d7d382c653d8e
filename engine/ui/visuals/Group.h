// A Group fades, locks or makes transparent to pointers everything at and below its object.
#pragma once
#include "engine/ui/Rectangle.h"

namespace engine::ui {

class Group final : public Widget {
 public:
  float alpha = 1;
  bool interactable = true;
  bool catchesPointers = true;
  FIELDS(Group, alpha, interactable, catchesPointers)
};

}  // namespace engine::ui
