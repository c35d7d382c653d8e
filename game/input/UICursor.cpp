#include "game/input/UICursor.h"

#include "engine/input/Input.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Toggle.h"
#include "game/framework/tools/GOTools.h"

namespace game {

UICursor& UICursor::UIC() {
  HOOK(&UICursor::UIC);
  return PerWorld<UICursor>();
}

void UICursor::Configure(const std::vector<CursorState>& config) {
  HOOK(&UICursor::Configure, config);
  UIC().cursors.Clear();
  for (const CursorState& state : config)
    if (!state.name.empty() && !state.texture.empty()) UIC().cursors.Add(state.name, state);
}

void UICursor::SetCursor(const std::string& name) {
  HOOK(&UICursor::SetCursor, name);
  const CursorState* state = UIC().cursors.Find(name);
  if (!state) return;
  UIC().current = *state;
  Input::SetCursor({state->texture, state->hotspot});
}

void UICursor::AttachCursor(Object* object, const std::string& enterName, const std::string& exitName) {
  HOOK(&UICursor::AttachCursor, object, enterName, exitName);
  if (!UIC().cursors.Contains(enterName) || !UIC().cursors.Contains(exitName)) return;
  GOTools::AddEvent(object, ui::EventKind::Enter, [enterName](const ui::Event&) { SetCursor(enterName); });
  GOTools::AddEvent(object, ui::EventKind::Exit, [exitName](const ui::Event&) { SetCursor(exitName); });
}

void TargetCursor::AddToControls(Object& window) {
  for (const ui::Button* button : window.GetAllBelow<ui::Button>(Inactive::Include))
    button->Owner().GetOrAdd<TargetCursor>();
  for (const ui::Toggle* toggle : window.GetAllBelow<ui::Toggle>(Inactive::Include))
    toggle->Owner().GetOrAdd<TargetCursor>();
}

void TargetCursor::OnCreated() {
  UICursor::AttachCursor(&Owner(), "Target", "Normal");
  for (const bool enters : {true, false}) {
    GOTools::AddEvent(&Owner(), enters ? ui::EventKind::Enter : ui::EventKind::Exit,
                      {this, [this, enters](const ui::Event&) { isPointedAt_ = enters; }});
  }
}

void TargetCursor::OnDisabled() {
  if (std::exchange(isPointedAt_, false)) UICursor::SetCursor("Normal");
}

TYPES(UICursor, UICursorData, TargetCursor);

}  // namespace game
