// The rows of the workshops' windows. Each family of rows is one class; the names that templates and scripts use are
// derived from it.
#pragma once

#include "game/data/rules/Production.h"
#include "game/data/tables/rows/EmblemTypes.h"
#include "game/framework/MessageIds.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

// ProductRow is a product with its recipe, and a stepper for the count.
class ProductRow : public Component {
 public:
  int m_itemId = 0, m_itemCount = 0, m_maxItemCount = rules::kMostInAnOrder;
  ItemType m_itemType{};
  Action<int> counted;                          // for lists that do not listen to messages
  std::function<bool(const ItemInfo&)> canPay;  // whether the stock allows that many beside the rest of the order
  FIELDS(ProductRow, m_itemId, m_itemCount, m_maxItemCount, m_itemType)

  // The row posts `add` with an ItemInfo when the count changes, and `remove` with the item's id when the count becomes
  // 0.
  explicit ProductRow(MsgId add = 0, MsgId remove = 0) : add_(add), remove_(remove) {}

  void InitMakeItem(ItemType itemType, int itemID, int count = 0);
  void AddBtnCallBack();
  void MinusBtnCallBack();
  void CheckCount();
  void Lock(bool locked);  // a locked row does not let the player add a piece

 private:
  void ShowStepper();

  MsgId add_ = 0, remove_ = 0;
  bool locked_ = false;
};

// MaterialRow is a material: how much there is, and what the order would do to it.
class MaterialRow : public Component {
 public:
  ItemType type{};
  int id = 0, lastNum = 0;
  FIELDS(MaterialRow, type, id, lastNum)

  void InitData(ItemType itemType, int itemID);
  void ShowChangeNum(int num);  // below 0: used up
  void OnFrame() override;

 private:
  void ChangeNum();  // makes the number jump

  float jump_ = 0;  // from 1 down to 0, when the number is at rest
};

// CraftingHeroRow shows how good a hero is at this work. Only scripts fill such rows.
class CraftingHeroRow : public Component {
 public:
  FIELDS(CraftingHeroRow)

  void InitData(int roleId, EmblemType type);
};

}  // namespace game
