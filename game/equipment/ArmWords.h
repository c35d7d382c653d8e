// The texts that all windows about arms use for an arm.
#pragma once

#include "game/data/depot/ListOrders.h"
#include "game/framework/ui/kit/Node.h"

namespace game::arms {

// The words in the colour of the rarity; unchanged if the arm has no rarity.
std::string InRarity(ArmRareType rarity, const std::string& words);
std::string NameOfRarity(ArmRareType rarity);
// Like "+12 attack"; empty if the ability adds nothing.
std::string AbilityLine(ArmAbilityType ability, float value);
// ShowArm fills an ItemSlot.
void ShowArm(kit::Node slot, const EquipListData& arm);
// DetailLines has the names of the lines "…Name", "…Level" and so on, which both windows have.
struct DetailLines {
  const char *name, *level, *first, *second, *uses;
};
// `bioLevel` is that of the hero who is to carry the arm, if one is chosen.
void ShowDetail(kit::Node panel, const DetailLines& lines, const EquipListData& arm, std::optional<int> bioLevel = {});

}  // namespace game::arms
