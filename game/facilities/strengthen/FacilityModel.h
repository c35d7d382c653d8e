// FacilityModel is what a facility's windows share: which building they are about, and how far it has been
// strengthened. All values are read from the building's record when they are asked for. For a building that the player
// does not have, they are 0.
#pragma once

#include "game/data/buildings/BuildingNet.h"
#include "game/data/rules/Strength.h"
#include "game/data/tables/rows/Facilities.h"
#include "game/facilities/strengthen/Facility.h"
#include "game/framework/ui/UIView.h"

namespace game {

enum class TrainBuildingState { Idle, Using, Suspend };
ENUM(TrainBuildingState, Idle, Using, Suspend)

// Limit: no more steps today. NeedUpLv: another building or level has to be raised first.
enum class DeskStrengthenState { IsPass, Limit, NeedUpLv, ArrivedMax };
ENUM(DeskStrengthenState, IsPass, Limit, NeedUpLv, ArrivedMax)

enum class StrengthenLvUpState { IsPass, NotPass, NeedUpLv, ArrivedMax };
ENUM(StrengthenLvUpState, IsPass, NotPass, NeedUpLv, ArrivedMax)

class FacilityModel : public UIModel {
 public:
  static constexpr int kTopGrade = rules::kTopStrength;

  const Facility& facility;
  const rules::StrengthTerms& terms;
  int buildingID = 0;
  std::string buildingGUID;  // set by the entry window
  FIELDS(FacilityModel, buildingID, buildingGUID)

  explicit FacilityModel(BuildType type)
      : facility(*Facility::Of(type)), terms(*rules::StrengthTermsOf(int(type))), buildingID(int(type)) {}

  std::shared_ptr<BuildingNet> Building() const;  // null if the player does not have it
  const OfflineBuildingFixedData& Row() const;

  int BuildingLV() const;
  int buildingRate() const;  // the building's build points
  virtual TrainBuildingState BuildingState() const;

  int CurrEnhanceLv() const;
  int CurrEnhance() const;
  int CurrMaxEnhance() const;
  virtual float BaseEffectValue() const;  // if there are two effects, both have this value
  virtual float StrengthenEffectValue() const;

  float GainOfStep() const;   // what the next step adds to the effect
  float GainOfGrade() const;  // what the next grade adds to it

  virtual int needConsume() const;  // the price of one step
  int NextLvCostResources() const;  // the price of the next grade
  int CurrSourceValue() const;      // what the player has of the resource that pays for it
  void SetCurrSourceValue(int value);
  DeskStrengthenState GetStrengthenState() const;
  StrengthenLvUpState GetStrengthenLvUpState() const;

  // The desk has no bar to fill: each step raises it by a whole grade, as far as the signal tower allows.
  bool RisesByWholeGrades() const { return facility.type == BuildType::Desk; }

 private:
  virtual float InItsUnit(float effect) const { return effect; }
  const BuildingNet& Record() const;
};

// FACILITY_WINDOW defines a window's view and controller under the window's own name. The controller gets the model of
// that type from the facade.
#define FACILITY_WINDOW(Name, ViewBase, CtrlBase, Model)                                        \
  struct Name##_Ctrl : CtrlBase {                                                               \
    explicit Name##_Ctrl(UIView* view) : CtrlBase(view, Face::facade().ModifyModel<Model>()) {} \
    FIELDS(Name##_Ctrl)                                                                         \
  };                                                                                            \
  struct Name##_View : ViewBase {                                                               \
    std::shared_ptr<UICtrl> NewCtrl() override { return std::make_shared<Name##_Ctrl>(this); }  \
    FIELDS(Name##_View)                                                                         \
  };                                                                                            \
  TYPES(Name##_View, Name##_Ctrl);

}  // namespace game
