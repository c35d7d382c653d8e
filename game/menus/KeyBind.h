// KeyBind is a row of the key screens: a logical button or axis, and its keys. A click on a key makes the row wait for
// the next key or mouse button. The new key takes effect when the window writes it to KeyInput.
#pragma once

#include "engine/input/Input.h"
#include "engine/scene/Routine.h"
#include "game/framework/ui/UIPanel.h"
#include "game/input/KeyBindings.h"

namespace game {

class KeyBind : public Component {
 public:
  KeyBinding binding;
  Color originalColor = Color::White(), toggleColor = Color::Hex(0xFF0000);  // of a key at rest, and of a waiting key
  bool allowMouseButtons = true;
  // Both have a bit for each of the row's three keys. `point`: the pointer is over the key. `reassin`: the key waits.
  int point = 0, reassin = 0;
  bool mouseLock = false;  // the mouse button that was bound is still held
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
  // The key that was just bound, while it is held. before_ and waitedFor_ are the row as it was before.
  Key answer_ = Key::None;
  KeyBinding before_;
  int waitedFor_ = 0;
};

// KeyRows are a window's rows, copied from its "KeyBind_c".
struct KeyRows {
  std::vector<Ref<KeyBind>> rows;
  FIELDS(KeyRows, rows)

  void Add(UIPanel& window, const KeyBinding& binding);
  void Read() const;
  void WriteAndSave() const;
  // AreWaiting says whether a row waits for a key. Then Escape must not close the window, nor Enter and Space apply the
  // settings.
  bool AreWaiting() const;
};

}  // namespace game
