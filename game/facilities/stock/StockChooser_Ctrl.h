// StockChooser_Ctrl controls a window in which the player chooses one of the warehouse's seeds or cores. Its template
// is UIPanel/Build/Facility/Chooser.
#pragma once

#include "game/data/depot/DepotInfo.h"
#include "game/framework/ui/UIView.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

struct StockChooserView : UIView {
  Signal<> Act_Enter;
  FIELDS(StockChooserView)
};

class StockChooser_Ctrl : public UICtrl {
 public:
  struct Offer {
    ItemType kind{};
    MsgId changed = 0;
    TxT title{}, ok{}, cancel{}, noneInStock{};
  };

  std::vector<DepotDataBase> coreList;
  FIELDS(StockChooser_Ctrl, coreList)

  StockChooser_Ctrl(UIView* view, const Offer& offer) : UICtrl(view), offer_(offer) {
    On<&StockChooser_Ctrl::ShowStock>(offer.changed);
  }

  void OnRegister() override;
  void Activate(const script::Values& args) override;
  void FillAnew() override;

 protected:
  virtual DepotDataBase& Chosen() = 0;
  virtual std::string FactsOf(const Item_Fix& item) const = 0;
  virtual int WhatBars() const { return 0; }  // returns a tip if nothing can be put in now, or 0
  // Enter puts the chosen item in. If Enter asks the player first, it must note the item before, because the list may
  // be rebuilt while the question is open.
  virtual void Enter() = 0;

 private:
  void ShowStock();
  void Choose(int index);

  Offer offer_;
};

// ShowFitted fills UIPanel/Build/Facility/Fitted with the item in the plot or the tower, or with the text `nothing` if
// there is none.
void ShowFitted(kit::Node window, const Item_Fix* item, TxT nothing);
// Like 01:02:05, or "--" when no time is left.
std::string TimeLeftText(int seconds);

}  // namespace game
