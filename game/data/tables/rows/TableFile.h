// From the text of a table's file to its rows.
#pragma once

#include <stdexcept>
#include <string>

#include "engine/core/Json.h"
#include "game/data/tables/rows/Table.h"

namespace game {

// An empty text is an empty table. Throws if the text is no list of rows or has a key twice.
template <class Row>
Table<Row> ParseTable(std::string_view text) {
  Table<Row> table;
  if (text.empty()) return table;

  std::shared_ptr<Row> row;
  const auto fileRow = [&] {
    if (!row) return;
    const int key = row->Index();
    if (!table.Add(key, std::move(row))) throw std::runtime_error("two rows have the key " + std::to_string(key));
  };
  engine::ReadTable(text, engine::TypeOf<Row>(), [&]() -> void* {
    fileRow();
    row = std::make_shared<Row>();
    return row.get();
  });
  fileRow();
  return table;
}

}  // namespace game
