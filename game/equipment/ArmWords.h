// How the windows about arms write what they know of one.
#pragma once

#include "game/data/depot/ListOrders.h"
#include "game/framework/ui/kit/Node.h"

namespace game::arms {

// The words in the colour of the rarity; unchanged for an arm that has none.
std::string InRarity(ArmRareType rarity, const std::string& words);
std::string NameOfRarity(ArmRareType rarity);
// "+12 attack"; empty for what adds nothing.
std::string AbilityLine(ArmAbilityType ability, float value);
// Fills an ItemSlot.
void ShowArm(kit::Node slot, const EquipListData& arm);
// The lines "…Name", "…Level" and so on that both windows have.
struct DetailLines {
  const char *name, *level, *first, *second, *uses;
};
// The bio level is that of whoever is to carry it, if anybody is.
void ShowDetail(kit::Node panel, const DetailLines& lines, const EquipListData& arm, std::optional<int> bioLevel = {});

}  // namespace game::arms
