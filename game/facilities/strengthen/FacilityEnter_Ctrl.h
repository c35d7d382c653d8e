// FacilityEnter_Ctrl controls the entry window of a facility: the facility's state, and the ways to its work, its
// strengthening, its next level and another place.
#pragma once

#include "game/base/construction/BuildingCare.h"
#include "game/facilities/strengthen/BuildingInteractivePanelOnlyOne.h"
#include "game/facilities/strengthen/FacilityModel.h"

namespace game {

// The window's parts. Its template says which of its children is which.
struct FacilityEnterParts : Component {
  Ref<Object> title, levelTitle, level, pointsTitle, points, stateTitle, state, progressTitle, progress, bar;
  Ref<Object> baseTitle, addedTitle, name1, name2, base1, base2, added1, added2;
  Ref<Object> close, levelUp, move, strengthen, main;
  FIELDS(FacilityEnterParts, title, levelTitle, level, pointsTitle, points, stateTitle, state, progressTitle, progress,
         bar, baseTitle, addedTitle, name1, name2, base1, base2, added1, added2, close, levelUp, move, strengthen, main)
};

// The view raises these signals. Its controller listens to them, and so can scripts.
class FacilityEnterView : public BuildingInteractivePanelOnlyOne {
 public:
  Signal<> Act_LvUP, Act_Move, Act_Show;
  FIELDS(FacilityEnterView)

  void Activate(const script::Values& args) override;
};

class FacilityEnter_Ctrl : public UICtrl {
 public:
  FacilityModel& model;
  FIELDS(FacilityEnter_Ctrl)

  FacilityEnter_Ctrl(UIView* view, FacilityModel& shared);

  void OnRegister() override;
  void FillAnew() override { UpdateUIInfo(); }

  void MultiLanguageTxt();
  virtual void UpdateUIInfo();
  void btn_LvUp();
  void btn_Move();

 protected:
  virtual WorkButtons Buttons() const;

 private:
  const FacilityEnterParts& Parts() const;
  void Open(const std::string& buildingGUID);
  void OpenFor(const std::shared_ptr<BuildingNet>& building);
};

}  // namespace game
