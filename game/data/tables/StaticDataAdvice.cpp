// How StaticData parses the condition cells of the advice table into one record for each condition.
#include "engine/core/Strings.h"
#include "game/Common.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Advice.h"
#include "game/data/tables/rows/Outings.h"

namespace game {
namespace {

using Condition = std::shared_ptr<AdviceDataBase>;

// Read fills a record from an entry, whose fields are in the order of the record's.
template <class Data>
Condition Read(cells::Entry& entry) {
  const auto data = std::make_shared<Data>();
  EachField(TypeOf<Data>(), data.get(), [&](const Field& field, void* place) {
    if (place != &data->type) StoreInt(field.type(), place, entry.Int());
  });
  return data;
}

// kReaders is by AdviceType.
constexpr Condition (*kReaders[])(cells::Entry&) = {
    Read<AdviceDataBase>,
    Read<DayCheckAdviceData>,
    Read<ItemCheckTypeAllAdviceData>,
    Read<ItemCheckTypeOneAdviceData>,
    Read<ItemCheckIdAdviceData>,
    Read<ItemCheckDIYPillAdviceData>,
    Read<RecipeCheckComponentAdviceData>,
    Read<RecipeCheckFoodAdviceData>,
    Read<RecipeCheckPillAdviceData>,
    Read<RecipeCheckWeaponAdviceData>,
    Read<RecipeCheckBuildUpdateAdviceData>,
    Read<RecipeCheckTargetBuildUpdateAdviceData>,
    Read<RecipeCheckEmblemAdviceData>,
    Read<RecipeCheckBookAdviceData>,
    Read<BuildNumCheckAdviceData>,
    Read<BuildValueCheckHpAdviceData>,
    Read<BuildValueCheckOtherHPAdviceData>,
    Read<BuildCheckAdviceData>,
    Read<BuildStateCheckWorkAdviceData>,
    nullptr,  // BuildStateCheck_HP is no condition
    Read<IslandNumCheckAdviceData>,
    Read<ResourceCheckAdviceData>,
    Read<WeaponNumCheckAdviceData>,
    Read<RoleValueCheck_AdviceData>,
    Read<DogStateCheckAdviceData>,
    Read<RecipeCheck_BioLvAdviceData>,
    Read<RoleAllCheck_RadiationAdviceData>,
    Read<RecipeCheck_BuildAdviceData>,
    Read<AssistCheckAdviceData>,
    Read<AssistCdCheckAdviceData>,
    Read<AssistDoCheckAdviceData>,
    Read<RoleTrainCheckAdviceData>,
    Read<RolePillCheckAdviceData>,
    Read<RoleReadCheckAdviceData>,
    Read<HavestCheckAdviceData>,
    Read<QueueCheckAdviceData>,
    Read<ReadingCheckCheckAdviceData>,
    Read<SignalTowerBuildingLvCheckAdviceData>,
    Read<RoleAllAttributeCheckAdviceData>,
};
static_assert(std::size(kReaders) == size_t(AdviceType::RoleAllAttributeCheck) + 1);

std::optional<AdviceType> KindOf(std::string_view name) {
  if (const auto number = ParseInt(name)) return AdviceType(*number);
  return EnumValue<AdviceType>(Trim(name));
}

void CheckMission(int id) {
  const auto* mission = StaticData::Current().StaticFix<MarchMissionFix>(id);
  if (!mission) return Log::Error("没有这个任务ID{}", id);
  if (mission->MissionType != MissionActiveType::Normal) Log::Error("任务ID不是正式场景{}", id);
  if (mission->ticketNum < 1) Log::Error("任务ID无限次数{}", id);
}

// AddCondition returns false if the entry is malformed. An entry of a kind without a record adds nothing, and is no
// error.
bool AddCondition(std::string_view text, std::vector<Condition>& conditions) {
  if (ParseInt(text).value_or(0) < 0) return true;  // the minus sign would separate fields
  cells::Entry entry(text);
  const std::optional<AdviceType> kind = KindOf(entry.Head());
  if (!kind) return false;
  if (size_t(*kind) >= std::size(kReaders) || !kReaders[size_t(*kind)]) return true;

  entry.Skip();
  const Condition condition = kReaders[size_t(*kind)](entry);
  condition->type = *kind;
  if (!entry.IsSound()) return false;
  if (*kind == AdviceType::IslandNumCheck)
    CheckMission(static_cast<const IslandNumCheckAdviceData&>(*condition).missionId);
  conditions.push_back(condition);
  return true;
}

}  // namespace

const Table<AdviceFix>& StaticData::GetAdiveFix() {
  HOOK(&StaticData::GetAdiveFix, this);
  return Following(adviceFix, &StaticData::InitAdvice);
}

void StaticData::InitAdvice() {
  HOOK(&StaticData::InitAdvice, this);
  adviceFix = &AllStaticFix<AdviceFix>();
  for (const auto& [id, row] : *adviceFix) {
    row->adviceList.clear();
    for (std::string_view entry : Split(row->configValue, eventSplit))
      if (!AddCondition(entry, row->adviceList)) Log::Info("ErroID:{0}--{1}", id, row->configValue);
  }
}

}  // namespace game
