#include "game/base/construction/OpenPlan.h"

#include "game/base/heroes/NpcMgr.h"
#include "game/base/work/PlanNeeds.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingPlan.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/depot/Stock.h"

namespace game {

std::optional<BuildMakeItemListData> OpenPlan() {
  const auto plan = BuildingPlan::Noted();
  if (!plan || plan->buildMakeItemListType != BuildMakeItemListType::LevelUp) return plan;
  const auto isRaised = [](const auto& building) { return NpcMgr::TaskAt(*building) == NpcAiState::WorkLevelUp; };
  const auto buildings = model::Buildings().GetBuildingsWithType(BuildType(plan->buildingID));
  return std::ranges::any_of(buildings, isRaised) ? std::nullopt : plan;
}

std::vector<ItemInfo> WhatThePlanLacks() {
  const auto plan = OpenPlan();
  return plan ? Stock::Missing(WithMaterialsForParts(plan->itemData.Values())) : std::vector<ItemInfo>();
}

}  // namespace game
