/*
 * Bytes and text share one representation here, so the conversions return copies, and only
 * BytesToString changes the content, by trimming it. CopyBytes checks both ranges before it
 * writes. HttpGetInfo cuts a query text into a table.
 */
#include "game/framework/scripted/DataUtils.h"

#include "engine/core/Strings.h"

namespace game::scriptframe {

std::string DataUtils::BytesToString(const std::string& bytes) {
  HOOK(&DataUtils::BytesToString, bytes);
  return std::string(Trim(bytes));
}

void DataUtils::CopyBytes(std::string& copyTo, int offsetTo, const std::string& copyFrom, int offsetFrom, int count) {
  HOOK(&DataUtils::CopyBytes, copyTo, offsetTo, copyFrom, offsetFrom, count);
  // Negative values are refused before the casts, which would turn them into huge sizes. The sum
  // is made in size_t because two large ints could overflow. Offset 3 with count 2 needs at least
  // 5 bytes.
  const auto fits = [count](const std::string& bytes, int offset) {
    return offset >= 0 && count >= 0 && size_t(offset) + size_t(count) <= bytes.size();
  };
  if (!fits(copyTo, offsetTo) || !fits(copyFrom, offsetFrom)) throw std::out_of_range("CopyBytes: out of range");
  // As many bytes go in as come out, so copyTo keeps its length.
  copyTo.replace(size_t(offsetTo), size_t(count), copyFrom, size_t(offsetFrom), size_t(count));
}

std::optional<Dictionary<std::string, std::string>> DataUtils::HttpGetInfo(const std::string& info) {
  HOOK(&DataUtils::HttpGetInfo, info);
  if (info.empty()) return std::nullopt;
  Dictionary<std::string, std::string> table;
  for (const std::string_view pair : Split(info, '&'))
    if (const auto parts = Split(pair, '='); parts.size() >= 2) table.Add(std::string(parts[0]), std::string(parts[1]));
  return table;
}

std::string DataUtils::StringToBytes(const std::string& text) {
  HOOK(&DataUtils::StringToBytes, text);
  return text;
}

std::string DataUtils::StringToUTFBytes(const std::string& text) {
  HOOK(&DataUtils::StringToUTFBytes, text);
  return text;
}

}  // namespace game::scriptframe
