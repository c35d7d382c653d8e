/*
 * Runs every section that IN_STEP has listed against one telling of the server, and gathers a line
 * of text for each difference. InStep repeats this until nothing differs or the time is up, and
 * looks at the open windows only after the model agrees. The sections fetch the server's values
 * with UserInfo and Told and pass them to Records, which pairs list entries and hands them to
 * Record; that descends to single values, which Equal judges.
 */
#include "tests/support/instep/Comparison.h"

#include <fmt/ranges.h>

#include <boost/json/serialize.hpp>
#include <map>

#include "game/data/player/LoginInfo.h"
#include "tests/support/GameTest.h"

namespace game {
namespace {

constexpr double kRoundingOfFloats = 1e-3;

// The map lives inside a function so that it exists by the first call: sections are listed while
// static objects of other files are still being set up, in no fixed order among files.
auto& Sections() {
  static std::map<std::string, Comparison::Section> sections;
  return sections;
}

json::value ValueAt(const json::value& message, std::string_view name, std::string_view path) {
  json::error_code missing;
  const json::value* found = message.find_pointer(path, missing);
  if (!found) throw std::runtime_error(fmt::format("{} has no {}", name, path));
  return *found;
}

// A bool counts as 1 or 0, so true on one side equals 1 on the other.
std::optional<double> NumberIn(const json::value& value) {
  if (value.is_bool()) return value.get_bool();
  return value.is_number() ? std::optional(value.to_number<double>()) : std::nullopt;
}

std::multimap<std::string, json::value> ByIdentity(const json::value& list, const Comparison::Keys& identity) {
  std::multimap<std::string, json::value> records;
  for (const json::value& record : list.as_array()) {
    std::string name;
    // The serialized values serve both as the key for pairing and as the words that name the
    // record in a difference.
    for (const std::string& key : identity) name += " " + json::serialize(record.at(key));
    records.emplace(name, record);
  }
  return records;
}

}  // namespace

testing::AssertionResult GameTest::InStep(double seconds) {
  std::vector<std::string> differences;
  const auto agree = [&] {
    differences = Comparison::Differences(servers->WouldTell(model::Login().UserID));
    return differences.empty();
  };
  // Each try overwrites the differences, so after a timeout those of the last try are reported.
  if (WaitUntil(agree, seconds)) differences = OutdatedWindows();
  if (differences.empty()) return testing::AssertionSuccess();
  return testing::AssertionFailure() << fmt::format("\n{}", fmt::join(differences, "\n"));
}

bool Comparison::List(const char* name, Section section) {
  if (!Sections().emplace(name, section).second) throw std::logic_error(fmt::format("two sections are named {}", name));
  return true;
}

std::vector<std::string> Comparison::Differences(services::Telling told) {
  Comparison step(std::move(told));
  for (const auto& [name, section] : Sections()) {
    // A missing push or path throws. Caught here, it costs only the rest of its own section, and
    // the others still run.
    try {
      section(step);
    } catch (const std::exception& error) {
      step.differences_.push_back(fmt::format("{} cannot be compared: {}", name, error.what()));
    }
  }
  return step.differences_;
}

json::value Comparison::UserInfo(std::string_view path) const {
  return ValueAt(told_.userInfo, "the user info", path);
}

json::value Comparison::Told(std::string_view push, std::string_view path) const {
  for (auto each = told_.pushes.rbegin(); each != told_.pushes.rend(); ++each)
    if (each->first == push) return ValueAt(each->second, push, path);
  throw std::runtime_error(fmt::format("a sign-in gets no {}", push));
}

bool Comparison::WasTold(std::string_view push) const {
  return std::ranges::any_of(told_.pushes, [&](const auto& told) { return told.first == push; });
}

void Comparison::Equal(const std::string& what, const json::value& held, const json::value& due) {
  const auto first = NumberIn(held), second = NumberIn(due);
  // Two numbers may differ by less than 0.001: 2 and 2.0005 are equal, 2 and 2.01 are not.
  // Anything else must match exactly.
  if (first && second ? std::abs(*first - *second) < kRoundingOfFloats : held == due) return;
  differences_.push_back(fmt::format("{}: {} instead of {}", what, json::serialize(held), json::serialize(due)));
}

void Comparison::Record(const std::string& what, const json::value& held, const json::value& due, const Keys& ignored) {
  // Lists of equal length are compared place by place, so order matters here. Lists of different
  // lengths fall through to Equal, which reports them whole.
  if (held.is_array() && due.is_array() && held.get_array().size() == due.get_array().size()) {
    for (size_t i = 0; i < due.get_array().size(); ++i)
      Record(fmt::format("{} [{}]", what, i), held.at(i), due.at(i), ignored);
    return;
  }
  if (!held.is_object() || !due.is_object()) return Equal(what, held, due);

  int compared = 0;
  for (const json::key_value_pair& field : due.get_object()) {
    const std::string key(field.key());
    if (!held.get_object().contains(key) || std::ranges::count(ignored, key) > 0) continue;
    Record(what + ", " + key, held.at(key), field.value(), ignored);
    ++compared;
  }
  // Without this, two objects that share no key would pass as equal although nothing was compared.
  if (compared == 0) Equal(what + " (no key in common)", held, due);
}

void Comparison::Records(const std::string& what, const json::value& held, const json::value& due, const Keys& identity,
                         const Keys& ignored) {
  auto unmatched = ByIdentity(held, identity);
  for (const auto& [name, record] : ByIdentity(due, identity)) {
    // Extract takes out a single record, so duplicates pair off one for one: two due and one held
    // leave one missing. What remains in the end is only in the game.
    if (const auto match = unmatched.extract(name))
      Record(what + name, match.mapped(), record, ignored);
    else
      differences_.push_back(fmt::format("{}{} is missing in the game", what, name));
  }
  for (const auto& entry : unmatched)
    differences_.push_back(fmt::format("{}{} is only in the game", what, entry.first));
}

}  // namespace game
