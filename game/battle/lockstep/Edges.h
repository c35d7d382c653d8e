// The three services through which a battle meets the world: the player's input, the figures, and the network. The
// first two do nothing as they stand here, which is a battle that nobody watches; a scene overwrites them:
//   services.AddService<IInputService, InputService>();
#pragma once

#include "game/battle/entities/PlayerEntity.h"
#include "game/battle/lockstep/OutputFrame.h"
#include "game/battle/world/Services.h"
#include "game/data/tables/rows/ArmTypes.h"

namespace game {

class GridNodePVP;
class MonsterEntity;
struct FlyItemWeapon;

// Numbers the local player's commands and sends them. What is in them is up to Capture.
class IInputService : public ServiceHolder {
 public:
  void DoInit(const ServiceTable& table) override;

  // None in a doorway, and after the last command.
  std::optional<InputCmd> CaptureInput();
  virtual void OfferInput(const InputCmd& cmd);
  void OffLine();  // the next command is the last
  bool IsLeaving() const { return offline_ != Leaving::No; }
  void OnLineRestored();  // the last command may have gone down with the old line

  virtual void CaptureLocalInput() {}  // once in every frame of the engine
  // The rules say when the prompts must be worked out anew: for a point ahead, and for the cell underfoot.
  virtual void UpdateTrigger(FPVec3 /*point*/) {}
  virtual void ResetTrigger(GridNodePVP* /*cell*/) {}
  // What the truth has made of the local player's command of that index; `isNew` if the state began with it.
  virtual void HearTruth(int /*index*/, PlayerBehaviorState, bool /*isNew*/) {}

  int actorNr = 0;
  std::vector<int> ActorNrs, ActorNrs_Manual;  // of all roles, and of the humans
  int inputIndex = 0;                          // of the latest command
  Ref<PlayerEntity> slef;
  bool inPortal = false;
  int laidDownSID = 0;          // the weapon that the player has just exchanged for another
  WeaponSkillType skillType{};  // of the weapon in hand
  bool blowIsNew = true;        // the press behind the latest command's blow began with it
  FIELDS(IInputService, actorNr, ActorNrs, ActorNrs_Manual, inputIndex, slef, inPortal, skillType)

 protected:
  // Fills a command that has its actor and index.
  virtual void Capture(InputCmd&) {}

 private:
  enum class Leaving { No, Asked, Sent } offline_ = Leaving::No;
};

// Makes the figures. The entity is complete when it is asked; it is linked and placed by the caller.
class IViewService : public ServiceHolder {
 public:
  FIELDS(IViewService)

  virtual IPlayerView* MakePlayerView(PlayerEntity&) { return nullptr; }
  virtual IView* MakeMonsterView(MonsterEntity&, const std::string& /*assetName*/) { return nullptr; }
  virtual void SetMainPlayer(IPlayerView&) {}
  virtual void SetAllPlayers(const std::vector<PlayerEntity*>&) {}

  // A stone leaves the hand, and later the battle; `hit` says whether it met something.
  virtual void StoneThrown(const std::shared_ptr<FlyItemWeapon>&) {}
  virtual void StoneEnded(const std::shared_ptr<FlyItemWeapon>&) {}
};

// The relay's transport or the loopback. It hands what it receives to FrameService::OfferOutput, with its battle
// current.
class INetworkService : public IService {
 public:
  static constexpr const char* kName = "INetworkService";

  virtual void SendMessageToServer(const InputCmd& cmd) = 0;
  virtual int PingVal() const { return 0; }   // milliseconds, there and back
  virtual int DelayVal() const { return 0; }  // from sending a command to the frame that has it
  virtual void ReportLoaded() {}              // the scene stands; the relay answers with PVPSceneCheck::LockstepReady
  virtual void Disconnect() {}                // the match record's `isGameOver` says what follows

  bool IsConnected = false;
};

// The flags of the lockstep loop.
class StateService : public ServiceHolder {
 public:
  bool IsClientMode = false;   // on the loopback
  bool IsPursueFrame = false;  // catching up
  bool IsOnLine = false;
  bool IsNeedRollback = false;  // the prediction was wrong, and is not repaired yet
  bool IsRollbacking = false;   // until the end of the engine's frame in which it is repaired
  FIELDS(StateService, IsClientMode, IsPursueFrame, IsOnLine, IsNeedRollback, IsRollbacking)
};

}  // namespace game
