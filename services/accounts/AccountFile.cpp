/*
 * Turns accounts into checksummed, numbered lines of text and reads such text back, passing over
 * what is damaged. A line's end is found by its checksum, or by the newline for bare accounts;
 * then the line is parsed, and whatever fails becomes a damage entry while reading goes on behind
 * it. At last the lines are sorted by number, and the gaps tell which accounts may have lost a
 * newer state.
 */
#include "services/accounts/AccountFile.h"

#include <fmt/format.h>
#include <zlib.h>

#include <algorithm>

#include "services/Answer.h"

namespace services {
namespace {

constexpr int kFileVersion = 2;
constexpr std::string_view kLineStart = R"({"checksum":")", kBareStart = R"({"userID":")";
constexpr std::string_view kAccountsStart = R"("accounts":[)", kLineEnd = "]}";
constexpr size_t kChecksumDigits = 8;

std::string Checksum(std::string_view bytes) {
  return fmt::format("{:08x}", crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}

// WholeLineAt returns the length of the whole line that the text begins with, or 0. The line's newline may be missing,
// or have become another byte.
size_t WholeLineAt(std::string_view text) {
  constexpr size_t kSummedFrom = kLineStart.size() + kChecksumDigits;
  if (!text.starts_with(kLineStart)) return 0;
  // A line also ends where another begins, so a lost newline does not spoil both.
  const std::string_view line = text.substr(0, std::min(text.find('\n'), text.find(kLineStart, 1)));
  // The second try is for a newline that has become a brace: in `]}}` the first try sums one byte
  // too many and fails, and the second ends one brace earlier.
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

struct Line {
  int at = 0, number = 0;  // the line of the file, and the number written in it
  std::vector<Account> accounts{};
  std::vector<std::string> texts{};
};

// TextIn returns the text of one account. If the line has only one, its text is copied and not written anew.
std::string TextIn(std::string_view line, const json::array& accounts, size_t index) {
  const size_t start = line.find(kAccountsStart);
  if (accounts.size() > 1 || start == line.npos) return ToJsonText(accounts[index]);
  line.remove_prefix(start + kAccountsStart.size());
  return std::string(line.substr(0, line.rfind(kLineEnd)));
}

// ReadLine returns nothing for a line that cannot be used.
std::optional<Line> ReadLine(std::string_view text, int at) {
  std::optional<json::value> line = engine::TryParseJson(text);
  if (!line || !line->is_object()) return std::nullopt;
  json::object& keys = line->get_object();
  // This stands outside the try block so that it reaches the caller. As mere damage, the line
  // would be left out when the store writes the file anew.
  if (engine::JsonValue<int>(keys, "version") > kFileVersion)
    throw std::runtime_error("it was written by a later version of the game; use that one, or another --home");
  try {
    Line read{.at = at, .number = engine::JsonValue<int>(keys, "number")};
    json::array accounts = keys.contains("accounts") ? std::move(keys["accounts"].as_array()) : json::array(1, *line);
    for (size_t i = 0; i < accounts.size(); ++i) {
      read.texts.push_back(TextIn(text, accounts, i));
      read.accounts.push_back(ReadAccount(std::move(accounts[i])));
    }
    return read;
  } catch (const std::exception&) {
    return std::nullopt;
  }
}

// PutInOrder sorts the lines by their numbers, and reports those that are missing or were moved.
void PutInOrder(std::vector<Line>& lines, int saved, AccountLines& into) {
  // Taken before moved lines are reported, as only unread pieces can account for a gap.
  std::vector<AccountLines::Damage> unread = into.damage;
  for (size_t i = 1; i < lines.size(); ++i)
    if (lines[i].number < lines[i - 1].number)
      into.damage.push_back({lines[i].at, "it stands behind a later one, and is read before that"});
  // Lines without a number all have 0, and a stable sort keeps them in the file's order.
  std::ranges::stable_sort(lines, {}, &Line::number);

  Line before;
  for (Line& line : lines) {
    const int gap = line.number - before.number - 1;
    // Numbers 1, 2 and 5 leave a gap of 2. If one unread piece lies between, only one line is
    // reported as missing, but all accounts gathered so far may be outdated.
    if (gap > 0) {
      into.lost = into.accounts.size();
      const auto accountsForGap = [&](const auto& damage) { return damage.line > before.at && damage.line <= line.at; };
      const int missing = gap - int(std::ranges::count_if(unread, accountsForGap));
      if (missing > 0) into.damage.push_back({line.at, fmt::format("{} before it are missing", missing)});
    }
    std::ranges::move(line.accounts, std::back_inserter(into.accounts));
    std::ranges::move(line.texts, std::back_inserter(into.texts));
    before = {line.at, line.number};
  }

  // An unnumbered line that a kill has cut short was never saved, so it is no loss.
  const bool isNumbered = !lines.empty() && lines.front().number > 0;
  const int unreadBehind =
      int(std::ranges::count_if(unread, [&](const auto& damage) { return damage.line > before.at; }));
  // With `saved` at 9 and 7 as the last number read, two lines are lost. A kill before the store
  // has written its count leaves `saved` smaller than the last number; the result is then
  // negative, and nothing is lost.
  const int lostBehind = isNumbered && saved > 0 ? saved - before.number : unreadBehind;
  if (lostBehind > 0) into.lost = into.accounts.size();
  if (lostBehind > unreadBehind)
    into.damage.push_back({before.at, fmt::format("{} behind it are missing", lostBehind - unreadBehind)});
  into.last = isNumbered ? before.number : 0;
}

}  // namespace

std::string AccountText(const Account& account) {
  return ToJsonText(WriteAccount(account));
}

std::string AccountLine(std::span<const std::string> accountTexts, int number) {
  // The sum covers everything from the quote that closes the checksum to the last brace.
  // WholeLineAt cuts out the same range, so both must change together.
  const std::string summed = fmt::format(R"(","version":{},"number":{},{}{}{})", kFileVersion, number, kAccountsStart,
                                         fmt::join(accountTexts, ","), kLineEnd);
  return fmt::format("{}{}{}\n", kLineStart, Checksum(summed), summed);
}

std::string LinesOfOthers(std::string_view text, engine::FunctionRef<bool(const std::string& userID)> isKnown) {
  std::string others;
  while (!text.empty()) {
    const std::string_view line = text.substr(0, std::min(text.find('\n'), text.size() - 1) + 1);
    text.remove_prefix(line.size());
    // Only a line's first id is looked at, which is enough for the spare file, where each account
    // has its own line.
    const size_t start = line.find(kBareStart);
    const size_t id = start == line.npos ? line.size() : start + kBareStart.size();
    if (!isKnown(std::string(line.substr(id, line.find('"', id) - id)))) others += line;
  }
  return others;
}

AccountLines ReadAccountLines(std::string_view text, int saved) {
  AccountLines read;
  std::vector<Line> lines;
  const bool bare = text.find(kLineStart) == text.npos;
  for (int at = 1; !text.empty();) {
    size_t size = bare ? BareLineAt(text) : WholeLineAt(text);
    if (std::optional<Line> line = size > 0 ? ReadLine(text.substr(0, size), at) : std::nullopt) {
      lines.push_back(std::move(*line));
    } else {
      // This is 0 only before a newline, which is removed below, so every round shortens the text.
      size = std::min({text.find('\n'), text.find(kLineStart, 1), text.size()});
      if (size > 0)
        read.damage.push_back({at, fmt::format("{} damaged bytes are left out, and what they saved is undone", size)});
    }
    text.remove_prefix(size);
    if (!text.starts_with('\n')) continue;
    text.remove_prefix(1);
    ++at;
  }
  PutInOrder(lines, saved, read);
  return read;
}

}  // namespace services
