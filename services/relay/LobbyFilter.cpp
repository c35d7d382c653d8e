/*
 * Turns a client's filter text into a few checked terms and tests listed rooms against them. Parse
 * lets through only known properties, known comparisons and whole numbers, and Holds and Fits rely
 * on that. All terms must hold for a room to fit.
 */
#include "services/relay/LobbyFilter.h"

#include <algorithm>
#include <charconv>
#include <sstream>

namespace services {
namespace {

constexpr size_t kMostTerms = 4, kLongestFilter = 200;
constexpr std::string_view kProperties[] = {"C0", "C1"};
constexpr std::string_view kComparisons[] = {"=", "<", ">", "<=", ">=", "<>"};

template <class Words>
bool IsOneOf(const Words& words, const std::string& word) {
  return std::find(std::begin(words), std::end(words), word) != std::end(words);
}

// Once "=" and "<>" are dealt with, the first character gives the direction, and a second one can
// only be "=", which lets equal numbers through too.
bool Holds(int64_t value, std::string_view comparison, int64_t number) {
  if (comparison == "=") return value == number;
  if (comparison == "<>") return value != number;
  const bool less = comparison[0] == '<';
  return (less ? value < number : value > number) || (comparison.size() > 1 && value == number);
}

}  // namespace

std::optional<LobbyFilter> LobbyFilter::Parse(std::string_view text) {
  if (text.size() > kLongestFilter) return std::nullopt;
  LobbyFilter filter;
  std::istringstream words{std::string(text)};
  // Starting with "AND" makes the loop read the first term like the later ones. Any other joining
  // word ends the loop and refuses the text.
  for (std::string joint = "AND"; joint == "AND";) {
    Term term;
    std::string number;
    words >> term.property >> term.comparison >> number;
    const auto [end, error] = std::from_chars(number.data(), number.data() + number.size(), term.number);
    if (!IsOneOf(kProperties, term.property) || !IsOneOf(kComparisons, term.comparison)) return std::nullopt;
    // The number must use up the whole word: "2x" is refused, and so is a missing number, as after
    // a trailing "AND".
    if (error != std::errc() || end != number.data() + number.size()) return std::nullopt;
    filter.terms_.push_back(std::move(term));
    // The only way to success: the text ends right after a complete term.
    if (!(words >> joint)) return filter;
    if (filter.terms_.size() == kMostTerms) return std::nullopt;
  }
  return std::nullopt;
}

int LobbyFilter::Wanted(std::string_view property) const {
  for (const Term& term : terms_)
    if (term.property == property && term.comparison == "=") return static_cast<int>(term.number);
  return 0;
}

bool LobbyFilter::Fits(const boost::json::object& listed) const {
  return std::all_of(terms_.begin(), terms_.end(), [&](const Term& term) {
    const boost::json::value* value = listed.if_contains(term.property);
    return value && value->is_int64() && Holds(value->get_int64(), term.comparison, term.number);
  });
}

}  // namespace services
