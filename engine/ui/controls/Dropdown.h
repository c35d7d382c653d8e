// A Dropdown is one answer out of a list that opens below it, or above if there is no room. It has the keys as long as
// the list is open.
#pragma once
#include "engine/ui/controls/Button.h"
#include "engine/ui/visuals/Text.h"

namespace engine::ui {

class Dropdown final : public Control {
 public:
  Signal<int> changed;  // Raised inside the call, on a real change only.
  Ref<Text> caption;
  Ref<Object> arrow;    // Turned over while the list is open.
  Ref<Rectangle> list;  // Active while the list is open. A click on it, beside the items, closes it.
  Ref<Button> item;     // Inactive; copied for each option. Its child "Mark" shows the present answer.
  FIELDS(Dropdown, options, value, caption, arrow, list, item)

  const std::vector<std::string>& Options() const { return options; }
  void SetOptions(std::vector<std::string> texts);

  int Value() const { return value; }
  void SetValue(int index);

  bool IsOpen() const { return list && list->Owner().IsActiveSelf(); }
  void Open();
  void Close();

  bool LooksSelected() const override { return selected || IsOpen(); }
  bool Handles(EventKind kind) const override { return kind == EventKind::Cancel || Control::Handles(kind); }
  void OnEnabled() override { Show(); }
  void OnDisabled() override;

 private:
  void React(EventKind kind, const Event& event) override;
  void Show();
  void AddRow(int index);
  void HangList(bool above);

  std::vector<std::string> options;
  int value = 0;
  std::vector<Ref<Object>> rows_;
};

}  // namespace engine::ui
