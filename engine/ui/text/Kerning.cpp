#include "engine/ui/text/Kerning.h"

#include <bit>
#include <set>

namespace engine::ui {
namespace {

constexpr uint32_t kPairLookup = 2;
constexpr uint32_t kExtensionLookup = 9;
constexpr uint32_t kHasAdvance = 4;  // Bit of a value format; each bit stands for one word of the value.

}  // namespace

Kerning::Kerning(std::vector<uint8_t> table) : table_(std::move(table)) {
  const size_t features = Follow(0, 6);
  std::set<uint32_t> used;
  for (uint32_t i = 0; i < Word(features); ++i) {
    const size_t record = 2 + i * 6;
    if (Word(features + record) != ('k' << 8 | 'e') || Word(features + record + 2) != ('r' << 8 | 'n')) continue;
    const size_t feature = Follow(features, record + 4);
    for (uint32_t k = 0; k < Word(feature + 2); ++k) used.insert(Word(feature + 4 + k * 2));
  }
  for (const uint32_t index : used) AddLookup(Follow(Follow(0, 8), 2 + index * 2));
}

void Kerning::AddLookup(size_t lookup) {
  for (uint32_t i = 0; i < Word(lookup + 4); ++i) {
    const size_t part = Follow(lookup, 6 + i * 2);
    if (Word(lookup) == kPairLookup) pairTables_.push_back(part);
    if (Word(lookup) == kExtensionLookup && Word(part + 2) == kPairLookup) {
      pairTables_.push_back(part + (Word(part + 4) << 16 | Word(part + 6)));
    }
  }
}

int Kerning::Between(uint32_t first, uint32_t second) const {
  for (const size_t pairs : pairTables_) {
    if (const auto adjustment = Adjustment(pairs, first, second)) return *adjustment;
  }
  return 0;
}

std::optional<uint32_t> Kerning::CoverageIndex(size_t coverage, uint32_t glyph) const {
  const bool ranges = Word(coverage) == 2;
  for (uint32_t i = 0; i < Word(coverage + 2); ++i) {
    const size_t entry = coverage + 4 + i * (ranges ? 6 : 2);
    if (Word(entry) > glyph) break;
    if (!ranges && Word(entry) == glyph) return i;
    if (ranges && glyph <= Word(entry + 2)) return Word(entry + 4) + glyph - Word(entry);
  }
  return std::nullopt;
}

uint32_t Kerning::ClassOf(size_t classes, uint32_t glyph) const {
  if (Word(classes) == 1) {
    const uint32_t index = glyph - Word(classes + 2);
    return index < Word(classes + 4) ? Word(classes + 6 + index * 2) : 0;
  }
  for (uint32_t i = 0; i < Word(classes + 2); ++i) {
    const size_t range = classes + 4 + i * 6;
    if (Word(range) <= glyph && glyph <= Word(range + 2)) return Word(range + 4);
  }
  return 0;
}

std::optional<int> Kerning::Adjustment(size_t pairs, uint32_t first, uint32_t second) const {
  const auto covered = CoverageIndex(Follow(pairs, 2), first);
  const uint32_t format = Word(pairs + 4);
  if (!covered || !(format & kHasAdvance)) return std::nullopt;
  const size_t valuesSize = 2 * (std::popcount(format) + std::popcount(Word(pairs + 6)));
  const size_t advance = 2 * std::popcount(format & (kHasAdvance - 1));

  if (Word(pairs) == 2) {
    const size_t cell = ClassOf(Follow(pairs, 8), first) * Word(pairs + 14) + ClassOf(Follow(pairs, 10), second);
    return static_cast<int16_t>(Word(pairs + 16 + cell * valuesSize + advance));
  }
  const size_t partners = Follow(pairs, 10 + *covered * 2);
  for (uint32_t i = 0; i < Word(partners); ++i) {
    const size_t record = partners + 2 + i * (2 + valuesSize);
    if (Word(record) == second) return static_cast<int16_t>(Word(record + 2 + advance));
  }
  return std::nullopt;
}

}  // namespace engine::ui
