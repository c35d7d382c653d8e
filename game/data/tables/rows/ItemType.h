// ItemType lists the kinds of items. An item is named by its kind and an id that is unique within that kind.
#pragma once

#include "engine/core/Type.h"

namespace game {

enum class ItemType {
  None,
  Pills,
  Misc,
  Meterial,
  Component,
  Tools,
  Food,
  Water,
  Darg,
  Badage,
  Special,
  Collection,
  Fuel,
  Material_Battle,
  Material_Rubbish,
  Material_Chip,
  RawMaterial,
  Components,
  Seed,
  OriginalMatOfFood,
  CookFood,
  OringinalMatOfPill,
  DIYPill,
  Resource,
  CD,
  Book,
  PB,
  Renown,
  Score,
  Gas,
  ArmEmblen,
  ArmParts,
  EnhanceParts,
  TowerCore,
  Other = 50
};
ENUM(ItemType, None, Pills, Misc, Meterial, Component, Tools, Food, Water, Darg, Badage, Special, Collection, Fuel,
     Material_Battle, Material_Rubbish, Material_Chip, RawMaterial, Components, Seed, OriginalMatOfFood, CookFood,
     OringinalMatOfPill, DIYPill, Resource, CD, Book, PB, Renown, Score, Gas, ArmEmblen, ArmParts, EnhanceParts,
     TowerCore, Other)

// ItemInfo is a number of one item.
struct ItemInfo {
  ItemType itemType{};
  int itemID = 0, itemCount = 0;
  FIELDS(ItemInfo, itemType, itemID, itemCount)

  bool operator==(const ItemInfo&) const = default;
};

}  // namespace game
