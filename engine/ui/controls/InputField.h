// An InputField is a text that the player types. Editing begins when the field is selected, and ends with Return,
// Escape or the selection.
#pragma once
#include "engine/ui/controls/Control.h"
#include "engine/ui/visuals/Text.h"

namespace engine {
struct KeyEvent;
}

namespace engine::ui {

enum class InputKind { Line, Lines, Integer, Password };
ENUM(InputKind, Line, Lines, Integer, Password)

class InputField final : public Control {
 public:
  // `changed` is raised inside the call, also when code sets the text; on a real change only.
  Signal<const std::string&> changed;
  Signal<const std::string&> editEnded;  // Raised however editing ended. After Return the field is still selected.
  Signal<const std::string&> submitted;  // Raised by Return, just before editEnded.
  InputKind kind = InputKind::Line;
  int limit = 0;  // In characters; 0 is the most that any field takes.
  Ref<Text> label;
  Ref<Text> placeholder;  // Shown while the field is empty.
  // With `leavesWithWindow`, Escape ends the typing and also reaches the window around the field.
  bool leavesWithWindow = false;
  FIELDS(InputField, text, kind, limit, label, placeholder, leavesWithWindow)

  const std::string& GetText() const { return text; }
  void SetText(const std::string& value);

  bool IsEditing() const { return editing_; }
  void BeginEditing();  // Selects the field, too.
  void EndEditing();

  bool LooksSelected() const override { return selected || editing_; }
  bool TakesKeys() const override { return true; }
  bool Handles(EventKind eventKind) const override;
  void OnEnabled() override { Show(); }
  void OnDisabled() override;

 private:
  void React(EventKind eventKind, const Event& event) override;
  void ReadKeys();
  void OnKey(const KeyEvent& key);
  void OnShortcut(const KeyEvent& key);
  void OnReturn();
  void GoToNextField(bool backwards);
  void MoveCaret(size_t to, bool selecting);
  void Erase(size_t other);
  void Replace(std::u32string_view typed);
  bool Accepts(char32_t character, const std::u32string& before) const;
  void Show();

  std::string text;
  Text::Caret caret_;
  bool editing_ = false;
};

}  // namespace engine::ui
