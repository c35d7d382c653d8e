/*
 * Plays through a trade of materials for a repair kit. The message with the materials opens the
 * window and fills its rows; confirming closes it, withdraws the spot's offer and reports the
 * action as finished to the lesson. Closing with the other button does none of this, so the offer
 * stands.
 */
#include "game/tutorial/lesson/TeachRepairToolsView.h"

#include "game/audio/AudioController.h"
#include "game/data/rules/BuildingRules.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Item_Fix.h"
#include "game/framework/ui/kit/ItemLook.h"

namespace game {
namespace {

constexpr TxT kYouGive{25052}, kYouGet{1730};

}  // namespace

PanelTables TeachRepairToolsView::Tables() {
  return {.captions = {{"ShopNameText", TxT::Teach_Change},
                       {"CountText", kYouGive},
                       {"EnterText", TxT(1731)},
                       {"txt_Gain", kYouGet}},
          .clicks = {{"CloseBtn", Act<&UIPanel::CloseWindow>(this)},
                     {"EnterBtn", Act<&TeachRepairToolsView::Confirm>(this)}}};
}

void TeachRepairToolsView::OnCreated() {
  On<&TeachRepairToolsView::ShowItems>(TeachRepairTools::ShowData);
}

void TeachRepairToolsView::ShowItems(const std::vector<TeachRepairItem>& items) {
  OpenWindow();
  for (size_t slot = 0; slot < 3; ++slot) {
    // Slots count from 0, the rows' names from 1. With two materials MaterialContent3 is hidden; a
    // fourth would not be shown.
    const kit::Node row = kit::Node(this)[fmt::format("MaterialContent{}", slot + 1)].Show(slot < items.size());
    const Item_Fix* item =
        slot < items.size() ? StaticData::Current().FindItem(items[slot].type, items[slot].id) : nullptr;
    if (!item) continue;
    row["Image"].Icon(*item);
    row["MaterialName"].Text(item->itemName);
    // Needed and owned amounts both come from the lesson's list, so the player seems to have
    // exactly enough whatever is in stock.
    row["MaterialUseCountText"].Text(items[slot].num);
    row["MaterialAmountText"].Text(items[slot].num);
  }
  const kit::Node gain = kit::Node(this)["Gain"];
  items::ShowIcon(gain["GainIcon"], ItemType::Other, rules::kRepairKit);
  gain["txt_GainName"].Text(items::NameOf(ItemType::Other, rules::kRepairKit));
  gain["txt_GainCount"].Text(1);
}

void TeachRepairToolsView::Confirm() {
  HOOK(&TeachRepairToolsView::Confirm, this);
  CloseWindow();
  AudioController::Instance().SoundPlay("Sound/coin");
  SendMsgEasy(TeachMain::GetFixInfo, false, std::vector<TeachRepairItem>());
  // Object* is spelled out because a bare nullptr would be deduced as a type of its own, not as an
  // object pointer.
  SendMsgEasy<Object*>(UIProgressBar::InteractTarget, nullptr, 0);
  SendMsgEasy(EventSceneCheck::FinishAction);
  // Comes last, so that no step of this method runs after its window is deleted.
  UIWindows::DeleteWindow(WindowID::RepairTools_Teach);
}

TYPES(TeachRepairToolsView);

}  // namespace game
