// TeachView is the window for talks: a portrait, a name, and a line that types itself. It also shows choices.
#pragma once

#include "engine/ui/controls/Button.h"
#include "engine/ui/visuals/Image.h"
#include "engine/ui/visuals/Text.h"
#include "game/framework/ui/UIPanel.h"
#include "game/tutorial/talk/TeachSelectionsNode.h"
#include "game/tutorial/talk/TeachTalk.h"

namespace game {

struct ActionRoleExtensions {
  static ui::SpritePtr sprite(ActionRoleIcon icon);
};

class TeachView;

// TeachCtrl has the portraits that come and go, the picture behind them, and the list of choices.
class TeachCtrl : public Hookable {
 public:
  Ref<TeachView> view;
  bool isLeft = false, isRight = false;  // a portrait is shown on that side
  int leftSpriteID = 0, rightSpriteID = 0;
  std::string bg;
  FIELDS(TeachCtrl, view, isLeft, isRight, leftSpriteID, rightSpriteID, bg)

  explicit TeachCtrl(TeachView* panel);

  void NextLog();
  void SelectClick();
  void ShowSelection(const std::vector<TeachSelectionData>& choices);
  void ChangeBG(const std::string& picture);
  void Enter(const TeachTalkAction& action);
  void Exit(const TeachTalkAction& action);
  void SetUIData();

 private:
  void Restore();
};

class TeachView : public UIPanel {
 public:
  Ref<Object> dialog, selections, selection, lastBtn;
  Ref<ui::Text> logName, log;
  Ref<ui::Button> next;
  Ref<ui::Image> left, right, bg;
  std::shared_ptr<TeachCtrl> ctrl;
  Ref<TeachTalk> talk;
  float waitLogTime = 0.03f;  // seconds between two letters
  std::vector<std::string> showLog;
  FIELDS(TeachView, dialog, selections, selection, lastBtn, logName, log, next, left, right, bg, ctrl, talk,
         waitLogTime, showLog)

  PanelTables Tables() override;
  void Initial() override;
  void OnCreated() override;
  void OnFrame() override;
  void Hide() override;

  void Jump();
  void JumpAll();
  void CloseBtnCallBack();
  // Types the line out, letter by letter, with its colours and line breaks.
  void StartShow(const std::string& line);
  float GetWordSize(const std::string& word) const;
  void AllowNext(bool allowed);

 private:
  void Open();
  void Remove();
  void ShowChoices(const std::vector<TeachSelectionData>& choices);
  void ShowAction(TeachTalk* from, const TeachTalkAction& action);
  void Say(const TeachTalkAction& action);
  void ClearWords();
  void BreakLine(const std::string& plain);
  void TurnPage();
  void FinishLine();  // for players who read faster than the line is typed
  Routine TypeLine();

  RoutineHandle _showlog;
};

class TeachSelectItem : public Component {
 public:
  Ref<TeachNode> next;
  FIELDS(TeachSelectItem, next)

  void InitSelect(const TeachSelectionData& choice);
  void ClickCallBack();
};

}  // namespace game
