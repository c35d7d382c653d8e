#include "game/data/buildings/BuildingPlan.h"

#include "engine/core/Json.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/depot/Stock.h"
#include "game/data/local/LocalStorage.h"
#include "game/data/player/LoginInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Buildings.h"

namespace game {
namespace {

struct PlanNote {
  BuildMakeItemListType deed{};
  int buildingID = 0;
  int buildingLvID = 0;                  // of the building to be raised, when the plan was noted
  std::vector<std::string> buildings{};  // all of the type that stood before the new one, or all of them at that level
  FIELDS(PlanNote, deed, buildingID, buildingLvID, buildings)
};

std::string KeyOfThePlan() {
  return fmt::format("PlanOf{}", model::Login().UserID);
}

void Keep(const std::string& note) {
  LocalStorage& device = LocalStorage::GetInstance();
  device.SetValue(KeyOfThePlan(), note);
  device.Write();
}

std::vector<ItemInfo> MaterialsOf(const BuildingFix& type) {
  const auto slots = type.BuildMaterials();
  return Stock::Merged(std::span(slots).first(3));  // as the build list shows them
}

// WhatIsOpen returns the plan with its materials, or nothing if it cannot be carried out any more.
std::optional<BuildMakeItemListData> WhatIsOpen(const PlanNote& note) {
  if (note.deed == BuildMakeItemListType::LevelUp) {
    std::shared_ptr<BuildingNet> raised;
    for (const std::string& guid : note.buildings) {
      const auto building = model::Buildings().Find(guid);
      if (!building) continue;
      if (building->buildingLvID != note.buildingLvID || building->State() == BuildState::LevelUping)
        return std::nullopt;
      raised = building;
    }
    const BuildingLvFix* level = raised ? raised->Level() : nullptr;
    if (!level || level->NextBuildingLvID == 0) return std::nullopt;
    auto plan = BuildMakeItemListData::Of(note.deed, note.buildingID, Stock::Merged(level->LevelUpMaterials()));
    plan.buildingGUID = raised->buildingGUID;
    return plan;
  }
  const auto* type = StaticData::Current().StaticFix<BuildingFix>(note.buildingID);
  if (!type) return std::nullopt;
  for (const auto& building : model::Buildings().GetBuildingsWithType(BuildType(note.buildingID)))
    if (std::ranges::count(note.buildings, building->buildingGUID) == 0) return std::nullopt;
  return BuildMakeItemListData::Of(note.deed, note.buildingID, MaterialsOf(*type));
}

}  // namespace

// A plan to raise one of several buildings at the same level is carried out by raising any of them, because the plan
// does not show which one it was noted for.
void BuildingPlan::Note(const BuildMakeItemListData& plan) {
  PlanNote note{plan.buildMakeItemListType, plan.buildingID};
  const BuildingsInfo::List all = model::Buildings().GetBuildingsWithType(BuildType(plan.buildingID));
  const auto chosen = model::Buildings().Find(plan.buildingGUID);
  if (!all.empty()) note.buildingLvID = (chosen ? chosen : all.front())->buildingLvID;
  for (const auto& building : all) {
    const bool mayBeRaised = building->buildingLvID == note.buildingLvID && building->State() != BuildState::LevelUping;
    if (note.deed == BuildMakeItemListType::Build || mayBeRaised) note.buildings.push_back(building->buildingGUID);
  }
  Keep(ToJsonText(WriteNested(note)));
}

std::optional<BuildMakeItemListData> BuildingPlan::Noted() {
  const std::string text = LocalStorage::GetInstance().GetValue(KeyOfThePlan(), "");
  if (text.empty() || !model::Buildings().allBuildingsLoaded) return std::nullopt;
  PlanNote note;
  const bool isReadable = Guarded("the noted building plan", [&] { note = FromJson<PlanNote>(ParseJson(text)); });
  std::optional<BuildMakeItemListData> plan = isReadable ? WhatIsOpen(note) : std::nullopt;
  if (!plan) Keep("");  // or the plan would be back when the new building is torn down
  return plan;
}

}  // namespace game
