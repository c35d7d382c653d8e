// What somebody was writing when its window went, with a call of some minutes or a lost line. It is there again when he
// opens it.
#pragma once

#include <string>

namespace engine::ui {
class InputField;
}  // namespace engine::ui

namespace game::kit {

// `what` names the field, whichever window it is in.
void KeepWhatIsTyped(engine::ui::InputField& field, const std::string& what);

}  // namespace game::kit
