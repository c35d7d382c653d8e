// DataUtils converts between bytes and texts, for scripts.
#pragma once

#include "game/Common.h"

namespace game::scriptframe {

// Bytes are kept in strings, and all text is UTF-8.
struct DataUtils {
  static std::string StringToBytes(const std::string& text);
  static std::string StringToUTFBytes(const std::string& text);
  static std::string BytesToString(const std::string& bytes);  // trimmed

  // CopyBytes throws if either range does not fit its bytes.
  static void CopyBytes(std::string& copyTo, int offsetTo, const std::string& copyFrom, int offsetFrom, int count);

  // HttpGetInfo returns the pairs of "a=1&b=2"; if a key occurs twice, the first is kept. An empty text gives nullopt.
  static std::optional<Dictionary<std::string, std::string>> HttpGetInfo(const std::string& info);
};

}  // namespace game::scriptframe
