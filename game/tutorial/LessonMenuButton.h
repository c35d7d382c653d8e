// LessonMenuButton opens the menu in the lessons. It also answers to the menu key.
#pragma once

#include "game/Common.h"

namespace game {

class LessonMenuButton : public Component {
 public:
  FIELDS(LessonMenuButton)

  void OnStarted() override;
  void OnFrame() override;
};

}  // namespace game
