// MeterialItem is a row of a material list: the name, the count that is needed, and the count in the warehouse. It
// posts a shortage, so that the window can lock its button.
#pragma once

#include "game/Common.h"
#include "game/data/tables/rows/ItemType.h"

namespace game {

class UIBases;

class MeterialItem : public Component {
 public:
  FIELDS(MeterialItem)

  // With `bTakeDown` the material is given back, and is never short.
  void InitMeterialItem(ItemType itemType, int itemID, int needNum, UIBases* uiView, bool bTakeDown);
  // For material that the player receives.
  void InitMeterialItem(ItemType itemType, int itemID, UIBases* uiView, int getNum);

  static void PostShortage();

 private:
  void Show(const ItemInfo& item, bool covered);
};

}  // namespace game
