// What the motel and the heroes gained while the player was away. It is shown once, when the motel opens.
#pragma once

#include "game/data/player/OfflineHistoryNet.h"
#include "game/framework/ui/UIView.h"

namespace game {

class LogStatistics_Ctrl : public UICtrl {
 public:
  using UICtrl::UICtrl;
  std::optional<OfflineHistoryNet> net;
  FIELDS(LogStatistics_Ctrl, net)

  void UpdateUISub();
  void UpdateResource();

  std::vector<MsgId> ListMsgs() override { return {UILogStatistics::Refresh}; }
  void HandleEvent(MsgBase* msg) override;
  void OnRegister() override;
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
