// InputService turns keys, mouse, sticks and buttons into the local player's commands, and tells the HUD what the touch
// key would do. It changes nothing in the battle. InputServiceTouch.cpp has all that concerns the things around the
// player.
#pragma once

#include "game/battle/goods/Fixtures.h"
#include "game/battle/input/RoleInputButton.h"
#include "game/battle/lockstep/Edges.h"
#include "game/data/rules/LootRolls.h"
#include "game/input/PairOfHands.h"
#include "game/input/WayOut.h"

namespace game {

class PVPSceneMap;

// BtnType says which use key is held.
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
  Ref<ThingStatePVPPortal> thingPortal;  // the portal on the player's cell
  Ref<ThingStatePVP> thingOthers;        // the nearest thing ahead
  bool searchReset = false;              // the next search tells its result even if nothing has changed
  Ref<ThingStatePVP> autoTarget;         // the thing out of reach that the player is being walked to
  FIELDS(InputService, checkData, overUI, joyMove, rote, data, touchType, cameraEuler, thingPortal, thingOthers,
         searchReset, autoTarget)

  void DoInit(const ServiceTable& table) override;
  void DoAwake(Services& services) override;
  void DoStart() override;

  void CaptureLocalInput() override;
  void OfferInput(const InputCmd& cmd) override;
  void UpdateTrigger(FPVec3 point) override;
  void ResetTrigger(GridNodePVP* cell) override;
  void HearTruth(int index, PlayerBehaviorState state, bool isNew) override;

  void FindWayOut();  // as WayOut says
  // FeelWayOut is for every tick of the scene, which knows where the ways off are. After Next::Stand the scene tells
  // the player what the next step does, and after Next::Ask it asks whether to TakeTheStepOut.
  WayOut::Next FeelWayOut(const WayOut::Here& here) { return wayOut_.Feel(here); }
  void TakeTheStepOut() { wayOut_.TakeTheStep(); }

  void InitialCameraMatrix(FPVec3 rotation);
  FPVec3 JoyStickToWorld(FPVec2 offset) const;
  FPVec3 JoyStickToWorld(FPVec3 offset) const;

 private:
  void Capture(InputCmd& input) override;
  void FeelHands();
  void CaptureStep(InputCmd& input);
  void CaptureFight(InputCmd& input);
  bool WaitsToTakeAll() const;
  PlayerBehaviorState Doing() const;  // the player's state, as predicted
  void CaptureUseKeys(InputCmd& input);
  void CaptureClicks(InputCmd& input);
  void TakeAll(InputCmd& input);
  void LeadOut(const InputCmd& input);
  void WaitForHands(InputCmd& input);
  void Begin(InputCmd& input, const InputCmd& order);
  void SendOrder(const InputCmd& input);
  bool IsAtItAlready(PlayerBehaviorState work) const;
  bool GoesWith(const InputCmd& order) const;
  bool LeadsTo(const ThingStatePVP& thing) const;
  void Strike(InputCmd& input, CmdKey key);
  static void Aim(InputCmd& input, FPVec3 way);
  void Throw(InputCmd& input, bool stickIsInWorld);
  void SetThrowState(bool aiming);

  // NoteTaps remembers the keys of every frame, because a tick is about four frames long, and a tap may be shorter.
  void NoteTaps();
  bool IsHeld(KeyBtn key) const { return tapped_[size_t(key)] || held_[size_t(key)]; }

  void Touch(InputCmd& input);
  bool WarnsOfWorseWeapon();
  void PickOrSearch(ThingStatePVP& thing);
  bool HasLeftExchangedWeapon() const;
  bool OffersPortal() const;
  void AutoMoveCollect(InputCmd& input);
  void AutoPortalCheck(InputCmd& input);
  BehaviorTree_Lockstep* Guide() const;  // the tree that walks to an exit while it is enabled
  void SeeToList(InputCmd& input);
  void ReadClickBeside() const;
  void ClearThing();
  FPVec3 playerPos() const;

  Controls::Keys held_, tapped_;
  PairOfHands<InputCmd> hands_;
  Ref<PVPSceneMap> map_;
  int offeredSID_ = 0;      // the serial number of `thingOthers`, kept when another player has taken that thing
  bool hasWarned_ = false;  // that the weapon on offer is no better than the player's
  WayOut wayOut_;
  std::vector<SearchListData> toTake_;  // what is still to be taken from a box that has more than the bag can hold
  bool isTakingAll_ = false;            // from a press that fills toTake_ until that press ends
  bool takesStick_ = false;             // a thumb was put on the stick after the latest command
};

}  // namespace game
