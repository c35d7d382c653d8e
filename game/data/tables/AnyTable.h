// AnyTable is a design table whose row type is known only at run time. The loader, the checker and scripts work with
// it.
#pragma once

#include "game/data/tables/rows/TableFile.h"

namespace game {

struct TableInfo {
  std::string_view path{};
  std::string_view key{};  // the column
  engine::TypeGetter row = nullptr;
};

const TableInfo& InfoOf(TableId id);

class AnyTable {
 public:
  explicit AnyTable(TableId id) : info_(InfoOf(id)) {}

  // Fill takes new rows. For a broken file it throws and keeps the old ones.
  void Fill(std::string_view text);
  // Translate lays another language over the rows. Its file has the same form, but only the key and the texts of each
  // row.
  void Translate(std::string_view text);

  const TableInfo& Info() const { return info_; }
  const Table<StaticFix>& Rows() const { return rows_; }
  const StaticFix* Find(int key) const;

  // RowsOf returns the rows under their own type. The typed table is made at the first call, so that only the code that
  // uses a table pays for compiling it; from then on every Fill refills the same Table.
  template <class Row>
  const Table<Row>& RowsOf() const {
    if (!typed_) {
      typed_ = std::make_shared<Table<Row>>(RowsAs<Row>(rows_));
      refill_ = [](void* typed, const Table<StaticFix>& rows) { *static_cast<Table<Row>*>(typed) = RowsAs<Row>(rows); };
    }
    return *static_cast<const Table<Row>*>(typed_.get());
  }

 private:
  const TableInfo& info_;
  Table<StaticFix> rows_;
  mutable std::shared_ptr<void> typed_;
  mutable void (*refill_)(void* typed, const Table<StaticFix>& rows) = nullptr;
};

}  // namespace game
