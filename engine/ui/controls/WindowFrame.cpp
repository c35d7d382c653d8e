/*
 * Keeps a list of window frames for each world and closes a window by way of its own button.
 * Frames join the list on creation and leave it on destruction, so All also holds hidden ones,
 * which IsOpen tells apart.
 */
#include "engine/ui/controls/WindowFrame.h"

#include "engine/core/PerWorld.h"
#include "engine/scene/TypeTable.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/controls/Button.h"

namespace engine::ui {
namespace {

struct Frames {
  std::vector<WindowFrame*> all;
};

}  // namespace

const std::vector<WindowFrame*>& WindowFrame::All() {
  return PerWorld<Frames>().all;
}

Button* WindowFrame::LeaveButton() const {
  // A leave object without a Button gives null; the children are not searched then.
  if (leave) return leave->Get<Button>();
  for (const Object* child : Owner().Children())
    if (auto* cross = child->Get<Button>()) return cross;
  return nullptr;
}

bool WindowFrame::IsOpen() const {
  return IsRunning() && IsShown(Owner());
}

bool WindowFrame::CanBeLeft() const {
  const Button* button = LeaveButton();
  return button && button->IsInteractable();
}

bool WindowFrame::Leave() const {
  if (!CanBeLeft()) return false;
  LeaveButton()->clicked.Raise();
  return true;
}

void WindowFrame::OnCreated() {
  Widget::OnCreated();
  PerWorld<Frames>().all.push_back(this);
}

void WindowFrame::OnDestroyed() {
  // Does not create a list just to remove something from it.
  if (Frames* frames = PerWorldIfMade<Frames>()) std::erase(frames->all, this);
}

TYPES(WindowFrame);

}  // namespace engine::ui
