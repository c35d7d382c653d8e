/*
 * Builds the two kinds of tree that play a player, and connects them with their blackboards.
 * ForRobot and ForRetreat let NewTree load the tree into a runner, then set the blackboards and
 * enable it last, so that the first tasks already find their variables. Each setter keeps the
 * object in a member and publishes a pointer to it under a name, which is how tasks and C++ code
 * work on the same data.
 */
#include "game/battle/robots/BehaviorTree_Lockstep.h"

#include "game/battle/map/GamePVPSceneData.h"
#include "game/battle/map/PVPSceneMap.h"
#include "game/battle/world/BattleWorld.h"
#include "game/framework/Resources.h"

namespace game {
namespace {

std::shared_ptr<BehaviorTree_Lockstep> NewTree(PlayerEntity& player, BehaviorController_Lockstep& runner,
                                               const std::string& file) {
  auto made = std::make_shared<BehaviorTree_Lockstep>();
  runner.AddBehavior(made);
  // The tree must not start by itself yet: it still lacks its blackboards, which the caller sets
  // before EnableBehavior.
  made->StartWhenEnabled = false;
  made->SetExternalBehavior(Resources::Load<tree::TreeAsset>(file, "Behavior/Role/"));
  made->SetEntity(player);
  return made;
}

}  // namespace

BehaviorTree_Lockstep::BehaviorTree_Lockstep() : map(BattleWorld::Current().map.get()) {
  HOOK_NEW();
  // The variable gets the address of Cmd, so tasks write straight into this object's command.
  SetVariableValue<SharedInputCmd>("Cmd", &Cmd);
}

// The destructor ends the tree before the members go, because tasks that are cut off still use the blackboards.
BehaviorTree_Lockstep::~BehaviorTree_Lockstep() {
  Guarded("the end of a tree", [this] { BehaviorTree::DisableBehavior(false); });
}

std::shared_ptr<BehaviorTree_Lockstep> BehaviorTree_Lockstep::ForRobot(PlayerEntity& player) {
  auto mind = NewTree(player, BattleWorld::Current().syncCtrl, "Robot_new");
  mind->RestartWhenComplete = true;
  mind->SetChase(std::make_shared<ChaseVar>());
  mind->SetEscape(std::make_shared<EscapeVar>());
  mind->SetExplore(std::make_shared<ExploreVar>());
  // Without a calm range, the two variables stay as they are in the tree.
  if (const std::optional<Int2> calm = BattleWorld::Current().sceneData->calm) {
    mind->SetVariableValue<tree::SharedFloat>("calmFrom", float(calm->x));
    mind->SetVariableValue<tree::SharedFloat>("calmTo", float(calm->y));
  }
  mind->EnableBehavior();
  return mind;
}

std::shared_ptr<BehaviorTree_Lockstep> BehaviorTree_Lockstep::ForRetreat(PlayerEntity& player) {
  auto guide = NewTree(player, BattleWorld::Current().asyncCtrl, "Robot_async_astar");
  guide->SetRetreat(std::make_shared<RetreatVar>());
  // The aims come after SetRetreat, because `retreat` is null until then.
  guide->retreat->aims = BattleWorld::Current().sceneData->exitPoints;
  guide->EnableBehavior();  // reports a broken file now, and the switch works only on a tree that has run
  // Set only after the first run, so that from now on switching the tree on also starts it.
  guide->StartWhenEnabled = true;
  guide->SetEnabled(false);
  // The two messages are added last, so the first run above is not logged as a retreat.
  guide->OnBehaviorStart.Add([] { Log::Info("the retreat begins"); });
  guide->OnBehaviorEnd.Add([] { Log::Info("the retreat ends"); });
  return guide;
}

// The entity, the command's actor and the variable "Player" must name the same player, so change
// them only together.
void BehaviorTree_Lockstep::SetEntity(PlayerEntity& player) {
  HOOK(&BehaviorTree_Lockstep::SetEntity, this, player);
  entity = &player;
  Cmd.actorNr = player.number();
  SetVariableValue<SharedPlayerEntity>("Player", entity);
}

void BehaviorTree_Lockstep::SetGlobal(GlobalVar& value) {
  HOOK(&BehaviorTree_Lockstep::SetGlobal, this, value);
  global = &value;
  SetVariableValue<SharedGlobalVar>("Global", global);
}

void BehaviorTree_Lockstep::SetChase(std::shared_ptr<ChaseVar> value) {
  HOOK(&BehaviorTree_Lockstep::SetChase, this, value);
  chase = std::move(value);
  // Reads the member, because `value` is empty after the move. Publishing in the same call
  // matters: the old blackboard may be gone as soon as the member is replaced.
  SetVariableValue<SharedChaseVar>("Chase", chase.get());
}

void BehaviorTree_Lockstep::SetEscape(std::shared_ptr<EscapeVar> value) {
  HOOK(&BehaviorTree_Lockstep::SetEscape, this, value);
  escape = std::move(value);
  SetVariableValue<SharedEscapeVar>("Escape", escape.get());
}

void BehaviorTree_Lockstep::SetExplore(std::shared_ptr<ExploreVar> value) {
  HOOK(&BehaviorTree_Lockstep::SetExplore, this, value);
  explore = std::move(value);
  SetVariableValue<SharedExploreVar>("Explore", explore.get());
}

void BehaviorTree_Lockstep::SetRetreat(std::shared_ptr<RetreatVar> value) {
  HOOK(&BehaviorTree_Lockstep::SetRetreat, this, value);
  retreat = std::move(value);
  SetVariableValue<SharedRetreatVar>("Retreat", retreat.get());
}

void BehaviorTree_Lockstep::OnDamaged(PlayerEntity& attacker) {
  // A retreat has no chase blackboard and gets just the event. The attacker is noted first, so
  // that tasks woken by the event can already find him.
  if (chase) chase->hatedPlayer = &attacker;
  SendEvent("IsDamaged");
}

std::string BehaviorTree_Lockstep::OwnerName() const {
  return fmt::format("player {}", Cmd.actorNr);
}

LIVE_FIELDS(BehaviorTree_Lockstep, map, aimGrid, move_grid, move_selfNode);
LIVE_FIELDS(EscapeVar, grids);
TYPES(BehaviorTree_Lockstep, MoveFlags, ActionType, ChaseVarPar, EscapeVarPar, ExploreVarPar, RetreatVarPar, GlobalVar,
      ChaseVar, EscapeVar, ExploreVar, RetreatVar, SharedGlobalVar, SharedChaseVar, SharedEscapeVar, SharedExploreVar,
      SharedRetreatVar, SharedPlayerEntity, SharedInputCmd);

}  // namespace game
