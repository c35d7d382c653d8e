// What one hero takes into a match: a weapon and three pieces of gear, chosen among the arms that the player owns. The
// choice lives as long as the window is open, and leaves it only through GO.
#pragma once

#include "game/data/expeditions/ToPvPData.h"
#include "game/equipment/loadout/EquipRoleData.h"

namespace game {

class EquipView;

class EquipCtrl : public Hookable {
 public:
  ToPvPData pvpData;
  EquipDepotShow currChooseType = EquipDepotShow::All;
  Dictionary<EquipDepotShow, std::string> currEquip;  // GUIDs, by slot; the four slots are always there
  std::vector<EquipListData> currListData;
  EquipRoleData roleData;
  FIELDS(EquipCtrl, pvpData, currChooseType, currEquip, currListData, roleData)

  explicit EquipCtrl(EquipView& owner);

  void Open(const ToPvPData& match);
  void UpdateListData();
  void UpdateGridShow();
  void UpdateDataAndShow();

  void ShowDetail(const EquipListData& arm);
  void HideDetail();
  void InitSelect();
  void SetSelect(ArmWeaponType type, const std::string& guId);

  void OnWeaponBtnClick() { ShowSlot(EquipDepotShow::Weapon); }
  void OnShoesBtnClick() { ShowSlot(EquipDepotShow::Shoes); }
  void OnBodyBtnClick() { ShowSlot(EquipDepotShow::Body); }
  void OnHandBtnClick() { ShowSlot(EquipDepotShow::Hand); }
  void ShowSlot(EquipDepotShow slot);
  void Filter(EquipDepotShow kind);

  void EquipArm();
  void SetBestEquip();
  void EquipOffAll();
  void Back();
  void GO();

 private:
  EquipListData* Find(const std::string& guid);
  void Wear();
  void ShowDetailButton(const EquipListData& arm);

  kit::Node window_;
};

}  // namespace game
