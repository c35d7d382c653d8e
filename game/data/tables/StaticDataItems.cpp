// The item index: the 31 item tables joined into one map, by kind and then by id.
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
  Table<Item_Fix> (*rows)(StaticData&) = nullptr;
  const Item_Fix* (*find)(StaticData&, int id) = nullptr;
  Sort sort = nullptr;
};

template <class Row>
constexpr ItemKind KindOf(ItemType type, Sort sort = nullptr) {
  return {type, [](StaticData& data) { return StaticData::ConvertItemFixData(data.AllStaticFix<Row>()); },
          [](StaticData& data, int id) -> const Item_Fix* { return data.StaticFix<Row>(id); }, sort};
}

constexpr ItemKind kItemKinds[] = {
    KindOf<Item_1PiFix>(ItemType::Pills),
    KindOf<Item_2MiFix>(ItemType::Misc),
    KindOf<Item_3MaFix>(ItemType::Meterial),
    KindOf<Item_4CoFix>(ItemType::Component),
    KindOf<Item_5ToFix>(ItemType::Tools),
    KindOf<Item_6FoFix>(ItemType::Food),
    KindOf<Item_7WaFix>(ItemType::Water),
    KindOf<Item_9BaFix>(ItemType::Badage),
    KindOf<Item_12FuFix>(ItemType::Fuel),
    KindOf<Item_13MaBaFix>(ItemType::Material_Battle),
    KindOf<Item_14RuFix>(ItemType::Material_Rubbish, StaticData::SortItem_14RuFix),
    KindOf<Item_15ChFix>(ItemType::Material_Chip, StaticData::SortItem_15ChFix),
    KindOf<Item_16RaMaFix>(ItemType::RawMaterial),
    KindOf<Item_17CoFix>(ItemType::Components, StaticData::SortItem_17CoFix),
    KindOf<Item_18SeFix>(ItemType::Seed),
    KindOf<Item_19OrMaFoFix>(ItemType::OriginalMatOfFood, StaticData::SortItem_19OrMaFoFix),
    KindOf<Item_20CoFoFix>(ItemType::CookFood),
    KindOf<Item_21OrMaPiFix>(ItemType::OringinalMatOfPill, StaticData::SortItem_21OrMaPiFix),
    KindOf<Item_22DIYPiFix>(ItemType::DIYPill, StaticData::SortItem_22DIYPiFix),
    KindOf<Item_23ReFix>(ItemType::Resource),
    KindOf<Item_24CDFix>(ItemType::CD),
    KindOf<Item_25BookFix>(ItemType::Book),
    KindOf<Item_26PbFix>(ItemType::PB),
    KindOf<Item_27RenownFix>(ItemType::Renown),
    KindOf<Item_28ScoreFix>(ItemType::Score),
    KindOf<Item_29GasolineFix>(ItemType::Gas),
    KindOf<Item_30ArmEmblem_FixedData>(ItemType::ArmEmblen),
    KindOf<Item_31ArmParts_FixedData>(ItemType::ArmParts),
    KindOf<Item_32EnhanceParts_FixedData>(ItemType::EnhanceParts),
    KindOf<Item_33TowerCore_FixedData>(ItemType::TowerCore),
    KindOf<Item_50OtherFixData>(ItemType::Other),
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
  for (const ItemKind& kind : kItemKinds)
    index.Add(kind.type, kind.sort ? kind.sort(kind.rows(*this)) : kind.rows(*this));
  Keep(itemFixData, std::move(index));
}

const Item_Fix* StaticData::ItemStaticFix(int type, int id) {
  HOOK(&StaticData::ItemStaticFix, this, type, id);
  const bool known = ItemType(type) <= ItemType::Resource || ItemType(type) == ItemType::TowerCore;
  return known ? FindItem(ItemType(type), id) : nullptr;
}

const Item_Fix* StaticData::FindItem(ItemType type, int id) {
  for (const ItemKind& kind : kItemKinds)
    if (kind.type == type) return kind.find(*this, id);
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
