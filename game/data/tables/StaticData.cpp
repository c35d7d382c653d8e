// How StaticData loads and reloads the tables. The indexes are in the StaticData… files beside this one.
#include "game/data/tables/StaticData.h"

#include "game/Common.h"
#include "game/bundles/LocalManager.h"
#include "game/data/tables/TxT.h"
#include "game/data/tables/UIPanelData.h"
#include "game/data/tables/rows/Advice.h"
#include "game/data/tables/rows/ArmTypes.h"
#include "game/data/tables/rows/Arms.h"
#include "game/data/tables/rows/Battle.h"
#include "game/data/tables/rows/Buffs.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Config.h"
#include "game/data/tables/rows/EmblemTypes.h"
#include "game/data/tables/rows/Emblems.h"
#include "game/data/tables/rows/HeroPROP.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/data/tables/rows/IdentityValueType.h"
#include "game/data/tables/rows/ItemType.h"
#include "game/data/tables/rows/Item_Fix.h"
#include "game/data/tables/rows/Loot.h"
#include "game/data/tables/rows/Texts.h"
#include "game/framework/Configs.h"

namespace game {
namespace {

struct StaticRoot {
  Ref<StaticData> data{};
};

}  // namespace

StaticData& StaticData::Current() {
  // Drop does not reset this reference, so the test below relies on it being empty once the object
  // is destroyed.
  Ref<StaticData>& data = PerWorld<StaticRoot>().data;
  if (!data) {
    Object& object = Object::Create("[StaticData]");
    object.KeepAcrossScenes();
    data = &object.Add<StaticData>();
  }
  return *data.Get();
}

void StaticData::Drop() {
  // The stored reference is read directly, because Current would create the component just to
  // destroy it.
  if (const Ref<StaticData> data = PerWorld<StaticRoot>().data) DestroyNow(&data->Owner());
}

// Both readers are plain members, so they can be replaced after creation; each load uses the ones
// set at that time.
void StaticData::OnCreated() {
  loader = [](const std::string& block, const std::string& path) {
    return LocalManager::Instance().LoadFile(block, path);
  };
  translator = [](const std::string& block, const std::string& path) {
    return LocalManager::Instance().FindFile(block, path);
  };
}

const AnyTable& StaticData::Load(TableId id) {
  std::unique_ptr<AnyTable>& slot = tables_[size_t(id)];
  if (slot) return *slot;
  auto table = std::make_unique<AnyTable>(id);
  ResetStaticFix(*table, std::string(InfoOf(id).path));
  // The slot is filled only after the load has succeeded. If ResetStaticFix throws, the new table
  // is destroyed and the slot stays empty.
  slot = std::move(table);
  return *slot;
}

// The table's own texts are read first, then the translation is laid over them. Without the fresh
// Fill, a text that the new translation lacks would stay in the previous language.
void StaticData::ResetStaticFix(AnyTable& dict, const std::string& assetPath) {
  HOOK(&StaticData::ResetStaticFix, this, dict, assetPath);
  try {
    dict.Fill(loader(dataBlock, assetPath).value_or(""));
  } catch (const std::exception& error) {
    // The path is put in front so that the error tells which table is broken.
    throw std::runtime_error(assetPath + ": " + error.what());
  }
  // If a translation is broken, the table keeps its own texts.
  if (const auto texts = translator ? translator(translationBlock, assetPath) : std::nullopt)
    Guarded("the translation of " + assetPath, [&] { dict.Translate(*texts); });
}

void StaticData::ResetLang() {
  HOOK(&StaticData::ResetLang, this);
  // Tables come before indexes, because the indexes are made from their rows. Tables not yet
  // loaded are left out; they get the new language at their first load.
  for (const auto& table : tables_)
    if (table) ResetStaticFix(*table, std::string(table->Info().path));
  // The loop counts by position because a builder may request another index, and Following then
  // appends to relang, which would invalidate iterators. Following registers a builder after it
  // has run, so an index requested through it during a first build stands earlier in the list and
  // is renewed first.
  for (size_t i = 0; i < relang.size(); ++i) (this->*relang[i])();
}

template <class T>
T StaticData::ConfigData(Config key) {
  // The enum's value is the key of the row.
  const ConfigFix* row = StaticFix<ConfigFix>(int(key));
  return row ? row->As<T>() : T();
}

// The template's body is in this source only, so other sources can link to just these three types.
// A further type needs its own line here.
template int StaticData::ConfigData(Config);
template float StaticData::ConfigData(Config);
template std::string StaticData::ConfigData(Config);

const bool kStaticDataConstants =
    script::Expose<&StaticData::dataBlock, &StaticData::eventSplit, &StaticData::paramSplit>();
TYPES(StaticData);
LIVE_FIELDS(StaticData, loader, relang, itemFixData, bounsData_ItemsDic, adviceFix, equipCommonFixDic,
            weaponCommonFixDix, armFix, badgeFixDic, emblemFixDic, battleBuffDic, roleNoiseFix, roleAtkAnimFix,
            talkData, handkBookList);

}  // namespace game
