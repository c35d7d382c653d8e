// RoleInfoView_New is the hero sheet: one hero's levels and attributes, and the badges that add to the attributes. A
// badge opens a pane of its own, where score buys progress and, once the progress is full, the next level.
#pragma once

#include "game/data/depot/EmblemInfo.h"
#include "game/data/tables/rows/Emblems.h"
#include "game/data/tables/rows/ItemType.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Node.h"
#include "game/net/requests/ArmRequests.h"

namespace game {

class RoleInfoView_New : public UIPanel {
 public:
  int currRoleId = 0;
  std::optional<BadgeNet> badgeNetCache;  // the badge of the open pane
  FIELDS(RoleInfoView_New, currRoleId, badgeNetCache)

  PanelTables Tables() override;
  void OnCreated() override;
  void Activate(const script::Values& args) override;
  void FillAnew() override { UpdateData(); }

  void ChooseRole(int id);
  void UpdateData();
  void UpdateRoleData(int id);
  void InitEmblemDic(int id);
  void ShowBadgePanel(const BadgeNet& badge);
  void CloseBadgeDetail();
  void BadgeLevelBtnCallBack();
  void BadgeProgressCallBack();
  // CheckUpdate says whether the hero could raise that emblem.
  bool CheckUpdate(const EmblemFix& emblem, int roleId) const;

 private:
  void ShowWorkLevel(int id);
  void ShowAttributes(int id);
  void ShowBadgeOffers(const BadgeNet& badge, const BadgeFixedData& row);
  template <class Request>
  void SendForBadge(const char* button, const ItemInfo& price);
};

}  // namespace game
