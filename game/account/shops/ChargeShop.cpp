// ChargeShop sells PB for real money. It hands the chosen pack to the channel; the PB comes when the game server has
// seen the receipt.
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Shops.h"
#include "game/framework/CenterTimer.h"
#include "game/framework/ui/UIView.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/update/channels/ChannelManager.h"

namespace game {

using ChargePack = std::shared_ptr<ChargeShopFix>;

class ChargeShop_Model : public UIModel {
 public:
  std::vector<ChargePack> itemList;  // in the order of the shelves
  FIELDS(ChargeShop_Model)

  static int CurrPbCount();

  void OnRegister() override;
  void InitialData();
};

class ChargeShop_View : public UIView {
 public:
  Action<> Act_show, Act_hide;
  FIELDS(ChargeShop_View)

  std::shared_ptr<UICtrl> NewCtrl() override;
  PanelTables Tables() override;
  void Show() override;
  void Hide() override;

  void UpdateChargeShopItemScrollView(const std::vector<ChargePack>& packs);
  void UpdateCurrPBCount(int count);
};

class ChargeShop_Ctrl : public UICtrl {
 public:
  FIELDS(ChargeShop_Ctrl)

  explicit ChargeShop_Ctrl(ChargeShop_View* view);

  void OnRegister() override;
  void FillAnew() override { ShowPb(ChargeShop_Model::CurrPbCount()); }

  void UpdateChargeShop();

 private:
  ChargeShop_View& View() const { return ViewAs<ChargeShop_View>(); }
  void ShowPb(int count) { View().UpdateCurrPBCount(count); }

  ChargeShop_Model& model_ = Face::facade().ModifyModel<ChargeShop_Model>();
};

int ChargeShop_Model::CurrPbCount() {
  HOOK_AS("ChargeShop_Model.get_CurrPbCount", &ChargeShop_Model::CurrPbCount);
  return model::Player().currAssestsData.Get(IdentityValueType::PB);
}

void ChargeShop_Model::OnRegister() {
  HOOK_OVER(&ChargeShop_Model::OnRegister, UIModel::OnRegister, this);
  UIModel::OnRegister();
  InitialData();
}

// InitialData is empty for scripts to replace: the controller brings the goods.
void ChargeShop_Model::InitialData() {
  HOOK(&ChargeShop_Model::InitialData, this);
}

std::shared_ptr<UICtrl> ChargeShop_View::NewCtrl() {
  HOOK(&ChargeShop_View::NewCtrl, this);
  return std::make_shared<ChargeShop_Ctrl>(this);
}

PanelTables ChargeShop_View::Tables() {
  return {.captions = {{"txt_StoreName", TxT::build_ChargeShop_title}},
          .clicks = {{"CloseBtn", Act<&UIPanel::CloseWindow>(this)}}};
}

void ChargeShop_View::Show() {
  HOOK_OVER(&ChargeShop_View::Show, UIView::Show, this);
  UIView::Show();
  Owner().SetAsLastSibling();  // in front of the shop from which the player comes
  items::ScrollToTop(kit::Node(this)["Scroll View"]);
  if (Act_show) Act_show();
}

void ChargeShop_View::Hide() {
  HOOK_OVER(&ChargeShop_View::Hide, UIView::Hide, this);
  UIView::Hide();
  if (Act_hide) Act_hide();
}

void ChargeShop_View::UpdateChargeShopItemScrollView(const std::vector<ChargePack>& packs) {
  HOOK(&ChargeShop_View::UpdateChargeShopItemScrollView, this, packs);
  kit::Node(this)["GoodsItem_c"].Repeat(packs, [](kit::Node card, const ChargePack& pack) {
    card["txt_ItemName"].Text(pack->GoodsName);
    card["img_ItemIcon"].Icon(pack->AtlasName, pack->IconName);
    card["txt_ItemObtain"].Text(pack->GetPB);
    card["btn_confirm"].Text(Format("{0:N2} USD", pack->GetMoneyCount_f())).OnClick([id = pack->GoodsID] {
      ChannelManager::Instance().Pay(fmt::format("pb_{}", id));
    });
  });
  items::ScrollToTop(kit::Node(this)["Scroll View"]);
}

void ChargeShop_View::UpdateCurrPBCount(int count) {
  HOOK(&ChargeShop_View::UpdateCurrPBCount, this, count);
  kit::Node(this)["txt_CurrPBCount"].Text(count);
}

ChargeShop_Ctrl::ChargeShop_Ctrl(ChargeShop_View* view) : UICtrl(view) {
  HOOK_NEW(view);
  const auto refresh = [view] { view->UpdateCurrPBCount(ChargeShop_Model::CurrPbCount()); };
  const Action<> eachSecond{view, refresh};
  view->Act_show = {view, [refresh, eachSecond] {
                      refresh();
                      CenterTimer::AttachTimerAction(TimerAction::OneSecond, eachSecond);
                    }};
  view->Act_hide = {view, [eachSecond] { CenterTimer::RemoveTimerAction(TimerAction::OneSecond, eachSecond); }};
  On<&ChargeShop_Ctrl::ShowPb>(ChargeShopPanel::UpdateCurrPbText);
}

void ChargeShop_Ctrl::OnRegister() {
  HOOK_OVER(&ChargeShop_Ctrl::OnRegister, UICtrl::OnRegister, this);
  UICtrl::OnRegister();
  UpdateChargeShop();
  View().UpdateChargeShopItemScrollView(model_.itemList);
}

void ChargeShop_Ctrl::UpdateChargeShop() {
  HOOK(&ChargeShop_Ctrl::UpdateChargeShop, this);
  model_.itemList = StaticData::Current().AllStaticFix<ChargeShopFix>().Values();
  std::ranges::stable_sort(model_.itemList, {}, &ChargeShopFix::OrdereID);
}

TYPES(ChargeShop_Model, ChargeShop_View, ChargeShop_Ctrl);
LIVE_FIELDS(ChargeShop_Model, itemList);
LIVE_FIELDS(ChargeShop_View, Act_show, Act_hide);

}  // namespace game
