// SurvivalReward_View has the rewards for the days that the player has survived: one milestone a row.
#pragma once

#include "engine/scene/Pool.h"
#include "game/framework/ui/UIView.h"

namespace game {

enum class AliveBtnState { None, Show, Hide };  // not due yet, to be claimed, claimed
ENUM(AliveBtnState, None, Show, Hide)

class SurvivalReward_View : public UIView {
 public:
  Signal<> ShowAction;
  FIELDS(SurvivalReward_View)

  std::shared_ptr<UICtrl> NewCtrl() override;
  PanelTables Tables() override;
  void Show() override;

 private:
  void RevealWhatIsDue();
};

class SurvivalReward_Ctrl : public UICtrl {
 public:
  explicit SurvivalReward_Ctrl(SurvivalReward_View* view);
  FIELDS(SurvivalReward_Ctrl)

  void FillAnew() override { IntiPanel(); }

  void IntiPanel();
  void LogCtrl() const;
};

class SurvivalRewardItem : public Component {
 public:
  int data = 0;  // the milestone, in days
  FIELDS(SurvivalRewardItem, data)

  void InitData(int day, AliveBtnState state);
  void BtnCallBack();
  void OnCreated() override;

  // The slots for the goods of the reward.
  Object* GetFree();
  void HideAll();
  void PushItems(Object* slot);

 private:
  engine::ObjectPool slots_;
};

}  // namespace game
