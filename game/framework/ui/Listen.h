// Listen adds a listener to the widget on an object, for panels, their children and list rows. It does nothing if the
// object or the widget is missing.
#pragma once

#include <optional>
#include <string>

#include "game/Common.h"
#include "game/framework/ui/ClickSound.h"

namespace game {

using TextAction = Action<const std::string&>;

struct Listen {
  // ToClick runs the action first, then plays the sound.
  static void ToClick(Object* target, const Action<>& action, std::optional<SoundClip_UI> sound);
  static void ToClick(Object* target, const Action<Object*>& action, std::optional<SoundClip_UI> sound);
  static void ToSlider(Object* target, const Action<float>& action);
  static void ToToggle(Object* target, const Action<bool>& action);
  static void ToTyping(Object* target, const TextAction& action);
  static void ToEndOfEdit(Object* target, const TextAction& action);
};

}  // namespace game
