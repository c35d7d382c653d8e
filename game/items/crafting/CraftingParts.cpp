#include "game/items/crafting/CraftingParts.h"

#include "engine/ui/visuals/Group.h"
#include "game/data/depot/Stock.h"
#include "game/data/rules/BuildingRules.h"
#include "game/data/tables/StaticData.h"
#include "game/framework/ui/kit/ItemLook.h"

namespace game {
namespace {

template <class... Rows>
int WorkPointOfAny(const Item_Fix& item) {
  const auto of = []<class Row>(const Row* row) { return row ? row->WorkPoint : 0; };
  return (of(dynamic_cast<const Rows*>(&item)) + ...);
}

int SumOverItems(const ItemsByKind& amounts, int (*pointsOf)(const Item_Fix&)) {
  int sum = 0;
  for (const auto& [kind, counts] : amounts) {
    for (const auto& [id, count] : counts)
      if (const Item_Fix* item = Stock::RowOf({kind, id})) sum += count * pointsOf(*item);
  }
  return sum;
}

std::vector<ItemInfo> MaterialsOf(const IProduct& product) {
  const ItemInfo slots[] = {{ItemType(product.I_Mat1Type()), product.I_Mat1ID(), product.I_Mat1Count()},
                            {ItemType(product.I_Mat2Type()), product.I_Mat2ID(), product.I_Mat2Count()},
                            {ItemType(product.I_Mat3Type()), product.I_Mat3ID(), product.I_Mat3Count()}};
  return Stock::Merged(slots);
}

}  // namespace

void Sub_ItemConsume::ClearItems() {
  HOOK(&Sub_ItemConsume::ClearItems, this);
  itemDic.Clear();
  IsEnough = true;
}

void Sub_ItemConsume::RegistItem(ItemType type, int id, int num) {
  HOOK(&Sub_ItemConsume::RegistItem, this, type, id, num);
  itemDic[type].Set(id, num);
}

void Sub_ItemConsume::ShowItems() {
  HOOK(&Sub_ItemConsume::ShowItems, this);
  std::vector<ItemInfo> changes;
  IsEnough = true;
  for (const auto& [type, counts] : itemDic) {
    for (const auto& [id, change] : counts) {
      if (Stock::Spendable(type, id) < -change) IsEnough = false;
      if (Stock::RowOf({type, id})) changes.push_back({type, id, change});
    }
  }
  std::stable_partition(changes.begin(), changes.end(), [](const ItemInfo& change) { return change.itemCount < 0; });
  rows_.clear();
  const bool isAnyUsed = !changes.empty() && changes.front().itemCount < 0;
  kit::Node(this)["MaterialItem"].Repeat(changes, [this, isAnyUsed](kit::Node node, const ItemInfo& change) {
    constexpr float kStepsBack = 0.5f;  // so that what the order takes stands out from the rest of the stock
    node.Get()->GetOrAdd<ui::Group>().alpha = isAnyUsed && change.itemCount == 0 ? kStepsBack : 1;
    auto& row = node.As<MaterialRow>();
    if (row.type != change.itemType || row.id != change.itemID) row.InitData(change.itemType, change.itemID);
    row.ShowChangeNum(change.itemCount);
    rows_.push_back(&row);
  });
}

void Sub_ItemConsume::ChangeNum(ItemType type, int id, int change) {
  HOOK(&Sub_ItemConsume::ChangeNum, this, type, id, change);
  itemDic[type][id] += change;
  ShowItems();
}

void Sub_ItemProduct::ClearItems() {
  HOOK(&Sub_ItemProduct::ClearItems, this);
  productItems.Clear();
  productDic.Clear();
}

void Sub_ItemProduct::RegistItem(int id, const std::shared_ptr<IProduct>& product, Sub_ItemConsume* consume) {
  HOOK(&Sub_ItemProduct::RegistItem, this, id, product, consume);
  productDic.Set(id, product);
  if (!consume) return;
  for (const ItemInfo& material : MaterialsOf(*product)) consume->RegistItem(material.itemType, material.itemID, 0);
}

void Sub_ItemProduct::ShowItems() {
  HOOK(&Sub_ItemProduct::ShowItems, this);
  productItems.Clear();
  HasProduct = false;
  kit::Node(this)["Item_c"].Repeat(productDic.Values(), [this](kit::Node node, const auto& product) {
    auto& row = node.As<ProductRow>();
    row.counted = [this, product](int count) {
      if (const int rate = count - productItems.Get(product->I_ID())) ChangeConsume(*product, rate);
    };
    row.InitMakeItem(ItemType(product->I_ProductType()), product->I_ProductID());
  });
}

void Sub_ItemProduct::ChangeConsume(const IProduct& product, int rate) {
  HOOK(&Sub_ItemProduct::ChangeConsume, this, product, rate);
  productItems[product.I_ID()] += rate;
  HasProduct = std::ranges::any_of(productItems.Values(), [](int count) { return count != 0; });
  for (const ItemInfo& material : MaterialsOf(product))
    OnConsumeChanged.Raise(material.itemType, material.itemID, -rate * material.itemCount);
  OnProductChanged.Raise(product.I_ID(), rate);
}

void Sub_ResourceCost::CheckCosts(const ItemsByKind& products) {
  HOOK(script::overload<void(const ItemsByKind&)>(&Sub_ResourceCost::CheckCosts), this, products);
  CheckWater(Workload_Make(products));
}

void Sub_ResourceCost::CheckCosts(const BuildingNet& building) {
  HOOK(script::overload<void(const BuildingNet&)>(&Sub_ResourceCost::CheckCosts), this, building);
  CheckWater(Workload_UpOrDown(building));
}

void Sub_ResourceCost::ResetCosts() {
  HOOK(&Sub_ResourceCost::ResetCosts, this);
  ShowWater(0);
}

int Sub_ResourceCost::Workload_Make(const ItemsByKind& products) {
  HOOK(&Sub_ResourceCost::Workload_Make, products);
  return SumOverItems(products,
                      WorkPointOfAny<Item_14RuFix, Item_17CoFix, Item_20CoFoFix, Item_22DIYPiFix, Item_50OtherFixData>);
}

int Sub_ResourceCost::Workload_Crush(const ItemsByKind& things) {
  HOOK(&Sub_ResourceCost::Workload_Crush, things);
  return SumOverItems(things, [](const Item_Fix& item) { return item.CrushPoint; });
}

int Sub_ResourceCost::Workload_UpOrDown(const BuildingNet& building) {
  HOOK(&Sub_ResourceCost::Workload_UpOrDown, building);
  return building.Level() ? building.Level()->WorkPoint : 0;
}

bool Sub_ResourceCost::CheckWater(int workload) {
  HOOK(&Sub_ResourceCost::CheckWater, this, workload);
  return ShowWater(rules::WaterFor(workload, StaticData::Current().AllStaticFix<ConfigFix>()));
}

bool Sub_ResourceCost::ShowWater(int water) {
  const int held = Stock::Spendable(IdentityValueType::Water);
  IsEnough = held >= water;
  const kit::Node part(this);
  part["txt_CostWaterK"].Text(TxT::buildWork_waterExpend);
  const ItemInfo kind = Stock::Of(IdentityValueType::Water, held);
  const std::string stock = items::InStock(kind.itemType, kind.itemID);
  const bool isPromised = Stock::Promised(kind.itemType, kind.itemID) > 0;  // then the text is too long for the caption
  part["txt_WaterHeld"].Text(isPromised ? stock : fmt::format("{} {}", TxTExtensions::txt(TxT::item_repertory), stock));
  part["txt_ConsumeWater"]
      .Text(water < 1 ? "--" : std::to_string(water))
      .Tint(IsEnough ? kit::Ink::Text : kit::Ink::Short);
  return IsEnough;
}

const bool kProductsConstants = script::Expose<&Sub_ItemProduct::MAXCOUNT>();
TYPES(Sub_ItemConsume, Sub_ItemProduct, Sub_ResourceCost);
LIVE_FIELDS(Sub_ItemProduct, productDic, OnConsumeChanged, OnProductChanged);

}  // namespace game
