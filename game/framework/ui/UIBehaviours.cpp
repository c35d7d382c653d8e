/*
 * Registers a child under its nearest panel's name and turns widget events into the press and
 * confirm signals. Creation finds the panel, SetPanelName then registers the child, and
 * destruction takes the entry out. Presses and confirmed input are stored here and raised from
 * OnFrame; the other listeners go straight to Listen or GOTools.
 */
#include "game/framework/ui/UIBehaviours.h"

#include "engine/ui/Widgets.h"
#include "engine/ui/events/EventSystem.h"
#include "engine/ui/events/Surprise.h"
#include "game/Common.h"
#include "game/framework/tools/GOTools.h"
#include "game/framework/ui/UIBases.h"
#include "game/framework/ui/UIManager.h"

namespace game {

void UIBehaviours::OnCreated() {
  HOOK_OVER(&UIBehaviours::OnCreated, Component::OnCreated, this);
  if (const UIBases* panel = Owner().GetAbove<UIBases>()) panelName = panel->Owner().name;
  // Listeners added before this runs keep the frame callback on.
  SetEnabled(!onPress.Empty() || !onSubmit.Empty());  // there are thousands, and few need a frame callback
}

void UIBehaviours::SetPanelName(const std::string& value) {
  HOOK(&UIBehaviours::SetPanelName, this, value);
  if (value == panelName) UIManager::instance().RegistGameObject(panelName, Owner().name, &Owner());
}

void UIBehaviours::AddButtonLisenter(const Action<>& action) {
  HOOK(script::overload<void(const Action<>&)>(&UIBehaviours::AddButtonLisenter), this, action);
  Listen::ToClick(&Owner(), action, std::nullopt);
}

void UIBehaviours::AddButtonLisenter(const Action<Object*>& action) {
  HOOK(script::overload<void(const Action<Object*>&)>(&UIBehaviours::AddButtonLisenter), this, action);
  Listen::ToClick(&Owner(), action, std::nullopt);
}

void UIBehaviours::AddSliderLisenter(const Action<float>& action) {
  HOOK(&UIBehaviours::AddSliderLisenter, this, action);
  Listen::ToSlider(&Owner(), action);
}

void UIBehaviours::AddToggleLisenter(const Action<bool>& action) {
  HOOK(&UIBehaviours::AddToggleLisenter, this, action);
  Listen::ToToggle(&Owner(), action);
}

void UIBehaviours::AddInputFieldLisenter(const TextAction& action, InputEvent type) {
  HOOK(&UIBehaviours::AddInputFieldLisenter, this, action, type);
  if (type == InputEvent::Changed) Listen::ToTyping(&Owner(), action);
  if (type == InputEvent::EditEnded) Listen::ToEndOfEdit(&Owner(), action);
  if (type != InputEvent::Confirmed) return;
  // Only the first Confirmed listener hooks the end of editing, so the test must come before Add.
  // The text waits in submitValue for OnFrame.
  if (onSubmit.Empty()) Listen::ToEndOfEdit(&Owner(), {this, [this](const std::string& text) { submitValue = text; }});
  onSubmit.Add(action);
  SetEnabled(true);
}

void UIBehaviours::AddEvent(ui::EventKind type, const EventAction& action) {
  HOOK(&UIBehaviours::AddEvent, this, type, action);
  GOTools::AddEvent(&Owner(), type, action);
}

void UIBehaviours::AddPressLisenter(const Action<bool>& action) {
  HOOK(&UIBehaviours::AddPressLisenter, this, action);
  if (onPress.Empty()) {
    // Leaving the widget counts as a release, so isPress does not stay true when the pointer
    // slides off and is let go elsewhere.
    for (const ui::EventKind kind : {ui::EventKind::Down, ui::EventKind::Up, ui::EventKind::Exit})
      AddEvent(kind, {this, [this, kind](const ui::Event&) { isPress = kind == ui::EventKind::Down; }});
  }
  onPress.Add(action);
  SetEnabled(true);
}

void UIBehaviours::OnFrame() {
  HOOK_OVER(&UIBehaviours::OnFrame, Component::OnFrame, this);
  onPress.Raise(isPress);
  // The value is emptied before it is used, so a text is raised at most once and is dropped if
  // another object is selected by now.
  const std::optional<std::string> text = std::exchange(submitValue, std::nullopt);
  const ui::CausedByPlayer typing(true);
  if (text && PerWorld<ui::EventSystem>().Selected() == &Owner()) onSubmit.Raise(*text);
}

void UIBehaviours::OnDestroyed() {
  HOOK_OVER(&UIBehaviours::OnDestroyed, Component::OnDestroyed, this);
  UIManager& registry = UIManager::instance();
  // If two children are named Icon, only the first is registered; the comparison keeps its entry
  // when the second is destroyed.
  if (registry.GetGameObject(panelName, Owner().name) == &Owner()) registry.UnRegistGameObject(panelName, Owner().name);
}

TYPES(UIBehaviours);
LIVE_FIELDS(UIBehaviours, panelName, isPress, onPress, submitValue, onSubmit);

}  // namespace game
