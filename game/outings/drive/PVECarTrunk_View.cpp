#include "game/outings/drive/PVECarTrunk_View.h"

#include "engine/ui/events/ClickReach.h"
#include "game/battle/hud/bag/ItemCell.h"
#include "game/data/Model.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/net/requests/OutingRequests.h"
#include "game/offline/Offline.h"

namespace game {
namespace {

using offline::PlayerOffLineView;

constexpr TxT kDropSomething{21005}, kNotAllOfIt{21022};

PlayerOffLineView* HeroAtTheCar() {
  const auto* scene = offline::OffLineScene::Current();
  return scene ? scene->playerView.Get() : nullptr;
}

const ItemBag& Trunk() {
  static const ItemBag kNone;
  const auto& hero = model::Dungeon().heroNet;
  return hero ? hero->carTrunkItems : kNone;
}

const Item_Fix* TrunkRow(ItemType type, int id) {
  return StaticData::Current().FindItem(type, id);
}

int CarTrunk_Sort(const CarTrunkItemData& x, const CarTrunkItemData& y) {
  HOOK_AS("CarTrunk_Sort.Compare", &CarTrunk_Sort, x, y);
  const auto order =
      std::tuple(-x.itemQuality, x.itemId, x.itemType) <=> std::tuple(-y.itemQuality, y.itemId, y.itemType);
  return order < 0 ? -1 : order > 0;
}

int TrunkCarSort(const ItemNumData& x, const ItemNumData& y) {
  HOOK_AS("TrunkCarSort.Compare", &TrunkCarSort, x, y);
  const Item_Fix *one = TrunkRow(x.itemType, x.itemId), *other = TrunkRow(y.itemType, y.itemId);
  return (one ? one->itemQuality : 0) - (other ? other->itemQuality : 0);
}

template <class Request>
bool Send(std::vector<ItemNet> items) {
  Request request;
  request.dungeonGUID = model::Dungeon().dungeonGUID;
  request.items = std::move(items);
  return request.Requset();
}

}  // namespace

std::vector<ItemNet> FillBag(std::vector<ItemNumData> trunk, float free) {
  std::stable_sort(trunk.begin(), trunk.end(), [](auto& x, auto& y) { return TrunkCarSort(x, y) < 0; });
  std::vector<ItemNet> taken;
  for (const ItemNumData& stack : trunk) {
    const Item_Fix* row = TrunkRow(stack.itemType, stack.itemId);
    const int weight = row ? row->itemWeight : 0;
    const int count = weight > 0 ? std::min(stack.itemNum, int(free / float(weight))) : stack.itemNum;
    if (count < 1) continue;
    free -= float(count * weight);
    taken.push_back({int(stack.itemType), stack.itemId, count});
  }
  return taken;
}

PanelTables PVECarTrunk_View::Tables() {
  const auto unlessDead = [this](Action<> PVECarTrunk_View::*action) {
    return Action<>(this, [this, action] {
      const PlayerOffLineView* hero = HeroAtTheCar();
      if (hero && hero->state != offline::CharactorState::Die && this->*action) (this->*action)();
    });
  };
  return {.captions = {{"txt_LiveAll", TxT::CarTruk_LiveAll},
                       {"txt_GetAll", TxT::CarTruk_GetAll},
                       {"txt_TrunkName", TxT::outTask_pve_trunk}},
          .clicks = {{"CloseBtn", Act<&PVECarTrunk_View::Close>(this)},
                     {"DepositAllItemBtn", unlessDead(&PVECarTrunk_View::depositAllItemAction)},
                     {"SetAllItemBtn", unlessDead(&PVECarTrunk_View::setAllItemAction)}}};
}

std::shared_ptr<UICtrl> PVECarTrunk_View::NewCtrl() {
  HOOK(&PVECarTrunk_View::NewCtrl, this);
  return std::make_shared<PVECarTrunk_Ctrl>(this);
}

void PVECarTrunk_View::Show() {
  HOOK_OVER(&PVECarTrunk_View::Show, UIView::Show, this);
  UIView::Show();
  if (showPanelAction) showPanelAction();
}

void PVECarTrunk_View::Hide() {
  HOOK_OVER(&PVECarTrunk_View::Hide, UIView::Hide, this);
  const bool wasOpen = IsVisible();
  UIView::Hide();
  if (closePanelAction) closePanelAction();
  // Closing the window in any way ends the Depot state, or the hero would stand at the car for ever.
  if (PlayerOffLineView* hero = wasOpen ? HeroAtTheCar() : nullptr) hero->Wishes().inDepot = false;
}

void PVECarTrunk_View::Close() {
  HOOK(&PVECarTrunk_View::Close, this);
  CloseWindow();
}

PVECarTrunk_Ctrl::PVECarTrunk_Ctrl(UIView* view) : UICtrl(view) {
  HOOK_NEW(view);
  On<&PVECarTrunk_Ctrl::FillAnew>(PVECarTrunkPanel::UpdateItemData);
  auto& trunk = ViewAs<PVECarTrunk_View>();
  const auto act = [&](void (PVECarTrunk_Ctrl::*method)()) {
    return Action<>(view, [this, method] { (this->*method)(); });
  };
  trunk.depositAllItemAction = act(&PVECarTrunk_Ctrl::OnDepositAllItemBtnClick);
  trunk.setAllItemAction = act(&PVECarTrunk_Ctrl::OnSetAllItemBtnClick);
  trunk.showPanelAction = act(&PVECarTrunk_Ctrl::OpenWidonws);
  trunk.closePanelAction = act(&PVECarTrunk_Ctrl::CloseWindows);
}

void PVECarTrunk_Ctrl::FillAnew() {
  HOOK_OVER(&PVECarTrunk_Ctrl::FillAnew, UICtrl::FillAnew, this);
  if (open) ShowPanel();
}

void PVECarTrunk_Ctrl::OpenWidonws() {
  HOOK(&PVECarTrunk_Ctrl::OpenWidonws, this);
  if (!model::Dungeon().IsInPVE()) return;
  open = true;
  const bool atTheCar = HeroAtTheCar();
  Window()["Moves_n"].Show(atTheCar);
  ShowPanel();
}

void PVECarTrunk_Ctrl::CloseWindows() {
  HOOK(&PVECarTrunk_Ctrl::CloseWindows, this);
  open = false;
  selectItem.reset();
}

void PVECarTrunk_Ctrl::SetItemList() {
  HOOK(&PVECarTrunk_Ctrl::SetItemList, this);
  currItemList.clear();
  for (const auto& [type, stacks] : Trunk()) {
    for (const auto& [id, stack] : stacks) {
      const Item_Fix* row = TrunkRow(type, id);
      if (row && stack.itemNum >= 1) currItemList.push_back({type, id, stack.itemNum, row->itemQuality});
    }
  }
  std::stable_sort(currItemList.begin(), currItemList.end(), [](auto& x, auto& y) { return CarTrunk_Sort(x, y) < 0; });
}

void PVECarTrunk_Ctrl::ShowPanel() {
  HOOK(&PVECarTrunk_Ctrl::ShowPanel, this);
  maxWeight = model::Dungeon().carMaxWeight;
  SetItemList();
  const auto load = float(model::Dungeon().GramsInTheBoot());
  const kit::Node window = Window();
  window["txt_Load"].Text(TxT::RoleItemListGrid_KG, items::Kilograms(load) + " / " + items::Kilograms(maxWeight));
  window["LoadBar"].Fill(maxWeight > 0 ? load / maxWeight : 0);
  window["SetAllItemBtn"].Enable(!currItemList.empty());
  window["DepositAllItemBtn"].Enable(!ToStow().empty());
  window["Empty_n"].Show(currItemList.empty());
  window["txt_Empty"].Text(TxT(21003));
  window["ScrollItems/Trunk_Item_c"].Repeat(
      currItemList,
      [](kit::Node slot, const CarTrunkItemData& item) {
        slot.As<kit::ItemSlot>().Show(ItemInfo{item.itemType, item.itemId, item.itemNum});
        slot["Name_n"].Text(items::ColouredName(*TrunkRow(item.itemType, item.itemId)));
        slot.Tip({}).Select(false);  // a tip would cover the details beside the list
      },
      [this](const CarTrunkItemData& item) { SelectCallBack(item); });
  if (currItemList.empty()) {
    selectItem.reset();
    return SubTarget(nullptr);
  }
  const auto chosen = std::ranges::find_if(currItemList, [this](const CarTrunkItemData& item) {
    return selectItem == ItemInfo{item.itemType, item.itemId, 1};
  });
  const bool isChosenAnew = chosen == currItemList.end();
  if (isChosenAnew) {
    items::ScrollToTop(window["List_n"]);
    chosenAt_ = Clock::RealTime();
  }
  const CarTrunkItemData& shown = isChosenAnew ? currItemList.front() : *chosen;
  selectItem = {shown.itemType, shown.itemId, 1};
  SubTarget(&shown);
}

void PVECarTrunk_Ctrl::SubTarget(const CarTrunkItemData* item) {
  HOOK(&PVECarTrunk_Ctrl::SubTarget, this, item);
  const std::vector<kit::Node> slots = Window()["ScrollItems/Trunk_Item_c"].Copies(int(currItemList.size()));
  for (size_t i = 0; i < slots.size(); ++i)
    slots[i].Select(item && item->itemType == currItemList[i].itemType && item->itemId == currItemList[i].itemId);
  const kit::Node detail = Window()["ItemGird"];
  const Item_Fix* row = item ? TrunkRow(item->itemType, item->itemId) : nullptr;
  detail.Show(row != nullptr);
  if (!row) return;
  detail["txt_ItemName"].Text(items::ColouredName(*row));
  detail.Get()->GetOrAdd<ItemCell>().Describe(*row);
  detail["txt_ItemWeight"].Text(TxT::RoleItemListGrid_KG, items::Kilograms(float(row->itemWeight * item->itemNum)));
  detail["txt_TakeHint"].Show(HeroAtTheCar() != nullptr).Text(TxT(21004));
}

void PVECarTrunk_Ctrl::SelectCallBack(const CarTrunkItemData& item) {
  HOOK(&PVECarTrunk_Ctrl::SelectCallBack, this, item);
  const ItemInfo kind{item.itemType, item.itemId, 1};
  const bool again = selectItem == kind && HeroAtTheCar() && Clock::RealTime() - chosenAt_ > ui::kInOneGo;
  if (!again) {
    selectItem = kind;
    return SubTarget(&item);
  }
  if (HeroAtTheCar()->state == offline::CharactorState::Die) return;
  Take(item);
  selectItem.reset();
  SubTarget(nullptr);
}

void PVECarTrunk_Ctrl::Take(const CarTrunkItemData& item) {
  if (HeroAtTheCar()->setItem) return;
  const auto* stacks = Trunk().Find(item.itemType);
  const ItemNumData* held = stacks ? stacks->Find(item.itemId) : nullptr;
  if (!held || held->itemNum < 1) return Log::Error("item : {}:{}", int(item.itemType), item.itemId);
  const auto& bag = HeroAtTheCar()->Numbers();
  const auto isTooHeavy = [&](int count) {
    return ItemUtil::ItemWeightCheck(bag.currItemWeight, bag.maxItemWeight, item.itemType, item.itemId, count);
  };
  if (isTooHeavy(held->itemNum)) return kit::Tell(isTooHeavy(1) ? kDropSomething : kNotAllOfIt);
  HeroAtTheCar()->setItem = Send<DungeonRemoveRequest>({{int(item.itemType), item.itemId, held->itemNum}});
}

bool PVECarTrunk_Ctrl::IsPill(ItemType type, int id) const {
  return type == ItemType::Pills && id == GameScene::scene()->badageId;
}

std::vector<ItemNet> PVECarTrunk_Ctrl::ToStow() const {
  PlayerOffLineView* hero = HeroAtTheCar();
  if (!hero) return {};
  std::vector<ItemNet> items = ItemsOf(hero->Numbers().currItemBag);
  std::erase_if(items, [this](const ItemNet& item) { return IsPill(ItemType(item.itemType), item.itemID); });
  return items;
}

void PVECarTrunk_Ctrl::OnDepositAllItemBtnClick() {
  HOOK(&PVECarTrunk_Ctrl::OnDepositAllItemBtnClick, this);
  PlayerOffLineView& hero = *HeroAtTheCar();
  if (hero.checkItem) return;
  const std::vector<ItemNet> items = ToStow();
  if (!items.empty()) hero.checkItem = Send<DungeonPutItemRequest>(items);
}

void PVECarTrunk_Ctrl::OnSetAllItemBtnClick() {
  HOOK(&PVECarTrunk_Ctrl::OnSetAllItemBtnClick, this);
  PlayerOffLineView& hero = *HeroAtTheCar();
  if (hero.setItem) return;
  std::vector<ItemNumData> trunk;
  for (const auto& [type, stacks] : Trunk())
    for (const auto& [id, stack] : stacks)
      if (stack.itemNum > 0 && !IsPill(type, id)) trunk.push_back(stack);
  const auto& bag = hero.Numbers();
  const std::vector<ItemNet> items = FillBag(trunk, bag.maxItemWeight - bag.currItemWeight);
  if (items.empty()) return kit::Tell(kDropSomething);
  hero.setItem = Send<DungeonRemoveRequest>(items);
}

TYPES(PVECarTrunk_View, PVECarTrunk_Ctrl, CarTrunkItemData);
LIVE_FIELDS(PVECarTrunk_View, deleteAction, depositAllItemAction, setAllItemAction, showPanelAction, closePanelAction);
LIVE_FIELDS(PVECarTrunk_Ctrl, selectItem);
LIVES(InTheMotel, PVECarTrunkPanel);

}  // namespace game
