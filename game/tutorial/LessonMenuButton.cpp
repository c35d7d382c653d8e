#include "game/tutorial/LessonMenuButton.h"

#include "game/framework/ui/kit/Node.h"
#include "game/input/KeyInput.h"
#include "game/input/scene/SceneInput.h"

namespace game {

void LessonMenuButton::OnStarted() {
  kit::Node(this).OnClick([] { SceneInput::SwitchMenu(); });
}

void LessonMenuButton::OnFrame() {
  if (KeyInput::GetButtonDown(KeyBtn::Menu)) SceneInput::SwitchMenu();
}

TYPES(LessonMenuButton);

}  // namespace game
