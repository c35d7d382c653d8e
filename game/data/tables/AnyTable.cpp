// The one file that knows all row types: the loaders are made here, from the list of tables.
#include "game/data/tables/AnyTable.h"

#include "engine/scene/TypeTable.h"
#include "game/data/tables/rows/AllRows.h"
#include "game/data/tables/rows/TableFile.h"

namespace game {
namespace {

template <class Row>
class TypedTable final : public AnyTable {
 public:
  static std::unique_ptr<AnyTable> Make() { return std::unique_ptr<AnyTable>(new TypedTable()); }

  void Fill(std::string_view text) override { rows_ = ParseTable<Row>(text); }
  const TableInfo& Info() const override { return InfoOf(TableOf<Row>::kId); }
  const void* Rows() const override { return &rows_; }
  std::shared_ptr<void> Find(int key) const override { return rows_.Get(key); }
  std::vector<int> Keys() const override { return rows_.Keys(); }

 private:
  Table<Row> rows_;
};

struct Loader {
  TableInfo info{};
  std::unique_ptr<AnyTable> (*make)() = nullptr;
};

constexpr Loader kLoaders[] = {
#define TABLE(Row, path, key) {{path, #key, engine::TypeOf<Row>}, TypedTable<Row>::Make},
#include "game/data/tables/rows/TableList.def"
#undef TABLE
};

}  // namespace

const TableInfo& InfoOf(TableId id) {
  return kLoaders[size_t(id)].info;
}

std::unique_ptr<AnyTable> AnyTable::Make(TableId id) {
  return kLoaders[size_t(id)].make();
}

void AnyTable::Translate(std::string_view text) {
  const engine::json::value translation = engine::ParseJson(text);
  for (const engine::json::value& texts : translation.as_array())
    if (const auto row = Find(engine::JsonValue<int>(texts.as_object(), Info().key)))
      engine::ReadNested(Info().row(), row.get(), texts);
}

void RegisterRowTypes(engine::TypeTable& types) {
#define TABLE(Row, path, key) types.Add<Row>();
#include "game/data/tables/rows/TableList.def"
#undef TABLE
}

}  // namespace game
