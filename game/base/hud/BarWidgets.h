// Components of the widgets that hang over the yard.
#pragma once

#include "engine/ui/Widgets.h"
#include "game/Common.h"

namespace game {

// BuildProgress shows a building's job, with its worker and the time that is left, or a pump's fuel, with its round of
// pumping.
class BuildProgress : public Component {
 public:
  static constexpr int kNoTime = -1;

  bool isWater = false;
  float rate = -1;
  Ref<ui::Image> hpBar, AssistProgress, roleIcon;
  Ref<ui::Text> showTxt;
  Ref<Object> roleIconObj;
  float rateTime = 180;  // seconds of one round of pumping
  FIELDS(BuildProgress, isWater, rate, hpBar, showTxt, AssistProgress, roleIconObj, roleIcon, rateTime)

  // If `leftTime` is kNoTime, the percentage is shown instead.
  void ShowHpBar_Rate(float share, int leftTime, int roleID);
  void SetUseTime(float usedSeconds);

 private:
  void ShowWorker(int roleID);

  std::optional<int> shownTime_, shownWorker_;
};

// Feature_Follow keeps a marker on its target, and removes the marker together with the target.
class Feature_Follow : public Component {
 public:
  bool hasTarget = false;
  Ref<Object> target;
  FIELDS(Feature_Follow, hasTarget, target)

  void SetFollowTarget(Object* followed);
  void OnLate() override;
};

// Feature_AutoTime is a label that counts seconds down.
class Feature_AutoTime : public Component {
 public:
  Ref<ui::Text> autoNameTxt, autoTimeTxt;  // both optional
  int autoTime = 0;
  FIELDS(Feature_AutoTime, autoNameTxt, autoTimeTxt, autoTime)

  void SetAutoTime(const std::string& name, int seconds, const Action<>& atEnd);
  void SecondTime();

 private:
  void End();

  Action<> endAct;
};

// TempFeedUILogic gives a hungry dog a marker of its own, for scenes without ProgressBarView.
class TempFeedUILogic : public Component {
 public:
  float offsetX = 15, offsetY = 70, offsetZ = 0;
  Ref<Object> mainCanvas, dogPopUI;
  FIELDS(TempFeedUILogic, offsetX, offsetY, offsetZ, mainCanvas, dogPopUI)

  Object* LoadShowUI(const std::string& path, Object* parent);
  Object* LoadShowUI(const std::string& path, float seconds, Object* parent);  // destroyed after `seconds`
  void DogWorldPoint2UIScreenPoint();

  void OnStarted() override;
  void OnLate() override;
  void OnDestroyed() override;
};

}  // namespace game
