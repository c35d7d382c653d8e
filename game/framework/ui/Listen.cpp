/*
 * Connects actions to the signals of widgets. The public methods differ in the signal they name
 * and share the Add template, which looks up the widget. ToClick may add a second listener for the
 * sound.
 */
#include "game/framework/ui/Listen.h"

#include "engine/ui/Widgets.h"
#include "game/framework/ui/UIBases.h"

namespace game {
namespace {

// Widget is deduced from the signal, so &ui::Slider::changed makes this look for a Slider. A null
// target is passed over silently, but a missing widget is logged.
template <class Widget, class... A>
void Add(Object* target, Signal<A...> Widget::*signal, const Action<A...>& action) {
  if (!target) return;
  if (Widget* widget = target->Get<Widget>())
    (widget->*signal).Add(action);
  else
    Log::Warning("{} has no {} to listen to", target->Path(), TypeOf<Widget>().name);
}

}  // namespace

void Listen::ToClick(Object* target, const Action<>& action, std::optional<SoundClip_UI> sound) {
  Add(target, &ui::Button::clicked, action);
  // Without this check, a missing button would be logged a second time for the sound.
  if (!target || !target->Get<ui::Button>()) return;
  if (Action<> play; sound && UIBases::TryGetClipsAct(*sound, play)) Add(target, &ui::Button::clicked, play);
}

void Listen::ToClick(Object* target, const Action<Object*>& action, std::optional<SoundClip_UI> sound) {
  // The lambda holds a Ref and reads the object from it at the time of the click.
  ToClick(target, Action<>([action, button = Ref<Object>(target)] { action(button.Get()); }), sound);
}

void Listen::ToSlider(Object* target, const Action<float>& action) {
  Add(target, &ui::Slider::changed, action);
}

void Listen::ToToggle(Object* target, const Action<bool>& action) {
  Add(target, &ui::Toggle::changed, action);
}

void Listen::ToTyping(Object* target, const TextAction& action) {
  Add(target, &ui::InputField::changed, action);
}

void Listen::ToEndOfEdit(Object* target, const TextAction& action) {
  Add(target, &ui::InputField::editEnded, action);
}

}  // namespace game
