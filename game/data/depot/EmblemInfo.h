// EmblemInfo holds every hero's emblems and badges. They start at the tables' lowest levels and rise with training
// records.
#pragma once

#include "game/data/heroes/HeroRecords.h"
#include "game/data/json/JsonObject.h"
#include "game/data/tables/rows/EmblemTypes.h"

namespace game {

struct BadgeFixedData;

struct BadgeNet {
  int badgeID = 0, value = 0, level = 0;

  const BadgeFixedData* FixData() const;
  FIELDS(BadgeNet, badgeID, value, level)
};

class EmblemInfo : public Hookable {
 public:
  EmblemInfo();

  // `data` is the object that the record was read from. A record that lacks one of the necessary keys changes nothing.
  void UpdateEmblemData(const TrainItemNet& record, const JsonObject& data);
  void UpdateBadgeData(const TrainItemNet& record, const JsonObject& data);
  // GetEmblemID and GetBadgeID return the id of the row of this type and level, or 0.
  int GetEmblemID(EmblemType type, EmblemLevel level) const;
  int GetBadgeID(BadgeType type, int level) const;
  void UpdateEmblemInfo();
  void ClearFields();

  // Both dictionaries are by hero id.
  Dictionary<int, Dictionary<EmblemType, int>> emblemDic;
  Dictionary<int, Dictionary<BadgeType, BadgeNet>> badgeDic;

  FIELDS(EmblemInfo, emblemDic, badgeDic)

 private:
  void UpdateDicData();
  void UpdateBadgeDicData();
};

}  // namespace game
