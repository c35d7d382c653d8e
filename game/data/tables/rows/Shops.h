// Rows of the shops: what is traded for what, and what money buys.
#pragma once

#include "game/data/tables/rows/StaticFix.h"

namespace game {

// The key is the shop itself; its trades are separate rows that carry the same ShopID.
struct ShopFix : StaticFix {
  int ShopID = 0, RefreshTime = 0;
  FIELDS(ShopFix, ShopID, RefreshTime)

  int Index() const override { return ShopID; }
};

// One trade: the GetItem fields say what is handed over, the Yitem fields what is paid. The key is
// TradeID, so many rows can share a ShopID.
struct ShopItemFix : StaticFix {
  int TradeID = 0, ShopID = 0;
  int GoodsType = 0;                                     // 1 an item, 2 an arm, 3 a resource
  int GetItemType = 0, GetItemID = 0, GetItemCount = 0;  // the goods
  int YitemType = 0, YitemID = 0, YitemCount = 0;        // the price
  int TradeCount = 0, RandomRatio = 0, ShopOrder = 0;
  std::string TradeDesc{};
  FIELDS(ShopItemFix, TradeID, ShopID, GoodsType, GetItemType, GetItemID, GetItemCount, YitemType, YitemID, YitemCount,
         TradeCount, RandomRatio, ShopOrder, TradeDesc)

  int Index() const override { return TradeID; }
};

// Keyed by trade rather than by weapon, so the same WeaponID can appear in several rows with
// another quality or other ability chances.
struct ShopWeaponFix : StaticFix {
  int TradeID = 0, ArmType = 0, WeaponID = 0, QualityType = 0, QualityDur = 0;
  int AbilityCount1Percent = 0, AbilityCount2Percent = 0;
  FIELDS(ShopWeaponFix, TradeID, ArmType, WeaponID, QualityType, QualityDur, AbilityCount1Percent, AbilityCount2Percent)

  int Index() const override { return TradeID; }
};

// PayID is the key and must be unique in the table; PurchaseID is a separate number that Index
// doesn't use.
struct RMBShopFix : StaticFix {
  int PayID = 0;
  std::string PayName{};
  int Price = 0;
  std::string PayAtlas{}, PayIcon{};
  int PurchaseID = 0;
  FIELDS(RMBShopFix, PayID, PayName, Price, PayAtlas, PayIcon, PurchaseID)

  int Index() const override { return PayID; }
};

// GoodsID is the key, so OrdereID may change or repeat without affecting lookups.
struct ChargeShopFix : StaticFix {
  int GoodsID = 0, OrdereID = 0;
  std::string GoodsName{};
  int GetPB = 0;
  int MoneyCount = 0;  // cents
  std::string AtlasName{}, IconName{};
  FIELDS(ChargeShopFix, GoodsID, OrdereID, GoodsName, GetPB, MoneyCount, AtlasName, IconName)

  int Index() const override { return GoodsID; }
  // Returns MoneyCount in whole units of money instead of cents.
  float GetMoneyCount_f() const;
};

}  // namespace game
