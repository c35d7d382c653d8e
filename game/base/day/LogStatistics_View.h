// LogStatistics_View tells what the motel and the heroes gained while the player was away. It is shown once: when the
// motel opens, or after the night in which the player returned.
#pragma once

#include "game/data/player/OfflineHistoryNet.h"
#include "game/framework/ui/UIView.h"

namespace game {

class LogStatistics_Ctrl : public UICtrl {
 public:
  std::optional<OfflineHistoryNet> net;
  FIELDS(LogStatistics_Ctrl, net)

  explicit LogStatistics_Ctrl(UIView* view);

  bool TakeWaitingReport();  // false if no report waits
  void UpdateUISub();
  void UpdateResource();

  void OnRegister() override;

 private:
  void ShowHistory(const OfflineHistoryNet& history);
  void AwaitTurn();
};

class LogStatistics_View : public UIView {
 public:
  FIELDS(LogStatistics_View)

  std::shared_ptr<UICtrl> NewCtrl() override { return std::make_shared<LogStatistics_Ctrl>(this); }
  PanelTables Tables() override;
  void Show() override;
  void Hide() override;
};

}  // namespace game
