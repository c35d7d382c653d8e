// A mission's tips, one after the other.
#pragma once

#include "game/data/tables/rows/Outings.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

class GamePlayCtrl;

class GamePlayView : public UIPanel {
 public:
  FIELDS(GamePlayView)

  PanelTables Tables() override;
  void Initial() override;
  void Show() override;
  void OnFrame() override;

 private:
  std::shared_ptr<GamePlayCtrl> ctrl_;
};

class GamePlayCtrl : public Hookable {
 public:
  Ref<GamePlayView> view;
  float spaceTime = 3;  // seconds for each
  const MarchMissionFix* marchItem = nullptr;
  std::vector<std::string> stringArr;
  int stringCount = 0;  // number of the next tip
  float lastTime = 0;   // when the tip last changed
  std::string goodLuck;
  bool isShow = false, isClose = false;
  FIELDS(GamePlayCtrl, view, spaceTime, stringArr, stringCount, lastTime, goodLuck, isShow, isClose)

  explicit GamePlayCtrl(GamePlayView* owner) : view(owner) {}

  void InitData();
  void ShowString();
  void CloseString();
  void CloseBtnCallBack();
  void CloseWindow();

 private:
  bool IsDue() const { return float(Clock::Time()) - lastTime > spaceTime; }
  void Say(const std::string& words);
};

}  // namespace game
