// KeepWhatIsTyped keeps an unfinished text when its window closes, for example because of a lost connection. The text
// is there again when the player opens the window.
#pragma once

#include <string>

namespace engine::ui {
class InputField;
}  // namespace engine::ui

namespace game::kit {

// `what` names the field, in whichever window it is.
void KeepWhatIsTyped(engine::ui::InputField& field, const std::string& what);

}  // namespace game::kit
