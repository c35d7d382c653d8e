// From the text of a table's file to its rows.
#pragma once

#include <stdexcept>
#include <string>

#include "engine/core/Json.h"
#include "game/data/tables/rows/Table.h"

namespace game {

namespace rows {

// Kept out of the template, of which there are 130.
[[gnu::noinline]] inline void ReadRows(std::string_view text, const engine::Type& type,
                                       engine::FunctionRef<void*()> beginRow,
                                       engine::FunctionRef<std::optional<int>()> endRow) {
  if (text.empty()) return;
  bool begun = false;
  const auto finish = [&] {
    if (const auto takenKey = std::exchange(begun, true) ? endRow() : std::nullopt)
      throw std::runtime_error("two rows have the key " + std::to_string(*takenKey));
  };
  engine::ReadTable(text, type, [&] {
    finish();
    return beginRow();
  });
  finish();
}

}  // namespace rows

// An empty text is an empty table. Throws if the text is no list of rows or has a key twice.
template <class Row>
Table<Row> ParseTable(std::string_view text) {
  Table<Row> table;
  std::shared_ptr<Row> row;
  const auto beginRow = [&]() -> void* { return (row = std::make_shared<Row>()).get(); };
  const auto endRow = [&] {
    const int key = row->Row::Index();
    return table.Add(key, std::move(row)) ? std::nullopt : std::optional(key);
  };
  rows::ReadRows(text, engine::TypeOf<Row>(), beginRow, endRow);
  return table;
}

}  // namespace game
