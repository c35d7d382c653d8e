#include "game/battle/hud/maps/PlaceSketch.h"

#include "engine/render/Texture.h"
#include "game/battle/goods/SceneGoods.h"
#include "game/battle/goods/ThingSpecial.h"
#include "game/battle/places/BattlePlace.h"
#include "game/battle/world/BattleWorld.h"

namespace game {
namespace {

constexpr int kPixelsInAMetre = 4;  // so many that the filter softens the edges without blurring them

// The colours of the ground, by PlaceSketch::Ground.
constexpr Color kGroundColors[] = {Color::Hex(0x161E27), Color::Hex(0x35434F), Color::Hex(0x4F5E6C),
                                   Color::Hex(0x27506B), Color::Hex(0x4A6652), Color::Hex(0x74828F),
                                   Color::Hex(0xBFCAD4), Color::Hex(0x414E4C), Color::Hex(0x343950)};

PlaceSketch::Ground GroundOfDrawing(const PlaceDrawing& drawing, Int2 spot) {
  using enum PlaceSketch::Ground;
  const char sign = drawing.At(spot);
  if (sign == ' ') return Nothing;
  if (sign == '~') return Water;
  if (sign == '%') return Growth;
  if (drawing.legend[sign].role == PlanSign::Role::Wall) return Wall;
  if (!drawing.IsFree(spot)) return Obstacle;
  return std::string_view("_-=:/+").find(sign) != std::string_view::npos ? Way : Bare;
}

}  // namespace

Color PlaceSketch::ColorOf(Ground ground) {
  return kGroundColors[size_t(ground)];
}

PlaceSketch::Ground PlaceSketch::AroundTheEdge(Int2 low, Int2 high) const {
  std::array<int, std::size(kGroundColors)> edge{};
  for (int x = low.x; x <= high.x; ++x)
    for (const int z : {low.y, high.y}) ++edge[size_t(groundAt({x, z}))];
  for (int z = low.y; z <= high.y; ++z)
    for (const int x : {low.x, high.x}) ++edge[size_t(groundAt({x, z}))];
  const auto most = Ground(std::ranges::max_element(edge) - edge.begin());
  if (most == Ground::Nothing) return Ground::Rock;
  return most == Ground::Wall || most == Ground::Obstacle ? Ground::Outland : most;
}

PlaceSketch PlaceSketch::Of(const BattleWorld& battle) {
  PlaceSketch sketch{battle.place->drawing.low, battle.place->drawing.high,
                     [place = battle.place](Int2 spot) { return GroundOfDrawing(place->drawing, spot); }};
  const PlaceArea& open = battle.place->drawing.areas.front();
  sketch.beyond = sketch.AroundTheEdge(open.corner, open.SpotOf({open.Width() - 1, 0}));
  sketch.isInARoom = [place = battle.place](Vec3 spot) {
    return std::ranges::any_of(place->drawing.areas, [spot](const PlaceArea& area) {
      const Int2 cell = area.CellOf({RoundToInt(spot.x), RoundToInt(spot.z)});
      return area.IsRoom() && cell.x >= 0 && cell.y >= 0 && cell.x < area.Width() && cell.y < area.Depth();
    });
  };
  for (const std::shared_ptr<ThingState>& each : battle.goods->allThingState) {
    const auto* thing = dynamic_cast<const ThingStatePVP*>(each.get());
    if (!thing) continue;
    const Vec3 place = thing->quadTrans.position.ToFloat();
    const auto* special = dynamic_cast<const ThingStatePVPSpecial*>(thing);
    if (special && dynamic_cast<const TSPVP_TransmitExit*>(special->tspvp.get()))
      sketch.signs.push_back({"exit", place, true});
    // This trigger is the exit of the last island. It is not pinned to the map's edge, because the way there leads over
    // all the other islands.
    if (special && dynamic_cast<const TSPVP_Trigger*>(special->tspvp.get())) sketch.signs.push_back({"exit", place});
    if (thing->goods.type == GoodsType::PVPShop) sketch.signs.push_back({"shop", place});
    if (const auto* portal = dynamic_cast<const ThingStatePVPPortal*>(thing); portal && portal->targetID > 0)
      sketch.signs.push_back({"door", place});
    if (thing->goods.type == GoodsType::ThingPharos) sketch.signs.push_back({"battery", place});
  }
  return sketch;
}

std::shared_ptr<Texture> PlaceSketch::Paint() const {
  const int columns = high.x - low.x + 1, rows = high.y - low.y + 1;
  std::vector<uint8_t> pixels, line;
  for (int row = 0; row < rows; ++row) {
    line.clear();
    for (int column = 0; column < columns; ++column) {
      const Ground ground = groundAt(low + Int2{column, row});
      // A transparent pixel also gets the colour of `beyond`, or a dark seam would show between the two.
      Color color = ColorOf(ground != Ground::Nothing ? ground : beyond);
      if (ground == Ground::Nothing) color.a = 0;
      for (int copy = 0; copy < kPixelsInAMetre; ++copy)
        for (const float share : {color.r, color.g, color.b, color.a}) line.push_back(uint8_t(RoundToInt(share * 255)));
    }
    for (int copy = 0; copy < kPixelsInAMetre; ++copy) pixels.insert(pixels.end(), line.begin(), line.end());
  }
  return std::make_shared<Texture>(columns * kPixelsInAMetre, rows * kPixelsInAMetre, Texture::Format::Rgba8, pixels);
}

}  // namespace game
