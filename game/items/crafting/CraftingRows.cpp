/*
 * Fills the rows of the workshop windows and reports a product's count when it is set or stepped.
 * InitMakeItem fixes the highest count a product row may have and ends in CheckCount; the two
 * stepper callbacks move the count by one and end there too, so a new count is drawn and reported
 * in one place. A material row remembers the last change it showed, and OnFrame plays a short jump
 * when a different one arrives. The macros at the end derive the named classes without adding
 * behaviour.
 */
#include "game/items/crafting/CraftingRows.h"

#include "game/base/work/HeroFacts.h"
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/rules/BuildingRules.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/framework/MsgCenter.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {
namespace {

void ShowIngredient(kit::Node slot, const ItemInfo& material) {
  const auto [type, id, count] = material;
  items::ShowIcon(slot, type, id);
  slot.Text(items::IsWeighed(type, id) ? items::Amount(type, id, count)
                                       : TxTExtensions::txt_f(TxT::item_number_f1, count));
}

// Starts at the limit of an order and lowers it for each material until the need, less the hero's
// saving, fits the stock. Materials are merged first, so that one listed twice is tested by its
// sum. With 3 per dish, 10 in stock and nothing saved, 4 dishes would take 12, so the result is 3.
// It can be 0.
int MostDishes(const Item_20CoFoFix& dish) {
  const int saved = heroes::SavedBy(rules::CraftOf(BuildType::Cook));
  int most = rules::kMostInAnOrder;
  for (const auto& [type, id, count] : Stock::Merged(dish.Materials()))
    while (most > 0 && rules::UsedOf(count * most, saved) > Stock::Spendable(type, id)) --most;
  return most;
}

}  // namespace

void ProductRow::InitMakeItem(ItemType itemType, int itemID, int count) {
  HOOK(&ProductRow::InitMakeItem, this, itemType, itemID, count);
  const Item_Fix* item = Stock::RowOf({itemType, itemID});
  // An unknown item leaves the row's fields and texts as they were.
  if (!item) return Log::Info("InitMakeItem没有对应的ItemType,itemID{},{}", EnumName(itemType), itemID);
  const int held = Stock::Spendable(itemType, itemID);
  m_itemType = itemType;
  m_itemId = itemID;
  // `dish` is null for other items. Dishes are never in stock, because they become food at once.
  const auto* dish = dynamic_cast<const Item_20CoFoFix*>(item);
  // Only dishes and rubbish are limited by the stock here; other products may be chosen up to the
  // limit of an order even if materials are short.
  m_maxItemCount = dish                                     ? MostDishes(*dish)
                   : itemType == ItemType::Material_Rubbish ? std::min(held, rules::kMostInAnOrder)
                                                            : rules::kMostInAnOrder;
  m_itemCount = std::min(count, m_maxItemCount);
  locked_ = false;

  const kit::Node row(this);
  row["ItemIcon"].Icon(*item);
  row["txt_Name"].Text(items::ColouredName(*item));
  row["txt_totalCount_n"].Text(dish ? TxTExtensions::txt_f(TxT::item_20_desc, dish->FoodPlus)
                                    : TxTExtensions::txt(TxT::item_repertory));
  row["txt_ItemTotalCount"].Show(!dish).Text(held);
  row["SplitItemIcon"].Repeat(items::RecipeOf(*item), [dish](kit::Node slot, const ItemInfo& material) {
    ShowIngredient(slot, material);
    // A missing ingredient is red for dishes only, because a dish can be ordered only if all its ingredients are there,
    // and no other list shows what is missing.
    slot["txt_ItemSplitCount"].Tint(dish && !Stock::CanPay(material) ? kit::Ink::Short : kit::Ink::Soft);
  });
  row["BuildListTip"].Hide();
  // Filling a row also reports its count, so with a count of 0 a row that posts messages sends
  // `remove_`. Callers must expect this.
  CheckCount();
}

void ProductRow::AddBtnCallBack() {
  HOOK(&ProductRow::AddBtnCallBack, this);
  m_itemCount = std::min(m_itemCount + 1, m_maxItemCount);
  CheckCount();
}

void ProductRow::MinusBtnCallBack() {
  HOOK(&ProductRow::MinusBtnCallBack, this);
  m_itemCount = std::max(m_itemCount - 1, 0);
  CheckCount();
}

// Reports the whole count, not the step: going from 2 to 3 sends 3. Without an `add_` message the
// count goes to `counted` instead, 0 included.
void ProductRow::CheckCount() {
  HOOK(&ProductRow::CheckCount, this);
  ShowStepper();
  if (add_ == 0) return counted(m_itemCount);
  if (m_itemCount < 1) return MsgCenter::SendMsgEasy(remove_, m_itemId);
  MsgCenter::SendMsgEasy(add_, ItemInfo{m_itemType, m_itemId, m_itemCount});
}

void ProductRow::Lock(bool locked) {
  locked_ = locked;
  ShowStepper();
}

// The stepper's wish only gives the direction: a request for 5 while the count is 2 leads to 3.
// Without `canPay` no count is refused.
void ProductRow::ShowStepper() {
  const auto step = [this](int count) { count > m_itemCount ? AddBtnCallBack() : MinusBtnCallBack(); };
  const auto mayHold = [this](int count) { return !canPay || canPay({m_itemType, m_itemId, count}); };
  // A locked row has its present count as the maximum, so it can still go down but not up.
  kit::Node(this)["SetCount"].As<kit::Stepper>().Show(m_itemCount, 0, locked_ ? m_itemCount : m_maxItemCount, step,
                                                      mayHold);
}

void MaterialRow::InitData(ItemType itemType, int itemID) {
  HOOK(&MaterialRow::InitData, this, itemType, itemID);
  type = itemType;
  id = itemID;
  const kit::Node row(this);
  items::ShowIcon(row["Icon"], type, id);
  row["txt_Material"].Text(items::NameOf(type, id));
  const Item_Fix* item = Stock::RowOf({type, id});
  row.Tip(item ? item->Desc : "");
  row["BuildListTip"].Hide();
  // Shows the bare stock and sets lastNum to 0, so a row reused for another material jumps at its
  // first real change.
  ShowChangeNum(0);
}

void MaterialRow::ShowChangeNum(int num) {
  HOOK(&MaterialRow::ShowChangeNum, this, num);
  const int held = Stock::Spendable(type, id);
  // With 5 in stock and a change of -8, 5 < 8 makes the row short, and txt_Short gets the missing
  // 3.
  const bool isShort = held < -num;
  const std::string amount = num == 0 ? "" : items::Amount(type, id, num);
  const kit::Ink ink = num > 0 ? kit::Ink::Good : kit::Ink::Text;
  const kit::Node row(this);
  row.Style(isShort ? "ShortCard" : "Row");
  row["txt_Short"].Show(isShort).Text(items::Short(type, id, -num - held));
  row["txt_DepotNum"].Text(items::Amount(type, id, held));
  row["txt_ChangeNum"].Text(num > 0 ? TxTExtensions::txt_f(TxT::item_plus_f1, amount) : amount);
  row["txt_ChangeNum"].Tint(isShort ? kit::Ink::Short : ink);
  // The new number is stored in any case, but only a different one other than 0 starts the jump;
  // redrawing the same change leaves the text at rest.
  if (std::exchange(lastNum, num) != num && num != 0) ChangeNum();
}

void MaterialRow::ChangeNum() {
  HOOK(&MaterialRow::ChangeNum, this);
  jump_ = 1;
}

// Lets `jump_` fall from 1 to 0 in 0.2 seconds and scales the number by it: after 0.1 seconds it
// is 0.5, which gives a scale of 1.15. Stopping at exactly 0 makes the last step restore the scale
// of 1.
void MaterialRow::OnFrame() {
  constexpr float kSeconds = 0.2f, kGrowth = 0.3f;
  if (jump_ <= 0) return;
  jump_ = std::max(0.f, jump_ - Clock::Delta() / kSeconds);
  if (Object* number = kit::Node(this)["txt_ChangeNum"].Get())
    number->SetLocalScale(Vec3::One() * (1 + kGrowth * jump_));
}

void CraftingHeroRow::InitData(int roleId, EmblemType type) {
  HOOK(&CraftingHeroRow::InitData, this, roleId, type);
  const auto* role = StaticData::Current().StaticFix<RoleFix>(roleId);
  const HeroAttribute* hero = model::Heroes().Find(roleId);
  // The row is left untouched, and is not shown, if the role or the player's hero is not found.
  if (!role || !hero) return;
  const std::string ability = heroes::NameOf(type);

  const kit::Node row = kit::Node(this).Show();
  row["HeadIcon_n"].Icon(*role);
  row["txt_work_n"].Text(TxT::buildWork_RoleWork);
  row["txt_Build_n"].Text(heroes::AttributeText(roleId, HeroPROP::WORK));
  row["txt_ability_n"].Text(ability.empty() ? "--" : ability);
  row["txt_abilityValue_n"].Text(TxT::buildWork_LV, model::Heroes().GetHeroEmblemLv(roleId, type));
}

// Binds a product row to the add and remove messages of its own window's group, so that rows of
// different workshops do not answer for each other.
#define PRODUCT_ROW(Name, Group)                                   \
  struct Name : ProductRow {                                       \
    Name() : ProductRow(Group::AddItemInfo, Group::SubItemInfo) {} \
    FIELDS(Name)                                                   \
  };                                                               \
  TYPES(Name);

#define ROW_NAMED(Name, Family) \
  struct Name : Family {        \
    FIELDS(Name)                \
  };                            \
  TYPES(Name);

TYPES(ProductRow, MaterialRow, CraftingHeroRow);

PRODUCT_ROW(MakeComponentItem, BuildMakeComponentPanel)
PRODUCT_ROW(MakeFoodItem, BuildMakeFoodPanel)
PRODUCT_ROW(MakeDrugItem, BuildMakeDrugPanel)
PRODUCT_ROW(ResolveRubbishItem, BuildResolveRubbishPanel)

ROW_NAMED(MakeCompontMaterialItem, MaterialRow)
ROW_NAMED(MakeFoodMaterialItem, MaterialRow)
ROW_NAMED(MakeDrugMaterialItem, MaterialRow)
ROW_NAMED(MakeEquipMaterialItem, MaterialRow)
ROW_NAMED(ResolveMaterialItem, MaterialRow)

ROW_NAMED(MakeCompontHeroItem, CraftingHeroRow)
ROW_NAMED(MakeFoodHeroItem, CraftingHeroRow)
ROW_NAMED(MakeDrugHeroItem, CraftingHeroRow)
ROW_NAMED(MakeEquipHeroItem, CraftingHeroRow)
ROW_NAMED(ResolveHeroItem, CraftingHeroRow)

}  // namespace game
