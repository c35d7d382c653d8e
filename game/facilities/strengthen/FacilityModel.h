// What a facility's windows share: which building they are about, and how far it has been strengthened. Everything is
// read from the building's record when asked; a building that is not the player's reads as all zeros.
#pragma once

#include "game/data/buildings/BuildingNet.h"
#include "game/data/rules/Strength.h"
#include "game/data/tables/rows/Facilities.h"
#include "game/facilities/strengthen/Facility.h"
#include "game/framework/ui/UIView.h"

namespace game {

enum class TrainBuildingState { Idle, Using, Suspend };
ENUM(TrainBuildingState, Idle, Using, Suspend)

// Limit: no more today. NeedUpLv: something else has to rise first.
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
  std::string buildingGUID;  // the entry window sets it
  FIELDS(FacilityModel, buildingID, buildingGUID)

  explicit FacilityModel(BuildType type)
      : facility(*Facility::Of(type)), terms(*rules::StrengthTermsOf(int(type))), buildingID(int(type)) {}

  std::shared_ptr<BuildingNet> Building() const;  // or none
  const OfflineBuildingFixedData& Row() const;

  int BuildingLV() const;
  int buildingRate() const;  // its build points
  virtual TrainBuildingState BuildingState() const;

  int CurrEnhanceLv() const;
  int CurrEnhance() const;
  int CurrMaxEnhance() const;
  virtual float BaseEffectValue() const;  // where there are two effects, they are equal
  virtual float StrengthenEffectValue() const;

  virtual int needConsume() const;  // for one step
  int NextLvCostResources() const;  // for the next grade
  int CurrSourceValue() const;      // what the player has to pay with
  void SetCurrSourceValue(int value);
  DeskStrengthenState GetStrengthenState() const;
  StrengthenLvUpState GetStrengthenLvUpState() const;

  // The desk has no bar to fill: each step is a whole grade, as far as the signal tower allows.
  bool RisesByWholeGrades() const { return facility.type == BuildType::Desk; }

 private:
  const BuildingNet& Record() const;
};

// A window's view and controller under their own names. The controller is given the facade's model.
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
