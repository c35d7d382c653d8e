#include "services/production/Producing.h"

#include "game/data/rules/BuildingRules.h"

namespace services {

Code CheckIs(const Building* building, BuildType type) {
  if (!building) return Code::NoSuchBuilding;
  if (!building->Is(type)) return Code::NotForThisBuilding;
  return building->Finished() ? Code::Ok : Code::BuildingBusy;
}

Code CheckWorkshop(const Building* building, BuildType type) {
  if (const Code code = CheckIs(building, type); code != Code::Ok) return code;
  const auto no = game::rules::MayWorkIn(building->status);
  return no == game::rules::Refusal::None ? Code::Ok : Code(no);
}

void SetWorking(Building& building, bool working) {
  if (building.status == BuildState::Normal || building.status == BuildState::Making)
    building.status = working ? BuildState::Making : BuildState::Normal;
}

void ReportItem(Player& player, const char* what, const ItemInfo& item, const std::string& buildingGUID) {
  player.Report({what, item.itemID, item.itemCount, int(item.itemType), buildingGUID});
}

int WholeOf(float amount, float& fraction) {
  constexpr float kRoundingSlack = 0.001f;  // otherwise ten tenths might not make one
  const int whole = int(fraction + amount + kRoundingSlack);
  fraction += amount - float(whole);
  return whole;
}

}  // namespace services
