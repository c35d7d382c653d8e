// Achievement_View shows the goal in hand: what to do, how much of it is done, and the reward. While the window is
// closed, a line on the ground or a ring on the screen shows the way.
#pragma once

#include "game/account/goals/GuideLine.h"
#include "game/base/goal/GoalStep.h"
#include "game/data/social/AchievementInfo.h"
#include "game/framework/ui/UIView.h"

namespace game {

// AchievementAniParm sets how the window asks for attention: by a punch, or by three turns to and fro.
class AchievementAniParm : public Component {
 public:
  bool way1 = false;
  Vec3 punch{};
  int punchCross = 1;
  float duration = 0;
  int vibrato = 0;
  float elasticity = 0;
  float rotateAngle = 0, time = 0;
  int cycleTimes = 0;
  FIELDS(AchievementAniParm, way1, punch, punchCross, duration, vibrato, elasticity, rotateAngle, time, cycleTimes)
};

class Achievement_View : public UIView {
 public:
  FIELDS(Achievement_View)

  std::shared_ptr<UICtrl> NewCtrl() override;
  PanelTables Tables() override;
  void Initial() override;
  void Show() override;
  void Hide() override;

  void Fill(int achievementID);  // -1 when all goals are done
  void PlayAnimation();
  void ClearGuideLine() { guide_.Clear(); }

  // Only scripts call these.
  void ShowFirst();
  std::string AchievedText(int count) const;

 private:
  void Leave(bool withTips);
  Routine KeepShowingTheWay();
  void OnPlaced();
  void OnAsked();
  void ShowTheWay();
  void Claim(const char* button);

  GuideLine guide_;
  GoalStep shown_;  // the step that the line or the ring leads to
};

class Achievement_Ctrl : public UICtrl {
 public:
  FIELDS(Achievement_Ctrl, currID)

  explicit Achievement_Ctrl(UIView* view);

  void OnRegister() override;

  // GetSuitCurrAchievementID notes in the model the first goal whose reward has not been collected, and the next that
  // is still to be reached. It returns the first.
  int GetSuitCurrAchievementID();
  void UpdatePanel();
  void LogCtrl() const;

  int currID = -1;

 private:
  void CheerAgain();

  int reachedID_ = -1;  // the last goal whose completion was celebrated
};

}  // namespace game
