// Bytes.h has bytes as hexadecimal text, numbers as bytes, and random bytes for secrets.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

std::string ToHex(std::string_view bytes);
std::optional<std::string> FromHex(std::string_view text);
std::string SecureRandomBytes(size_t count);

// AppendUint32 writes little-endian. ReadUint32 takes the first four bytes; missing ones count as 0.
void AppendUint32(std::string& bytes, uint32_t number);
uint32_t ReadUint32(std::string_view bytes);

}  // namespace engine
