// Bytes as hexadecimal text, and bytes that nobody can guess.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

std::string ToHex(std::string_view bytes);
std::optional<std::string> FromHex(std::string_view text);
std::string SecureRandomBytes(size_t count);

}  // namespace engine
