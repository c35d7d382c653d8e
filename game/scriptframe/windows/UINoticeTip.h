// UINoticeTip is the notice window: a message with one, two or three buttons. It is opened with a title, a text, the
// buttons' labels and then their actions (which may be nil): four, six or eight arguments. Enter presses the last
// button, Escape the first.
#pragma once

#include <array>

#include "game/scriptframe/ui/UIBaseView.h"
#include "game/scriptframe/ui/UIButtons.h"
#include "game/scriptframe/ui/UIWidgets.h"

namespace game::scriptframe {

class UINoticeTipModel : public UIBaseModel {
 public:
  static constexpr size_t kSlots = 3;

  int last_click_index = -1;  // the place of the pressed button among those shown
  std::string title_text;
  std::string notice_text;
  std::string one_text;
  std::string two_text;
  std::string three_text;
  Callable one_click_act;
  Callable two_click_act;
  Callable three_click_act;
  int args_length = 0;
  FIELDS(UINoticeTipModel, last_click_index, title_text, notice_text, one_text, two_text, three_text, one_click_act,
         two_click_act, three_click_act, args_length)

  void OnCreate() override;
  void OnEnable(const Values& args) override;
  void OnDisable() override;

  // WaitForResponse ends when a button has been pressed.
  Routine WaitForResponse();

  // ShownSlots returns the slots in use, from the left, or none if the number of arguments does not fit.
  std::vector<size_t> ShownSlots() const;
  std::string& Label(size_t slot) { return *std::array{&one_text, &two_text, &three_text}.at(slot); }
  Callable& ClickAct(size_t slot) { return *std::array{&one_click_act, &two_click_act, &three_click_act}.at(slot); }

 private:
  void ClearButtons();
};

class UINoticeTipCtrl : public UIBaseCtrl {
 public:
  FIELDS(UINoticeTipCtrl)

  void OnClick(int index);
};

class UINoticeTipView : public UIBaseView {
 public:
  Ref<UIText> title_text;
  Ref<UIText> notice_text;
  FIELDS(UINoticeTipView, title_text, notice_text)

  void OnCreate(const Values& args) override;
  void OnEnable() override;

  // OnClick only hides the view: the window counts as open until it is closed, reopened or destroyed.
  void OnClick(int index);

 private:
  struct ButtonSlot {
    Ref<UIBaseContainer> cmp{};
    Ref<UIButton> btn{};
    Ref<UIText> text{};
  };

  void FitToText();

  std::array<ButtonSlot, UINoticeTipModel::kSlots> slots_;
};

}  // namespace game::scriptframe
