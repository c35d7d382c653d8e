// StaticData's index of items: the 31 item tables joined into one map, by kind and then by id.
#include <algorithm>

#include "engine/ui/Sprite.h"
#include "game/Common.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Items.h"

namespace game {
namespace {

using Sort = Table<Item_Fix> (*)(const Table<Item_Fix>&);

struct ItemKind {
  ItemType type{};
  TableId table{};
  Sort sort = nullptr;
};

constexpr ItemKind kItemKinds[] = {
    {ItemType::Pills, TableId::Item_1PiFix},
    {ItemType::Misc, TableId::Item_2MiFix},
    {ItemType::Meterial, TableId::Item_3MaFix},
    {ItemType::Component, TableId::Item_4CoFix},
    {ItemType::Tools, TableId::Item_5ToFix},
    {ItemType::Food, TableId::Item_6FoFix},
    {ItemType::Water, TableId::Item_7WaFix},
    {ItemType::Badage, TableId::Item_9BaFix},
    {ItemType::Fuel, TableId::Item_12FuFix},
    {ItemType::Material_Battle, TableId::Item_13MaBaFix},
    {ItemType::Material_Rubbish, TableId::Item_14RuFix, StaticData::SortItem_14RuFix},
    {ItemType::Material_Chip, TableId::Item_15ChFix, StaticData::SortItem_15ChFix},
    {ItemType::RawMaterial, TableId::Item_16RaMaFix},
    {ItemType::Components, TableId::Item_17CoFix, StaticData::SortItem_17CoFix},
    {ItemType::Seed, TableId::Item_18SeFix},
    {ItemType::OriginalMatOfFood, TableId::Item_19OrMaFoFix, StaticData::SortItem_19OrMaFoFix},
    {ItemType::CookFood, TableId::Item_20CoFoFix},
    {ItemType::OringinalMatOfPill, TableId::Item_21OrMaPiFix, StaticData::SortItem_21OrMaPiFix},
    {ItemType::DIYPill, TableId::Item_22DIYPiFix, StaticData::SortItem_22DIYPiFix},
    {ItemType::Resource, TableId::Item_23ReFix},
    {ItemType::CD, TableId::Item_24CDFix},
    {ItemType::Book, TableId::Item_25BookFix},
    {ItemType::PB, TableId::Item_26PbFix},
    {ItemType::Renown, TableId::Item_27RenownFix},
    {ItemType::Score, TableId::Item_28ScoreFix},
    {ItemType::Gas, TableId::Item_29GasolineFix},
    {ItemType::ArmEmblen, TableId::Item_30ArmEmblem_FixedData},
    {ItemType::ArmParts, TableId::Item_31ArmParts_FixedData},
    {ItemType::EnhanceParts, TableId::Item_32EnhanceParts_FixedData},
    {ItemType::TowerCore, TableId::Item_33TowerCore_FixedData},
    {ItemType::Other, TableId::Item_50OtherFixData},
};

template <class Row>
Table<Item_Fix> SortedByOrder(const Table<Item_Fix>& items) {
  auto rows = items.Values();
  std::stable_sort(rows.begin(), rows.end(), [](const auto& first, const auto& second) {
    return dynamic_cast<const Row&>(*first).order < dynamic_cast<const Row&>(*second).order;
  });
  Table<Item_Fix> sorted;
  for (const auto& row : rows) sorted.Add(row->Index(), row);
  return sorted;
}

bool HasIcon(const Item_Fix& item) {
  return ui::Sprite::Find(item.atlasName + "/" + item.iconName) || ui::Sprite::Find(item.iconName);
}

void LogFaultyItems(const ItemIndex& index) {
  for (const auto& [type, items] : index) {
    for (const auto& [id, item] : items) {
      if (item->itemType != type) Log::Error("错误类型：{0}，{1}", EnumName(type), id);
      if (!HasIcon(*item))
        Log::Error("错误图标：{0}，{1}，{2}，{3}", EnumName(type), id, item->atlasName, item->iconName);
    }
  }
}

}  // namespace

const ItemIndex& StaticData::GetItemFixData() {
  HOOK(&StaticData::GetItemFixData, this);
  if (!itemFixData) LogFaultyItems(Following(itemFixData, &StaticData::InitItemFixData));
  return *itemFixData;
}

void StaticData::InitItemFixData() {
  HOOK(&StaticData::InitItemFixData, this);
  ItemIndex index;
  for (const ItemKind& kind : kItemKinds) {
    Table<Item_Fix> items = ConvertItemFixData(Load(kind.table).Rows());
    index.Add(kind.type, kind.sort ? kind.sort(items) : std::move(items));
  }
  Keep(itemFixData, std::move(index));
}

const Item_Fix* StaticData::ItemStaticFix(int type, int id) {
  HOOK(&StaticData::ItemStaticFix, this, type, id);
  const bool known = ItemType(type) <= ItemType::Resource || ItemType(type) == ItemType::TowerCore;
  return known ? FindItem(ItemType(type), id) : nullptr;
}

const Item_Fix* StaticData::FindItem(ItemType type, int id) {
  for (const ItemKind& kind : kItemKinds)
    if (kind.type == type) return static_cast<const Item_Fix*>(Load(kind.table).Find(id));
  return nullptr;
}

Table<Item_Fix> StaticData::SortItem_14RuFix(const Table<Item_Fix>& items) {
  HOOK(&StaticData::SortItem_14RuFix, items);
  return SortedByOrder<Item_14RuFix>(items);
}

Table<Item_Fix> StaticData::SortItem_15ChFix(const Table<Item_Fix>& items) {
  HOOK(&StaticData::SortItem_15ChFix, items);
  return SortedByOrder<Item_15ChFix>(items);
}

Table<Item_Fix> StaticData::SortItem_17CoFix(const Table<Item_Fix>& items) {
  HOOK(&StaticData::SortItem_17CoFix, items);
  return SortedByOrder<Item_17CoFix>(items);
}

Table<Item_Fix> StaticData::SortItem_19OrMaFoFix(const Table<Item_Fix>& items) {
  HOOK(&StaticData::SortItem_19OrMaFoFix, items);
  return SortedByOrder<Item_19OrMaFoFix>(items);
}

Table<Item_Fix> StaticData::SortItem_21OrMaPiFix(const Table<Item_Fix>& items) {
  HOOK(&StaticData::SortItem_21OrMaPiFix, items);
  return SortedByOrder<Item_21OrMaPiFix>(items);
}

Table<Item_Fix> StaticData::SortItem_22DIYPiFix(const Table<Item_Fix>& items) {
  HOOK(&StaticData::SortItem_22DIYPiFix, items);
  return SortedByOrder<Item_22DIYPiFix>(items);
}

}  // namespace game
