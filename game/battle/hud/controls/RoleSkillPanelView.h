// RoleSkillPanelView has the controls for thumbs. Its buttons hold the same logical buttons as the keys do; the
// template says which.
#pragma once

#include "engine/fixed/FP.h"
#include "game/battle/hud/controls/ControlsPanel.h"

namespace game {

class RoleSkillPanelView : public ControlsPanel {
 public:
  float stoneCD = 0, stoneCDCache = 0;  // the whole cool-down, and what is left of it
  float hightCD = 0, hightCDCache = 0;
  int weaponId = 1000, stoneNum = 0;
  FIELDS(RoleSkillPanelView, stoneCD, stoneCDCache, hightCD, hightCDCache, weaponId, stoneNum)

  void OnCreated() override;
  void Initial() override;
  void ProcessEvent(MsgBase* msg) override;
  void OnLate() override;

 private:
  void ShowPrompt() override;
  void ShowWaits();
  void ChangeWeaponIcon(int weapon);
  void SetStoneNum(int count);
  void SetStoneCD(FP seconds);
  void SetAttackHightCD(FP seconds);
  void SetPlayer(Object* hero);
  void AllowHeavyBlow(bool allowed) { Child("WeaponSkillBtn").Enable(allowed); }
  void AllowStone(bool allowed) { Child("BrickBtn").Enable(allowed); }
  void ShowDoor(bool shown);
  void ShowBandage(int count) { ShowCount(Child("Mobile_Badage"), count); }
  void ShowOil(int count);
  void UpdateCastItem(const Dictionary<int, int>& carried);

  int bottles_ = 0;
  bool isAtDoor_ = false;
};

}  // namespace game
