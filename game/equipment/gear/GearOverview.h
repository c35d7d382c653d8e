// GearOverview shows the squad's eight pieces of equipment: stars, slots and values, the items that are fitted, and the
// suits that these make up. The compiled window and the script-side window use the same part of the template, which has
// this component.
#pragma once

#include "game/equipment/gear/GearFacts.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

class GearOverview : public Component {
 public:
  using Choose = Action<const ArmEquipDataNet&>;

  EmblemGender emblemGender = EmblemGender::Man;
  std::vector<EquipDataParts> allParts;
  FIELDS(GearOverview, emblemGender, allParts)

  void Open(const Choose& choosePiece);
  void Refresh();
  void UpdateEmblems(EmblemGender gender);

 private:
  void ShowPiece(EquipmentBaseType type, const ArmEquipDataNet& piece);
  void ShowSuits();

  Choose choose_;
};

}  // namespace game
