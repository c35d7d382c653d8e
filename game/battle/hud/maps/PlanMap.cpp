#include "game/battle/hud/maps/PlanMap.h"

#include "engine/ui/Rectangle.h"
#include "engine/ui/visuals/RawImage.h"
#include "game/battle/hud/HudActions.h"
#include "game/battle/places/BattlePlace.h"
#include "game/battle/rules/SafeZones.h"
#include "game/battle/world/BattleWorld.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/scene/GameScene.h"

namespace game {
namespace {

Vec3 MiddleOfCells(Int2 low, Int2 high) {
  return {float(low.x + high.x) / 2, 0, float(low.y + high.y) / 2};
}

}  // namespace

void PlanMap::Load() {
  sketch_ = HudActions::Current().Sketch();
  const kit::Node map(this);
  beyond_ = map["Beyond"];
  ground_ = map["Ground"];
  sign_ = map["Sign"];
  circle_ = map["DrawCircle"];
  line_ = map["DrawLine"];
  ground_.As<ui::RawImage>().texture = sketch_.groundAt ? sketch_.Paint() : nullptr;
}

Vec3 PlanMap::PointOf(Vec3 world) const {
  return Vec3{world.x - middle_.x, world.z - middle_.z, 0} * scale_;
}

void PlanMap::LookAt(Vec3 middle, float unitsPerMetre) {
  middle_ = middle;
  scale_ = unitsPerMetre;
  GameScene* scene = LevelScene::Scene<GameScene>();
  if (!scene) return;
  if (std::exchange(loadedFor_, scene).Get() != scene) Load();

  const bool isInARoom = sketch_.isInARoom && sketch_.isInARoom(middle);
  beyond_.Tint(PlaceSketch::ColorOf(isInARoom ? PlaceSketch::Ground::Nothing : sketch_.beyond));
  const Int2 span = sketch_.high - sketch_.low;
  ground_.As<ui::Rectangle>().SetSize(Vec2{float(span.x + 1), float(span.y + 1)} * scale_);
  ground_.Get()->SetLocalPosition(PointOf(MiddleOfCells(sketch_.low, sketch_.high)));
  ShowSigns();
  ShowZone();
}

void PlanMap::ShowAllOutdoors() {
  const BattleWorld* battle = BattleWorld::CurrentIfAny();
  if (!battle || !battle->place) return;
  const PlaceArea& outdoors = battle->place->drawing.areas.front();
  const Vec2 window = ui::Rectangle::Of(Owner()).Size();
  LookAt(MiddleOfCells(outdoors.corner, outdoors.corner + Int2{outdoors.Width() - 1, outdoors.Depth() - 1}),
         std::min(window.x / float(outdoors.Width()), window.y / float(outdoors.Depth())));
}

void PlanMap::ShowSigns() {
  constexpr float kInset = 24;
  const float border = ui::Rectangle::Of(Owner()).Size().x / 2 - kInset;
  const Sign* nearestExit = nullptr;
  for (const Sign& sign : sketch_.signs)
    if (sign.isExit && (!nearestExit || Distance(sign.place, middle_) < Distance(nearestExit->place, middle_)))
      nearestExit = &sign;
  sign_.Repeat(sketch_.signs, [&](kit::Node icon, const Sign& sign) {
    Vec3 point = PointOf(sign.place);
    if (pinsExit && &sign == nearestExit)
      point = point / std::max({std::abs(point.x) / border, std::abs(point.y) / border, 1.0f});
    icon.Style(sign.isExit ? "ExitSign" : "MapSign").Icon(sign.icon).Get()->SetLocalPosition(point);
  });
}

void PlanMap::ShowZone() {
  const SafeZone* zone = BattleWorld::CurrentIfAny() ? CurrentZone() : nullptr;
  const bool isLine = dynamic_cast<const WorldLogicZPharosService*>(zone);
  circle_.Show(zone && !isLine);
  line_.Show(isLine);
  if (!zone) return;
  const float edge = zone->realSafeDis().ToFloat();
  circle_.As<ui::Rectangle>().SetSize(Vec2{2, 2} * (edge * scale_));
  circle_.Get()->SetLocalPosition(PointOf(zone->center.ToFloat()));
  line_.Get()->SetLocalPosition(PointOf({middle_.x, 0, edge}));
}

TYPES(PlanMap);

}  // namespace game
