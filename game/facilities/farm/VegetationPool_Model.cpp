#include "game/facilities/farm/VegetationPool_Model.h"

#include <sstream>

#include "engine/core/Strings.h"
#include "game/data/json/JsonObject.h"
#include "game/data/rules/Production.h"
#include "game/data/tables/StaticData.h"

namespace game {
namespace {

// NumbersBetween splits the text at the separators, and returns the pieces that are whole numbers. A job's data is read
// in this way and not as JSON, because only its seeds stand in brackets.
std::vector<int> NumbersBetween(std::string text, std::initializer_list<std::string_view> separators) {
  for (const std::string_view separator : separators) text = ReplaceAll(text, separator, "\n");
  std::vector<int> numbers;
  std::istringstream pieces(text);
  for (std::string piece; std::getline(pieces, piece);) {
    std::istringstream reader(piece);
    if (int number = 0; reader >> number && (reader >> std::ws).eof()) numbers.push_back(number);
  }
  return numbers;
}

bool WaitsForTheHarvest(const std::shared_ptr<BuildingProcessNet>& job) {
  const std::optional<JsonObject> data = JsonObject::TryParse(job->data);
  return data && data->Get<bool>("waits");
}

}  // namespace

int SeedOfJob(const BuildingProcessNet& job) {
  const std::optional<JsonObject> data = JsonObject::TryParse(job.data);
  return data ? data->Get<int>("itemID") : 0;
}

std::vector<std::shared_ptr<BuildingProcessNet>> VegetationPool_Model::Jobs() const {
  const auto plot = Building();
  return plot ? plot->progressDict.Values() : std::vector<std::shared_ptr<BuildingProcessNet>>();
}

float VegetationPool_Model::BaseEffectValue() const {
  HOOK_AS("VegetationPool_Model.get_BaseEffect1Value", &VegetationPool_Model::BaseEffectValue, this);
  return rules::CropOfGrade(Row(), CurrEnhanceLv());
}

float VegetationPool_Model::StrengthenEffectValue() const {
  HOOK_AS("VegetationPool_Model.get_StrengthenEffect1Value", &VegetationPool_Model::StrengthenEffectValue, this);
  return Building() ? rules::CropOfStrength(Building()->enhanceValue) : 0;
}

int VegetationPool_Model::needConsume() const {
  HOOK_AS("VegetationPool_Model.get_needConsume", &VegetationPool_Model::needConsume, this);
  return FacilityModel::needConsume();
}

std::vector<int> VegetationPool_Model::Seeds() const {
  HOOK_AS("VegetationPool_Model.get_Seeds", &VegetationPool_Model::Seeds, this);
  std::vector<int> seeds;
  for (const auto& job : Jobs())
    std::ranges::copy(NumbersBetween(job->data, {"[", ",", "]"}), std::back_inserter(seeds));
  return seeds;
}

const Item_18SeFix* VegetationPool_Model::CurrSeed() const {
  const std::vector<int> seeds = Seeds();
  return StaticData::Current().StaticFix<Item_18SeFix>(seeds.empty() ? newSeeds.Get(buildingGUID) : seeds.front());
}

int VegetationPool_Model::CurrGrowTimes() const {
  HOOK_AS("VegetationPool_Model.get_CurrGrowTimes", &VegetationPool_Model::CurrGrowTimes, this);
  for (const auto& job : Jobs()) {
    if (const auto numbers = NumbersBetween(job->data, {"\"ticks\":", "}", ","}); !numbers.empty())
      return numbers.front();
  }
  return 0;
}

int VegetationPool_Model::CurrMaxGrowTiems() const {
  HOOK_AS("VegetationPool_Model.get_CurrMaxGrowTiems", &VegetationPool_Model::CurrMaxGrowTiems, this);
  return CurrSeed() ? rules::PickingsOf(*CurrSeed()) : 0;
}

int VegetationPool_Model::CurrGrowTime() const {
  HOOK_AS("VegetationPool_Model.get_CurrGrowTime", &VegetationPool_Model::CurrGrowTime, this);
  return CurrSeed() ? CurrSeed()->GrowTime : 0;
}

int VegetationPool_Model::CurrGrowInterval() const {
  HOOK_AS("VegetationPool_Model.get_CurrGrowInterval", &VegetationPool_Model::CurrGrowInterval, this);
  return CurrSeed() ? CurrSeed()->GrowInterval : 0;
}

int VegetationPool_Model::CurrLeftTime() const {
  HOOK_AS("VegetationPool_Model.get_CurrLeftTime", &VegetationPool_Model::CurrLeftTime, this);
  const BuildingProcessNet* job = Building() ? Building()->FindProgress(1) : nullptr;
  return job ? job->buildLeftTime : 0;
}

// Positions that were sown one by one ripen one by one; the last of them counts.
int VegetationPool_Model::SecondsToTheEnd() const {
  if (IsHarvestedByHand() || !RipePositions().empty()) {
    int longest = 0;
    for (const auto& job : Jobs()) longest = std::max(longest, job->buildLeftTime);
    return longest;
  }
  return std::max(0, CurrGrowTime() - CurrGrowInterval() * CurrGrowTimes()) + CurrLeftTime();
}

bool VegetationPool_Model::IsHarvestedByHand() const {
  return std::ranges::any_of(Jobs(), WaitsForTheHarvest);
}

std::vector<int> VegetationPool_Model::RipePositions() const {
  std::vector<int> ripe;
  for (const auto& job : Jobs())
    if (job->buildLeftTime < 1 && job->status == BuildingProcessNet::kPaused) ripe.push_back(job->processID);
  return ripe;
}

float VegetationPool_Model::CurrTotalProduce() const {
  HOOK_AS("VegetationPool_Model.get_CurrTotalProduce", &VegetationPool_Model::CurrTotalProduce, this);
  return BaseEffectValue() + StrengthenEffectValue() + float(CurrSeed() ? rules::CropOfSeed(*CurrSeed()) : 0);
}

void VegetationPool_Model::GetSeedsInfo() const {
  HOOK(&VegetationPool_Model::GetSeedsInfo, this);
  Log::Info("种子信息");
  for (const auto& job : Jobs()) Log::Info("植被池 key;{}data {}", job->processID, job->data);
}

TYPES(VegetationPool_Model);

}  // namespace game
