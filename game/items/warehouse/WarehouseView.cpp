#include "game/items/warehouse/WarehouseView.h"

#include "engine/ui/controls/Toggle.h"
#include "game/input/UICursor.h"

namespace game {
namespace {

struct WarehouseTab {
  const char* toggle = "";
  TxT caption{};
  void (WarehouseCtrl::*changed)(bool) = nullptr;
};

constexpr WarehouseTab kWarehouseTabs[] = {
    {"RubbishTog", TxT::item_rubbish, &WarehouseCtrl::RubbishBtnCallBack},
    {"ChipsTog", TxT::item_material, &WarehouseCtrl::ChipsBtnCallBack},
    {"ComponentsTog", TxT::item_component, &WarehouseCtrl::ComponentsBtnCallBack},
    {"PhillsTog", TxT::item_drug, &WarehouseCtrl::PhillsBtnCallBack},
    {"WeaponTog", TxT::item_equip, &WarehouseCtrl::WeaponCallBack},
    {"OtherTog", TxT::item_other, &WarehouseCtrl::FixBuildingCallBack}};

}  // namespace

PanelTables WarehouseView::Tables() {
  constexpr TxT kWarehouse{13001}, kEmptyShelves{13002};
  return {.captions = {{"txt_Title", kWarehouse},
                       {"txt_Empty", kEmptyShelves},
                       {"txt_Discard", TxT::panel_discard},
                       {"txt_Expend", TxT::panel_expend}},
          .clicks = {{"ClosePanel", Act<&UIPanel::CloseWindow>(this)},
                     {"DiscardBtn", [this] { ctrl->DiscardSelect(); }},
                     {"ExpendBtn", [this] { ctrl->ExpendSelect(); }},
                     {"ClosePillPanel", [this] { SendMsgEasy(UIUsePillRecord::Hide); }}}};
}

void WarehouseView::OnCreated() {
  ctrl = std::make_shared<WarehouseCtrl>(*this);
  On<&UIPanel::OpenWindow>(UIDepot::Show);
  On<&UIPanel::CloseWindow>(UIDepot::Hide);
  On<&WarehouseView::Remove>(UIDepot::Delete);
  On<&WarehouseView::FillAnew>(UIDepot::UpdateDataAndShow);
  On<&WarehouseView::ShowPills>(UIDepot::UpdatePillData);
  On<&WarehouseView::OpenRecord>(UIUsePillRecord::Show);
  On<&WarehouseView::CloseRecord>(UIUsePillRecord::Hide);
  On<&WarehouseView::FillAnew>(UIUsePillRecord::UpdateShow);
}

void WarehouseView::Initial() {
  HOOK_OVER(&WarehouseView::Initial, UIPanel::Initial, this);
  UIPanel::Initial();
  const kit::Node window(this);
  for (const WarehouseTab& tab : kWarehouseTabs) {
    window[tab.toggle].Text(tab.caption).As<ui::Toggle>().changed.Add({this, [this, changed = tab.changed](bool on) {
                                                                         (*ctrl.*changed)(on);
                                                                       }});
  }
  record_ = &window["UsePillRecord"].As<WarehousePillRecord>();
  record_->Close();
  TargetCursor::AddToControls(Owner());
}

void WarehouseView::Activate(const script::Values& args) {
  HOOK_OVER(&WarehouseView::Activate, UIPanel::Activate, this, args);
  kit::Node(this)["RubbishTog"].As<ui::Toggle>().SetOn(true);
  ctrl->RubbishBtnCallBack(true);
}

void WarehouseView::Remove() {
  UIWindows::DeleteWindow(WindowID::WarehousePanel);
}

void WarehouseView::FillAnew() {
  HOOK_OVER(&WarehouseView::FillAnew, UIPanel::FillAnew, this);
  ctrl->Refresh();
  if (record_->inShowPill) record_->ShowPillScrollView(record_->m_data);
}

// ShowPills is called when a hero has taken a pill. It keeps the pill's row chosen, so that the next "Use" is for
// another pill of the same kind.
void WarehouseView::ShowPills() {
  const bool areListed = ctrl->toggleType == WarehouseCtrl::kItems && ctrl->currGetType == ItemType::DIYPill;
  areListed ? ctrl->Refresh() : ctrl->PhillsBtnCallBack(true);
}

TYPES(WarehouseView);
LIVE_FIELDS(WarehouseView, ctrl);
LIVE_FIELDS(WarehouseCtrl, view);
LIVES(InTheMotel, WarehousePanel);

}  // namespace game
