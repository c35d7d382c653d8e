#include "engine/relay/RelayWire.h"

#include <stdexcept>

namespace engine {

std::string WriteRelayTable(const RelayTable& table) {
  std::string bytes;
  for (const auto& [key, value] : table) {
    if (value.size() > UINT8_MAX) throw std::length_error("a value is too long for a relay table");
    bytes += char(key);
    bytes += char(value.size());
    bytes += value;
  }
  return bytes;
}

RelayTable ReadRelayTable(std::string_view bytes) {
  RelayTable table;
  while (bytes.size() >= 2) {
    const auto key = uint8_t(bytes[0]), size = uint8_t(bytes[1]);
    if (bytes.size() < size_t(2) + size) break;
    table[key] = bytes.substr(2, size);
    bytes.remove_prefix(size_t(2) + size);
  }
  return table;
}

}  // namespace engine
