/*
 * Folds the section values of a battle's fingerprint into one number, in order, and compares two
 * fingerprints section by section to name the first that differs.
 */
#include "game/battle/world/StateHash.h"

namespace game {

uint64_t StateHash::Value() const {
  uint64_t whole = kEmpty;
  for (const Part& section : sections_) whole = Mixed(whole, section.value);
  return whole;
}

std::string_view StateHash::FirstDifference(const StateHash& other) const {
  if (sections_.size() != other.sections_.size()) return "the number of sections";
  for (size_t i = 0; i < sections_.size(); ++i)
    if (sections_[i].value != other.sections_[i].value) return i ? sections_[i].name : "the start";
  return {};
}

}  // namespace game
