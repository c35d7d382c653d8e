// Conversions between bytes and texts, for scripts.
#pragma once

#include "game/Common.h"

namespace game::scriptframe {

// Bytes are kept in strings, and all text is UTF-8.
struct DataUtils {
  static std::string StringToBytes(const std::string& text);
  static std::string StringToUTFBytes(const std::string& text);
  static std::string BytesToString(const std::string& bytes);  // trimmed

  // Throws if either range leaves its bytes.
  static void CopyBytes(std::string& copyTo, int offsetTo, const std::string& copyFrom, int offsetFrom, int count);

  // The pairs of "a=1&b=2"; the first of a key wins. None for an empty text.
  static std::optional<Dictionary<std::string, std::string>> HttpGetInfo(const std::string& info);
};

}  // namespace game::scriptframe
