// GMView is the testers' window: it gives the player goods, ends whatever the server is timing, and brings monsters by
// day. F2 opens it for game masters (content/scripts/Testers/Cheats.lua).
#pragma once

#include "engine/ui/Widgets.h"
#include "game/framework/ui/UIPanel.h"
#include "game/net/requests/GameMasterRequests.h"

namespace game {

class GMCtrl;
class GMView;
class MonsterGenerateFactory;

// GMEvents is a row of the list of timers.
class GMEvents : public Component {
 public:
  Ref<ui::Text> showText;
  Ref<ui::Button> button;
  Ref<ui::Image> image;  // white, or red if the row is chosen
  std::string eventGUID;
  FIELDS(GMEvents, showText, button, image, eventGUID)

  std::shared_ptr<GMCtrl> ctrl;

  void SetView(const std::shared_ptr<GMCtrl>& control);
  void InitEvent(const std::string& guid, int type);  // with type -1 it only clears the choice
  void ClickThis();
};

class GMCtrl : public Hookable, public std::enable_shared_from_this<GMCtrl> {
 public:
  Ref<GMView> view;
  Ref<ui::InputField> param1, param2, param3;
  Dictionary<std::string, Ref<Object>> clickDic;  // the chosen rows, by the GUIDs of their timers
  Ref<Object> gridParent, eventGrid;
  std::vector<Ref<Object>> gridPool;  // hidden rows that can be used again
  std::vector<std::string> eventGUIDList;
  std::vector<Ref<Object>> eventList;
  Ref<MonsterGenerateFactory> generate;
  FIELDS(GMCtrl, view, param1, param2, param3, gridParent, eventGrid, gridPool, eventGUIDList, eventList, generate)

  void AddItemBtnCallBack();
  void AddResourceBtnCallBack();
  void CloseBtnCallBack();
  void GetEventsCallBack();
  void FinishEventCallBack();
  void EnemyAttachBtnCallBack();

  void ShowEvents(const std::vector<GetEvent>& events);
  void ClickWhich(GMEvents* row);
  void FinishEvent();
};

class GMView : public UIPanel {
 public:
  std::shared_ptr<GMCtrl> ctrl = std::make_shared<GMCtrl>();
  FIELDS(GMView)

  PanelTables Tables() override;
  void Initial() override;
  void OnCreated() override;

  void InitUI();
  Object* InsOrShowObj();  // returns a row at the end of the list
  void HideGrid(Object* row);

 private:
  void ShowEvents(const std::vector<GetEvent>& events) { ctrl->ShowEvents(events); }
  void FinishEvent() { ctrl->FinishEvent(); }
};

}  // namespace game
