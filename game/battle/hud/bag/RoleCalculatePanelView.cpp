#include "game/battle/hud/bag/RoleCalculatePanelView.h"

#include "engine/input/Input.h"
#include "engine/ui/Rectangle.h"
#include "game/battle/hud/HudActions.h"
#include "game/core/GlobalConfig.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Item_Fix.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/scene/GameScene.h"

namespace game {

PanelTables RoleCalculatePanelView::Tables() {
  constexpr TxT kNone{19115}, kAll{19116};
  const auto close = [this] { CloseWindow(); };
  return {.captions = {{"txt_Title", TxT::RoleBag_Drop},
                       {"txt_NumKey", TxT::Calculator_Num},
                       {"txt_WeightKey", TxT::Calculator_Weight},
                       {"txt_Min", kNone},
                       {"txt_Max", kAll},
                       {"txt_Ok", TxT::panel_confirm}},
          .clicks = {{"Min", [this] { DropPanelShow(0); }},
                     {"Max", [this] { DropPanelShow(-1); }},
                     {"ok", [this] { Confirm(); }},
                     {"cancel", close},
                     {"Button", close}}};
}

void RoleCalculatePanelView::OnCreated() {
  HOOK_OVER(&RoleCalculatePanelView::OnCreated, Component::OnCreated, this);
  OpensAndClosesOn(PVP_RoleCalculatePanel::Show, PVP_RoleCalculatePanel::Hide);
  On<&RoleCalculatePanelView::SetItem>(PVP_RoleCalculatePanel::SetItem);
}

void RoleCalculatePanelView::Initial() {
  HOOK_OVER(&RoleCalculatePanelView::Initial, HudPanel::Initial, this);
  HudPanel::Initial();
  for (int digit = 0; digit <= 9; ++digit)
    Child(std::to_string(digit)).OnClick([this, digit] { DropPanelShow(digit); });
  Child("Button").Show(!GlobalConfig::IsOnPhone());
}

// A touch beside the keypad closes it. A thumb's controls lie there and must answer at once, because the hero may be
// under attack.
void RoleCalculatePanelView::OnFrame() {
  HOOK_OVER(&RoleCalculatePanelView::OnFrame, Component::OnFrame, this);
  if (!IsVisible()) return;
  auto& frame = Child("Frame_n").As<ui::Rectangle>();
  const auto isBeside = [&](const Touch& touch) {
    return touch.phase == TouchPhase::Began && !frame.ContainsScreenPoint(touch.position);
  };
  if (std::ranges::any_of(Input::Touches(), isBeside)) CloseWindow();
}

// Show puts the keypad right above a container's list, because a player with a full bag must make room there. Notices
// and the menu lie higher.
void RoleCalculatePanelView::Show() {
  HOOK_OVER(&RoleCalculatePanelView::Show, HudPanel::Show, this);
  if (const auto* list = dynamic_cast<const UIPanel*>(UIWindows::Loaded(WindowID::RoleItemListPanel))) {
    Owner().SetParent(list->Owner().Parent(), Keep::Local);
    Owner().SetSiblingIndex(list->Owner().SiblingIndex() + 1);
  }
  HudPanel::Show();
}

void RoleCalculatePanelView::SetItem(const CalculateData& stack) {
  HOOK(&RoleCalculatePanelView::SetItem, this, stack);
  calculateData = stack;
  DropPanelShow(-1);
}

void RoleCalculatePanelView::DropPanelShow(int amount) {
  HOOK(&RoleCalculatePanelView::DropPanelShow, this, amount);
  howMany = amount < 0 ? calculateData.itemNum : std::min(amount, calculateData.itemNum);
  const Item_Fix* item = StaticData::Current().FindItem(calculateData.itemType, calculateData.itemId);
  if (!item) return;
  Child("Weight").Text(TxT::RoleCalculate_Weight, items::Kilograms(float(-howMany * item->itemWeight)));
  Child("Num").Text(howMany);
  Child("ok").Enable(howMany > 0 && !IDExtensions::IsTeachPVE(GameScene::CurrentGSID()));
}

void RoleCalculatePanelView::Confirm() {
  CloseWindow();
  HudActions::Current().Drop({calculateData.itemType, calculateData.itemId, howMany});
}

TYPES(RoleCalculatePanelView, CalculateData);

}  // namespace game
