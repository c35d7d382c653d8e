// The car's boot. At a stop the player moves things between the boot and the bag; on the road map the window only lists
// what is in the boot.
#pragma once

#include "game/data/depot/ItemBag.h"
#include "game/data/tables/rows/Item_Fix.h"
#include "game/framework/ui/UIView.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

namespace offline {
class PlayerOffLineView;
}

struct CarTrunkItemData {
  ItemType itemType{};
  int itemId = 0, itemNum = 0, itemQuality = 0;
  FIELDS(CarTrunkItemData, itemType, itemId, itemNum, itemQuality)
};

class PVECarTrunk_View : public UIView {
 public:
  Action<> deleteAction, depositAllItemAction, setAllItemAction, showPanelAction, closePanelAction;
  FIELDS(PVECarTrunk_View)

  PanelTables Tables() override;
  std::shared_ptr<UICtrl> NewCtrl() override;
  void Show() override;
  void Hide() override;
  void Close();
};

class PVECarTrunk_Ctrl : public UICtrl {
 public:
  std::optional<ItemInfo> selectItem;
  float maxWeight = 0;
  std::vector<CarTrunkItemData> currItemList;
  bool open = false;
  FIELDS(PVECarTrunk_Ctrl, maxWeight, currItemList, open)

  explicit PVECarTrunk_Ctrl(UIView* view);
  void FillAnew() override;

  void OpenWidonws();
  void CloseWindows();
  void ShowPanel();
  void SetItemList();
  void SelectCallBack(const CarTrunkItemData& item);
  void OnDepositAllItemBtnClick();
  void OnSetAllItemBtnClick();

 private:
  kit::Node Window() const { return kit::Node(ViewComponent); }
  void SubTarget(const CarTrunkItemData* item);
  void Take(const CarTrunkItemData& item);
  bool IsPill(ItemType type, int id) const;
  std::vector<ItemNet> ToStow() const;

  double chosenAt_ = -1;  // when the window itself last selected a row: a double press must not take that, too
};

// FillBag returns what fits into a bag with `free` grams left, the least valuable first.
std::vector<ItemNet> FillBag(std::vector<ItemNumData> trunk, float free);

}  // namespace game
