// The player types into a field when a cover comes up over it. That takes the keys from the field until it has gone,
// and what he still types before he looks up presses nothing.
#pragma once

namespace game::kit {

void MindTypist();  // once a frame, as soon as it is decided who hears the keys

}  // namespace game::kit
