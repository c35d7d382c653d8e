// The warehouse's tab of weapons and gear.
#include "game/data/depot/ArmPoints.h"
#include "game/data/tables/StaticData.h"
#include "game/framework/ui/kit/Items.h"
#include "game/items/warehouse/WarehouseView.h"

namespace game {
namespace {

struct RarityWords {
  TxT pattern{}, word{};
};

constexpr RarityWords kRarityWords[] = {{TxT::color_white_f1, TxT::color_white},
                                        {TxT::color_green_f1, TxT::color_green},
                                        {TxT::color_blue_f1, TxT::color_blue},
                                        {TxT::color_purple_f1, TxT::color_purple}};

// By ArmAbilityType, from 1.
constexpr TxT kAbilityPatterns[] = {TxT::equip_atkDmg_f1,    TxT::equip_atkSpd_f1,   TxT::equip_movSpd_f1,
                                    TxT::equip_vitMax_f1,    TxT::equip_def_f1,      TxT::equip_hpMax_f1,
                                    TxT::equip_srcAndHel_f1, TxT::equip_ctritical_f1};

void AddAbility(WarehouseCtrl::Detail& detail, ArmAbilityType type, float value) {
  if (type < ArmAbilityType::AtkDmg || int(type) > std::ssize(kAbilityPatterns)) return;
  detail.facts.emplace_back(
      TxTExtensions::txt_f(kAbilityPatterns[int(type) - 1], TxTExtensions::txt(TxT::equip_increase)),
      Format("{0:0}", value));
}

}  // namespace

void WarehouseCtrl::WeaponCallBack(bool on) {
  HOOK(&WarehouseCtrl::WeaponCallBack, this, on);
  if (on) OpenTab(kArms);
}

void WarehouseCtrl::UpdateEquipsList() {
  HOOK(&WarehouseCtrl::UpdateEquipsList, this);
  currListData = OwnedArms();
  toggleType = kArms;
  ClearSelection(TxT::item_equip);
}

void WarehouseCtrl::UpdateEquips() {
  HOOK(&WarehouseCtrl::UpdateEquips, this);
  const auto fill = [this](kit::Node slot, int i) {
    const EquipListData& arm = currListData[i];
    const int likeItemsOfQuality = int(arm.netData.armRare) + 1;
    slot.As<kit::ItemSlot>().Show(
        kit::ItemSlot::Content{UIPanel::Sprite(arm.data->AtlasName, arm.data->SpriteName), likeItemsOfQuality});
    slot["Name_n"].Text(arm.data->Name);
  };
  const auto isChosen = [this](const EquipListData& arm) { return arm.netData.armGUID == selectEquip.armGUID; };
  const auto chosen = std::ranges::find_if(currListData, isChosen) - currListData.begin();
  FillSlots(int(currListData.size()), int(chosen), fill, [this](int i) { ShowEquipDetailPanel(currListData[i]); });
}

void WarehouseCtrl::ShowEquipDetailPanel(const EquipListData& arm) {
  HOOK(&WarehouseCtrl::ShowEquipDetailPanel, this, arm);
  const ArmData& own = arm.netData;
  const ArmCommonFix& row = *arm.data;
  const RarityWords& rarity = kRarityWords[std::clamp(int(own.armRare), 1, int(std::size(kRarityWords))) - 1];
  const auto* grade = StaticData::Current().StaticFix<WeaponRandomValueData>(int(own.armRare));
  Detail detail{.headline = TxTExtensions::txt_f(rarity.pattern, row.Name),
                .facts = {{TxTExtensions::txt(TxT::equip_evaluate), std::to_string(ArmPoint(own.armType, own, row))},
                          {TxTExtensions::txt(TxT::equip_endurance),
                           Format("{0}/{1}", own.armCurrHp, grade ? grade->QualityDur : 0)},
                          {TxTExtensions::txt(TxT::equip_quality),
                           TxTExtensions::txt_f(rarity.pattern, TxTExtensions::txt(rarity.word))}}};
  AddAbility(detail, row.AbilityType1, own.armValue1);
  if (own.armRare != ArmRareType::White) {
    AddAbility(detail, row.AbilityType2, own.armValue2);
    AddAbility(detail, row.AbilityType3, own.armValue3);
  }
  if (const auto* weapon = dynamic_cast<const WeaponCommonFix*>(&row)) {
    detail.appendixTitle = Format(weapon->skillName, int(row.Level));
    detail.appendixText = Format(weapon->skillDesc, weapon->SkillDmgPercent, weapon->SkillTriggerPercent);
  }
  SetDetailPart(detail);
  selectEquip = own;
  selectType = kArms;
  view["Picture"].Icon(row.AtlasName, row.SpriteName);
  view["DiscardBtn"].Show();
}

int WarehouseCtrl::ArmPoint(ArmWeaponType type, const ArmData& arm, const ArmCommonFix& row) {
  HOOK(&WarehouseCtrl::ArmPoint, type, arm, row);
  return PointsOf(arm, row);
}

}  // namespace game
