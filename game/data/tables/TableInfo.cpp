// The one file that knows all row types.
#include "engine/scene/TypeTable.h"
#include "game/data/tables/AnyTable.h"
#include "game/data/tables/rows/AllRows.h"

namespace game {

constexpr TableInfo kTables[] = {
#define TABLE(Row, path, key) {path, #key, engine::TypeOf<Row>},
#include "game/data/tables/rows/TableList.def"
#undef TABLE
};

const TableInfo& InfoOf(TableId id) {
  return kTables[size_t(id)];
}

void RegisterRowTypes(engine::TypeTable& types) {
#define TABLE(Row, path, key) types.Add<Row>();
#include "game/data/tables/rows/TableList.def"
#undef TABLE
}

}  // namespace game
