// A row of a material list: the name, what is needed, and what the warehouse holds. A shortage is posted, so that the
// window can lock its button.
#pragma once

#include "game/Common.h"
#include "game/data/tables/rows/ItemType.h"

namespace game {

class UIBases;

class MeterialItem : public Component {
 public:
  FIELDS(MeterialItem)

  // What a tearing down gives back is never short.
  void InitMeterialItem(ItemType itemType, int itemID, int needNum, UIBases* uiView, bool bTakeDown);
  // Something that is received.
  void InitMeterialItem(ItemType itemType, int itemID, UIBases* uiView, int getNum);

  static void PostShortage();

 private:
  void Show(const ItemInfo& item, bool covered);
};

}  // namespace game
