// Design holds the design tables as the servers read them: the game's own files, each loaded on first use. Only for the
// servers' thread.
#pragma once

#include <fmt/format.h>

#include <filesystem>
#include <map>

#include "engine/core/Json.h"
#include "game/data/tables/rows/Config.h"
#include "game/data/tables/rows/ParsedCells.h"
#include "game/data/tables/rows/TableFile.h"

namespace game {
struct Item_Fix;
}

namespace services {

class Design {
 public:
  explicit Design(std::filesystem::path content) : content_(std::move(content)) {}

  template <class Row>
  const game::Table<Row>& All() const {
    std::shared_ptr<void>& table = tables_[game::TableOf<Row>::kId];
    if (!table) table = std::make_shared<game::Table<Row>>(Load<Row>());
    return *static_cast<const game::Table<Row>*>(table.get());
  }

  template <class Row>
  const Row* Find(int key) const {
    return All<Row>().Get(key).get();
  }

  // Get is for keys that come from the tables or from an account: a missing row is broken data, and throws.
  template <class Row>
  const Row& Get(int key) const {
    const Row* row = Find<Row>(key);
    if (!row) throw std::runtime_error(fmt::format("{} has no row {}", Row::kName, key));
    return *row;
  }

  // Last returns the last row for which the test holds, or null.
  template <class Row, class Test>
  const Row* Last(Test test) const {
    const Row* found = nullptr;
    for (const auto& entry : All<Row>()) {
      if (test(*entry.second)) found = entry.second.get();
    }
    return found;
  }

  template <class T = int>
  T Value(game::Config key, T fallback = T()) const {
    return game::ValueIn<T>(All<game::ConfigFix>(), key, fallback);
  }

  // FindItem looks in the table of the item's kind. It returns null if there is no such item.
  const game::Item_Fix* FindItem(int type, int id) const;
  bool HasItem(int type, int id) const { return FindItem(type, id) != nullptr; }
  // ServiceFile returns a file of content/Services.
  const boost::json::value& ServiceFile(const std::string& name) const;
  // IsUnderScenery reads the motel's map, as the game does. It is also true beyond the map's edge.
  bool IsUnderScenery(int x, int z) const;

 private:
  template <class Row>
  game::Table<Row> Load() const {
    game::Table<Row> table = game::ParseTable<Row>(ReadTable(game::kTablePath<Row>));
    if constexpr (requires(Row & row) { game::ParseCells(row); }) {
      for (const auto& entry : table) game::ParseCells(*entry.second);
    }
    return table;
  }

  std::string ReadTable(std::string_view path) const;

  std::filesystem::path content_;
  mutable std::map<game::TableId, std::shared_ptr<void>> tables_;
  mutable std::map<std::string, boost::json::value> files_;
  mutable std::vector<std::vector<int>> cells_;
};

}  // namespace services
