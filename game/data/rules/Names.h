// What passes for a name, of a player or a motel.
#pragma once

#include <string_view>

namespace game::rules {

// Nobody could read it: there are characters that show nothing, beside the plain blanks.
bool IsBlank(std::string_view name);

// Without the spaces at its ends, also those that only an input method or a foreign keyboard types.
std::string_view Trimmed(std::string_view name);

}  // namespace game::rules
