/*
 * Casts a ray from the camera on the same object through a point of the screen and takes the
 * nearest collider. The event system gets its answers from HitTest, which looks only at the chosen
 * layers. OnFrame looks at all layers, unless the UI covers the pointer, and keeps the object
 * found in hovered_ so that listeners hear only of changes.
 */
#include "engine/physics/ColliderHitTester.h"

#include "engine/core/PerWorld.h"
#include "engine/input/Input.h"
#include "engine/physics/Contacts.h"
#include "engine/render/Camera.h"
#include "engine/scene/TypeTable.h"

namespace engine {
namespace {

void Tell(const Object* object, void (HoverListener::*method)()) {
  if (!object) return;
  for (HoverListener* listener : object->GetAll<HoverListener>()) Guarded("a hover", [&] { (listener->*method)(); });
}

}  // namespace

void ColliderHitTester::OnCreated() {
  PerWorld<ui::EventSystem>().AddHitTester(this);
}

std::optional<RayHit> ColliderHitTester::Cast(Vec2 screenPoint, uint32_t mask) const {
  const auto* camera = Owner().Get<Camera>();
  if (!camera || !camera->PixelRect().Contains(screenPoint)) return std::nullopt;
  return Physics::Raycast(camera->ScreenToRay(screenPoint), camera->farPlane, {.layers = mask});
}

std::optional<ui::Hit> ColliderHitTester::HitTest(Vec2 screenPoint) {
  const std::optional<RayHit> hit = Cast(screenPoint, layers);
  if (!hit) return std::nullopt;
  return ui::Hit{&hit->collider->Owner(), hit->point, hit->distance};
}

void ColliderHitTester::OnFrame() {
  const bool covered = PerWorld<ui::EventSystem>().IsPointerOverUi();
  const std::optional<RayHit> hit = covered ? std::nullopt : Cast(Input::PointerPosition(), Layers::kAll);
  Object* under = hit ? &hit->collider->Owner() : nullptr;
  if (hovered_ == under) return;
  // hovered_ holds the new object before the exits are told. It is read again afterwards, so the
  // enters see what became of it if an exit listener destroyed it.
  Tell(std::exchange(hovered_, under).Get(), &HoverListener::OnMouseExit);
  Tell(hovered_.Get(), &HoverListener::OnMouseEnter);
}

TYPES(ColliderHitTester);

}  // namespace engine
