// The templates of this folder for scripts, which name a type by its class or as text:
//   StaticData.Current():StaticFix(BuildingFix, 1024).BuildingName
//   Configs.Manager():GetData(UIPanelData).outerTaskOpenTime
//   TxTExtensions.txt_f(TxT.DayTime, 3)
#include "engine/script/Value.h"
#include "game/Common.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/Config.h"
#include "game/data/tables/rows/Item_Fix.h"
#include "game/framework/Configs.h"

namespace game {
namespace {

const AnyTable& TableNamed(StaticData& data, const std::string& rowType) {
  for (int id = 0; id < int(TableId::Count); ++id)
    if (InfoOf(TableId(id)).row().name == rowType) return data.Load(TableId(id));
  throw std::runtime_error(fmt::format("there is no table of \"{}\"", rowType));
}

FormatArgument ArgumentOf(const script::Value& value) {
  if (value.IsNil()) return "";
  switch (value.HeldType().type().kind) {
    case Kind::Bool:
      return value.As<bool>();
    case Kind::Int:
      return value.As<int64_t>();
    case Kind::Float:
      return value.As<float>();
    default:
      return value.As<std::string>();
  }
}

// ForScripts is a class, because its functions have the names of the templates that they stand for.
struct ForScripts {
  using Row = std::shared_ptr<game::StaticFix>;

  static Row StaticFix(StaticData& data, const std::string& rowType, int index) {
    return TableNamed(data, rowType).Rows().Get(index);
  }

  // AllStaticFix returns a list, because a Lua table by key would lose the order.
  static std::vector<Row> AllStaticFix(StaticData& data, const std::string& rowType) {
    return TableNamed(data, rowType).Rows().Values();
  }

  // ConvertItemFixData takes rows by id, and leaves out those that describe no item.
  static Table<Item_Fix> ConvertItemFixData(const Table<game::StaticFix>& rows) {
    Table<Item_Fix> items;
    for (const auto& [id, row] : rows)
      if (auto item = std::dynamic_pointer_cast<Item_Fix>(row)) items.Add(id, std::move(item));
    return items;
  }

  static script::Value Value(Config key) {
    const ConfigFix* row = StaticData::Current().StaticFix<ConfigFix>(int(key));
    return row ? std::visit([](auto value) { return script::Value(value); }, row->Value()) : nullptr;
  }

  static script::Value ConfigData(StaticData&, Config key) { return Value(key); }

  static script::Value Load(Configs& configs, const std::string& path, const std::string& typeName) {
    const Type* type = TypeTable::Current().Find(typeName);
    if (!type || type->kind != Kind::Record || !type->make) throw std::runtime_error(typeName + " is no record");
    std::shared_ptr<void> asset = configs.Load(path, *type);
    return asset ? script::Value::Of({type->self}, std::move(asset)) : nullptr;
  }

  static script::Value GetData(Configs& configs, const std::string& typeName, std::optional<std::string> name) {
    return Load(configs, Configs::ConfigsRoot + name.value_or(typeName), typeName);
  }

  static std::string txt_f(TxT id, const script::Values& values) {
    std::vector<FormatArgument> arguments;
    for (const script::Value& value : values) arguments.push_back(ArgumentOf(value));
    return TxTExtensions::Filled(id, arguments);
  }
};

const bool kStaticDataScriptsExposed[] = {
    script::Expose<&StaticData::Current, &ForScripts::StaticFix, &ForScripts::AllStaticFix, &ForScripts::ConfigData,
                   &ForScripts::ConvertItemFixData>("StaticData"),
    script::Expose<&StaticFix::Index>(),
    script::Expose<&ForScripts::Value>("ConfigExtensions"),
    script::Expose<&Configs::Manager, &ForScripts::Load, &ForScripts::GetData>("Configs"),
    script::Expose<&ForScripts::txt_f>("TxTExtensions"),
};

}  // namespace
}  // namespace game
