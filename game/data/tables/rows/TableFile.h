// ParseRows and ParseTable turn the text of a table's file into rows.
#pragma once

#include "game/data/tables/rows/StaticFix.h"
#include "game/data/tables/rows/Table.h"

namespace game {

// ParseRows returns an empty table for an empty text. It throws if the text is no list of rows or has a key twice.
Table<StaticFix> ParseRows(std::string_view text, const engine::Type& rowType);

// RowsAs returns the same rows as a base of their type, or as the type itself.
template <class To, class From>
Table<To> RowsAs(const Table<From>& rows) {
  Table<To> table;
  for (const auto& [key, row] : rows) table.Add(key, std::static_pointer_cast<To>(row));
  return table;
}

template <class Row>
Table<Row> ParseTable(std::string_view text) {
  return RowsAs<Row>(ParseRows(text, engine::TypeOf<Row>()));
}

}  // namespace game
