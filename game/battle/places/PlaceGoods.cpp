// ThingsOf and CharactersOf turn a drawing into the records of its things and monsters.
#include "game/battle/monsters/MonsterType.h"
#include "game/battle/places/BattlePlace.h"

namespace game {
namespace {

constexpr const char* kThingTemplates = "Goods/Things/";
constexpr int kHighestTier = 3;
// A tier's row is the row of tier 1 plus 100 for each tier above it.
constexpr int kRowsOfATier = 100;

// These are rows of the model table. The rows of a thing's body and trigger are kBoxModels and kTriggerModels plus the
// thing's width and depth as two digits.
constexpr int kBoxModels = 20000;
constexpr int kTriggerModels = 30000;
constexpr int kStepOnTrigger = 40001;
constexpr int kLairTrigger = 40002;

// The farthest that a monster may be from its lair, its patrol's loop and its bait, in metres.
constexpr float kFromLair = 4.5f;
// IsWithin compares these two distances on each axis, so they describe squares; the bait's is a
// radius.
constexpr float kFromLoop = 2.9f;
constexpr float kFromBait = 8;

template <class Record>
Record RecordAt(const PlacePiece& piece, int id, int type, Vec3 facing = {0, 0, -1}) {
  Record record;
  record.id = id;
  record.type = type;
  record.precision = GoodsWrapper::kUsualPrecision;
  record.Place(piece.Middle(), facing);
  return record;
}

// FacingOf prefers south, or else the first free side. A thing that is longer than wide can only be turned by half.
Vec3 FacingOf(const PlaceDrawing& drawing, const PlacePiece& piece) {
  // Each side is judged by one cell, counted from the piece's top left cell. Rows run southwards,
  // so {0, size.y} is the cell just below the piece.
  const std::pair<Int2, Vec3> sides[] = {
      {{0, piece.size.y}, {0, 0, -1}}, {{piece.size.x, 0}, {1, 0, 0}}, {{-1, 0}, {-1, 0, 0}}, {{0, -1}, {0, 0, 1}}};
  for (const auto& [offset, facing] : sides) {
    const PlanSign& beside = drawing.legend[piece.area->At(piece.cell + offset)];
    // A square piece may face any way. Otherwise an unturned piece faces only south or north, and
    // a turned one only east or west.
    const bool fits = piece.size.x == piece.size.y || piece.turned == (facing.x != 0);
    if (fits && beside.IsFree() && !beside.IsSolidThing()) return facing;
  }
  // If no fitting side is free, a turned piece faces east and any other one south.
  return piece.turned ? sides[1].second : sides[0].second;
}

int LootRow(const PlaceDrawing& drawing, const PlacePiece& piece) {
  // A "holds" line for the sign overrides both the tier and the rich rooms.
  for (const PlanLine& line : drawing.plan.All("holds"))
    if (line.Word(0)[0] == piece.sign) return line.Int(1);
  const PlanLine* tier = drawing.plan.Find("tier");
  const PlanLine* rich = drawing.plan.Find("rich");
  const bool richer = rich && std::ranges::count(rich->words, std::to_string(piece.area->number)) > 0;
  // `richer` adds one tier in the areas whose numbers "rich" lists. With tier 2, a rich room and a
  // legend row of 7, the level is 3 and the row 207. The clamp keeps a rich room of tier 3 at 3.
  const int level = std::clamp((tier ? tier->Int(0) : 1) + richer, 1, kHighestTier);
  return drawing.legend[piece.sign].row + (level - 1) * kRowsOfATier;
}

int PortalRow(const PlaceDrawing& drawing, const PlacePiece& piece) {
  // Both ends of a portal carry the same digit, so that sign must occur exactly twice in the whole
  // drawing.
  if (std::ranges::count(drawing.pieces, piece.sign, &PlacePiece::sign) != 2)
    piece.area->Fail(piece.cell, "is no pair");
  // For scene 12, the portal '3' gets row 1203, or 1213 for an end inside a room. Islands count as
  // outside.
  return drawing.plan.Get("scene").Int(0) * 100 + (piece.sign - '0') + (piece.area->IsRoom() ? 10 : 0);
}

int RowOf(const PlaceDrawing& drawing, const PlacePiece& piece) {
  switch (GoodsType(drawing.legend[piece.sign].kind)) {
    case GoodsType::ThingPortal:
      return PortalRow(drawing, piece);
    case GoodsType::ThingThorn:
      return drawing.plan.Get("thorns").Int(0);
    // What can hold loot gets its row by tier; the types not named here keep the legend's row.
    case GoodsType::ThingPick:
    case GoodsType::ThingSearch:
    case GoodsType::ThingSearchList:
    case GoodsType::ThingDropBox:
      return LootRow(drawing, piece);
    default:
      return drawing.legend[piece.sign].row;
  }
}

ThingWrapper ThingOf(const PlaceDrawing& drawing, const PlacePiece& piece) {
  const PlanSign& sign = drawing.legend[piece.sign];
  const bool steppedOn = sign.how == "stepped";
  auto thing = RecordAt<ThingWrapper>(piece, RowOf(drawing, piece), sign.kind,
                                      steppedOn ? Vec3{0, 0, -1} : FacingOf(drawing, piece));
  // The digits come from the sign's size and not the piece's, so a turned piece uses the same
  // models: 2 by 1 gives 21, hence 20021 and 30021. Each side must therefore stay below 10.
  const int digits = sign.size.x * 10 + sign.size.y;
  thing.modelFixCollider = sign.IsSolidThing() ? kBoxModels + digits : 0;
  thing.modelFixTrigger = steppedOn ? kStepOnTrigger : kTriggerModels + digits;
  thing.modelRoot = kThingTemplates;
  // This keeps what follows the last slash. Without a slash, rfind returns npos, and adding 1
  // wraps to 0, which keeps the whole name.
  thing.modelName = sign.models[0].substr(sign.models[0].rfind('/') + 1);
  if (piece.sign == '!') thing.extraId = drawing.legend.text.Get("bait").Word(0);
  return thing;
}

// WakingLairs returns the lairs in the order of their groups, from 1.
std::vector<PlacePiece> WakingLairs(const PlaceDrawing& drawing) {
  std::vector<PlacePiece> lairs;
  // Without a "lairs" line the list is empty: no lair gets a trigger, and monsters off the islands
  // stay in group 0.
  if (drawing.plan.Find("lairs"))
    std::ranges::copy_if(drawing.pieces, std::back_inserter(lairs), [](auto& piece) { return piece.sign == 'o'; });
  return lairs;
}

bool IsWithin(Vec3 a, Vec3 b, float metres) {
  // The larger of the two distances counts, so the reach is a square and not a circle.
  return std::max(std::abs(a.x - b.x), std::abs(a.z - b.z)) <= metres;
}

int GroupOf(const PlacePiece& monster, const std::vector<PlacePiece>& lairs) {
  if (monster.area->IsIsland()) return monster.area->number;
  // The first lair within reach wins, even if a later one is nearer. Group 0 means that no lair
  // wakes the monster.
  for (size_t i = 0; i < lairs.size(); ++i)
    if (IsWithin(monster.Middle(), lairs[i].Middle(), kFromLair)) return int(i) + 1;
  return 0;
}

// PatrolFrom returns the loop's points, beginning with the nearest one. It is empty for a monster that stands too far
// from the loop.
std::vector<Vec3> PatrolFrom(Vec3 start, const std::vector<WaypointRoute>& routes) {
  const auto loop = std::ranges::find(routes, WaypointLineType::Loop, &WaypointRoute::type);
  if (loop == routes.end()) return {};
  std::vector<Vec3> points;
  for (const FPVec3 point : loop->points) points.push_back(point.ToFloat());
  const auto nearest = std::ranges::min_element(points, {}, [&](Vec3 point) { return (point - start).SqrLength(); });
  // The test for the end comes first, because a loop without points has no nearest one to read.
  if (nearest == points.end() || !IsWithin(*nearest, start, kFromLoop)) return {};
  // The rotation keeps the direction of the loop: if C is the nearest of A B C D, the patrol is C
  // D A B.
  std::rotate(points.begin(), nearest, points.end());
  return points;
}

}  // namespace

std::vector<ThingWrapper> ThingsOf(const PlaceDrawing& drawing) {
  std::vector<ThingWrapper> things;
  for (const PlacePiece& piece : drawing.pieces)
    if (drawing.legend[piece.sign].role == PlanSign::Role::Thing) things.push_back(ThingOf(drawing, piece));
  // The groups count from 1 in the order of WakingLairs, just as GroupOf numbers them. Both must
  // keep using that list, or a trigger would name the wrong monsters.
  for (int group = 0; const PlacePiece& lair : WakingLairs(drawing)) {
    things.push_back(RecordAt<ThingWrapper>(lair, int(GTSpecialID::SpawnMonster), int(GoodsType::ThingSpecial)));
    things.back().modelFixTrigger = kLairTrigger;
    things.back().extraId = std::to_string(++group);
  }
  return things;
}

std::vector<CharacterWrapper> CharactersOf(const PlaceDrawing& drawing, const std::vector<WaypointRoute>& routes) {
  const std::vector<PlacePiece> lairs = WakingLairs(drawing);
  const PlanLine& looks = drawing.legend.text.Get("looks");
  std::vector<CharacterWrapper> characters;
  for (const PlacePiece& mark : drawing.Marks("monster")) {
    // Only an 'm' can be tame, and only with a '!' less than 8 metres away in a straight line.
    const bool feeds =
        mark.sign == 'm' && std::ranges::any_of(drawing.pieces, [&](const PlacePiece& piece) {
          return piece.sign == '!' && (piece.Middle() - mark.Middle()).SqrLength() < kFromBait * kFromBait;
        });
    const int id = drawing.legend[mark.sign].row;
    auto monster = RecordAt<CharacterWrapper>(mark, id, int(feeds ? MonsterType::Tame : MonsterType::Normal));
    // The monster's row also serves as the row of its collider.
    monster.modelFixCollider = id;
    monster.extraId = GroupOf(mark, lairs);
    monster.searchTimeMin = looks.Int(0);
    monster.searchTimeMax = looks.Int(1);
    // Only an 'l' patrols. If it stands too far from the loop, its points stay empty and
    // patrolType keeps its default.
    if (mark.sign == 'l') monster.SetPatrolPoints(PatrolFrom(mark.Middle(), routes));
    if (!monster.patrolPoints.empty()) monster.patrolType = PatrolType::Cycle;
    characters.push_back(monster);
  }
  return characters;
}

}  // namespace game
