// CareMain_Ctrl controls the window of a care building's daily session: the four heroes side by side, and one button
// that starts, pauses or resumes the session of the chosen hero.
#pragma once

#include "game/data/Countdowns.h"
#include "game/facilities/care/CareModel.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

// DeskRoleState is what the window says about a hero.
enum class DeskRoleState { Idle, Busy, Having, Suspend, Finish };
ENUM(DeskRoleState, Idle, Busy, Having, Suspend, Finish)

class CareMain_Ctrl : public UICtrl {
 public:
  CareModel& model;
  FIELDS(CareMain_Ctrl)

  CareMain_Ctrl(UIView* view, CareModel& shared);

  void OnRegister() override;
  void Activate(const script::Values& args) override;
  void FillAnew() override { act_updateSecond(); }

  void MultiLanguageTxt();
  void act_show();
  void act_updateSecond();
  void btn_select(int roleID);
  void btn_ok();
  void UpdateUIInfo();
  void UpdateRoleTaskState();
  void SetBaseRoleInfo(int roleID);
  void ShowGains();
  void SetBtnState(TrainBtnState btnState);
  static std::string GetRoleStateInfo(DeskRoleState state);
  std::string GetRoleReadState(RoleBuildingTaskState readState, int progress) const;

  void StartOfflineTrainReauest();
  void PauseOfflineTrainReauest();
  void ResumeOfflineTrainReauest();

 private:
  kit::Node Child(const std::string& name) const { return kit::Node(ViewComponent)[name]; }
  kit::Node SlotPart(const char* pattern, int roleID) const { return Child(Format(pattern, roleID % 1000)); }
  float Effect() const { return model.BaseEffectValue() + model.StrengthenEffectValue(); }  // multiplies all gains
  int WhatBars(TrainBtnState button) const;                                                 // returns a tip, or 0
  void Leave();
  std::string WhatStartBrings() const;  // the question before a session: its time and the most that it can raise
  void Confirm(const std::string& question, void (CareMain_Ctrl::*request)());
  template <class Request>
  bool Send() const;

  const struct CareLook& look_;
  TimerActions timers_;
};

}  // namespace game
