// EquipCtrl has what one hero takes into a match: a weapon and three pieces of gear, which the player chooses among the
// arms that they own. The choice lasts as long as the window is open; only GO sends it.
#pragma once

#include "game/data/outings/ToPvPData.h"
#include "game/equipment/loadout/EquipRoleData.h"

namespace game {

class EquipView;

class EquipCtrl : public Hookable {
 public:
  ToPvPData pvpData;
  EquipDepotShow currChooseType = EquipDepotShow::All;
  Dictionary<EquipDepotShow, std::string> currEquip;  // GUIDs by slot; the four slots are always there
  std::vector<EquipListData> currListData;
  EquipRoleData roleData;
  FIELDS(EquipCtrl, pvpData, currChooseType, currEquip, currListData, roleData)

  explicit EquipCtrl(EquipView& owner);

  void Open(const ToPvPData& match);
  void FillAnew();
  void UpdateListData();
  void UpdateGridShow();
  void UpdateDataAndShow();

  void ShowDetail(const EquipListData& arm);
  void UpdateDetailBtn(const EquipListData& arm);
  void HideDetail();
  void InitSelect();
  void SetSelect(ArmWeaponType type, const std::string& guId);

  void OnWeaponBtnClick();
  void OnShoesBtnClick();
  void OnBodyBtnClick();
  void OnHandBtnClick();
  void OnAllTgl(bool on);
  void OnWeaponTgl(bool on);
  void OnShoesTgl(bool on);
  void OnBodyTgl(bool on);
  void OnHandTgl(bool on);

  void EquipArm();
  void SetBestEquip();
  void EquipOffAll();
  void Back();
  void GO();

 private:
  EquipListData* Find(const std::string& guid);
  void Wear();
  void ShowSlot(EquipDepotShow slot);
  void Filter(bool on, EquipDepotShow kind);

  kit::Node window_;
};

}  // namespace game
