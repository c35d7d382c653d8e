/*
 * Turns hand-placed scene markers into records, and reads lists of such records back from JSON
 * text. A marker's IGoods starts an empty record, lets Describe fill the shared fields and then
 * adds its own. That order matters, because Describe sets the precision that InUnits multiplies by
 * for the position, the facing and the patrol points.
 */
#include "game/battle/goods/GoodsFiles.h"

#include "engine/core/Json.h"
#include "engine/core/Strings.h"

namespace game {

Int3 GoodsWrapper::InUnits(Vec3 metres) const {
  const Vec3 units = metres * float(precision);
  return {RoundToInt(units.x), RoundToInt(units.y), RoundToInt(units.z)};
}

void GoodsWrapper::Place(Vec3 position, Vec3 forward) {
  const Int3 at = InUnits(position), facing = InUnits(forward);
  std::tie(positionX, positionY, positionZ) = std::tie(at.x, at.y, at.z);
  std::tie(forwardX, forwardY, forwardZ) = std::tie(facing.x, facing.y, facing.z);
}

std::vector<Int3> CharacterWrapper::GetPatrolPoints() const {
  HOOK(&CharacterWrapper::GetPatrolPoints, this);
  std::vector<Int3> points;
  // An empty route returns here, so it is not reported as a broken one.
  if (patrolPoints.empty()) return points;
  for (const std::string_view point : Split(patrolPoints, ',')) {
    std::vector<std::string_view> parts = Split(point, '.');
    parts.resize(3);
    const auto x = ParseInt(parts[0]), y = ParseInt(parts[1]), z = ParseInt(parts[2]);
    if (!x || !y || !z) {
      Log::Error("monster {} has the broken patrol point \"{}\"", id, point);
      return {};
    }
    points.push_back({*x, *y, *z});
  }
  return points;
}

void CharacterWrapper::SetPatrolPoints(const std::vector<Vec3>& points) {
  patrolPoints.clear();
  for (const Vec3 point : points) {
    // The record's precision must be set by now, since at 0 each coordinate would become 0. At
    // precision 100, the point (1.5, 0, -2) is written as "150.0.-200".
    const Int3 at = InUnits(point);
    patrolPoints += fmt::format("{}{}.{}.{}", patrolPoints.empty() ? "" : ",", at.x, at.y, at.z);
  }
}

void GoodsCompile::Describe(GoodsWrapper& record, int type) {
  // A precision below 10, such as the default 0, becomes 100. The marker itself keeps the new
  // value too.
  constexpr int kLeastPrecision = 10;
  if (precision < kLeastPrecision) precision = GoodsWrapper::kUsualPrecision;
  record.id = id;
  record.type = type;
  record.precision = precision;
  record.modelFixCollider = modelCollider;
  record.modelFixTrigger = modelTrigger;
  record.Place(Owner().Position(), Owner().Forward());
}

ThingWrapper ThingCompile::IGoods() {
  HOOK_AS("ThingCompile.get_IGoods", &ThingCompile::IGoods, this);
  ThingWrapper record;
  Describe(record, int(type));
  record.extraId = extraId;
  return record;
}

Int2 ThingCompile::TileSpace() {
  HOOK_AS("ThingCompile.get_TileSpace", &ThingCompile::TileSpace, this);
  // The corrected size is also stored in the marker: {0, 3} becomes {1, 3}.
  return tileSpace = {std::max(tileSpace.x, 1), std::max(tileSpace.y, 1)};
}

CharacterWrapper CharacterCompile::IGoods() {
  HOOK_AS("CharacterCompile.get_IGoods", &CharacterCompile::IGoods, this);
  CharacterWrapper record;
  Describe(record, int(type));
  record.extraId = extraId;
  record.searchTimeMin = searchTimeMin;
  record.searchTimeMax = searchTimeMax;
  record.patrolType = patrolType;
  std::vector<Vec3> points;
  for (const Ref<Object>& marker : patrolPoints)
    if (marker) points.push_back(marker->Position());
  record.SetPatrolPoints(points);
  return record;
}

template <class Record>
std::vector<Record> ReadGoodsFile(const std::string& name, const std::optional<std::string>& text) {
  std::vector<Record> records;
  // `records` is assigned only once the whole text has been converted, so a failure partway leaves
  // no half-read list.
  if (text && !text->empty()) Guarded(name, [&] { records = FromJson<std::vector<Record>>(ParseJson(*text)); });
  for (Record& record : records) {
    // InMetres divides by the precision, so 0 must not get past this loop.
    if (record.precision > 0) continue;
    Log::Error("{}: record {} has the precision {}", name, record.id, record.precision);
    record.precision = GoodsWrapper::kUsualPrecision;
  }
  return records;
}

// The template's body is in this source file, so each record type that other files read needs an
// instantiation here.
template std::vector<ThingWrapper> ReadGoodsFile(const std::string&, const std::optional<std::string>&);
template std::vector<CharacterWrapper> ReadGoodsFile(const std::string&, const std::optional<std::string>&);

TYPES(GoodsWrapper, ThingWrapper, CharacterWrapper, GoodsCompile, ThingCompile, CharacterCompile);

}  // namespace game
