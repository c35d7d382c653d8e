// FacilityStrengthen_Ctrl controls the window that strengthens a facility: small steps fill a bar, and a full bar
// allows the next grade.
#pragma once

#include "game/data/tables/rows/ItemType.h"
#include "game/facilities/strengthen/FacilityModel.h"

namespace game {

// The window's parts. Its template says which of its children is which.
struct FacilityStrengthenParts : Component {
  Ref<Object> title, description, explanation, grade, picture, name1, name2, value1, value2, progress, bar;
  Ref<Object> close, buttons, held, step, stepCost, raiseOffer, raise, raiseCost;
  FIELDS(FacilityStrengthenParts, title, description, explanation, grade, picture, name1, name2, value1, value2,
         progress, bar, close, buttons, held, step, stepCost, raiseOffer, raise, raiseCost)
};

class FacilityStrengthenView : public UIView {
 public:
  Signal<> Act_strengthen, Act_coreLvUp, Act_show;
  FIELDS(FacilityStrengthenView)

  void Activate(const script::Values& args) override;
};

class FacilityStrengthen_Ctrl : public UICtrl {
 public:
  FacilityModel& model;
  FIELDS(FacilityStrengthen_Ctrl)

  FacilityStrengthen_Ctrl(UIView* view, FacilityModel& shared) : UICtrl(view), model(shared) {
    On<&FacilityStrengthen_Ctrl::UpdateUIContent>(model.facility.messages.updateStrengthen);
  }

  void OnRegister() override;

  void FillAnew() override { UpdateUIContent(); }

  void UpdateUIContentOnce();
  void UpdateUIContent();
  void btn_strengthen();
  void btn_coreLvUp();

 private:
  const FacilityStrengthenParts& Parts() const;
  bool IsAffordable(const ItemInfo& price) const;
  void ShowButtons() const;
  template <class Request>
  void PayFor(int cost, const char* sound);
};

}  // namespace game
