// A WindowFrame stands on the frame of a window: the theme's Frame has it. It lists the open windows for code that must
// know what lies in front of the game, and tells how a window is closed.
#pragma once
#include "engine/ui/Rectangle.h"

namespace engine::ui {

class Button;

class WindowFrame final : public Widget {
 public:
  Ref<Object> leave;   // the button that closes the window; by default the frame's cross, if it has one
  Ref<Object> answer;  // the button that Enter presses, if that is not the only amber one in the window
  // The key that takes offers has opened this window, so the same key also presses its answer.
  bool isOffer = false;
  FIELDS(WindowFrame, leave, answer, isOffer)

  static const std::vector<WindowFrame*>& All();

  Button* LeaveButton() const;  // null if there is none
  bool IsOpen() const;
  bool CanBeLeft() const;  // false if the player has to choose an answer
  bool Leave() const;      // presses the button; false if there is none

  void OnCreated() override;
  void OnDestroyed() override;
};

}  // namespace engine::ui
