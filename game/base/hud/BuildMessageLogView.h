// BuildMessageLogView shows short news of the motel, the latest on top:  SendMsgEasy(BuildMessageLog::ShowString,
// words);
#pragma once

#include "game/framework/ui/SlidingLine.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

class BuildMessageLogCtrl : public Hookable {
 public:
  FIELDS(BuildMessageLogCtrl, view, messageItems, itemCount)

  explicit BuildMessageLogCtrl(UIPanel* panel) : view(panel) {}

  Routine Show(std::string words);
  void Move(SlidingLine* row);
  void MoveY(SlidingLine* row);

 private:
  bool TakesItsPlace(UISubManager& row);
  void PutAway(UISubManager* row);

  Ref<UIPanel> view;
  std::vector<Ref<SlidingLine>> messageItems;  // the rows on the screen, the oldest first
  int itemCount = 0;                           // the rows on the screen and those that wait
  float top = 0;                               // where new rows come in
};

class BuildMessageLogView : public UIPanel {
 public:
  FIELDS(BuildMessageLogView)

  void Initial() override;

 private:
  void Tell(const std::string& words);

  std::shared_ptr<BuildMessageLogCtrl> ctrl;
};

}  // namespace game
