#include "game/offline/road/StopGround.h"

#include "engine/navigation/NavMesh.h"
#include "engine/render/Daylight.h"
#include "game/offline/road/StopScenery.h"

namespace game::offline {
namespace {

constexpr float kFogFullAt = 30;  // metres beyond the plan

}  // namespace

void BuildLight(const StopPlan& stop, Object& root) {
  const Vec2 size{float(stop.Area().Width()), float(stop.Area().Depth())};
  Object& sun = root.AddChild("SunLight");
  sun.SetLocalPosition(stop.corner + Vec3{size.x / 2, 0, size.y / 2});
  auto& daylight = sun.Add<Daylight>();
  daylight.clearing = {.size = size, .fogStart = 0, .fogEnd = kFogFullAt};
  daylight.SetHour(stop.plan.Get("hour").Float(0));
}

void BuildGround(const StopPlan& stop, Object& root) {
  Object& walls = root.AddChild("Walls");
  AddBoxes(stop, walls, StopPlan::kTall, 3);
  AddBoxes(stop, walls, StopPlan::kLow, 1);
  for (const StopPlan::Askew& thing : stop.askew) {
    Object& wall = walls.AddChild("Askew");
    wall.SetLocalPosition(thing.middle);
    wall.SetLocalRotation(thing.turn);
    wall.Add<BoxCollider>().size = wall.Add<NavObstacle>().size =
        thing.size + Vec3::Up() * 6;  // half of it above the ground
  }
  auto& floor = root.AddChild("Floor").Add<BoxCollider>();
  floor.size = {float(stop.Area().Width()), 1, float(stop.Area().Depth())};
  floor.center = stop.corner + floor.size / 2 - Vec3{0.5f, 1, 0.5f};
}

std::vector<BoxCollider*> AddBoxes(const StopPlan& stop, Object& holder, std::string_view signs, float height) {
  std::vector<BoxCollider*> boxes;
  for (const Rect part : stop.Cover([&](char sign) { return StopPlan::IsOneOf(sign, signs); })) {
    BoxCollider& box = *boxes.emplace_back(&holder.Add<BoxCollider>());
    box.size = {part.width, height, part.height};
    box.center = Vec3{part.x, 0, part.y} + box.size / 2 - holder.LocalPosition();
  }
  return boxes;
}

void RoadBackdrop::OnLoaded() {
  const StopPlan stop(plan);
  DrawStop(stop, Owner().Add<Scenery>());
  BuildLight(stop, Owner());
  BuildGround(stop, Owner());
}

TYPES(RoadBackdrop);

}  // namespace game::offline
