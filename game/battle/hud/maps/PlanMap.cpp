#include "game/battle/hud/maps/PlanMap.h"

#include "engine/ui/Rectangle.h"
#include "engine/ui/visuals/RawImage.h"
#include "game/battle/goods/SceneGoods.h"
#include "game/battle/goods/ThingSpecial.h"
#include "game/battle/places/BattlePlace.h"
#include "game/battle/rules/SafeZones.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {
namespace {

constexpr int kPixelsInAMetre = 4;  // so that the filter softens the edges without blurring them

Color ColorOnMap(const PlaceDrawing& drawing, Int2 spot) {
  const char sign = drawing.At(spot);
  if (sign == ' ') return Color::Hex(0x161E27, 0);
  if (sign == '~') return Color::Hex(0x27506B);
  if (sign == '%') return Color::Hex(0x55735C);
  if (drawing.legend[sign].role == PlanSign::Role::Wall) return Color::Hex(0xBFCAD4);
  if (!drawing.IsFree(spot)) return Color::Hex(0x74828F);
  return std::string_view("_-=:/+").find(sign) != std::string_view::npos ? Color::Hex(0x4A5866) : Color::Hex(0x35434F);
}

Vec3 MiddleOfCells(Int2 low, Int2 high) {
  return {float(low.x + high.x) / 2, 0, float(low.y + high.y) / 2};
}

}  // namespace

std::shared_ptr<Texture> PlanMap::Paint(const PlaceDrawing& drawing) {
  const int columns = drawing.high.x - drawing.low.x + 1, rows = drawing.high.y - drawing.low.y + 1;
  std::vector<uint8_t> pixels, line;
  for (int row = 0; row < rows; ++row) {
    line.clear();
    for (int column = 0; column < columns; ++column) {
      const Color color = ColorOnMap(drawing, drawing.low + Int2{column, row});
      for (int copy = 0; copy < kPixelsInAMetre; ++copy)
        for (const float share : {color.r, color.g, color.b, color.a}) line.push_back(uint8_t(RoundToInt(share * 255)));
    }
    for (int copy = 0; copy < kPixelsInAMetre; ++copy) pixels.insert(pixels.end(), line.begin(), line.end());
  }
  return std::make_shared<Texture>(columns * kPixelsInAMetre, rows * kPixelsInAMetre, Texture::Format::Rgba8, pixels);
}

void PlanMap::Load(const BattleWorld& battle) {
  HOOK(&PlanMap::Load, this, battle);
  loadedFor_ = &battle;
  const kit::Node map(this);
  ground_ = map["Ground"];
  sign_ = map["Sign"];
  circle_ = map["DrawCircle"];
  line_ = map["DrawLine"];
  ground_.As<ui::RawImage>().texture = Paint(battle.place->drawing);

  signs_.clear();
  for (const std::shared_ptr<ThingState>& each : battle.goods->allThingState) {
    const auto* thing = dynamic_cast<const ThingStatePVP*>(each.get());
    if (!thing) continue;
    const Vec3 place = thing->quadTrans.position.ToFloat();
    const auto* special = dynamic_cast<const ThingStatePVPSpecial*>(thing);
    if (special && dynamic_cast<const TSPVP_TransmitExit*>(special->tspvp.get()))
      signs_.push_back({"exit", place, true});
    if (thing->goods.type == GoodsType::PVPShop) signs_.push_back({"shop", place});
    if (thing->goods.type == GoodsType::ThingPortal) signs_.push_back({"door", place});
    if (thing->goods.type == GoodsType::ThingPharos) signs_.push_back({"battery", place});
  }
}

Vec3 PlanMap::PointOf(Vec3 world) const {
  return Vec3{world.x - middle_.x, world.z - middle_.z, 0} * scale_;
}

void PlanMap::LookAt(Vec3 middle, float unitsPerMetre) {
  middle_ = middle;
  scale_ = unitsPerMetre;
  const BattleWorld* battle = BattleWorld::CurrentIfAny();
  if (!battle || !battle->place) return;
  if (loadedFor_.Get() != battle) Load(*battle);

  const PlaceDrawing& drawing = battle->place->drawing;
  const Int2 span = drawing.high - drawing.low;
  ground_.As<ui::Rectangle>().SetSize(Vec2{float(span.x + 1), float(span.y + 1)} * scale_);
  ground_.Get()->SetLocalPosition(PointOf(MiddleOfCells(drawing.low, drawing.high)));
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
  for (const Sign& sign : signs_)
    if (sign.isExit && (!nearestExit || Distance(sign.place, middle_) < Distance(nearestExit->place, middle_)))
      nearestExit = &sign;
  sign_.Repeat(signs_, [&](kit::Node icon, const Sign& sign) {
    Vec3 point = PointOf(sign.place);
    if (pinsExit && &sign == nearestExit)
      point = point / std::max({std::abs(point.x) / border, std::abs(point.y) / border, 1.0f});
    icon.Style(sign.isExit ? "ExitSign" : "MapSign").Icon(sign.icon).Get()->SetLocalPosition(point);
  });
}

void PlanMap::ShowZone() {
  const SafeZone* zone = CurrentZone();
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
