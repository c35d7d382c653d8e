// What a battle reads: buffs with their cells parsed, noises by level, attacks by role and kind.
#include "game/Common.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Battle.h"
#include "game/data/tables/rows/Buffs.h"

namespace game {
namespace {

constexpr char kPotencySplit = '/';  // not a dash, since its values may be negative

std::vector<std::string_view> EntriesOf(std::string_view cell) {
  std::vector<std::string_view> entries = cells::Split(cell, cells::kEventSplit);
  std::erase_if(entries, [](std::string_view entry) { return entry == "X" || entry == "Null"; });
  return entries;
}

void Complain(const BattleBuffFix& row, const std::string& cell) {
  Log::Error("ErroId:{0},String:{1}", row.buffId, cell);
}

void ReadExclusions(BattleBuffFix& row) {
  row.buffMutexData.clear();
  for (std::string_view entry : EntriesOf(row.buffMutex_Str)) {
    const std::optional<int> id = cells::ToInt(entry);
    if (!id) return Complain(row, row.buffMutex_Str);
    row.buffMutexData.push_back({*id, GroupOfBuff(*id)});
  }
}

void ReadPotency(BattleBuffFix& row) {
  row.paramaData.clear();
  for (std::string_view text : EntriesOf(row.potency)) {
    cells::Entry entry(text, kPotencySplit);
    const PVPBattleBuff_Paramas effect{.targetIndex = entry.Int(),
                                       .activeType = entry.Int(),
                                       .targetValue = FP::FromFloat(entry.Float()),
                                       .desWhenRemove = entry.Int() != 0};
    if (entry.IsSound())
      row.paramaData.push_back(effect);
    else
      Complain(row, row.potency);
  }
}

}  // namespace

const Table<BattleBuffFix>& StaticData::GetBattleBuffData() {
  HOOK(&StaticData::GetBattleBuffData, this);
  return Following(battleBuffDic, &StaticData::InitBattleBuffData);
}

void StaticData::InitBattleBuffData() {
  battleBuffDic = &AllStaticFix<BattleBuffFix>();
  for (const auto& [id, row] : *battleBuffDic) {
    row->buffType = GroupOfBuff(id);
    ReadExclusions(*row);
    ReadPotency(*row);
  }
}

const NoiseIndex& StaticData::GetNoiseFix() {
  HOOK(&StaticData::GetNoiseFix, this);
  return Following(roleNoiseFix, &StaticData::InitNoiseFix);
}

void StaticData::InitNoiseFix() {
  HOOK(&StaticData::InitNoiseFix, this);
  NoiseIndex index;
  for (const auto& [id, row] : AllStaticFix<RoleNoiseFix>()) index.Add(row->noiseLevel, row);
  Keep(roleNoiseFix, std::move(index));
}

const AtkAnimIndex& StaticData::GetRoleAtkAnimFix() {
  HOOK(&StaticData::GetRoleAtkAnimFix, this);
  return BuildOnce(roleAtkAnimFix, &StaticData::InitAtkAnimFix);
}

void StaticData::InitAtkAnimFix() {
  HOOK(&StaticData::InitAtkAnimFix, this);
  AtkAnimIndex index;
  for (const auto& [id, row] : AllStaticFix<RoleAtkAnimFix>()) index[id / 100].Add(row->atkType, row);
  Keep(roleAtkAnimFix, std::move(index));
}

}  // namespace game
