// GearDetail is one piece of the squad's equipment, and all that can be done to it. Every button sends a request, and
// the answer updates the display. The compiled window and the script-side window use the same part of the template,
// which has this component.
#pragma once

#include "game/equipment/gear/GearFacts.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

class GearDetail : public Component {
 public:
  ArmEquipDataNet net;
  FIELDS(GearDetail, net, slotID, selectFix)

  // Show returns false if the tables do not know the piece.
  bool Show(const ArmEquipDataNet& piece);
  void FillAnew();  // keeps the chooser open
  void Refresh();
  void UpValueCallBack();
  void UpLevelCallBack();
  void SelectAllSlots(int slot);
  void Equip();

  void Enhance();
  void Upgrade();
  void EquipPart(int slot, const std::shared_ptr<Item_Fix>& item);
  void RemovePart(int slot);

 private:
  void ShowSlot(kit::Node row, const EquipDescSlotState& slot);
  void ShowOffer(const char* block, const ItemInfo& price, bool possible);
  void SelectWhich(const std::shared_ptr<Item_Fix>& item);
  void CloseChooser();
  template <class Request>
  Request About() const;

  int slotID = 0;                       // the slot of the open chooser; 0: closed
  std::shared_ptr<Item_Fix> selectFix;  // the item chosen there
};

}  // namespace game
