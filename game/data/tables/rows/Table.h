// Table is a design table: rows by their key, in the order of the file. This header also declares every row type, with
// its file and its place in the list of tables.
#pragma once

#include <memory>
#include <string_view>

#include "engine/core/Dictionary.h"

namespace game {

// Rows are shared pointers, so that code can keep a row after a change of language has replaced it in its table.
template <class Row>
using Table = engine::Dictionary<int, std::shared_ptr<Row>>;

enum class TableId {
#define TABLE(Row, path, key) Row,
#include "game/data/tables/rows/TableList.def"
#undef TABLE
  Count
};

// TableOf is undefined for a type that has no table.
template <class Row>
struct TableOf;

#define TABLE(Row, path, key)                       \
  struct Row;                                       \
  template <>                                       \
  struct TableOf<Row> {                             \
    static constexpr TableId kId = TableId::Row;    \
    static constexpr std::string_view kPath = path; \
  };
#include "game/data/tables/rows/TableList.def"
#undef TABLE

template <class Row>
inline constexpr std::string_view kTablePath = TableOf<Row>::kPath;

}  // namespace game
