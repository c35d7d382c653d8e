// GuestSimulation_View is the window of MotelSimulationManager: buttons for one step, for eight steps and for a reset,
// the totals, and a line for each arrival.
#pragma once

#include "game/base/guests/scripted/MotelSimulationManager.h"
#include "game/framework/ui/UIView.h"

namespace game {

// A model for scripts to fill. The window does not read it: it shows what the simulator posts.
class GuestSimulation_Model : public IModel {
 public:
  Dictionary<int, std::shared_ptr<MotelGuestInfo>> guestDic;
  std::vector<int> newArriveGuest, checkInNewArriveGuest, nonCheckInNewArriveGuest, leaveGuest;
  FIELDS(GuestSimulation_Model, guestDic, newArriveGuest, checkInNewArriveGuest, nonCheckInNewArriveGuest, leaveGuest)
};

class GuestSimulation_View : public UIView {
 public:
  Signal<> Act_btn, Act_OpenDetail, Act_CloseDetail, Act_OpenTip, Act_CloseTip;
  Signal<> Act_SimulationA, Act_SimulationB, Act_Clear;
  FIELDS(GuestSimulation_View, Act_btn, Act_OpenDetail, Act_CloseDetail, Act_OpenTip, Act_CloseTip, Act_SimulationA,
         Act_SimulationB, Act_Clear)

  std::shared_ptr<UICtrl> NewCtrl() override;
  PanelTables Tables() override;
  void OnStarted() override;

  void ShowSummaryInfo(const GuestShowInof& totals);
  void SetTipInfo(const std::string& lines);
  void InterButton();
};

class GuestSimulation_Ctrl : public UICtrl {
 public:
  FIELDS(GuestSimulation_Ctrl)

  explicit GuestSimulation_Ctrl(UIView* view);

  void OnRegister() override;

 private:
  void btn_click();
  void ShowTotals(const GuestShowInof& totals);
  void ShowTip(const std::string& lines);
  void ShowPanel(const char* name, bool shown);

  std::vector<Subscription> listening_;
};

}  // namespace game
