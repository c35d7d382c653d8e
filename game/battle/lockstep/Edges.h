// The three services through which a battle meets the world: the player's input, the figures, and the network. The
// bases of the first two do nothing, which suits a battle that nobody watches; a scene overwrites them:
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

// IInputService numbers the local player's commands and sends them. Capture, which derived classes override, fills
// them.
class IInputService : public ServiceHolder {
 public:
  void DoInit(const ServiceTable& table) override;

  // CaptureInput returns no command while the player is in a doorway, and none after the last command.
  std::optional<InputCmd> CaptureInput();
  virtual void OfferInput(const InputCmd& cmd);
  void OffLine();  // makes the next command the last
  bool IsLeaving() const { return offline_ != Leaving::No; }
  void OnLineRestored();  // sends the last command again, which may have been lost with the old line

  virtual void CaptureLocalInput() {}  // once in every frame of the engine
  // The rules call UpdateTrigger for a point ahead of the player, and ResetTrigger for the cell underfoot, when the
  // prompts must be worked out anew.
  virtual void UpdateTrigger(FPVec3 /*point*/) {}
  virtual void ResetTrigger(GridNodePVP* /*cell*/) {}
  // HearTruth tells the state that the truth has made of the local player's command `index`; `isNew` if the state began
  // with it.
  virtual void HearTruth(int /*index*/, PlayerBehaviorState, bool /*isNew*/) {}

  int actorNr = 0;
  std::vector<int> ActorNrs, ActorNrs_Manual;  // the actors of all roles, and of the humans
  int inputIndex = 0;                          // the index of the latest command
  Ref<PlayerEntity> slef;
  bool inPortal = false;
  int laidDownSID = 0;          // the serial number of the weapon that the player has just exchanged for another
  WeaponSkillType skillType{};  // of the weapon in hand
  bool blowIsNew = true;        // the attack key was pressed anew for the latest command
  FIELDS(IInputService, actorNr, ActorNrs, ActorNrs_Manual, inputIndex, slef, inPortal, skillType)

 protected:
  // Capture fills a command that has its actor and index.
  virtual void Capture(InputCmd&) {}

 private:
  enum class Leaving { No, Asked, Sent } offline_ = Leaving::No;
};

// IViewService makes the figures. The entity is complete when a figure is asked for; the caller links and places the
// figure.
class IViewService : public ServiceHolder {
 public:
  FIELDS(IViewService)

  virtual IPlayerView* MakePlayerView(PlayerEntity&) { return nullptr; }
  virtual IView* MakeMonsterView(MonsterEntity&, const std::string& /*assetName*/) { return nullptr; }
  virtual void SetMainPlayer(IPlayerView&) {}
  virtual void SetAllPlayers(const std::vector<PlayerEntity*>&) {}

  // StoneThrown comes when a stone leaves the hand, StoneEnded when it leaves the battle; the stone's `hit` says
  // whether it met something.
  virtual void StoneThrown(const std::shared_ptr<FlyItemWeapon>&) {}
  virtual void StoneEnded(const std::shared_ptr<FlyItemWeapon>&) {}
};

// INetworkService is the relay's transport or the loopback. It hands what it receives to FrameService::OfferOutput,
// inside a BattleWorld::Scope of its battle.
class INetworkService : public IService {
 public:
  static constexpr const char* kName = "INetworkService";

  virtual void SendMessageToServer(const InputCmd& cmd) = 0;
  virtual int PingVal() const { return 0; }   // milliseconds, there and back
  virtual int DelayVal() const { return 0; }  // milliseconds from sending a command to receiving its frame
  virtual void ReportLoaded() {}  // the scene is loaded; the relay answers with PVPSceneCheck::LockstepReady
  virtual void Disconnect() {}    // the match record's `isGameOver` says what follows

  bool IsConnected = false;
};

// IRelayTransportMaker puts the relay's transport on an object. The code that speaks to the relay PROVIDES one.
class IRelayTransportMaker {
 public:
  virtual ~IRelayTransportMaker() = default;
  virtual INetworkService& AddTransport(Object& holder) = 0;
  // AbandonMatch is for a match that could not start, with or without a transport: it leaves the room and ends the
  // hero's mission.
  virtual void AbandonMatch() = 0;
};

// StateService holds the flags of the lockstep loop.
class StateService : public ServiceHolder {
 public:
  bool IsClientMode = false;   // the battle runs on the loopback
  bool IsPursueFrame = false;  // the client is behind and catches up
  bool IsOnLine = false;
  bool IsNeedRollback = false;  // the prediction was wrong, and is not repaired yet
  bool IsRollbacking = false;   // until the end of the engine's frame in which it is repaired
  FIELDS(StateService, IsClientMode, IsPursueFrame, IsOnLine, IsNeedRollback, IsRollbacking)
};

}  // namespace game
