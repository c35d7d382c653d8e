// RoleState_View has the heroes' portraits at the side of the main screen, and the box that a portrait opens: what the
// hero has left for today, what the hero is doing, and the one button that pauses it, takes it up again or calls it
// off.
#pragma once

#include "game/base/heroes/portraits/UIRoleStateItem.h"
#include "game/framework/ui/UIView.h"

namespace game {

class RoleState_Ctrl : public UICtrl {
 public:
  Dictionary<int, Ref<UIRoleStateItem>> roleDic;  // by hero id
  std::shared_ptr<HeroAttribute> SelectHero;      // the hero whose box is open
  FIELDS(RoleState_Ctrl, roleDic, SelectHero)

  explicit RoleState_Ctrl(UIView* view);

  void Refresh(TaskType type, int id);
  void FillAnew() override;

  void OpenStatePanel(int roleID);
  void PushCallBack();
  void WorkCallBack();
  void CloseCallBack();

 private:
  void TakeTask(int id, TaskType type) { Refresh(type, id); }
  void ShowAllowances() const;
  void ShowTask() const;
  void ShowSelection() const;
};

class RoleState_View : public UIView {
 public:
  FIELDS(RoleState_View)

  PanelTables Tables() override;
  std::shared_ptr<UICtrl> NewCtrl() override { return std::make_shared<RoleState_Ctrl>(this); }
};

}  // namespace game
