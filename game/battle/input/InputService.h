// Turns keys, mouse, sticks and buttons into the local player's commands, and tells the HUD what the touch key would
// do. It changes nothing of the battle. InputServiceTouch.cpp has all that concerns the things around the player.
#pragma once

#include <bitset>

#include "game/battle/goods/Fixtures.h"
#include "game/battle/input/RoleInputButton.h"
#include "game/battle/lockstep/Edges.h"
#include "game/input/KeyBindings.h"

namespace game {

class PVPSceneMap;
class ViewPlayer;

// Which use key is held.
enum class BtnType { None, Touch, Oil, Hp, Vit, Badage };
ENUM(BtnType, None, Touch, Oil, Hp, Vit, Badage)

class InputService : public IInputService {
 public:
  InputCheckData checkData;
  bool overUI = false;
  FPVec2 joyMove, rote;  // the latest step and aim, as seen on the screen
  ClickData data;
  BtnType touchType{};
  FPQuat cameraEuler;
  Ref<ThingStatePVPPortal> thingPortal;  // underfoot
  Ref<ThingStatePVP> thingOthers;        // the nearest one ahead
  bool searchReset = false;              // the next search tells its result even if that is the same
  Ref<ThingStatePVP> autoTarget;         // what the player walks up to by themselves
  FIELDS(InputService, checkData, overUI, joyMove, rote, data, touchType, cameraEuler, thingPortal, thingOthers,
         searchReset, autoTarget)

  void DoInit(const ServiceTable& table) override;
  void DoAwake(Services& services) override;
  void DoStart() override;

  void CaptureLocalInput() override;
  void UpdateTrigger(FPVec3 point) override;
  void ResetTrigger(GridNodePVP* cell) override;
  void HearTruth(int index, PlayerBehaviorState state, bool isNew) override;

  void InitialCameraMatrix(FPVec3 rotation);
  FPVec3 JoyStickToWorld(FPVec2 offset) const;
  FPVec3 JoyStickToWorld(FPVec3 offset) const;

 private:
  void Capture(InputCmd& input) override;
  void CaptureStep(InputCmd& input);
  void CaptureFight(InputCmd& input);
  bool WaitsToTakeAll() const;
  PlayerBehaviorState Doing() const;  // as predicted
  void CaptureUseKeys(InputCmd& input);
  void CaptureClicks(InputCmd& input);
  void AwaitHands(InputCmd& input);
  void CarryOut(InputCmd& input, bool isNew);
  void NoteWhatCarriesIt(const InputCmd& input);
  bool IsAtItAlready(PlayerBehaviorState work) const;
  bool ThinksBetter() const;
  void NoteHeldKeys(bool isBlow);
  void ForgetHeldKeys();
  void Strike(InputCmd& input, CmdKey key);
  static void Aim(InputCmd& input, FPVec3 way);
  void Throw(InputCmd& input, bool stickIsInWorld);
  void SetThrowState(bool aiming);
  ViewPlayer* OwnView() const;

  // A tick is four frames long, and a tap may be shorter.
  void NoteTaps();
  bool IsHeld(KeyBtn key) const {
    return tapped_[size_t(key)] || (held_[size_t(key)] && !heldSinceOrder_[size_t(key)]);
  }

  void Touch(InputCmd& input);
  void PickOrSearch(ThingStatePVP& thing);
  bool OffersPortal() const;
  void AutoMoveCollect(InputCmd& input);
  void AutoPortalCheck(InputCmd& input);
  void StandToWork(InputCmd& input);
  bool HeldSinceOrder();
  void BeginWayOut();
  BehaviorTree_Lockstep* Guide() const;  // leads him out while it is enabled
  void LeaveList(InputCmd& input) const;
  void ReadClickBeside() const;
  void ClearThing();
  FPVec3 playerPos() const;

  using Keys = std::bitset<size_t(KeyBtn::GetAllList) + 1>;
  Keys held_, tapped_;
  Keys heldSinceOrder_;  // blows and the guard, which do not undo what he has asked for since
  Ref<PVPSceneMap> map_;
  int offeredSID_ = 0;  // that of `thingOthers`, also when somebody else has taken it
  bool walkingUp_ = false;
  bool isLed_ = false;       // on the way out
  bool isLedOn_ = false;     // as soon as he is through the portal, or has done what he was asked for before
  bool takesStick_ = false;  // a thumb has come down on it since the latest command
  FPVec2 stepAtOrder_{};     // what he still held as he was told to do something by himself
  int workTicks_ = 0;        // until he must have begun to search or to dress
  InputCmd order_;           // the latest that takes both hands
  int orderTicks_ = 0;       // for which it waits until they are free
  int carriedBy_ = 0;        // the index of the command that carries it, until the truth has done it
  FPVec2 stepBeforeOrder_{};
};

}  // namespace game
