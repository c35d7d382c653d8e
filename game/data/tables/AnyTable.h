// A design table whose row type is known only at run time: what the loader, the checker and scripts work with.
#pragma once

#include <memory>
#include <string_view>

#include "engine/core/Type.h"
#include "game/data/tables/rows/Table.h"

namespace engine {
class TypeTable;
}

namespace game {

struct TableInfo {
  std::string_view path{};
  std::string_view key{};  // the column
  engine::TypeGetter row = nullptr;
};

const TableInfo& InfoOf(TableId id);

class AnyTable {
 public:
  static std::unique_ptr<AnyTable> Make(TableId id);  // empty
  virtual ~AnyTable() = default;

  // Puts new rows into the same Table. Throws on a broken file, and then keeps the old ones.
  virtual void Fill(std::string_view text) = 0;

  // Lays another language over the rows. Its file has the same form, but only the key and the texts of each row.
  void Translate(std::string_view text);

  virtual const TableInfo& Info() const = 0;
  virtual const void* Rows() const = 0;  // the Table<Row>
  virtual std::shared_ptr<void> Find(int key) const = 0;
  virtual std::vector<int> Keys() const = 0;
};

void RegisterRowTypes(engine::TypeTable& types);

}  // namespace game
