#include "services/accounts/AccountFile.h"

#include <fmt/format.h>
#include <zlib.h>

#include <algorithm>

#include "services/Answer.h"

namespace services {
namespace {

constexpr int kFileVersion = 2;
constexpr std::string_view kLineStart = R"({"checksum":")", kBareStart = R"({"userID":")";
constexpr size_t kChecksumDigits = 8;

std::string Checksum(std::string_view bytes) {
  return fmt::format("{:08x}", crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}

// The length of the whole line that the text begins with, or 0. Its newline may be lost, or have become another byte.
size_t WholeLineAt(std::string_view text) {
  constexpr size_t kSummedFrom = kLineStart.size() + kChecksumDigits;
  if (!text.starts_with(kLineStart)) return 0;
  const std::string_view line = text.substr(0, std::min(text.find('\n'), text.find(kLineStart, 1)));
  for (size_t end = line.size(), tries = 2; tries > 0; --tries) {
    end = line.rfind('}', end);
    if (end == line.npos || end < kSummedFrom) return 0;
    const std::string_view summed = line.substr(kSummedFrom, end + 1 - kSummedFrom);
    if (Checksum(summed) == line.substr(kLineStart.size(), kChecksumDigits)) return end + 1;
    --end;
  }
  return 0;
}

size_t BareLineAt(std::string_view text) {
  return text.starts_with(kBareStart) ? std::min(text.find('\n'), text.size()) : 0;
}

// False if the line is of no use after all.
bool ReadLine(std::string_view text, std::vector<Account>& into) {
  const std::optional<json::value> line = engine::TryParseJson(text);
  if (!line || !line->is_object()) return false;
  if (engine::JsonValue<int>(line->get_object(), "version") > kFileVersion)
    throw std::runtime_error("it was written by a later version of the game; use that one, or another --home");
  try {
    const json::value* accounts = line->get_object().if_contains("accounts");
    for (const json::value& record : accounts ? accounts->as_array() : json::array(1, *line))
      into.push_back(ReadAccount(record));
    return true;
  } catch (const std::exception&) {
    return false;
  }
}

}  // namespace

std::string AccountLine(std::span<const Account> accounts) {
  json::array records;
  for (const Account& account : accounts) records.push_back(WriteAccount(account));
  const std::string summed = fmt::format(R"(","version":{},"accounts":{}}})", kFileVersion, ToJsonText(records));
  return std::string(kLineStart) + Checksum(summed) + summed + '\n';
}

AccountLines ReadAccountLines(std::string_view text) {
  AccountLines read;
  const bool bare = text.find(kLineStart) == text.npos;
  for (int line = 1; !text.empty();) {
    size_t size = bare ? BareLineAt(text) : WholeLineAt(text);
    if (size == 0 || !ReadLine(text.substr(0, size), read.accounts)) {
      size = std::min({text.find('\n'), text.find(kLineStart, 1), text.size()});
      if (size > 0) read.damage.push_back({line, size});
    }
    text.remove_prefix(size);
    if (!text.starts_with('\n')) continue;
    text.remove_prefix(1);
    ++line;
  }
  return read;
}

}  // namespace services
