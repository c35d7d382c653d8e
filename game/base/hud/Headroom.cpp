#include "game/base/hud/Headroom.h"

#include "engine/render/Camera.h"
#include "engine/render/Model.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/visuals/Plate.h"
#include "engine/ui/visuals/Text.h"
#include "game/base/goal/GoalStep.h"
#include "game/base/yard/BuildCell.h"
#include "game/base/yard/Yard.h"
#include "game/framework/ui/UIWindows.h"

namespace game {
namespace {

constexpr float kGap = 4;          // pixels
constexpr float kMatters = 0.25f;  // the share of a thing that may be covered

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

// Beside returns the place of that size on that side of a thing, at the middle of it.
ui::Area Beside(const ui::Area& thing, Headroom::Side side, Vec2 size) {
  using enum Headroom::Side;
  Vec2 middle = thing.Center();
  const Vec2 away = (thing.Size() + size) * 0.5f + Vec2{kGap, kGap};
  if (side == Above || side == Below) middle.y += side == Above ? away.y : -away.y;
  if (side == Right || side == Left) middle.x += side == Right ? away.x : -away.x;
  return {middle - size * 0.5f, middle + size * 0.5f};
}

// IsInThePicture is true if `place` is inside the camera's picture. Very wide and very high screens have black bands
// beside it, where no bubble may appear.
bool IsInThePicture(Vec3 place) {
  const Camera* camera = Camera::Main();
  return camera && camera->PixelRect(ui::ScreenSize()).Contains({place.x, place.y});
}

// MovedInto returns the area at the nearest place where it does not reach beyond the field.
ui::Area MovedInto(const ui::Area& field, const ui::Area& area) {
  const auto way = [](float min, float max, float first, float last) {
    return min < first ? first - min : std::min(last - max, 0.f);
  };
  return area.Moved(
      {way(area.min.x, area.max.x, field.min.x, field.max.x), way(area.min.y, area.max.y, field.min.y, field.max.y)});
}

}  // namespace

void HudPlate::OnCreated() {
  PerWorld<HudPlates>().all.push_back(this);
}

void HudPlate::OnDestroyed() {
  if (auto* plates = PerWorldIfMade<HudPlates>()) std::erase(plates->all, this);
}

std::vector<ui::Area>& Headroom::OfThisFrame(Claims& claims) {
  if (std::exchange(claims.frame, Clock::FrameNumber()) != Clock::FrameNumber()) claims.areas.clear();
  return claims.areas;
}

Vec3 Headroom::Claim(Object& widget, Vec3 wanted) {
  std::vector<ui::Area>& taken = OfThisFrame(PerWorld<Headroom>().fixtures_);
  const Vec3 step = wanted - widget.Position();
  const ui::Area asked = ui::Rectangle::Of(widget).ScreenArea().Moved({step.x, step.y});
  if (asked.IsEmpty()) return wanted;

  std::vector<ui::Area> occupied = ShownPlates();
  const std::optional<Vec2> off = WayOff(occupied, asked, asked.Size());
  if (!off) return kOutOfSight;
  ui::Area area = asked.Moved(*off);
  const auto inTheWay = [&area](const ui::Area& other) { return !area.Within(other).IsEmpty(); };
  for (auto other = taken.end(); (other = std::ranges::find_if(taken, inTheWay)) != taken.end();)
    area = area.Moved({0, other->max.y + kGap - area.min.y});
  occupied.insert(occupied.end(), taken.begin(), taken.end());
  // The place above the other widgets may lie on a plate.
  const Vec2 furthest{asked.Size().x - std::abs(off->x), ui::ScreenSize().y};
  area = area.Moved(WayOff(occupied, area, furthest).value_or(Vec2{}));
  taken.push_back(area);
  const Vec2 moved = area.min - asked.min;
  return wanted + Vec3{moved.x, moved.y, 0};
}

Vec3 Headroom::ClaimAt(const ui::Area& building, const ui::Area& figure, Object& sign, Stand& stand) {
  constexpr Vec2 kPlay{0.4f, 0.5f};  // of the sign's size: further away it would seem to belong to the next building
  constexpr float kRestSeconds = 1;  // so that nothing that comes and goes moves the sign twice
  std::vector<ui::Area>& taken = OfThisFrame(PerWorld<Headroom>().fixtures_);
  std::vector<ui::Area> occupied = ShownPlates();
  occupied.insert(occupied.end(), taken.begin(), taken.end());

  const ui::Area now = ui::Rectangle::Of(sign).ScreenArea();
  const auto placeOn = [&](Side side) -> std::optional<ui::Area> {
    const ui::Area place = Beside(building, side, now.Size());
    const std::optional<Vec2> off = WayOff(occupied, place, now.Size() * kPlay);
    if (!off || ShareBehind(place.Moved(*off), building) > kMatters) return std::nullopt;
    return place.Moved(*off);
  };
  std::optional<ui::Area> place = placeOn(stand.side);
  for (const Side side : {Side::Above, Side::Below, Side::Right, Side::Left}) {
    const std::optional<ui::Area> better = placeOn(side);
    if (!better || ShareBehind(*better, figure) > kMatters) continue;
    stand.waiting = side == stand.side ? 0 : stand.waiting + Clock::Delta();
    if (place && stand.waiting < kRestSeconds) break;
    place = better;
    stand = {side};
    break;
  }
  if (!place) return kOutOfSight;
  taken.push_back(*place);
  const Vec2 moved = place->min - now.min;
  return sign.Position() + Vec3{moved.x, moved.y, 0};
}

Vec3 Headroom::ClaimTalk(const ui::Area& speaker, Vec3 wanted, const ui::Area& field, Object& bubble, Side& side) {
  using enum Side;
  constexpr float kCorner = 30, kNear = 16;  // pixels: where the tail cannot stand, and how far off it may end
  constexpr float kFar = 50;                 // where it may end at most, if the bubble would hide something otherwise
  constexpr float kLegs = 0.3f;              // the share of the avatar that a bubble may hide
  const ui::Area now = ui::Rectangle::Of(bubble).ScreenArea();
  if (now.IsEmpty() || !IsInThePicture(wanted)) return wanted;
  const Vec2 size = now.Size();
  const Vec3 step = wanted - bubble.Position();
  const ui::Area overhead = now.Moved({step.x, step.y});
  const auto placeOn = [&](Side at, const std::vector<ui::Area>& occupied, float furthest) -> std::optional<ui::Area> {
    const ui::Area asked = at == Above ? overhead : Beside(speaker.Grown(kNear / 2), at, size);
    const float further = furthest - kNear;
    const Vec2 reach = at == Above || at == Below ? Vec2{std::max(size.x / 2 - kCorner, 0.f) + further, furthest}
                                                  : Vec2{furthest, (speaker.Size().y + size.y - kNear) / 2 + further};
    const ui::Area inside = MovedInto(field, asked);
    const std::optional<Vec2> off = WayOff(occupied, inside, reach);
    if (!off) return std::nullopt;
    const Vec2 way = inside.min + *off - asked.min;
    if (std::abs(way.x) > reach.x || std::abs(way.y) > reach.y) return std::nullopt;
    return asked.Moved(way);
  };
  Headroom& room = PerWorld<Headroom>();
  std::vector<ui::Area>& talk = OfThisFrame(room.talk_);
  std::vector<ui::Area> withoutFixtures = ShownPlates();
  withoutFixtures.insert(withoutFixtures.end(), talk.begin(), talk.end());
  std::vector<ui::Area> all = withoutFixtures;
  std::ranges::copy(OfThisFrame(room.fixtures_), std::back_inserter(all));
  std::vector<ui::Area> withAvatar = all;
  if (const Yard* yard = Yard::Current(); yard && yard->oldMan) {
    ui::Area& avatar = withAvatar.emplace_back(FigureAt(yard->oldMan->Position()));
    avatar.min.y += avatar.Size().y * kLegs;
    avatar.max.y += kNear;  // a bubble right over the avatar would seem to be the avatar's
  }

  std::optional<ui::Area> place;
  for (const auto& [occupied, furthest] :
       {std::pair{&withAvatar, kNear}, {&withAvatar, kFar}, {&all, kNear}, {&withoutFixtures, kNear}})
    for (const Side at : {side, Above, Right, Left, Below})
      if (!place && (place = placeOn(at, *occupied, furthest))) side = at;
  if (!place) {  // the speaker stands behind a plate
    const ui::Area inside = MovedInto(field, overhead);
    const std::optional<Vec2> off = WayOff(withoutFixtures, inside, size);
    if (!off) return kOutOfSight;
    place = inside.Moved(*off);
    side = speaker.Center().x < place->min.x ? Right : speaker.Center().x > place->max.x ? Left : Above;
  }
  talk.push_back(*place);
  const Vec2 moved = place->min - now.min;
  return bubble.Position() + Vec3{moved.x, moved.y, 0};
}

void Headroom::PointTail(Object& sign, Vec2 at, Side side) {
  using enum Side;
  Object* tail = sign.FindBelow("Tail_n");
  const auto* plate = sign.GetBelow<ui::Plate>();
  if (!tail || !plate) return;
  const ui::Area box = plate->Box().ScreenArea();
  const Vec2 size = ui::Rectangle::Of(*tail).Size() * tail->WorldScale().x;
  // A square tail stands on its corner: it looks the same on each side, and half of it lies behind the plate.
  const bool isSquare = size.x == size.y;
  const ui::Area edge = box.Grown(-size.x), around = box.Grown(isSquare ? 0 : size.y / 3);
  Vec2 place{std::clamp(at.x, edge.min.x, edge.max.x), std::clamp(at.y, edge.min.y, edge.max.y)};
  if (side == Above || side == Below) place.y = side == Above ? around.min.y : around.max.y;
  if (side == Right || side == Left) place.x = side == Right ? around.min.x : around.max.x;
  const float turned = side == Above ? 0 : side == Below ? 180 : side == Right ? -90 : 90;  // its picture points down
  if (!isSquare) tail->SetLocalRotation(Quat::Euler({0, 0, turned}));
  const Vec2 step = place - ui::Rectangle::Of(*tail).ScreenArea().Center();
  tail->SetPosition(tail->Position() + Vec3{step.x, step.y, 0});
}

void Headroom::KeepInSight(const ui::Area& thing, Object& widget) {
  constexpr float kLeast = 0.5f, kFadePerSecond = 5, kOutline = 3;
  auto* plate = widget.GetBelow<ui::Plate>();
  if (!plate) return;
  const bool isInFront = ShareBehind(plate->Box().ScreenArea(), thing) > kMatters;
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

ui::Area Headroom::SubjectOf(const GoalStep& step) {
  if (const BuildCell* building = step.building ? BuildCell::Of(*step.building) : nullptr)
    return AreaOf(building->Owner());
  return step.spot ? FigureAt(*step.spot) : ui::Area{};
}

float Headroom::ShareBehind(const ui::Area& plate, const ui::Area& thing) {
  const Vec2 all = thing.Size(), hidden = plate.Within(thing).Size();
  return plate.Within(thing).IsEmpty() ? 0 : hidden.x * hidden.y / (all.x * all.y);
}

TYPES(HudPlate);

}  // namespace game
