// PartyPanelView is the party menu: every dish, the hope that it brings, and how much of its ingredients is in stock.
// It is not a window, and works wherever UIPanel/PartyPanel is placed.
#include "game/data/depot/Stock.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Items.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Items.h"

namespace game {

class PartyPanelView : public UIBases {
 public:
  bool simpleModel = false;  // the menu sets itself up and shows itself
  FIELDS(PartyPanelView, simpleModel)

  PanelTables Tables() override {
    constexpr TxT kPartyMenu{12024};
    return {.captions = {{"txt_Title", kPartyMenu}},
            .clicks = {{"CloseBtn", [this] { SendMsgEasy(UIPartyPanel::Hide); }}}};
  }

  void OnCreated() override {
    On<&PartyPanelView::InitPartyInfoList>(UIPartyPanel::Show);
    On<&PartyPanelView::Hide>(UIPartyPanel::Hide);
  }

  void OnStarted() override {
    if (!simpleModel) return;
    InitialBases();
    SendMsgEasy(UIPartyPanel::Show);
  }

  void InitPartyInfoList();

 private:
  void Hide() {
    HOOK_INLINE(&PartyPanelView::Hide, this);
    ShowByScale(&Owner(), false);
  }
};

void PartyPanelView::InitPartyInfoList() {
  HOOK_AS("PartyPanelCtrl.InitPartyInfoList", &PartyPanelView::InitPartyInfoList, this);
  ShowByScale(&Owner(), true);
  const auto dishes = StaticData::Current().AllStaticFix<Item_20CoFoFix>().Values();
  kit::Node(this)["PartyContent_c/PartyItem"].Repeat(dishes, [](kit::Node row, const auto& dish) {
    const auto ingredients = dish->Materials();
    row["Icon_n"].Icon(*dish);
    row["Dish_n"].Text(dish->itemName);
    row["Name"].Text(dish->Desc);
    row["HopeVal"].Text(dish->HopeValueRecover);
    kit::CostRow::ShowAll(row["itemPanel/item1_panel"], Stock::Merged(ingredients));
  });
}

TYPES(PartyPanelView);

}  // namespace game
