// ConstructControl_View is the control panel: what can be done at a building. Nine windows share this view. Each
// window's template holds the lines and buttons that its buildings have, and the view passes over the others.
#pragma once

#include "game/base/construction/Construct_Model.h"

namespace game {

class ConstructControl_View : public UIView {
 public:
  Signal<> Act_LevelUp, Act_Move, Act_Agent, Act_Work, Act_Repair, Act_TakeDown;
  FIELDS(ConstructControl_View)

  std::shared_ptr<UICtrl> NewCtrl() override;
  void Initial() override;
  void Show() override;
  void FillAnew() override;

 private:
  void ShowFacts(const BuildingNet& building);
  void ShowTasks(const BuildingNet& building);
  void ShowButtons(const BuildingNet& building);

  bool isSite_ = false;
};

class ConstructControl_Ctrl : public UICtrl {
 public:
  FIELDS(ConstructControl_Ctrl)

  explicit ConstructControl_Ctrl(ConstructControl_View* view);

  // OpenFor opens the control panel of a building whose kind has no entry window of its own.
  static void OpenFor(const std::shared_ptr<BuildingNet>& building);
  // WhyNotArm says what the door's next turret takes and brings, or what else it needs. It is empty if the turret can
  // be raised now.
  static std::string WhyNotArm(const BuildingNet& door);

 private:
  static void ArmTheDoor(const std::shared_ptr<BuildingNet>& door);
  void OnlyOnePanel(WindowID kept);
  void Act_LevelUp();
  void Act_Move();
  void Act_Agent();
  void Act_Work();
  void Act_Repair();
  void Act_TakeDown();
};

}  // namespace game
