// Kerning is the spacing of letter pairs, read from an OpenType font's GPOS table, which FreeType leaves to its
// callers.
#pragma once
#include <cstdint>
#include <optional>
#include <vector>

namespace engine::ui {

class Kerning {
 public:
  Kerning() = default;
  explicit Kerning(std::vector<uint8_t> table);

  // Between returns what to add to the first glyph's advance, in font units.
  int Between(uint32_t first, uint32_t second) const;

 private:
  uint32_t Word(size_t at) const { return at + 1 < table_.size() ? table_[at] << 8 | table_[at + 1] : 0; }
  size_t Follow(size_t base, size_t field) const { return base + Word(base + field); }
  void AddLookup(size_t lookup);
  std::optional<uint32_t> CoverageIndex(size_t coverage, uint32_t glyph) const;
  uint32_t ClassOf(size_t classes, uint32_t glyph) const;
  std::optional<int> Adjustment(size_t pairs, uint32_t first, uint32_t second) const;

  std::vector<uint8_t> table_;
  std::vector<size_t> pairTables_;
};

}  // namespace engine::ui
