// BattlePlace is everything that a battle needs of its place. It is all worked out from one plan in
// content/Plans/Battles, so that what is seen and what is simulated cannot disagree. PlaceScenery.h has what is only
// seen.
#pragma once

#include "game/battle/goods/GoodsFiles.h"
#include "game/battle/map/GamePVPSceneData.h"
#include "game/battle/places/PlaceDrawing.h"
#include "game/core/GameSceneID.h"
#include "game/maps/grid/MapFile.h"
#include "game/maps/waypoints/Waypoints.h"

namespace game {

struct BattlePlace {
  struct Island {
    std::string name{};
    int group = 0;                  // the number of its room, and the spawn group of its monsters
    std::optional<Vec3> landing{};  // where the player lands, facing east
    Vec3 departure{};
  };

  std::string name;  // the name of the plan, and of its scene
  PlaceDrawing drawing;
  AllGraphNodeData map;
  std::vector<ThingWrapper> things;
  std::vector<CharacterWrapper> characters;
  GamePVPSceneData sceneData;
  std::vector<WaypointRoute> routes;
  std::vector<Island> islands;

  // Load and Read throw a PlanError for a missing or broken plan.
  static std::shared_ptr<const BattlePlace> Load(GameSceneID scene);
  static std::shared_ptr<const BattlePlace> Read(const std::string& name, std::string_view plan);
  static std::vector<GameSceneID> All();

  explicit BattlePlace(std::string name, Plan plan);

  // File returns the place's records as text, for a SceneMap::Loader. `path` is "SceneMap/….as.json",
  // "SceneGoods/….th.json" or "SceneGoods/….ch.json".
  std::optional<std::string> File(std::string_view path) const;
};

// These functions work out the parts of a place from its drawing.
AllGraphNodeData MapOf(const PlaceDrawing& drawing);
std::vector<WaypointRoute> RoutesOf(const PlaceDrawing& drawing);
std::vector<ThingWrapper> ThingsOf(const PlaceDrawing& drawing);
std::vector<CharacterWrapper> CharactersOf(const PlaceDrawing& drawing, const std::vector<WaypointRoute>& routes);

}  // namespace game
