// What is allowed as the name of a player or a motel.
#pragma once

#include <string_view>

namespace game::rules {

// IsBlank says whether a name shows nothing. Besides spaces there are other characters that are invisible.
bool IsBlank(std::string_view name);

// Trimmed removes the spaces at both ends, including those that only an input method or a foreign keyboard types.
std::string_view Trimmed(std::string_view name);

}  // namespace game::rules
