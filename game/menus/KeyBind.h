// A row of the key screens: a logical button or axis, and its keys. A click on a key makes the row wait for the next
// key or mouse button. It keeps what it gets to itself, until its window writes it to KeyInput.
#pragma once

#include "engine/input/Input.h"
#include "engine/scene/Routine.h"
#include "game/framework/ui/UIPanel.h"
#include "game/input/KeyBindings.h"

namespace game {

class KeyBind : public Component {
 public:
  KeyBinding binding;
  Color originalColor = Color::White(), toggleColor = Color::Hex(0xFF0000);  // of a key: at rest, and waiting
  bool allowMouseButtons = true;
  int point = 0, reassin = 0;  // bit by bit, of the row's three keys: the pointer is over it; it waits
  bool mouseLock = false;      // the click that was bound is still held
  FIELDS(KeyBind, binding, originalColor, toggleColor, allowMouseButtons, point, reassin, mouseLock)

  void UIUpdate();
  void ButtonReassign(Object* btn);
  void ButtonUpdate(Key key);
  void ButtonClear();
  bool AllowKeyCode(Key code) const;
  Routine Wait();
  std::string KeyBtnText(KeyBtn btn) const;
  std::string KeyAxisText(KeyAxis axis) const;

  void OnStarted() override;
  void OnFrame() override;
  void OnFocused(bool focused) override;

 private:
  void Hear(const KeyEvent& press);
  void SetGravity(float value);
  void ShowKeys();

  int64_t askedInFrame_ = -1;
  Key answer_ = Key::None;  // while it is held, and how it was before
  KeyBinding before_;
  int waitedFor_ = 0;
};

// A window's rows, copied from its "KeyBind_c".
struct KeyRows {
  std::vector<Ref<KeyBind>> rows;
  FIELDS(KeyRows, rows)

  void Add(UIPanel& window, const KeyBinding& binding);
  void Read() const;
  void WriteAndSave() const;
  // For a key. Then Escape does not leave the window, nor do Enter and Space apply.
  bool AreWaiting() const;
};

}  // namespace game
