// MainBeach is the strip with the clock and the fuel, for the island and the matches without a zone. The scene calls
// the controller at every tick.
#pragma once

#include "game/framework/ui/UIView.h"

namespace game {

class MainBeach_View : public UIView {
 public:
  FIELDS(MainBeach_View)

  std::shared_ptr<UICtrl> NewCtrl() override;

  int beachTime() const;
  void AmountFilled(float share);
  void TopTime(int seconds);
  void TimeWarning(int seconds);  // 0 hides the warning
  void ActTop(bool shown);
  void ActBottom(bool shown);
  void ActRadiant(bool shown);  // for scripts to fill
};

class MainBeach_Ctrl : public UICtrl {
 public:
  bool inRadia = false;  // the fuel has run out
  float inRate = 1;
  int inTime = 0;
  bool isShowThorny = false;  // the hint is still to come
  float ShowThornyTime = 0;
  FIELDS(MainBeach_Ctrl, inRadia, inRate, inTime, isShowThorny, ShowThornyTime)

  explicit MainBeach_Ctrl(UIView* view);
  void OnRegister() override;

  void SyncFrame_Time();
  void SyncFrame_Fuel();
  void UpdateEnergy(float share);
  void EnergyPart(bool shown);
  void TimePart(bool shown);

 private:
  MainBeach_View& Strip() const { return ViewAs<MainBeach_View>(); }
};

}  // namespace game
