/*
 * The panel fetches the hero's role once in Initial and reads its figures from there. Show
 * subscribes to the events of those figures, and any one of them rewrites all the values through
 * ShowFigures. The subscriptions live in listening_, so clearing that list in Hide and Delete ends
 * them.
 */
#include "game/battle/hud/scripted/RoleInfoDataPanelView.h"

#include "game/data/Model.h"
#include "game/data/outings/RelayInfo.h"

namespace game {

PanelTables RoleInfoDataPanelView::Tables() {
  return {.captions = {{"txt_Title", TxT::pvpRoleInfo_Info},
                       {"HpKey", TxT::roleProp_hp},
                       {"VitKey", TxT::role_enegy},
                       {"AtkKey", TxT::roleProp_attack},
                       {"HeadShootKey", TxT::roleProp_critical},
                       {"MoveSpeedKey", TxT::roleProp_speed},
                       {"AtkSpeedKey", TxT::roleProp_attackSpeed},
                       {"DefineKey", TxT::roleProp_defence},
                       {"WeightKey", TxT::outTask_roleBag_weight}}};
}

void RoleInfoDataPanelView::OnCreated() {
  HOOK_OVER(&RoleInfoDataPanelView::OnCreated, Component::OnCreated, this);
  On<&RoleInfoDataPanelView::Toggle>(PvP_RoleInfoDataPanel::Show);
  On<&UIPanel::CloseWindow>(PvP_RoleInfoDataPanel::Hide);
}

void RoleInfoDataPanelView::Initial() {
  HOOK_OVER(&RoleInfoDataPanelView::Initial, HudPanel::Initial, this);
  HudPanel::Initial();
  role = model::Relay().RoleNetMain();
}

// The Show message lands here, so sending it twice closes the window again.
void RoleInfoDataPanelView::Toggle() {
  IsVisible() ? CloseWindow() : OpenWindow();
}

void RoleInfoDataPanelView::Show() {
  HOOK_OVER(&RoleInfoDataPanelView::Show, HudPanel::Show, this);
  HudPanel::Show();
  // A repeated Show would otherwise add a second set of subscriptions and write everything twice
  // per event.
  listening_.clear();
  // ShowFigures uses role unchecked, so without a role nothing may be subscribed or written.
  if (!role) return;
  RoleNetUI& stats = role->UI;
  for (auto* event : {&stats.HPEvent, &stats.VitEvent, &stats.AtkEvent, &stats.AtkCriticalEvent, &stats.AtkSpeedEvent,
                      &stats.DefenceEvent, &stats.MoveSpeedEvent, &stats.WeightEvent})
    listening_.push_back(event->Subscribe({this, [this](const std::vector<float>&) { ShowFigures(); }}));
  // The events report later changes only, so the present values are written once by hand.
  ShowFigures();
}

void RoleInfoDataPanelView::Hide() {
  HOOK_OVER(&RoleInfoDataPanelView::Hide, HudPanel::Hide, this);
  HudPanel::Hide();
  listening_.clear();
}

void RoleInfoDataPanelView::Delete() {
  HOOK_OVER(&RoleInfoDataPanelView::Delete, HudPanel::Delete, this);
  // The callbacks hold this panel's pointer, so they are dropped before the panel is torn down.
  listening_.clear();
  HudPanel::Delete();
}

void RoleInfoDataPanelView::ShowFigures() {
  const auto written = [](FP number, float unit = 1) { return Format("{0:0.00}", number.ToFloat() / unit); };
  // The share is cut to a whole percentage before it is formatted, so 0.256 counts as 25.
  const auto percent = [](FP share) { return Format("{0:0.00}", int(share.ToFloat() * 100)); };
  const RoleNetUI& stats = role->UI;
  Child("HpValue").Text(TxT::RoleInfoData_Data, written(stats.hp), written(stats.hpMax));
  Child("VitValue").Text(TxT::RoleInfoData_Data, written(stats.vit), written(stats.vitMax));
  Child("AtkValue").Text(written(stats.atk));
  Child("HeadShootValue").Text(TxT::pvpTip_percentage, percent(stats.atkCritical));
  Child("AtkSpeedValue").Text(TxT::pvpTip_percentage, percent(stats.atkSpeed));
  Child("DefineValue").Text(TxT::pvpTip_percentage, percent(stats.defence));
  Child("MoveSpeedValue").Text(written(stats.moveSpeed));
  // Both weights are divided by 1000 for display, so 12500 is written as 12.50.
  Child("WeightValue").Text(TxT::RoleInfoData_Data, written(stats.weight, 1000), written(stats.maxWeight, 1000));
}

TYPES(RoleInfoDataPanelView);

}  // namespace game
