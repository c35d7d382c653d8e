/*
 * Keeps the server's achievement records by id and judges them together with the design table
 * AchievementFixData. Records enter through UpdateAchievementInfo, and
 * UpdateAchievementInfoOfReceived marks one as collected, which makes IsRewardReady false for it.
 * JudgeShowAdvicesTime compares two rows by their order, and ShowSceneIdList parses one cell of a
 * row.
 */
#include "game/data/social/AchievementInfo.h"

#include <charconv>
#include <sstream>

#include "game/data/GameData.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/Account.h"
#include "game/data/tables/rows/Config.h"
#include "game/data/tables/rows/Outings.h"

namespace game {
namespace {

struct ForAchievementInfo {
  static auto& GetAllAchievement(AchievementInfo& achievements) { return achievements.allAchievement; }
  static auto& get_AchievementDic(AchievementInfo&) { return GameData::Static().AllStaticFix<AchievementFixData>(); }
};

const bool kAchievementInfoExposed =
    script::Expose<&ForAchievementInfo::GetAllAchievement, &ForAchievementInfo::get_AchievementDic>("AchievementInfo");

}  // namespace

void AchievementInfo::UpdateAchievementInfo(const AchievementNet& record) {
  HOOK(&AchievementInfo::UpdateAchievementInfo, this, record);
  allAchievement.Set(record.achievementID, record);
}

void AchievementInfo::UpdateAchievementInfoOfReceived(int achievementID) {
  HOOK(&AchievementInfo::UpdateAchievementInfoOfReceived, this, achievementID);
  // An id without a record is ignored; no record is made for it.
  if (AchievementNet* record = allAchievement.Find(achievementID)) record->received = 1;
}

bool AchievementInfo::IsRewardReady(int achievementID) const {
  const AchievementNet* record = allAchievement.Find(achievementID);
  return record && record->achieved == 1 && record->received == 0;
}

bool AchievementInfo::IsAnyRewardReady() const {
  // This walks the design table and not the records, so a record whose id the table lacks does not
  // count.
  return std::ranges::any_of(GameData::Static().AllStaticFix<AchievementFixData>().Values(),
                             [this](const auto& goal) { return IsRewardReady(goal->achieveID); });
}

bool AchievementInfo::JudgeShowAdvicesTime() {
  HOOK(&AchievementInfo::JudgeShowAdvicesTime, this);
  // While there is no current achievement the answer is true, and judgeID keeps its former value.
  if (currAchieveID == -1) return true;
  StaticData& tables = GameData::Static();
  judgeID = tables.ConfigData<int>(Config::ShowAdvicesTime);
  const auto* threshold = tables.StaticFix<AchievementFixData>(judgeID);
  const auto* current = tables.StaticFix<AchievementFixData>(currAchieveID);
  // A missing row on either side also gives true. The threshold itself counts as reached: with
  // order 5 there, 5 passes and 4 does not.
  return !threshold || !current || current->order >= threshold->order;
}

// The cell ShowSceneID is a list of entries such as "5001-5002,AUTO". "NULL" and "AUTO" cancel the entries before them.
std::vector<int> AchievementInfo::ShowSceneIdList(const AchievementFixData& row) {
  HOOK(&AchievementInfo::ShowSceneIdList, row);
  std::vector<int> missions;
  std::istringstream entries(row.ShowSceneID);
  for (std::string entry; std::getline(entries, entry, ',');) {
    std::istringstream pieces(entry);
    for (std::string piece; std::getline(pieces, piece, '-');) {
      if (piece == "NULL") missions.clear();
      // The break leaves only the inner loop, so the rest of this entry is skipped and reading
      // goes on after the next comma: "5001-X-5002,5003" gives 5001 and 5003 if both missions
      // exist.
      if (piece == "NULL" || piece == "X") break;
      int id = 0;
      if (piece == "AUTO") {
        // The assignment drops what was collected so far, but later ids are still appended:
        // "AUTO,5001" gives -1 and 5001.
        missions = {-1};
      } else if (std::from_chars(piece.data(), piece.data() + piece.size(), id).ec != std::errc()) {
        Log::Error("RandomErro:ID:{}", row.achieveID);
        break;
      } else if (StaticData::Current().StaticFix<MarchMissionFix>(id)) {
        missions.push_back(id);
      } else {
        Log::Error("不存在的ID：{}", id);
      }
    }
  }
  return missions;
}

std::string NewsOfReaching(const AchievementFixData& goal) {
  constexpr TxT kGoalReached_f1{23016};
  return TxTExtensions::txt_f(kGoalReached_f1, goal.desc);
}

TYPES(AchievementAchievedState, AchievementInfo, AchievementNet);

}  // namespace game
