// Turns keys, stick, mouse and on-screen buttons into the hero's input record, and tells the HUD what he could touch.
#pragma once

#include "game/framework/MsgCenter.h"
#include "game/input/InputCheckData.h"
#include "game/input/KeyBindings.h"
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

  // Whoever presses during his last blow, or his last step to a door, means what comes after it: the latest wish waits
  // so long. `way` is a throw's.
  void Ask(Behaviour wish, Vec3 way = {});
  void StandStill();                             // though the keys that he walks and strikes by are still held
  bool IsBlowNew() const { return blowIsNew_; }  // one that was pressed now, or during what he has just ended

  // On the ground, from the hero towards the mouse; if that does not aim, towards the nearest foe or straight on.
  Vec3 CursorDirection() const;

 private:
  void FollowPointer();
  void SetAiming(bool aiming);
  void ReadDirection();
  bool IsAtSomething() const;
  bool DressesWound() const;
  void LeaveBoxOrCar();
  void WalkToBox();
  void WalkBack();
  void ReadHeldKeys();
  void ReadClickBeside();
  void ReadBlows();
  void NoteBlow(Behaviour blow);
  void NoteHeldBlows();
  void KeepWish();
  bool TurnsAway() const;
  void ReadWishes();
  void OfferBox();
  void GoToOffer();
  void OfferDoor();
  bool IsAsked(Behaviour wish) const;
  bool Comes(Behaviour wish);
  void ShowTouchPrompt(TouchType offer);

  struct {
    Behaviour wish;
    float until;
    Vec3 way;
    Vec3 step;  // that he made then
  } asked_{};
  std::vector<KeyBtn> heldSinceWish_;  // blows that do not undo it
  float struckAt_ = 0;
  bool blowIsNew_ = false;
  Vec3 heldAtIt_;         // the way that he still held as he turned to something
  bool isLedOn_ = false;  // to the car, once he has dressed his wound
  bool isBack_ = false;   // he was led to the car, and must not run on by what he has held since
};

}  // namespace game::offline
