/*
 * Converts bytes to hexadecimal text and back, stores numbers as little-endian bytes, and draws
 * random bytes from OpenSSL.
 */
#include "engine/core/Bytes.h"

#include <openssl/rand.h>

#include <charconv>
#include <stdexcept>

namespace engine {

std::string ToHex(std::string_view bytes) {
  constexpr char kDigits[] = "0123456789abcdef";
  std::string text;
  // The loop variable is unsigned because a negative char would index before the digits; byte 0xAF
  // gives "af".
  for (const unsigned char byte : bytes) text += {kDigits[byte >> 4], kDigits[byte & 15]};
  return text;
}

std::optional<std::string> FromHex(std::string_view text) {
  if (text.size() % 2 != 0) return std::nullopt;
  std::string bytes;
  for (const char* pair = text.data(); pair != text.data() + text.size(); pair += 2) {
    unsigned char byte = 0;
    // Parsing stops at the first character that is no hexadecimal digit, so "1g" ends one short
    // and is refused.
    if (std::from_chars(pair, pair + 2, byte, 16).ptr != pair + 2) return std::nullopt;
    bytes += char(byte);
  }
  return bytes;
}

std::string SecureRandomBytes(size_t count) {
  std::string bytes(count, '\0');
  if (RAND_bytes(reinterpret_cast<unsigned char*>(bytes.data()), int(count)) != 1)
    throw std::runtime_error("the system has no randomness to give");
  return bytes;
}

void AppendUint32(std::string& bytes, uint32_t number) {
  for (int shift = 0; shift < 32; shift += 8) bytes += char(number >> shift);
}

uint32_t ReadUint32(std::string_view bytes) {
  uint32_t number = 0;
  // Without the cast to uint8_t, a byte from 0x80 up could be sign-extended and set all higher
  // bits.
  for (size_t i = 0; i < 4 && i < bytes.size(); ++i) number |= uint32_t(uint8_t(bytes[i])) << (8 * i);
  return number;
}

}  // namespace engine
