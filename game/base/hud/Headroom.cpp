#include "game/base/hud/Headroom.h"

#include "engine/render/Camera.h"
#include "engine/render/Model.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/visuals/Plate.h"
#include "engine/ui/visuals/Text.h"
#include "game/framework/ui/UIWindows.h"

namespace game {
namespace {

constexpr float kGap = 4;  // pixels

struct HudPlates {
  std::vector<HudPlate*> all;
};

std::vector<ui::Area> ShownPlates() {
  std::vector<ui::Area> plates;
  for (const HudPlate* plate : PerWorld<HudPlates>().all)
    if (ui::IsShown(plate->Owner())) plates.push_back(ui::Rectangle::Of(plate->Owner()).ScreenArea());
  return plates;
}

// The shortest way by which `area` gets off all plates without less of it being on the screen, and without moving
// further than `furthest` in either direction. Zero if the middle of `area` is outside the picture.
std::optional<Vec2> WayOff(const std::vector<ui::Area>& plates, const ui::Area& area, Vec2 furthest) {
  const auto isFree = [&plates](const ui::Area& place) {
    return std::ranges::none_of(plates, [&place](const ui::Area& plate) { return !place.Within(plate).IsEmpty(); });
  };
  const ui::Area picture{{}, ui::ScreenSize()};
  if (!picture.Contains(area.Center()) || isFree(area)) return Vec2{};
  const auto isAsMuchSeen = [&picture, seen = area.Within(picture).Size()](const ui::Area& place) {
    const Vec2 there = place.Within(picture).Size() + Vec2{1, 1};
    return there.x > seen.x && there.y > seen.y;
  };
  const Vec2 gap{kGap, kGap};
  std::optional<Vec2> shortest;
  for (const ui::Area& plate : plates) {
    const ui::Area beside{plate.min - area.max - gap, plate.max - area.min + gap};
    for (const Vec2 way : {Vec2{beside.min.x, 0}, {beside.max.x, 0}, {0, beside.min.y}, {0, beside.max.y}}) {
      const ui::Area there = area.Moved(way);
      if (std::abs(way.x) > furthest.x || std::abs(way.y) > furthest.y) continue;
      const bool isShorter = !shortest || way.Length() < shortest->Length();
      if (isShorter && isAsMuchSeen(there) && isFree(there)) shortest = way;
    }
  }
  return shortest;
}

}  // namespace

void HudPlate::OnCreated() {
  PerWorld<HudPlates>().all.push_back(this);
}

void HudPlate::OnDestroyed() {
  if (auto* plates = PerWorldIfMade<HudPlates>()) std::erase(plates->all, this);
}

Vec3 Headroom::Claim(Object& widget, Vec3 wanted, float aside) {
  Headroom& room = PerWorld<Headroom>();
  if (std::exchange(room.frame_, Clock::FrameNumber()) != Clock::FrameNumber()) room.taken_.clear();

  const Vec3 step = wanted - widget.Position();
  const ui::Area asked = ui::Rectangle::Of(widget).ScreenArea().Moved({step.x, step.y});
  if (asked.IsEmpty()) return wanted;

  std::vector<ui::Area> occupied = ShownPlates();
  const float furthestAside = asked.Size().x * aside;
  const std::optional<Vec2> off = WayOff(occupied, asked, {furthestAside, asked.Size().y});
  if (!off) return kOutOfSight;
  ui::Area area = asked.Moved(*off);
  const auto inTheWay = [&area](const ui::Area& other) { return !area.Within(other).IsEmpty(); };
  for (auto other = room.taken_.end(); (other = std::ranges::find_if(room.taken_, inTheWay)) != room.taken_.end();)
    area = area.Moved({0, other->max.y + kGap - area.min.y});
  occupied.insert(occupied.end(), room.taken_.begin(), room.taken_.end());
  // The place above the other widgets may lie on a plate.
  const Vec2 furthest{furthestAside - std::abs(off->x), ui::ScreenSize().y};
  area = area.Moved(WayOff(occupied, area, furthest).value_or(Vec2{}));
  room.taken_.push_back(area);
  const Vec2 moved = area.min - asked.min;
  return wanted + Vec3{moved.x, moved.y, 0};
}

void Headroom::PointTail(Object& widget, float x) {
  Object* tail = widget.FindBelow("Tail_n");
  if (!tail) return;
  const float width = ui::Rectangle::Of(*tail).ScreenArea().Size().x;
  const ui::Area edge = ui::Rectangle::Of(widget).ScreenArea().Grown(-width);
  tail->SetPosition({std::clamp(x, edge.min.x, edge.max.x), tail->Position().y, 0});
}

void Headroom::KeepInSight(std::initializer_list<ui::Area> things, Object& widget) {
  constexpr float kLeast = 0.5f, kFadePerSecond = 5, kOutline = 3, kMatters = 0.25f;
  auto* plate = widget.GetBelow<ui::Plate>();
  if (!plate) return;
  const bool isInFront = std::ranges::any_of(things, [place = plate->Box().ScreenArea()](const ui::Area& thing) {
    return ShareBehind(place, thing) > kMatters;
  });
  if (!isInFront && plate->color.a == 1) return;
  const float step = kFadePerSecond * Clock::Delta();
  const float alpha = plate->color.a + std::clamp((isInFront ? kLeast : 1) - plate->color.a, -step, step);
  plate->color.a = alpha;
  if (Object* tail = widget.FindBelow("Tail_n")) tail->Get<ui::Image>()->color.a = alpha;
  for (ui::Text* words : widget.GetAllBelow<ui::Text>()) words->outline = kOutline * (1 - alpha) / (1 - kLeast);
}

ui::Area Headroom::FigureAt(Vec3 feet) {
  constexpr float kHeight = 1.8f, kSlimness = 0.3f;
  const Vec3 ground = UIWindows::WorldToCanvasPoint(feet),
             head = UIWindows::WorldToCanvasPoint(feet + Vec3::Up() * kHeight);
  const float half = (head.y - ground.y) * kSlimness;
  return {{ground.x - half, ground.y}, {ground.x + half, head.y}};
}

ui::Area Headroom::AreaOf(const Object& building) {
  const Camera* camera = Camera::Main();
  if (!camera) return {};
  Bounds seen{Vec3::One() * 1e6f, Vec3::One() * -1e6f};
  for (const Model* model : building.GetAllBelow<Model>()) {
    if (!model->Data()) continue;
    const Bounds& box = model->Data()->WholeMesh().Box();
    for (const float x : {box.min.x, box.max.x})
      for (const float y : {box.min.y, box.max.y})
        for (const float z : {box.min.z, box.max.z})
          seen.Include(camera->WorldToScreen(model->Owner().ToWorld({x, y, z})));
  }
  return {{seen.min.x, seen.min.y}, {seen.max.x, seen.max.y}};
}

float Headroom::ShareBehind(const ui::Area& plate, const ui::Area& thing) {
  const Vec2 all = thing.Size(), hidden = plate.Within(thing).Size();
  return plate.Within(thing).IsEmpty() ? 0 : hidden.x * hidden.y / (all.x * all.y);
}

TYPES(HudPlate);

}  // namespace game
