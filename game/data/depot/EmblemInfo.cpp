/*
 * Tracks the emblem and badge levels of each hero. The constructor builds one starting set from
 * the tables and copies it to every hero in RoleFix. Later training records find the hero by GUID,
 * pass IsEmblemRecord, and have their type and level turned into a table id by GetEmblemID or
 * GetBadgeID. An id of 0 means no such row, and the old entry then stays.
 */
#include "game/data/depot/EmblemInfo.h"

#include "game/Common.h"
#include "game/data/GameData.h"
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Emblems.h"
#include "game/data/tables/rows/Heroes.h"

namespace game {
namespace {

// The record's fields default to 0 and can't show whether a key was sent, so the JSON object is
// asked. Without this, a missing level would pass for level 0.
bool IsEmblemRecord(const TrainItemNet& record, const JsonObject& data) {
  return record.trainType == static_cast<int>(TrainType::EmblemUpdate) && data.Has("trainID") && data.Has("level");
}

}  // namespace

const BadgeFixedData* BadgeNet::FixData() const {
  HOOK_AS("BadgeNet.get_FixData", &BadgeNet::FixData, this);
  const BadgeFixedData* row = GameData::Static().StaticFix<BadgeFixedData>(badgeID);
  // The result is null for an unknown badge, including a default BadgeNet if the tables have no id
  // 0, so callers must check it.
  if (!row) Log::Error("There is no badge {}", badgeID);
  return row;
}

EmblemInfo::EmblemInfo() {
  HOOK_NEW();
  UpdateDicData();
  UpdateBadgeDicData();
}

void EmblemInfo::UpdateEmblemInfo() {
  HOOK(&EmblemInfo::UpdateEmblemInfo, this);
}

void EmblemInfo::ClearFields() {
  HOOK(&EmblemInfo::ClearFields, this);
}

void EmblemInfo::UpdateDicData() {
  HOOK(&EmblemInfo::UpdateDicData, this);
  // The set is built once, as it is the same for each hero. A type without a Level_Zero row gets
  // no entry.
  Dictionary<EmblemType, int> first;
  for (const auto& [type, rows] : GameData::Static().GetEmblemFixData())
    if (int id = GetEmblemID(type, EmblemLevel::Level_Zero)) first.Add(type, id);
  for (const auto& [hero, role] : GameData::Static().AllStaticFix<RoleFix>()) emblemDic.Add(hero, first);
}

void EmblemInfo::UpdateBadgeDicData() {
  HOOK(&EmblemInfo::UpdateBadgeDicData, this);
  Dictionary<BadgeType, BadgeNet> first;
  for (const auto& [type, rows] : GameData::Static().GetBadgeFixData())
    for (const auto& [id, row] : rows)
      if (row->level == 1) first.Add(type, {.badgeID = id, .value = row->baseValue, .level = 1});
  for (const auto& [hero, role] : GameData::Static().AllStaticFix<RoleFix>()) badgeDic.Add(hero, first);
}

int EmblemInfo::GetEmblemID(EmblemType type, EmblemLevel level) const {
  HOOK(&EmblemInfo::GetEmblemID, this, type, level);
  if (const auto* rows = GameData::Static().GetEmblemFixData().Find(type))
    for (const auto& [id, row] : *rows)
      if (row->EmblemLevel == level) return id;
  return 0;
}

int EmblemInfo::GetBadgeID(BadgeType type, int level) const {
  HOOK(&EmblemInfo::GetBadgeID, this, type, level);
  if (const auto* rows = GameData::Static().GetBadgeFixData().Find(type))
    for (const auto& [id, row] : *rows)
      if (row->level == level) return id;
  return 0;
}

void EmblemInfo::UpdateEmblemData(const TrainItemNet& record, const JsonObject& data) {
  HOOK(&EmblemInfo::UpdateEmblemData, this, record, data);
  // A GUID that leads to no hero in emblemDic leaves this null, and the record is ignored.
  auto* emblems = emblemDic.Find(model::Heroes().GetHeroIdFromGUID(record.heroGUID));
  if (!emblems || !IsEmblemRecord(record, data)) return;
  auto type = static_cast<EmblemType>(record.trainID);
  if (int id = GetEmblemID(type, static_cast<EmblemLevel>(record.level))) emblems->Set(type, id);
}

void EmblemInfo::UpdateBadgeData(const TrainItemNet& record, const JsonObject& data) {
  HOOK(&EmblemInfo::UpdateBadgeData, this, record, data);
  auto* badges = badgeDic.Find(model::Heroes().GetHeroIdFromGUID(record.heroGUID));
  // A badge also stores the experience as its value, so "exp" is required here but not for an
  // emblem.
  if (!badges || !IsEmblemRecord(record, data) || !data.Has("exp")) return;
  auto type = static_cast<BadgeType>(record.trainID);
  // The whole badge is replaced, so id, value and level always come from the same record.
  if (int id = GetBadgeID(type, record.level))
    badges->Set(type, {.badgeID = id, .value = record.exp, .level = record.level});
}

TYPES(EmblemInfo, BadgeNet, EmblemIDHeadNum);

}  // namespace game
