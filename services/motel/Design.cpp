/*
 * Reads the content folder and keeps the parsed service files and the map for later calls.
 * FindItem chooses a table by the item's kind, which is worked out from the table's path. Since
 * const methods fill the caches, even lookups have to stay on one thread.
 */
#include "services/motel/Design.h"

#include "engine/core/Files.h"
#include "game/data/tables/rows/AllRows.h"

namespace services {
namespace {

constexpr const char* kMotelMap = "DataCenter/SceneMap/Motel2.0.as.json";

template <class Row>
const game::Item_Fix* FindAs(const Design& design, int id) {
  if constexpr (std::is_base_of_v<game::Item_Fix, Row>)
    return design.Find<Row>(id);
  else
    return nullptr;
}

// The file name of an item table begins with the number of its kind. KindOfItemsIn returns 0 for any other file.
constexpr int KindOfItemsIn(std::string_view path) {
  constexpr std::string_view kFolder = "ItemDataBase/";
  if (!path.starts_with(kFolder)) return 0;
  int kind = 0;
  // A file name that begins with 31 gives 3, then 3 * 10 + 1 = 31.
  for (path.remove_prefix(kFolder.size()); path[0] >= '0' && path[0] <= '9'; path.remove_prefix(1))
    kind = kind * 10 + path[0] - '0';
  return kind;
}

struct TableOfItems {
  int kind;
  const game::Item_Fix* (*find)(const Design&, int id);
};
constexpr TableOfItems kTables[] = {
#define TABLE(Row, path, key) {KindOfItemsIn(path), FindAs<game::Row>},
#include "game/data/tables/rows/TableList.def"
#undef TABLE
};

}  // namespace

const game::Item_Fix* Design::FindItem(int type, int id) const {
  for (const TableOfItems& table : kTables) {
    // Tables that hold no items have kind 0, so type 0 must not match them.
    if (table.kind == type && type != 0) return table.find(*this, id);
  }
  return nullptr;
}

const boost::json::value& Design::ServiceFile(const std::string& name) const {
  if (const auto known = files_.find(name); known != files_.end()) return known->second;
  const std::filesystem::path file = content_ / "Services" / name;
  const std::optional<std::string> text = engine::Files::ReadText(file);
  if (!text) throw std::runtime_error("cannot read " + file.string());
  // Map entries stay in place when others are added, so references returned earlier remain valid.
  return files_[name] = engine::ParseJson(*text);
}

bool Design::IsUnderScenery(int x, int z) const {
  constexpr int kUsable = 1;
  if (cells_.empty()) {
    const auto map = engine::ParseJson(engine::Files::ReadText(content_ / kMotelMap).value_or(""));
    // NodesJson is a string that itself contains JSON, hence the second parse.
    cells_ = engine::FromJson<decltype(cells_)>(engine::ParseJson(map.at_pointer("/graphs/0/NodesJson").as_string()));
  }
  // A negative coordinate becomes a huge size_t and so counts as beyond the edge.
  return size_t(x) >= cells_.size() || size_t(z) >= cells_[x].size() || cells_[x][z] != kUsable;
}

std::string Design::ReadTable(std::string_view path) const {
  return engine::Files::ReadText(content_ / "DataSheet" / path).value_or("");
}

}  // namespace services
