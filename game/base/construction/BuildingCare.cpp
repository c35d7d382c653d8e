#include "game/base/construction/BuildingCare.h"

#include <fmt/ranges.h>

#include "game/base/construction/Construct_Model.h"
#include "game/base/work/BuildCI.h"
#include "game/base/work/BuildingCheck.h"
#include "game/base/work/HeroFacts.h"
#include "game/base/yard/BuildCell.h"
#include "game/core/Provided.h"
#include "game/data/Model.h"
#include "game/data/buildings/DispelInfo.h"
#include "game/data/buildings/TowerProduceInfo.h"
#include "game/data/json/JsonObject.h"
#include "game/data/rules/BuildingRules.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/data/tables/rows/Facilities.h"
#include "game/data/tables/rows/IdentityValueType.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/WayBack.h"
#include "game/net/handlers/JobSteps.h"

namespace game {
namespace {

constexpr TxT kWaiting{11060}, kComma{10519};

// WhatWaitsIn names what stands still in a broken building: heroes, a crop, a disc, and what the building produces.
std::string WhatWaitsIn(const BuildingNet& building) {
  if (building.State() != BuildState::Broken) return {};
  std::vector<std::string> names;
  for (const auto& job : building.progressDict.Values()) {
    if (job->status != BuildingProcessNet::kPaused) continue;
    for (const int hero : HeroesOf(*job)) names.push_back(heroes::Role(hero).defaultName);
    const auto data = JsonObject::TryParse(job->data);
    if (!data) continue;
    names.push_back(items::NameOf(ItemType::Seed, data->Get<int>("itemID")));
    const auto* disc = StaticData::Current().StaticFix<DiscDataFix>(data->Get<int>("discID"));
    if (disc) names.push_back(disc->DiscName);
  }
  const DispelNet* tank = model::Dispel().allDispel.Find(building.buildingGUID);
  if (tank && tank->fuel > 0) names.push_back(items::NameOf(ItemType::Resource, int(RESOURCE::WATER)));
  const TowerProduceInfo& tower = model::Tower();
  if (building.Kind() == BuildType::SignalTower && tower.HasCore())
    names.push_back(items::NameOf(ItemType::TowerCore, tower.currCore->item.itemID));
  std::erase(names, "");
  if (names.empty()) return {};
  return TxTExtensions::txt_f(kWaiting, fmt::format("{}", fmt::join(names, TxTExtensions::txt(kComma))));
}

void OfferRepair(kit::Node offer, const BuildingNet& building) {
  const int full = BuildCI::GetMaxHp(building);
  offer.Show(BuildingCheck::Instance().IsNeedRepair(building));
  offer["txt_ConditionKey"].Text(TxT::Construct_BuildHp);
  offer["txt_Condition"].Text(Format("{0}/{1}", building.curHp, full)).Tint(kit::Ink::Short);
  offer["ConditionBar"].Fill(InverseLerp(0, float(full), float(building.curHp)));
  offer["RepairBtn"].Text(TxT::building_base_Repair);
}

}  // namespace

void ShowWhatMayBegin(kit::Node window, const BuildingNet& building, const WorkButtons& buttons) {
  BuildingCheck& check = BuildingCheck::Instance();
  const int busy = check.IsIdleCheck(building);
  int cap = busy ? busy : check.IsLevelCheck(building);
  // The signal tower's next level can be looked at before there are enough build points, because the tower is what the
  // player gathers them for.
  const bool isTower = building.Kind() == BuildType::SignalTower;
  if (!cap && !isTower && !check.IsBuildPoint(building)) cap = int(rules::Refusal::TooFewBuildPoints);
  const int damaged = int(rules::MayWorkIn(building.State()));
  const int unfit = check.WhatBarsUse(building);

  std::vector<std::string> reasons;
  const auto lock = [&](const std::vector<kit::Node>& locked, int bar) {
    for (const kit::Node& button : locked) {
      const std::string reason = TxTExtensions::String(bar);
      if (button.Enable(bar == 0) && bar != 0 && !std::ranges::count(reasons, reason)) reasons.push_back(reason);
    }
  };
  lock(buttons.workInIt, unfit);
  lock(buttons.enter, damaged);
  lock(buttons.workOn, busy);
  lock(buttons.raise, cap);
  if (const std::string waiting = WhatWaitsIn(building); !waiting.empty()) {
    const auto why = std::ranges::find(reasons, TxTExtensions::String(damaged));
    why == reasons.end() ? reasons.push_back(waiting) : void(*why += " " + waiting);
  }
  window["txt_WhyNot"].Show(!reasons.empty()).Text(fmt::format("{}", fmt::join(reasons, "\n")));
}

void ShowStanding(kit::Node picture, const BuildingLvFix* level, int seed) {
  const std::string path = level ? "Pictures/Standing/" + level->Prefab : "";
  ui::SpritePtr standing = level && seed ? ui::Sprite::Find(fmt::format("{}-{}", path, seed)) : nullptr;
  if (!standing && level) standing = ui::Sprite::Find(path);
  const auto* type = level ? StaticData::Current().StaticFix<BuildingFix>(level->BuildingId) : nullptr;
  if (!standing && type) standing = UIPanel::Sprite(type->Atlas, type->Sprite);
  picture.Icon(std::move(standing));
}

void ShowStanding(kit::Node picture, const std::shared_ptr<BuildingNet>& building) {
  const ICrops* crops = building ? Provided<ICrops>() : nullptr;
  ShowStanding(picture, building ? BuildCI::LevelOf(*building) : nullptr, crops ? crops->SeedIn(*building) : 0);
}

void OfferCare(UIPanel& window, const std::shared_ptr<BuildingNet>& building, WorkButtons own) {
  BindTo(window, building);
  const auto* type = building ? StaticData::Current().StaticFix<BuildingFix>(building->buildingID) : nullptr;
  const bool offers = type && building->IsFinished();
  const kit::Node parts(&window);
  ShowStanding(parts.Find("Standing_n"), building);
  parts["RepairOffer"].Show(offers);
  parts.Find("CareButtons").Show(offers);
  if (!offers) return;  // the buttons still act on the building shown before, so they stay hidden
  OfferRepair(parts["RepairOffer"], *building);
  parts.Find("txt_Level").Text(TxTExtensions::txt_f(TxT::Construct_BuildLV, building->BuildingLv()));
  parts.Find("txt_Raise").Text(TxT::building_base_lvUp);
  parts.Find("txt_Shift").Text(TxT::building_base_Move);
  parts.Find("ShiftBtn").Show(type->CanBeMoved);
  parts.Find("TakeDownBtn").Show(type->CanBeRemoved).Text(TxT::building_base_TakeDown);

  const auto lead = [&](const char* button, auto go) {
    parts.Find(button).OnClick([&window, building, go] {
      kit::LeadOn(window, [&] {
        Construct_Model::Current().InteractTarget = building;
        go(*building);
      });
    });
  };
  lead("RepairBtn", [](const auto&) { Construct_Model::Current().Begin(BuildFunc::Repair); });
  lead("RaiseBtn", [](const auto&) { Construct_Model::Current().Begin(BuildFunc::LevelUp); });
  lead("TakeDownBtn", [](const auto&) { Construct_Model::Current().Begin(BuildFunc::TakeDown); });
  lead("ShiftBtn", [](const BuildingNet& moved) {
    MsgCenter::SendMsgEasy(BuildSceneBuilding::SelectConstruction, BuildCell::Of(moved));
  });
  own.raise.push_back(parts.Find("RaiseBtn"));
  own.workOn.insert(own.workOn.end(), {parts["RepairBtn"], parts.Find("TakeDownBtn")});
  ShowWhatMayBegin(parts, *building, own);
  parts.Find("ShiftBtn").Enable(BuildingCheck::Instance().MayBeMoved(*building));
}

}  // namespace game
