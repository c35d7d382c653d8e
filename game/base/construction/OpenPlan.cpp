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
  const auto isRaised = [](const auto& building) { return NpcMgr::TaskAt(*building) == NpcAiState::WorkLevelUp; };
  if (plan && std::ranges::any_of(model::Buildings().GetBuildingsWithType(BuildType(plan->buildingID)), isRaised))
    return std::nullopt;
  return plan;
}

std::vector<ItemInfo> WhatThePlanLacks() {
  const auto plan = OpenPlan();
  return plan ? Stock::Missing(WithMaterialsForParts(plan->itemData.Values())) : std::vector<ItemInfo>();
}

}  // namespace game
