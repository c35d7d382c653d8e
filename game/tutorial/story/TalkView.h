// TalkView is the box in which the prologue is told, line by line. When a line is complete, a press or a key leads to
// the next.
#pragma once

#include "engine/ui/visuals/Image.h"
#include "engine/ui/visuals/Text.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

class TalkCtrl : public Hookable {
 public:
  Ref<UIPanel> bases;
  bool readCheck = false;  // a press leads to the next line
  Ref<ui::Text> showText;
  Ref<Object> tip, panel;
  int nextId = -1;
  FIELDS(TalkCtrl, bases, readCheck, showText, tip, panel, nextId)

  explicit TalkCtrl(UIPanel* view);

  void ShowTalk(int line);
  void OnPointerDown();
  void HideTalk();
};

class TalkView : public UIPanel {
 public:
  std::shared_ptr<TalkCtrl> ctrl;
  Ref<ui::Image> icon;
  bool isSimple = false;  // the window stands in a scene, and sets itself up
  FIELDS(TalkView, ctrl, icon, isSimple)

  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;
  void Initial() override;

 private:
  void ShowLine(int line) { ctrl->ShowTalk(line); }
  void HideBox() { ctrl->HideTalk(); }
  void ChangeImage(const std::string& atlas, const std::string& sprite);
  void HideImage();
};

}  // namespace game
