/*
 * Builds a table from text by creating each row through its runtime type, letting the reader fill
 * it in place, and adding it under its key once it is complete.
 */
#include "game/data/tables/rows/TableFile.h"

#include <stdexcept>

#include "engine/core/Json.h"

namespace game {
namespace {

// Climbs to the root type one base at a time, since toBase may move the pointer; a direct cast
// from void* would skip that.
StaticFix* AsStaticFix(const engine::Type& type, void* row) {
  return type.base ? AsStaticFix(type.base(), type.toBase(row)) : static_cast<StaticFix*>(row);
}

}  // namespace

Table<StaticFix> ParseRows(std::string_view text, const engine::Type& rowType) {
  Table<StaticFix> table;
  if (text.empty()) return table;

  std::shared_ptr<StaticFix> row;  // the row being read; its key is known only at its end
  const auto finishRow = [&] {
    if (!row) return;
    // Read the key before the row is moved away.
    const int key = row->Index();
    if (!table.Add(key, std::move(row))) throw std::runtime_error("two rows have the key " + std::to_string(key));
  };
  engine::ReadTable(text, rowType, [&] {
    // A new row's start is the sign that the previous one is complete.
    finishRow();
    void* place = rowType.make(nullptr);
    row.reset(AsStaticFix(rowType, place));
    return place;
  });
  // No further row follows the last one, so it is added here.
  finishRow();
  return table;
}

}  // namespace game
