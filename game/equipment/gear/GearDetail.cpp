#include "game/equipment/gear/GearDetail.h"

#include "game/audio/AudioController.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/rows/Items.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/ArmRequests.h"

namespace game {
namespace {

constexpr TxT kEmptyGearSlot{2067}, kFitIt{2074}, kTakeItOut{2075}, kNothingFits{17010};
constexpr int kOpensAtStars = 2066;  // plus the slot's number, from 2
constexpr int kFirstPartName = 2062, kFirstEmblemName = 2065;

void SoundOf(const NetMessage& outcome, const char* sound) {
  if (outcome.OK()) AudioController::Instance().SoundPlay(sound);
}

}  // namespace

bool GearDetail::Show(const ArmEquipDataNet& piece) {
  if (!gear::RowOf(piece)) return false;
  net = piece;
  CloseChooser();
  Refresh();
  return true;
}

void GearDetail::FillAnew() {
  net = model::Player().armInfo.armequipDic.Get(EquipmentBaseType(net.armType), net);
  Refresh();
  if (slotID == 0) return;
  const std::shared_ptr<Item_Fix> chosen = selectFix;
  SelectAllSlots(slotID);
  if (chosen && Stock::Count(chosen->itemType, chosen->itemID) > 0) SelectWhich(chosen);
}

void GearDetail::Refresh() {
  HOOK_AS("EquipDataDesc_Ctrl.Refresh", &GearDetail::Refresh, this);
  const ArmEquipFixedData* row = gear::RowOf(net);
  if (!row) return;
  const kit::Node window(this);
  window["Icon"].Icon(*row);
  window["txt_EquipName"].Text(row->name);
  window["txt_skillDesc"].Text(row->skillName == "0" ? row->skillDes.empty() ? row->desc : row->skillDes
                                                     : Format("{0}:{1}", row->skillName, row->skillDes));
  for (int star = 1; star <= rules::kGearSlots; ++star) window[fmt::format("Start{}", star)].Show(star <= row->level);
  window["txt_BaseName"].Text(TxT{2060});
  window["txt_BaseValue"].Text(row->baseValue);
  window["txt_GrownName"].Text(TxT{2061});
  window["txt_GrownValue"].Text(Format("{0}/{1}", net.value, row->maxValue));
  window["GrownFill"].Fill(row->maxValue > 0 ? float(net.value) / float(row->maxValue) : 0);

  window["txt_UpValueDesc"].Text(TxT{2088});
  window["UpValueUpBtn"].Text(TxT{2072}).OnClick([this] { UpValueCallBack(); });
  ShowOffer("UpValue", {ItemType(row->enhanceItemType), row->enhanceItemID, row->enhanceItemCount},
            net.value < row->maxValue);
  window["UpLevel"].Show(row->canUpgrade == 1);
  window["txt_UpLevelDesc"].Text(TxT{2089});
  window["UpLevelUpBtn"].Text(TxT{2073}).OnClick([this] { UpLevelCallBack(); });
  const bool towerIsHigher = row->level < model::Buildings().SignalTowerLevel();
  window["txt_UpLevelLock"].Show(!towerIsHigher).Text(TxT{1223});
  if (row->canUpgrade == 1)
    ShowOffer("UpLevel", {ItemType(row->upgradeItemType), row->upgradeItemID, row->upgradeItemCount}, towerIsHigher);

  window["GearSlot"].Repeat(gear::SlotsOf(net), [this](kit::Node line, const auto& slot) { ShowSlot(line, slot); });
}

void GearDetail::ShowOffer(const char* block, const ItemInfo& price, bool possible) {
  const kit::Node offer = kit::Node(this)[block];
  offer["Cost"].As<kit::CostRow>().Show(price);
  offer[fmt::format("{}UpBtn", block)].Enable(possible && Stock::CanPay(price));
}

void GearDetail::ShowSlot(kit::Node row, const EquipDescSlotState& slot) {
  const bool open = slot.state == PartsState::Null, filled = slot.state == PartsState::Active;
  const int number = (slot.id + 1) / 2;  // parts and emblems alternate
  row["txt_SlotName"].Text(TxT{(slot.kind == ItemType::ArmEmblen ? kFirstEmblemName : kFirstPartName) + number - 1});
  row["Icon"].Show(filled);
  if (filled) row["Icon"].Icon(*slot.item);
  row["LockBtn"].Show(slot.state == PartsState::Lock);
  row["txt_SlotValue"].Text(filled ? slot.item->itemName
                            : open ? TxTExtensions::txt(kEmptyGearSlot)
                                   : TxTExtensions::txt(TxT{kOpensAtStars + slot.id}));
  row["txt_Desc"].Show(filled).Text(filled ? slot.item->Desc : "");
  row["EquipBtn"].Show(open).Text(kFitIt).OnClick([this, id = slot.id] { SelectAllSlots(id); });
  row["RemoveBtn"].Show(filled).Text(kTakeItOut).OnClick([this, id = slot.id] { RemovePart(id); });
}

template <class Request>
Request GearDetail::About() const {
  Request request;
  request.armGUID = net.armGUID;
  return request;
}

void GearDetail::UpValueCallBack() {
  HOOK_AS("EquipDataDesc_Ctrl.UpValueCallBack", &GearDetail::UpValueCallBack, this);
  Enhance();
}

void GearDetail::Enhance() {
  HOOK_AS("UIEquipDataDescCtrl.Enhance", &GearDetail::Enhance, this);
  auto request = About<ArmEquipEnhanceRequest>();
  request.times = 1;
  const ArmEquipFixedData* row = gear::RowOf(net);
  if (!row) return;
  const ItemInfo price{ItemType(row->enhanceItemType), row->enhanceItemID, row->enhanceItemCount};
  RequestLock::Buy(kit::Node(this)["UpValueUpBtn"].Get(), {price}, request,
                   [](const NetMessage& outcome) { SoundOf(outcome, "Sound/repair"); });
}

void GearDetail::UpLevelCallBack() {
  HOOK_AS("EquipDataDesc_Ctrl.UpLevelCallBack", &GearDetail::UpLevelCallBack, this);
  Upgrade();
}

void GearDetail::Upgrade() {
  HOOK_AS("UIEquipDataDescCtrl.Upgrade", &GearDetail::Upgrade, this);
  const ArmEquipFixedData* row = gear::RowOf(net);
  if (!row) return;
  const ItemInfo price{ItemType(row->upgradeItemType), row->upgradeItemID, row->upgradeItemCount};
  RequestLock::Buy(kit::Node(this)["UpLevelUpBtn"].Get(), {price}, About<ArmEquipUpgradeRequest>(),
                   [](const NetMessage& outcome) { SoundOf(outcome, "Sound/level_up"); });
}

void GearDetail::RemovePart(int slot) {
  HOOK_AS("UIEquipDataDescCtrl.RemovePart", &GearDetail::RemovePart, this, slot);
  auto request = About<ArmEquipRemovePartRequest>();
  request.slotID = slot;
  RequestLock::Send(kit::Node(this)["Slots"].Get(), request,
                    [](const NetMessage& outcome) { SoundOf(outcome, "Sound/pick_up"); });
}

void GearDetail::SelectAllSlots(int slot) {
  HOOK_AS("EquipDataDesc_Ctrl.SelectAllSlots", &GearDetail::SelectAllSlots, this, slot);
  const std::vector<EquipDescSlotState> slots = gear::SlotsOf(net);
  if (slot < 1 || slot > int(slots.size())) return;
  slotID = slot;
  selectFix = nullptr;
  const auto items = gear::FittingItems(net, slots[slot - 1]);
  const kit::Node chooser = kit::Node(this)["AllSlots"].Show();
  chooser["txt_AllSlotstitle"].Text(slots[slot - 1].kind == ItemType::ArmEmblen ? TxT{17011} : TxT{17012});
  chooser["txt_ChooserDesc"].Text(items.empty() ? TxTExtensions::txt(kNothingFits) : "");
  chooser["SlotsItem"].Repeat(
      items,
      [](kit::Node entry, const std::shared_ptr<Item_Fix>& item) {
        entry.As<kit::ItemSlot>().Show(
            ItemInfo{item->itemType, item->itemID, Stock::Count(item->itemType, item->itemID)});
        entry.Select(false).Tip("");  // a tooltip would cover the description
      },
      [this](const std::shared_ptr<Item_Fix>& item) { SelectWhich(item); });
  chooser["ChooserCancelBtn"].Text(TxT{1012}).OnClick([this] { CloseChooser(); });
  chooser["ChooserEquipBtn"].Text(kFitIt).Enable(false).OnClick([this] { Equip(); });
}

void GearDetail::SelectWhich(const std::shared_ptr<Item_Fix>& item) {
  HOOK_AS("EquipDataDesc_AllSlots.SelectWhich", &GearDetail::SelectWhich, this, item);
  selectFix = item;
  const kit::Node chooser = kit::Node(this)["AllSlots"];
  chooser["txt_ChooserDesc"].Text(Format("<b>{0}</b>  {1}", item->itemName, item->Desc));
  chooser["ChooserEquipBtn"].Enable(true);
  const auto items = gear::FittingItems(net, gear::SlotsOf(net).at(slotID - 1));
  chooser["SlotsItem"].Repeat(items, [&](kit::Node entry, const auto& other) { entry.Select(other == item); });
}

void GearDetail::CloseChooser() {
  slotID = 0;
  selectFix = nullptr;
  kit::Node(this)["AllSlots"].Hide();
}

void GearDetail::Equip() {
  HOOK_AS("EquipDataDesc_AllSlots.Equip", &GearDetail::Equip, this);
  if (selectFix) EquipPart(slotID, selectFix);
  CloseChooser();
}

void GearDetail::EquipPart(int slot, const std::shared_ptr<Item_Fix>& item) {
  HOOK_AS("UIEquipDataDescCtrl.EquipPart", &GearDetail::EquipPart, this, slot, item);
  if (!item) return;
  auto request = About<ArmEquipUsePartRequest>();
  request.slotID = slot;
  request.item = {.itemType = int(item->itemType), .itemID = item->itemID, .count = 1};
  RequestLock::Buy(kit::Node(this)["Slots"].Get(), {{item->itemType, item->itemID, 1}}, request,
                   [](const NetMessage& outcome) { SoundOf(outcome, "Sound/repair"); });
}

TYPES(GearDetail);

}  // namespace game
