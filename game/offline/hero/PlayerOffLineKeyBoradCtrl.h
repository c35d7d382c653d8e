// PlayerOffLineKeyBoradCtrl turns keys, stick, mouse and on-screen buttons into the hero's input record, and tells the
// HUD what the hero could touch.
#pragma once

#include "game/framework/MsgCenter.h"
#include "game/input/InputCheckData.h"
#include "game/input/PairOfHands.h"
#include "game/input/WayOut.h"
#include "game/offline/Names.h"

namespace game::offline {

class PlayerOffLineKeyBoradCtrl : public Hookable, private MsgSender {
 public:
  Ref<PlayerOffLineView> view;
  bool overUI = false;
  InputCheckData checkData;
  Vec3 keyNor;
  Ref<BoxCollectionUnit> near;  // the nearest box in reach
  bool itemDown = false;        // the take-all key is held
  bool isThrow = false;         // a brick is being aimed
  FIELDS(PlayerOffLineKeyBoradCtrl, view, overUI, checkData, keyNor, near, itemDown, isThrow)

  explicit PlayerOffLineKeyBoradCtrl(PlayerOffLineView* hero);

  void UpdateInput();
  void ClearAutoMove();

  void Ask(Behaviour deed, Vec3 way = {});  // carried out as soon as the hero's hands are free; `way` is for a throw
  void FindWayOut();                        // as WayOut says
  TouchOffer Offered() const;               // what the touch key would do
  void StandStill() { hands_.Overlook(); }  // even if the keys for walking and striking are still held
  bool IsBlowNew() const { return blowIsNew_; }  // pressed now, or during the action that has just ended

  // CursorDirection points from the hero to the mouse. If the mouse does not aim, it points to the nearest character or
  // straight on.
  Vec3 CursorDirection() const;

 private:
  struct Order {
    Behaviour deed{};
    Vec3 way{};
  };

  void FollowPointer();
  void SetAiming(bool aiming);
  void FeelHands();
  Vec3 Way() const;
  bool IsAtWork() const;
  bool LeadsTo(Behaviour deed) const;
  bool RunsFromFight() const;
  void LeaveBoxOrCar();
  void WalkToBox();
  void FollowWayOut();
  void ReadHeldKeys();
  void ReadClickBeside();
  void ReadBlows();
  void ReadOrders();
  void OfferBox();
  void GoToOffer();
  bool IsDue(Behaviour deed);
  void TellOffer();

  PairOfHands<Order> hands_;
  TouchOffer told_;
  float struckAt_ = 0;
  bool blowIsNew_ = false;
  WayOut wayOut_;
};

}  // namespace game::offline
