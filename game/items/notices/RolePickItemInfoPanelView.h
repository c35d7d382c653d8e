// RolePickItemInfoPanelView shows what the player has just gained, in a stack of lines at the left edge: in the motel,
// in matches and on drives.
//   SendMsgEasy(PVP_RolePickItemInfoPanel::ShowItemData, RolePickItemData{…});
// New lines wait while a window covers their place, or while as many lines as fit are on the screen. With a bool as a
// second value the line is shown in the motel only, so that what the server grants does not appear in a fight.
#pragma once

#include "engine/ui/Widgets.h"
#include "game/data/depot/RolePickItemData.h"
#include "game/framework/ui/SlidingLine.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

class RolePickItemInfoPanelCtrl;
class RolePickItemInfoPanelView;

class RolePickItemInfoGrid : public SlidingLine {
 public:
  Ref<RolePickItemInfoPanelCtrl> mgr;
  Ref<ui::Text> m_showText;
  float width = 0, height = 0;  // of the canvas
  FIELDS(RolePickItemInfoGrid, mgr, m_showText, width, height)

  void SetCanvasSize(float canvasWidth, float canvasHeight);
  void ShowInfo_Log(const std::string& text);
  void FlyTo_Item();
  void FlyUp();

  // For plain notices of scripts: FlyTo slides in lower down, ShowInfo does not move.
  void FlyTo();
  void ShowInfo(const std::string& text, float seconds);

 private:
  Tween FlyAt(float y);
  void Retire();
};

class RolePickItemInfoPanelCtrl : public Component {
 public:
  Ref<RolePickItemInfoPanelView> view;
  std::vector<Ref<RolePickItemInfoGrid>> currInfos_Item, currInfos;  // the gains and the plain notices on the screen
  int itemCont = 0, count = 0;                                       // those, and the ones that wait
  FIELDS(RolePickItemInfoPanelCtrl, view, currInfos_Item, itemCont, currInfos, count)

  void SetRolePickItemInfoPanelCtrl(RolePickItemInfoPanelView* panel);
  void ShowInfo(const std::string& text);

 private:
  Routine ShowInTurn(std::string text);

  float nextHeldUp_ = 0;  // time from which the next line that had to wait may come
};

class RolePickItemInfoPanelView : public UIPanel {
 public:
  FIELDS(RolePickItemInfoPanelView)

  void ShowItem(const RolePickItemData& data);
  std::string GetColorString(int quality, const std::string& name, bool isEquip = false) const;
  Object* InsOrShowObj();
  void HideGrid(Object* line);

  PanelTables Tables() override;
  void Initial() override;

 private:
  void ShowInMotel(const RolePickItemData& data, bool);

  Ref<Object> showItem;  // the pattern, which is also the first line
  std::vector<Ref<Object>> gridPool;
  RolePickItemData itemData;
  Ref<RolePickItemInfoPanelCtrl> ctrl;
};

}  // namespace game
