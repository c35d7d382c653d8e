// StaticData's indexes for battles: buffs with their cells parsed, noises by level, attacks by role and kind.
#include "game/Common.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Battle.h"
#include "game/data/tables/rows/Buffs.h"
#include "game/data/tables/rows/ParsedCells.h"

namespace game {

const Table<BattleBuffFix>& StaticData::GetBattleBuffData() {
  HOOK(&StaticData::GetBattleBuffData, this);
  return Following(battleBuffDic, &StaticData::InitBattleBuffData);
}

void StaticData::InitBattleBuffData() {
  battleBuffDic = &AllStaticFix<BattleBuffFix>();
  for (const auto& [id, row] : *battleBuffDic) ParseCells(*row);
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
