#include "game/equipment/ArmWords.h"

#include "game/base/work/HeroFacts.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Items.h"

namespace game::arms {
namespace {

struct Rarity {
  TxT pattern, name;
};
constexpr Rarity kRarities[] = {
    {TxT{1564}, TxT{1571}}, {TxT{1565}, TxT{1572}}, {TxT{1566}, TxT{1573}}, {TxT{1567}, TxT{1574}}};  // from White

// By ArmAbilityType, from AtkDmg.
constexpr TxT kAbilityLines[] = {TxT::equip_atkDmg_f1,    TxT::equip_atkSpd_f1,   TxT::equip_movSpd_f1,
                                 TxT::equip_vitMax_f1,    TxT::equip_def_f1,      TxT::equip_hpMax_f1,
                                 TxT::equip_srcAndHel_f1, TxT::equip_ctritical_f1};
constexpr TxT kUsesLeft{1570};

const Rarity* Find(ArmRareType rarity) {
  const int index = int(rarity) - int(ArmRareType::White);
  return index < 0 || index >= int(std::size(kRarities)) ? nullptr : &kRarities[index];
}

}  // namespace

std::string InRarity(ArmRareType rarity, const std::string& words) {
  const Rarity* known = Find(rarity);
  return known ? TxTExtensions::txt_f(known->pattern, words) : words;
}

std::string NameOfRarity(ArmRareType rarity) {
  const Rarity* known = Find(rarity);
  return known ? InRarity(rarity, TxTExtensions::txt(known->name)) : "";
}

std::string AbilityLine(ArmAbilityType ability, float value) {
  const int index = int(ability) - int(ArmAbilityType::AtkDmg);
  if (index < 0 || index >= int(std::size(kAbilityLines))) return "";
  return TxTExtensions::txt_f(kAbilityLines[index], Format("+{0:0}", value));
}

void ShowArm(kit::Node slot, const EquipListData& arm) {
  const int likeItemsOfQuality = int(arm.netData.armRare) + 1;
  slot.As<kit::ItemSlot>().Show(
      kit::ItemSlot::Content{UIPanel::Sprite(arm.data->AtlasName, arm.data->SpriteName), likeItemsOfQuality});
}

void ShowDetail(kit::Node panel, const DetailLines& lines, const EquipListData& arm, std::optional<int> bioLevel) {
  const ArmData& own = arm.netData;
  panel[lines.name].Text(InRarity(own.armRare, arm.data->Name));
  panel[lines.level].Text(heroes::BearerOf(int(arm.data->Level), bioLevel));
  panel[lines.first].Text(AbilityLine(arm.data->AbilityType1, own.armValue1));
  panel[lines.second].Show(own.armRare != ArmRareType::White).Text(AbilityLine(arm.data->AbilityType2, own.armValue2));
  panel[lines.uses].Text(kUsesLeft, own.armCurrHp);
}

}  // namespace game::arms
