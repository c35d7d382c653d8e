// RoleInfoPanelView is the older hero sheet: a page for each hero, without badges.
#pragma once

#include "game/data/heroes/HeroAttribute.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

struct HeroSort {
  FIELDS(HeroSort)

  static int Compare(const HeroAttribute& x, const HeroAttribute& y);
};

class RoleInfoPanelView : public UIPanel {
 public:
  FIELDS(RoleInfoPanelView, heroDataList, m_currIndex)

  PanelTables Tables() override;
  void OnCreated() override;
  void Activate(const script::Values& args) override;
  void FillAnew() override;

  void InitHeroInfo();
  void ShowRoleInfo();
  void SetButtonState();
  float GetHopePoint(float hopeValue) const;

 private:
  void Turn(int pages);

  std::vector<std::shared_ptr<HeroAttribute>> heroDataList;
  int m_currIndex = 1;  // the page that is shown
};

}  // namespace game
