// ArmDepotView is the weapon cabinet: the arms that can still be used, one kind at a time.
#pragma once

#include "game/data/depot/ListOrders.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

class ArmDepotView : public UIPanel {
 public:
  enum class DepotArmType { None, Weapon, Shoes, Body, Hand };
  DepotArmType currGetType = DepotArmType::Weapon;
  std::vector<EquipListData> armDepotShowList;
  FIELDS(ArmDepotView, currGetType, armDepotShowList)

  PanelTables Tables() override;
  void OnCreated() override;
  void Initial() override;
  void Activate(const script::Values& args) override;
  void FillAnew() override;

  void UpdateArmDepot();
  void updateScrollView();
  void ShowDetailPanel(const ArmData& arm);
  void HideDetailPanel();
  int GetListCount() const;

 private:
  void ShowKind(DepotArmType kind);

  std::string chosen_;
};

// The weakest arms come first, because the player looks here for arms to throw away.
struct ArmDepotSort {
  static int Compare(const ArmData& x, const ArmData& y);
  FIELDS(ArmDepotSort)
};

using DepotArmType = ArmDepotView::DepotArmType;
ENUM(DepotArmType, None, Weapon, Shoes, Body, Hand)

}  // namespace game
