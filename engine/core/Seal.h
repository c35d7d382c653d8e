// Seal makes a secret, such as the login token, unreadable in the file that stores it. The key lies apart, in a file of
// the persistent folder that only its owner may read.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Seal returns printable text that can be stored anywhere.
std::string Seal(std::string_view secret);

// Unseal returns nothing if the text was changed, or sealed with another key.
std::optional<std::string> Unseal(std::string_view sealed);
// ReadSealed unseals a whole file. It returns nothing also if there is no such file.
std::optional<std::string> ReadSealed(const std::filesystem::path& file);

}  // namespace engine
