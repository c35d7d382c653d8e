// The base's HUD: the day and its clock, the stores, and the button for what the avatar can do where he stands.
#pragma once

#include "engine/ui/Widgets.h"
#include "game/data/buildings/BuildingNet.h"
#include "game/framework/ui/UIPanel.h"
#include "game/input/scene/SceneInput.h"

namespace game {

class DayDial;

class MainPanelView : public UIPanel, public ITouchTaker {
 public:
  bool isBuild = false;  // a building is being placed; nothing is offered meanwhile
  bool isBuildShow = false;
  std::shared_ptr<BuildingNet> m_buildingInfo;  // the one on offer
  FIELDS(MainPanelView, isBuild, isBuildShow, m_buildingInfo)

  // Takes the offer: the button and the key E lead here.
  void Touch() override;
  void Touch_BuildInteractBtnCallBack();
  void SetTouchBtn(bool shown);

  void UpdateAccountRelate();
  void UpdateDay();
  void UpdateTime();

  PanelTables Tables() override;
  void Initial() override;
  void Ready() override;
  void OnCreated() override;
  void OnFrame() override;

 private:
  void Open();
  void OnOffer(bool shown, const std::shared_ptr<BuildingNet>& building);
  bool PutNoteAway();
  void ShowCounter(const std::string& name, int amount);
  void EnterBuildMode();
  void LeaveBuildMode();

  std::string note_;  // what the message box was last told of a building
  Ref<Object> touchButton_;
  Ref<Object> keyHint_;
  Ref<ui::Text> dayCount_;
  Ref<ui::Text> clock_;
  Ref<ui::Text> timeLeft_;
  Ref<DayDial> dial_;
  std::optional<std::tuple<int, int, bool>> shownTime_;  // seconds gone and in all, and whether of a night
};

}  // namespace game
