// UsePill_View asks which hero is to take a pill: it shows the four heroes side by side, each with what the pill would
// change.
//   UIWindows::OpenWindow(WindowID::UsePill, {row});   // a std::shared_ptr<Item_Fix>
#pragma once

#include "game/data/heroes/HeroAttribute.h"
#include "game/data/tables/rows/Item_Fix.h"
#include "game/framework/ui/UIView.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

class UsePill_Ctrl : public UICtrl {
 public:
  std::shared_ptr<Item_Fix> data;
  FIELDS(UsePill_Ctrl, data)

  using UICtrl::UICtrl;
  void Activate(const script::Values& args) override;
  bool UsePill(int id);  // false if the request could not be sent
};

class UsePill_View : public UIView {
 public:
  FIELDS(UsePill_View)

  PanelTables Tables() override;
  std::shared_ptr<UICtrl> NewCtrl() override { return std::make_shared<UsePill_Ctrl>(this); }
  void Activate(const script::Values& args) override;
  void FillAnew() override;

  void UsePill(int id);
  void SetRolePill(Object* card, const HeroAttribute& hero, const Item_Fix& item);
  // Each of these functions fills its section, and returns whether the pill would do the hero any good.
  bool SetRolePill_Level(Object* card, const HeroAttribute& hero);
  bool SetRolePill_Radi(Object* card, const HeroAttribute& hero);
  bool SetRolePill_Attr(Object* card, const HeroAttribute& hero, const Item_Fix& item);

 private:
  UsePill_Ctrl& Ctrl() const { return static_cast<UsePill_Ctrl&>(*ctrlComponent); }
};

}  // namespace game
