#include "tests/services/campaign/Building.h"

#include <fmt/format.h>

#include "game/data/rules/BuildingRules.h"
#include "game/net/requests/BuildingRequests.h"
#include "services/motel/Jobs.h"
#include "services/motel/NewAccount.h"
#include "services/motel/Placement.h"
#include "tests/services/campaign/Supplies.h"

namespace services {
namespace {

// Project is one thing that could be built or raised now, if the player can get the materials.
struct Project {
  std::string what{};
  int points = 0;
  std::array<ItemInfo, 4> price{};
  bool urgent = false;
  std::string buildingGUID{};                 // the building to raise
  game::BuildConstructionRequest newcomer{};  // or the building to add
};

// FeedsTheMotel names the buildings that a new motel needs first.
bool FeedsTheMotel(int type) {
  return BuildType(type) == BuildType::VegetationPool || BuildType(type) == BuildType::Cook;
}

// IsAskedFor is true if the goal in hand asks for the building itself, or for work that is done there.
bool IsAskedFor(const Household& home, int type, bool stands) {
  const game::AchievementFixData* goal = home.GoalInHand();
  return goal && ((goal->counts == "Level" && goal->countsID == type) || (!stands && goal->place == type));
}

std::optional<game::BuildConstructionRequest> PlaceFor(Household& home, const game::BuildingFix& type) {
  Building building{.buildingID = type.BuildingID, .buildingLvID = type.BuildingLvID};
  for (building.posZ = 0; building.posZ <= 30; ++building.posZ)
    for (building.posX = 0; building.posX <= 57; ++building.posX)
      if (Fits(home.Motel(), building))
        return game::BuildConstructionRequest{
            .buildingID = type.BuildingID, .posX = building.posX, .posZ = building.posZ};
  return {};
}

void AddNewBuildings(Household& home, std::vector<Project>& projects) {
  for (const auto& [id, type] : home.design.All<game::BuildingFix>()) {
    const auto standing = std::ranges::count(home.Motel().account.buildings, id, &Building::buildingID);
    if (type->IsNotNeedBuild != 0 || !type->isCounted || standing >= type->NumLimit) continue;
    const int points = home.design.Get<game::BuildingLvFix>(type->BuildingLvID).BuildPointPlus;
    if (const auto place = PlaceFor(home, *type))
      projects.push_back({"built " + type->BuildingName, points, type->BuildMaterials(),
                          standing == 0 && (FeedsTheMotel(id) || IsAskedFor(home, id, false)), "", *place});
  }
}

// IsTooSoon lets the door be raised before the tower, because a higher tower draws stronger monsters.
bool IsTooSoon(Household& home, const Building& building) {
  return building.Is(BuildType::SignalTower) &&
         home.Motel().LevelOf(*home.Find(BuildType::DefenseDoor)).BuildingLv < home.Motel().TowerLevel();
}

void AddNextLevels(Household& home, std::vector<Project>& projects) {
  Player& motel = home.Motel();
  for (const Building& building : motel.account.buildings) {
    const game::BuildingLvFix& level = motel.LevelOf(building);
    if (!building.Finished() || level.NextBuildingLvID == 0 || !motel.TypeOf(building).isCounted) continue;
    if (level.BuildingLv >= motel.TowerLevel() && !building.Is(BuildType::SignalTower)) continue;
    if (motel.BuildPoints() < level.NeedBuildPoint || CheckIdle(motel, &building) != Code::Ok ||
        IsTooSoon(home, building))
      continue;
    const auto& next = home.design.Get<game::BuildingLvFix>(level.NextBuildingLvID);
    projects.push_back({fmt::format("raised {} to {}", motel.TypeOf(building).BuildingName, next.BuildingLv),
                        next.BuildPointPlus, level.LevelUpMaterials(),
                        building.Is(BuildType::SignalTower) || building.Is(BuildType::DefenseDoor) ||
                            IsAskedFor(home, building.buildingID, true),
                        building.buildingGUID});
  }
}

// ProjectsOf lists urgent projects first, then those that bring the most building points for their price.
std::vector<Project> ProjectsOf(Household& home) {
  std::vector<Project> projects;
  AddNewBuildings(home, projects);
  AddNextLevels(home, projects);
  std::ranges::stable_sort(projects, [&](const Project& a, const Project& b) {
    if (a.urgent != b.urgent) return a.urgent;
    return a.points * ValueOf(home.design, b.price) > b.points * ValueOf(home.design, a.price);
  });
  return projects;
}

// PbForTheDoor is kept back: it is the price of mending half of the door.
int PbForTheDoor(Household& home) {
  return home.Motel().LevelOf(*home.Find(BuildType::DefenseDoor)).HP / 2 / kHitPointsForOnePb;
}

bool CarryOut(Household& home, const Project& project) {
  if (!Procure(home, project.price, PbForTheDoor(home))) return false;
  const Code code = project.buildingGUID.empty()
                        ? home.Ask(project.newcomer)
                        : home.Ask("logic.buildHandler.upgrade", {{"buildingGUID", project.buildingGUID}});
  if (code == Code::Ok) home.Note(project.what);
  return code == Code::Ok;
}

}  // namespace

// BuildOn reserves the materials of an urgent project that cannot be carried out yet: no other project may take from
// them.
bool BuildOn(Household& home) {
  home.For("building");
  std::vector<ItemInfo> aside;
  for (const Project& project : ProjectsOf(home)) {
    std::vector<ItemInfo> both = aside;
    both.insert(both.end(), project.price.begin(), project.price.end());
    if (!aside.empty() && Missing(home, both) != Missing(home, aside)) continue;
    if (CarryOut(home, project)) return true;
    if (project.urgent) aside = both;
  }
  return false;
}

std::string WhatTheTowerLacks(Household& home) {
  Player& motel = home.Motel();
  const game::BuildingLvFix& level = motel.LevelOf(*home.Find(BuildType::SignalTower));
  if (level.NextBuildingLvID == 0) return "nothing";
  const Amounts missing = Missing(home, level.LevelUpMaterials());
  const int points = std::max(0, level.NeedBuildPoint - motel.BuildPoints());
  return fmt::format("{} points{}{}", points, missing.empty() ? "" : " and ", ListOf(home.design, missing));
}

}  // namespace services
