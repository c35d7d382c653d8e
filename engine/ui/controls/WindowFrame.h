// On the frame of a window: the theme's Frame has it. It tells whoever minds what lies in front where the windows are,
// and how one is left.
#pragma once
#include "engine/ui/Rectangle.h"

namespace engine::ui {

class WindowFrame final : public Widget {
 public:
  Ref<Object> leave;     // the button for that; by default the frame's cross, if it has one
  Ref<Object> answer;    // what Enter presses, if that is not the one amber button within
  bool isOffer = false;  // the key that takes offers has opened it, and so answers it as well
  FIELDS(WindowFrame, leave, answer, isOffer)

  static const std::vector<WindowFrame*>& All();

  bool IsOpen() const;
  bool CanBeLeft() const;  // or the player has to choose
  bool Leave() const;      // presses the button; false if there is none

  void OnCreated() override;
  void OnDestroyed() override;
};

}  // namespace engine::ui
