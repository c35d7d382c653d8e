// WarehouseView is the warehouse: a tab for each group of items and one for the arms, and beside the list the facts
// about the chosen item or arm. WarehouseCtrl.cpp has the items, WarehouseArms.cpp the arms, and
// scripted/WarehousePillRecord.cpp the panel about one pill.
#pragma once

#include "game/data/depot/ListOrders.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

class HeroAttribute;
class WarehouseView;

class WarehouseCtrl : public Hookable {
 public:
  // Values of `toggleType` and `selectType`.
  static constexpr int kNothing = 0, kItems = 1, kArms = 2;

  struct Detail {
    std::string headline{}, description{};
    std::vector<std::pair<std::string, std::string>> facts{};
    std::string appendixTitle{}, appendixText{};  // without a title there is no appendix
    std::vector<ItemInfo> appendixItems{};
  };

  ItemType currGetType = ItemType::Material_Rubbish;
  std::vector<DepotDataBase> depotShowList;
  std::vector<EquipListData> currListData;
  int toggleType = kNothing, selectType = kNothing;
  DepotDataBase selectItem;
  ArmData selectEquip;
  FIELDS(WarehouseCtrl, currGetType, depotShowList, currListData, toggleType, selectType, selectItem, selectEquip)

  explicit WarehouseCtrl(WarehouseView& owner);

  // The tabs. Two of them have no toggle.
  void RubbishBtnCallBack(bool on);
  void ChipsBtnCallBack(bool on);
  void ComponentsBtnCallBack(bool on);
  void PhillsBtnCallBack(bool on);
  void FixBuildingCallBack(bool on);
  void OriginalFoodBtnCallBack(bool on);
  void OriginalMatOfPillCallBack(bool on);
  void WeaponCallBack(bool on);

  void Refresh();
  void UpdateDepot();
  void updateScrollView();
  void ShowDetailPanel(const DepotDataBase& stack);

  void UpdateEquipsList();
  void UpdateEquips();
  void ShowEquipDetailPanel(const EquipListData& arm);
  static int ArmPoint(ArmWeaponType type, const ArmData& arm, const ArmCommonFix& row);

  void DiscardSelect();
  void ExpendSelect();

 private:
  void ShowKind(bool on, ItemType kind);
  void OpenTab(int type);
  void ClearSelection(TxT listName);
  void FillSlots(int count, int chosen, const Action<kit::Node, int>& fill, const Action<int>& choose);
  void SetDetailPart(const Detail& detail);

  kit::Node view;
};

// WarehousePillRecord shows which heroes can take a pill, and what it would do for each.
class WarehousePillRecord : public Component {
 public:
  Ref<Object> shelves;  // hidden while this panel is open
  DepotDataBase m_data;
  bool inShowPill = false;
  FIELDS(WarehousePillRecord, shelves, inShowPill)

  void Open(const DepotDataBase& pill);
  void Close();
  void ShowPillScrollView(const DepotDataBase& pill);

 private:
  void SetUsePillItem(Object* row, const HeroAttribute& hero, const Item_Fix& pill);
  void ClickUsePillItem(const std::string& heroGUID);
};

class WarehouseView : public UIPanel {
 public:
  std::shared_ptr<WarehouseCtrl> ctrl;
  FIELDS(WarehouseView)

  PanelTables Tables() override;
  void OnCreated() override;
  void Initial() override;
  void Activate(const script::Values& args) override;
  void FillAnew() override;

 private:
  void Remove();
  void ShowPills();
  void OpenRecord(const DepotDataBase& pill) { record_->Open(pill); }
  void CloseRecord() { record_->Close(); }

  Ref<WarehousePillRecord> record_;
};

// PillEffectText is the text for a pill's effect id, from the table that has it.
struct PillEffectText {
  int type = 0, abilityNum = 0;
  std::string name{}, description{};

  static PillEffectText Of(const Item_Fix& pill);
};

}  // namespace game
