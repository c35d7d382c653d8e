// AchievementInfo is the player's progress along the chain of achievements, and where the panels stand in it.
#pragma once

#include "game/Common.h"

namespace game {

struct AchievementFixData;

enum class AchievementAchievedState { Unachieved, Achieved };
ENUM(AchievementAchievedState, Unachieved, Achieved)

struct AchievementNet {
  int achievementID = 0, progress = 0;
  int achieved = 0, received = 0;  // 1 when the goal is reached, and when its reward is collected
  FIELDS(AchievementNet, achievementID, progress, achieved, received)
};

class AchievementInfo : public Hookable {
 public:
  void UpdateAchievementInfo(const AchievementNet& record);
  void UpdateAchievementInfoOfReceived(int achievementID);
  // IsRewardReady is true from the moment when the goal is reached until its reward has been collected.
  bool IsRewardReady(int achievementID) const;
  bool IsAnyRewardReady() const;
  // JudgeShowAdvicesTime says whether the player has come far enough to be given advice.
  bool JudgeShowAdvicesTime();
  // ShowSceneIdList returns the missions that may be taken while this achievement is the next; -1 stands for all.
  static std::vector<int> ShowSceneIdList(const AchievementFixData& row);

  Dictionary<int, AchievementNet> allAchievement;
  bool getSeverAchievementInfo = false;  // the server's list has arrived
  bool loginRecord = true;               // true until the panel has first been set up
  bool allAchieveAchieved = false, hasAchieveTips = false;
  int currAchieveID = -1, nextAchieveID = -1;
  int judgeID = 0;  // advice begins with this achievement

  FIELDS(AchievementInfo, allAchievement, getSeverAchievementInfo, loginRecord, allAchieveAchieved, hasAchieveTips,
         currAchieveID, nextAchieveID, judgeID)
};

// NewsOfReaching says that the goal's reward waits, which is true until the player has claimed it.
std::string NewsOfReaching(const AchievementFixData& goal);

}  // namespace game
