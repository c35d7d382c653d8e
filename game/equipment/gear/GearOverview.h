// The squad's eight pieces at a glance: stars, slots and values, what is fitted, and the sets that it makes. It stands
// on the part of the template that the compiled and the script-side window share.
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
