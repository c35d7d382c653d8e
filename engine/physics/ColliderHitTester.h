// ColliderHitTester stands on a camera and lets the pointer reach colliders through it, wherever no window is in the
// way. Those on the chosen layers get pointer events like widgets; HoverListeners on any layer hear the mouse come and
// go.
#pragma once

#include "engine/physics/Physics.h"
#include "engine/ui/events/EventSystem.h"

namespace engine {

class ColliderHitTester : public Component, public ui::HitTester {
 public:
  uint32_t layers = Layers::kAll;
  FIELDS(ColliderHitTester, layers)

  std::optional<ui::Hit> HitTest(Vec2 screenPoint) override;

  void OnCreated() override;
  void OnFrame() override;

 private:
  std::optional<RayHit> Cast(Vec2 screenPoint, uint32_t mask) const;

  Ref<Object> hovered_;
};

}  // namespace engine
