// What the templates of StaticData are to scripts, which name a row type as text:
//   StaticData.Current():StaticFix("BuildingFix", 1024).BuildingName
#include "engine/script/Value.h"
#include "game/Common.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Config.h"

namespace game {
namespace {

const AnyTable& TableNamed(StaticData& data, const std::string& rowType) {
  for (int id = 0; id < int(TableId::Count); ++id)
    if (InfoOf(TableId(id)).row().name == rowType) return data.Load(TableId(id));
  throw std::runtime_error("there is no table of " + rowType);
}

script::Value RowOf(const AnyTable& table, int index) {
  std::shared_ptr<void> row = table.Find(index);
  return row ? script::Value::Of({table.Info().row}, std::move(row)) : nullptr;
}

// In a class of their own, since they bear the names of the templates that they stand for.
struct ForScripts {
  static script::Value StaticFix(StaticData& data, const std::string& rowType, int index) {
    return RowOf(TableNamed(data, rowType), index);
  }

  // A list, since a Lua table by key would lose the order.
  static script::Values AllStaticFix(StaticData& data, const std::string& rowType) {
    const AnyTable& table = TableNamed(data, rowType);
    script::Values rows;
    for (int key : table.Keys()) rows.push_back(RowOf(table, key));
    return rows;
  }

  static script::Value ConfigData(StaticData& data, Config key) {
    const ConfigFix* row = data.StaticFix<ConfigFix>(int(key));
    return row ? std::visit([](auto value) { return script::Value(value); }, row->Value()) : nullptr;
  }
};

const bool kStaticDataScriptsExposed =
    script::Expose<&StaticData::Current, &ForScripts::StaticFix, &ForScripts::AllStaticFix, &ForScripts::ConfigData>(
        "StaticData");

}  // namespace
}  // namespace game
