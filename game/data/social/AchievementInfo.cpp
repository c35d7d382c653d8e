#include "game/data/social/AchievementInfo.h"

#include "game/data/GameData.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Account.h"
#include "game/data/tables/rows/Config.h"

namespace game {

void AchievementInfo::UpdateAchievementInfo(const AchievementNet& record) {
  HOOK(&AchievementInfo::UpdateAchievementInfo, this, record);
  allAchievement.Set(record.achievementID, record);
}

void AchievementInfo::UpdateAchievementInfoOfReceived(int achievementID) {
  HOOK(&AchievementInfo::UpdateAchievementInfoOfReceived, this, achievementID);
  if (AchievementNet* record = allAchievement.Find(achievementID)) record->received = 1;
}

bool AchievementInfo::JudgeShowAdvicesTime() {
  HOOK(&AchievementInfo::JudgeShowAdvicesTime, this);
  if (currAchieveID == -1) return true;
  StaticData& tables = GameData::Static();
  judgeID = tables.ConfigData<int>(Config::ShowAdvicesTime);
  const auto* threshold = tables.StaticFix<AchievementFixData>(judgeID);
  const auto* current = tables.StaticFix<AchievementFixData>(currAchieveID);
  return !threshold || !current || current->order >= threshold->order;
}

TYPES(AchievementInfo, AchievementNet);

}  // namespace game
