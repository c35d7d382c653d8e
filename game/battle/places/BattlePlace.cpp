/*
 * Works out a battle's scene data and islands from its drawing, and gathers them with the map,
 * routes, things and monsters in one BattlePlace. Load finds the plan by its scene and Read takes
 * its text; both parse it with the signs of all sets, because the plan's own set is known only
 * once it is read. File then turns the finished records into JSON on request.
 */
#include "game/battle/places/BattlePlace.h"

#include "engine/core/Json.h"
#include "game/core/SceneNames.h"

namespace game {
namespace {

// ReadCamera reads "KEY PITCH DISTANCE SPEED"; north is up.
void ReadCamera(const PlanLine& line, FPVec3& rotation, FPVec3& offset, FP& speed) {
  rotation = {line.Int(0), 0, 0};
  // The offset is a step back of DISTANCE, turned by the camera's own rotation, so that the camera
  // looks at the point from which the offset is counted.
  offset = FPQuat::Euler(rotation) * FPVec3{0, 0, -FP::FromFloat(line.Float(1))};
  speed = line.Int(2);
}

// ReadZone reads "zone START WAIT>TO …". A stage that is not written changes nothing and takes no time.
void ReadZone(const PlanLine& line, GamePVPSceneData& data) {
  // `reached` carries the last target forward into stages that are not written. "zone 60 30>40"
  // starts at 60 and goes to 40 in the first stage; the second and third targets are 40 too, and
  // their waits keep the values that GamePVPSceneData gives them.
  FP reached = data.defaultPharosTarget = line.Int(0);
  const std::pair<FP&, FP&> stages[] = {
      {data.firstCd, data.firstTarget}, {data.secondCd, data.secondTarget}, {data.thirdCd, data.thirdTarget}};
  for (size_t i = 0; i < std::size(stages); ++i) {
    if (i + 1 < line.words.size()) {
      const std::vector<float> stage = line.Numbers(i + 1, '>');
      if (stage.size() != 2) line.Fail("a stage is WAIT>TO");
      stages[i].first = FP::FromFloat(stage[0]);
      reached = FP::FromFloat(stage[1]);
    }
    stages[i].second = reached;
  }
}

std::vector<Int3> SpawnPoints(const PlaceDrawing& drawing) {
  std::vector<Int3> points;
  // Positions are stored in hundredths of a metre, and the spot's y is the world's z: a mark at x
  // 3, z -2 becomes {300, 0, -200}.
  for (const PlacePiece& mark : drawing.Marks("spawn")) points.push_back({mark.Spot().x * 100, 0, mark.Spot().y * 100});
  if (points.empty()) throw PlanError(drawing.plan.file + ": nobody can start anywhere");
  // The order is from south to north, then from west to east, whereas the drawing lists its marks
  // from the top row down.
  std::ranges::sort(points, {}, [](Int3 point) { return std::pair(point.z, point.x); });
  return points;
}

GamePVPSceneData SceneDataOf(const PlaceDrawing& drawing) {
  const Plan& common = drawing.legend.text;
  GamePVPSceneData data;
  ReadCamera(common.Get("outdoors"), data.cameraOutdoorRotation, data.cameraOutdoorOffset, data.cameraOutdoorSpeed);
  ReadCamera(common.Get("indoors"), data.cameraIndoorRotation, data.cameraIndoorOffset, data.cameraIndoorSpeed);
  data.playerPositions = SpawnPoints(drawing);
  for (const PlacePiece& piece : drawing.pieces)
    if (piece.sign == '>') data.exitPoints.push_back(piece.Middle());
  data.worldCenter = FPVec3::FromFloat(drawing.Point(drawing.plan.Get("middle"), 0));
  // Only the first area counts for the world's size, as it does for "middle". PlaceDrawing
  // guarantees that there is one.
  data.worldSize = {drawing.areas[0].Width(), drawing.areas[0].Depth()};
  // The zone and the calm are optional; without their lines the fields keep their defaults.
  if (const PlanLine* zone = drawing.plan.Find("zone")) ReadZone(*zone, data);
  if (const PlanLine* calm = drawing.plan.Find("calm")) data.calm = {calm->Int(0), calm->Int(1)};
  data.batteryId = common.Get("battery").Int(0);
  data.maxWeight = common.Get("weight").Int(0);
  return data;
}

std::vector<BattlePlace::Island> IslandsOf(const PlaceDrawing& drawing) {
  std::vector<BattlePlace::Island> islands;
  for (const PlaceArea& area : drawing.areas) {
    if (!area.IsIsland()) continue;
    // markOn returns the first such mark on this island, or nothing. Comparing addresses works
    // because every piece points into drawing.areas. A landing may be missing, but a departure may
    // not.
    const auto markOn = [&](std::string_view meaning) -> std::optional<Vec3> {
      for (const PlacePiece& mark : drawing.Marks(meaning))
        if (mark.area == &area) return mark.Middle();
      return std::nullopt;
    };
    const std::optional<Vec3> departure = markOn("departure");
    if (!departure) area.heading.Fail("there is no way off it");
    islands.push_back({area.name, area.number, markOn("landing"), *departure});
  }
  return islands;
}

}  // namespace

std::shared_ptr<const BattlePlace> BattlePlace::Load(GameSceneID scene) {
  for (const auto& [id, name, isBattle] : AllSceneNames()) {
    // A scene that is listed but is no battle ends in the same error as an unknown one.
    if (id != scene || !isBattle) continue;
    return std::make_shared<BattlePlace>(name, Plan::Load(std::string(Legend::kFolder) + name, Legend::OfAllSets()));
  }
  throw PlanError(fmt::format("scene {} has no plan", int(scene)));
}

std::shared_ptr<const BattlePlace> BattlePlace::Read(const std::string& name, std::string_view plan) {
  return std::make_shared<BattlePlace>(name, Plan::Read(name, plan, Legend::OfAllSets()));
}

std::vector<GameSceneID> BattlePlace::All() {
  std::vector<GameSceneID> scenes;
  for (const SceneName& scene : AllSceneNames())
    if (scene.isBattle) scenes.push_back(scene.id);
  return scenes;
}

BattlePlace::BattlePlace(std::string name, Plan plan)
    : name(std::move(name)),
      drawing(std::move(plan)),
      map(MapOf(drawing)),
      things(ThingsOf(drawing)),
      sceneData(SceneDataOf(drawing)),
      routes(RoutesOf(drawing)),
      islands(IslandsOf(drawing)) {
  // The characters need the routes, but are declared before them. Members are initialised in the
  // order of declaration, so in the list above this call would read routes before it exists.
  characters = CharactersOf(drawing, routes);
}

std::optional<std::string> BattlePlace::File(std::string_view path) const {
  // Only the ending of the path decides; its name is not compared with this place. Other endings
  // give nullopt.
  if (path.ends_with(".as.json")) return ToJsonText(WriteNested(map));
  if (path.ends_with(".th.json")) return ToJsonText(WriteNested(things));
  if (path.ends_with(".ch.json")) return ToJsonText(WriteNested(characters));
  return std::nullopt;
}

}  // namespace game
