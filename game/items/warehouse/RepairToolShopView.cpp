// RepairToolShopView is the repair shop: the player trades materials for repair kits. Materials that are left over
// count towards the next kit.
#include "game/audio/AudioController.h"
#include "game/base/construction/BuildingCare.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/rules/BuildingRules.h"
#include "game/data/tables/ConfigExtensions.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/ItemRequests.h"

namespace game {

// MaterialUIContext is one material that the player can trade.
struct MaterialUIContext {
  int itemID = 0, curAmount = 0, curSelectCount = 0;
  FIELDS(MaterialUIContext, itemID, curAmount, curSelectCount)
};

class RepairToolShopCtrl : public Hookable {
 public:
  int repairToolCostMaterialCount = ConfigExtensions::Value<int>(Config::RepairToolCostMaterialCount);
  int chipUseAmount = 0;  // left over from earlier trades, plus the chosen count
  int getAmount = 0;
  Dictionary<int, MaterialUIContext> items;
  FIELDS(RepairToolShopCtrl, repairToolCostMaterialCount, chipUseAmount, getAmount, items)

  explicit RepairToolShopCtrl(kit::Node window) : view(window) {}

  void SetChipAmountText();  // starts again, with nothing chosen
  void FillAnew();
  void SetImgProgressBar(int points, int cost);
  void EnterBtnCallBack();

 private:
  void ShowMaterial(kit::Node row, const MaterialUIContext& material);

  kit::Node view;
};

class RepairToolShopView : public UIPanel {
 public:
  std::shared_ptr<RepairToolShopCtrl> ctrl;
  FIELDS(RepairToolShopView)

  PanelTables Tables() override;
  void OnCreated() override;
  void Activate(const script::Values& args) override;
  void FillAnew() override;

 private:
  void Refresh() { ctrl->SetChipAmountText(); }
};

void RepairToolShopCtrl::SetChipAmountText() {
  HOOK(&RepairToolShopCtrl::SetChipAmountText, this);
  items.Clear();
  FillAnew();
}

void RepairToolShopCtrl::FillAnew() {
  HOOK(&RepairToolShopCtrl::FillAnew, this);
  const Dictionary<int, MaterialUIContext> earlier = std::exchange(items, {});
  chipUseAmount = model::Player().progress;
  for (const auto& [id, chip] : *StaticData::Current().GetItemFixData().Find(ItemType::Material_Chip)) {
    if (chip->patchType != 1) continue;
    const int held = Stock::Spendable(ItemType::Material_Chip, id);
    const int chosen = std::min(earlier.Get(id).curSelectCount, held);
    items.Add(id, {id, held, chosen});
    chipUseAmount += chosen;
  }
  view["MaterialContent1_c"].Repeat(items.Values(),
                                    [this](kit::Node row, const MaterialUIContext& chip) { ShowMaterial(row, chip); });
  SetImgProgressBar(chipUseAmount, repairToolCostMaterialCount);
}

void RepairToolShopCtrl::ShowMaterial(kit::Node row, const MaterialUIContext& material) {
  const int id = material.itemID;
  items::ShowIcon(row["HeadIcon"], ItemType::Material_Chip, id);
  row["txt_Name"].Text(items::NameOf(ItemType::Material_Chip, id));
  row["txt_Stock"].Text(TxT::item_repertory);
  row["MaterialAmountText"].Text(material.curAmount);
  row["SetCount"].As<kit::Stepper>().Show(material.curSelectCount, 0, material.curAmount, [this, id](int count) {
    chipUseAmount += count - std::exchange(items[id].curSelectCount, count);
    SetImgProgressBar(chipUseAmount, repairToolCostMaterialCount);
  });
}

void RepairToolShopCtrl::SetImgProgressBar(int points, int cost) {
  HOOK(&RepairToolShopCtrl::SetImgProgressBar, this, points, cost);
  constexpr TxT kTermsOfTrade{13016};
  const bool priced = cost > 0;
  getAmount = priced ? points / cost : 0;
  view["txt_Terms"].Text(kTermsOfTrade, cost);
  view["CurrentRepairToolAmountText"].Text(priced ? std::to_string(getAmount) : "--");
  view["ProgressText"].Text(priced ? Format("{0}/{1}", points % cost, cost) : "--");
  view["ProgressBarImg"].Fill(priced ? float(points % cost) / float(cost) : 0);
  view["EnterBtn"].Enable(getAmount > 0 && points != model::Player().progress);
}

void RepairToolShopCtrl::EnterBtnCallBack() {
  HOOK(&RepairToolShopCtrl::EnterBtnCallBack, this);
  if (chipUseAmount == model::Player().progress) return;
  RepairToolShopRequest request;
  std::vector<ItemInfo> price;
  for (const auto& [id, chip] : items) {
    request.items.push_back({int(ItemType::Material_Chip), id, chip.curSelectCount});
    price.push_back({ItemType::Material_Chip, id, chip.curSelectCount});
  }
  const auto countKits = [] { return Stock::Count(ItemType::Other, rules::kRepairKit); };
  RequestLock::Buy(
      view["Trade"].Get(), std::move(price), request, [kits = countKits(), countKits](const auto& outcome) {
        const bool isMadeUnheard = outcome.code == NetCode::LINE_LOST && countKits() > kits;
        if (!outcome.OK() && !isMadeUnheard) return;
        MsgCenter::SendMsgEasy(RepairToolShop::UpdateUIData);  // clears the choice, or it would be traded again
        AudioController::Instance().SoundPlay("Sound/coin");
      });
}

PanelTables RepairToolShopView::Tables() {
  return {
      .captions = {{"ShopNameText", TxT::repairToolShop_name},
                   {"CountText", TxT::repairToolShop_count},
                   {"EnterText", TxT::repairToolShop_enter}},
      .clicks = {{"CloseBtn", Act<&UIPanel::CloseWindow>(this)}, {"EnterBtn", [this] { ctrl->EnterBtnCallBack(); }}}};
}

void RepairToolShopView::OnCreated() {
  ctrl = std::make_shared<RepairToolShopCtrl>(this);
  On<&UIPanel::OpenWindow>(RepairToolShop::Show);
  On<&UIPanel::CloseWindow>(RepairToolShop::Hide);
  On<&RepairToolShopView::Refresh>(RepairToolShop::UpdateUIData);
}

void RepairToolShopView::Activate(const script::Values& args) {
  HOOK_OVER(&RepairToolShopView::Activate, UIPanel::Activate, this, args);
  Refresh();
  FillAnew();
  items::ScrollToTop(kit::Node(this)["Materials"]);
}

void RepairToolShopView::FillAnew() {
  HOOK_OVER(&RepairToolShopView::FillAnew, UIPanel::FillAnew, this);
  ctrl->FillAnew();
  const auto shops = model::Buildings().GetFinishBuilding(BuildType::RepairToolShop);
  OfferCare(*this, shops.empty() ? nullptr : shops.front());
}

TYPES(RepairToolShopView, MaterialUIContext);
LIVE_FIELDS(RepairToolShopView, ctrl);
LIVE_FIELDS(RepairToolShopCtrl, view);
LIVES(InTheMotel, RepairToolShopPanel);

}  // namespace game
