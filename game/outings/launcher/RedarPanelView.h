// The board from which the player sends heroes out: a mission, a hero, the gear, and the button "Set out".
#pragma once

#include "engine/ui/controls/Toggle.h"
#include "game/data/heroes/HeroAttribute.h"
#include "game/data/tables/rows/Outings.h"
#include "game/framework/ui/UIPanel.h"
#include "game/outings/launcher/RedarPanelCtrl.h"

namespace game {

class MarchTaskItem;

class RedarPanelView : public UIPanel {
 public:
  std::shared_ptr<RedarPanelCtrl> ctrl;
  std::vector<Ref<MarchTaskItem>> marchList;
  bool isSimple = false;  // the view binds itself when it starts
  FIELDS(RedarPanelView, ctrl, marchList, isSimple)

  void ShowDetailInfo(const MarchMissionFix& mission);
  void SetRoleId(int heroId);

  void OnCreated() override;
  void OnStarted() override;
  void Initial() override;
  void Activate(const script::Values& args) override;
  void Show() override;
  void FillAnew() override { ctrl->FillAnew(); }
  void OnFrame() override;

 private:
  int second_ = 0;  // second of the day for which the button was last checked
};

// A mission on the board's list.
class MarchTaskItem : public Component {
 public:
  std::shared_ptr<MarchMissionFix> m_fixData;
  Ref<RedarPanelView> m_redarPanelView;
  FIELDS(MarchTaskItem, m_fixData, m_redarPanelView)

  void InitTaskItem(const std::shared_ptr<MarchMissionFix>& mission, RedarPanelView* view);
  void ShowCost();  // the price may depend on the chosen hero
  void DefaultOpen();
  void DefaultClose();
  void TaskDetailBtnCallBack();
  void MarkAsOpen();

 private:
  void ShowPrice(const std::string& words);
  void ShowTickets(bool outings);
};

// A hero on the board's list.
class MarchHeadIconItem : public Component {
 public:
  std::shared_ptr<HeroAttribute> m_data;
  Ref<RedarPanelView> m_view;
  bool m_isBusy = false;
  int radiationNum = 0;
  FIELDS(MarchHeadIconItem, m_data, m_view, m_isBusy, radiationNum)

  // InitHeadIcon returns whether the hero is free.
  bool InitHeadIcon(const std::shared_ptr<HeroAttribute>& hero, RedarPanelView* view);
  void Change(bool on);
  void OnValueChanged(bool on);

  void OnCreated() override;

 private:
  ui::Toggle& Switch() const { return *Owner().Get<ui::Toggle>(); }
};

}  // namespace game
