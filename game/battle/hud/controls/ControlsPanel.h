// ControlsPanel is what the keyboard's bar and the thumbs' pad have in common: slots with counts, the prompt for what
// is within reach, and the choices at the car.
#pragma once

#include "game/battle/hud/HudPanel.h"
#include "game/framework/ui/kit/Node.h"
#include "game/input/InputCheckData.h"

namespace game {

class ControlsPanel : public HudPanel {
 public:
  Dictionary<TouchType, bool> touchDic;  // what is within reach
  bool inTouch = false;                  // the hero is already at the offered thing
  FIELDS(ControlsPanel, touchDic, inTouch)

  PanelTables Tables() override;
  void Initial() override;

  void OnDepotTriggerBtn();
  void OnDepotOpenBtn();
  void OnBackHomeBtn();
  void OnCloseBtn();

 protected:
  static void ShowCount(kit::Node slot, int count);  // hides the slot if the count is 0
  static TxT WordsOfDoor();
  static TxT VerbOf(TouchType type);
  virtual void ShowPrompt() {}
  // FirstWithinReach returns None while the list of a box or a shop is open, and after the hero has fallen.
  TouchType FirstWithinReach(std::initializer_list<TouchType> types) const;
  bool OffersNothing() const { return offersNothing_; }
  void FollowHero();  // must be called in every frame

  void ShowTouch(TouchType type);
  void HideTouch(TouchType type);
  void SetTouch(bool busy);
  void ShowDepotBtn();
  void HideDepotBtn();
  void ShowDepot();
  void HideDepot();

 private:
  static bool HasFallen();

  void ShowCar();

  bool offersNothing_ = false, isAtCar_ = false;
};

}  // namespace game
