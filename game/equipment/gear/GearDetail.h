// One piece of equipment and all that can be done to it. Every button asks the server, and the answer redraws. It
// stands on the part of the template that the compiled and the script-side window share.
#pragma once

#include "game/equipment/gear/GearFacts.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

class GearDetail : public Component {
 public:
  ArmEquipDataNet net;
  FIELDS(GearDetail, net, slotID, selectFix)

  // False for a record that the tables do not know.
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

  int slotID = 0;                       // for which the chooser is open; 0 while it is shut
  std::shared_ptr<Item_Fix> selectFix;  // what is chosen in it
};

}  // namespace game
