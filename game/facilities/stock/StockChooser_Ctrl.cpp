#include "game/facilities/stock/StockChooser_Ctrl.h"

#include "game/data/depot/ListOrders.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Items.h"
#include "game/framework/ui/kit/Talk.h"

namespace game {

void StockChooser_Ctrl::OnRegister() {
  HOOK_OVER(&StockChooser_Ctrl::OnRegister, UICtrl::OnRegister, this);
  const kit::Node window(ViewComponent);
  const Action<> close = Act<&UIPanel::CloseWindow>(ViewComponent.Get());
  window["CoreDorpTitleTxt"].Text(offer_.title);
  window["txt_Empty"].Text(offer_.noneInStock);
  window["CloseBtn"].OnClick(close);
  window["CancelBtn"].Text(offer_.cancel).OnClick(close);
  auto& view = ViewAs<StockChooserView>();
  view.Act_Enter.Add([this] {
    if (!kit::Refused(coreList.empty() ? int(offer_.noneInStock) : WhatBars())) Enter();
  });
  window["OKBtn"].Text(offer_.ok).OnClick([&view] { view.Act_Enter.Raise(); });
}

void StockChooser_Ctrl::Activate(const script::Values& args) {
  HOOK_OVER(&StockChooser_Ctrl::Activate, UICtrl::Activate, this, args);
  MsgCenter::SendMsgEasy(offer_.changed);
}

void StockChooser_Ctrl::ShowStock() {
  Chosen() = {};
  FillAnew();
  items::ScrollToTop(kit::Node(ViewComponent)["Scroll View"]);
}

void StockChooser_Ctrl::FillAnew() {
  HOOK_OVER(&StockChooser_Ctrl::FillAnew, UICtrl::FillAnew, this);
  coreList = StacksOf(offer_.kind);
  kit::Node(ViewComponent)["txt_Empty"].Show(coreList.empty());
  const auto chosen = std::ranges::find(coreList, Chosen().dataBase, &DepotDataBase::dataBase);
  Choose(chosen == coreList.end() ? 0 : int(chosen - coreList.begin()));
}

void StockChooser_Ctrl::Choose(int index) {
  const kit::Node window(ViewComponent);
  int place = 0;
  window["DepotItem_c"].Repeat(coreList, [&](kit::Node row, const DepotDataBase& stack) {
    const Item_Fix& item = *stack.dataBase;
    row["Icon"].Icon(item);
    row["txt_Name"].Text(items::ColouredName(item));
    row["txt_Facts"].Text(FactsOf(item));
    row["countNum"].Text(stack.num);
    row.Select(place == index).OnClick([this, own = place] { Choose(own); });
    ++place;
  });
  if (!coreList.empty()) Chosen() = coreList[index];
  const int bar = coreList.empty() ? 0 : WhatBars();
  window["OKBtn"].Enable(!coreList.empty() && bar == 0);
  const kit::Node words = window["CoreDescTxt"].Tint(bar == 0 ? kit::Ink::Soft : kit::Ink::Short);
  bar != 0 ? words.Text(TxT(bar)) : words.Text(coreList.empty() ? "" : Format(Chosen().dataBase->Desc));
}

void ShowFitted(kit::Node window, const Item_Fix* item, TxT nothing) {
  window["CoreIconImg"].Icon(item ? item->atlasName : "Icons", item ? item->iconName : "plus");
  window["CoreNameTxt"].Text(item ? item->itemName : "--");
  window["CoreDescTxt"].Text(item ? Format(item->Desc) : TxTExtensions::txt(nothing));
  window["txt_Nothing"].Show(!item).Text(nothing);
  for (const char* part : {"Thing_n", "Brings_n", "Time_n"}) window[part].Show(item);
}

std::string TimeLeftText(int seconds) {
  return seconds < 1 ? "--" : FormatClock(seconds, ClockStyle::HoursMinutesSeconds);
}

TYPES(StockChooserView);
LIVE_FIELDS(StockChooserView, Act_Enter);

}  // namespace game
