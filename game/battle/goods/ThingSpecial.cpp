/*
 * Gives special things their behaviour. InitSpecial picks a behaviour object by the row's id, and
 * ThingStatePVPSpecial then passes trigger events, cell changes and hashing on to it, or does
 * nothing if the row has none. The behaviours decide which bodies count: spawn points and exits
 * heed living humans, level boundaries heed exploring robots, and plain triggers pass on whatever
 * arrives. InitState must come before any event, because the handlers read `state`, `type` and the
 * parsed `extraId`.
 */
#include "game/battle/goods/ThingSpecial.h"

#include "engine/core/Strings.h"
#include "engine/script/ExposeAs.h"
#include "game/battle/goods/SceneGoods.h"
#include "game/battle/map/GridNodePVP.h"
#include "game/battle/rules/LiveService.h"
#include "game/battle/rules/MonsterService.h"
#include "game/battle/world/BattleWorld.h"

namespace game {
namespace {

// Each thing gets its own behaviour object, since it holds data of that thing. Kinds that are not
// listed give null.
std::shared_ptr<ThingSpecialPVP> BehaviourOf(GTSpecialID kind) {
  using enum GTSpecialID;
  if (kind == Trigger) return std::make_shared<TSPVP_Trigger>();
  if (kind == TrapMeat) return std::make_shared<TSPVP_TrapMeat>();
  if (kind == SpawnMonster) return std::make_shared<TSPVP_SpawnMonster>();
  if (kind == TransmitExit) return std::make_shared<TSPVP_TransmitExit>();
  // The eight boundary kinds share one class, which later tells them apart by `type`.
  for (const GTSpecialID boundary : {LBCe0, LBCo0, LBDo0, LBUp1, LBCo1, LBDo1, LBUp2, LBCo2})
    if (kind == boundary) return std::make_shared<TSPVP_LevelBoundary>();
  return nullptr;
}

// Null stands for a body that no player owns, a dead player or a robot, so callers need only one
// check.
PlayerEntity* LivingHuman(const TSColliderQuad& body) {
  PlayerEntity* player = body.OwnerAs<PlayerEntity>();
  return player && !player->isDead() && player->role().roleControl != RoleControl::Robot ? player : nullptr;
}

// ExplorerOf returns only a robot's tree, because the local player's own tree runs on one client alone.
ILevelExplorer* ExplorerOf(const TSColliderQuad& body) {
  PlayerEntity* player = body.OwnerAs<PlayerEntity>();
  if (!player || player->role().roleControl != RoleControl::Robot || !player->Has<BehaviorComponent>()) return nullptr;
  auto* tree = dynamic_cast<ILevelExplorer*>(player->Get<BehaviorComponent>().value.get());
  // A tree that is not exploring is refused here, so LevelChanged can dereference ExploreLevel()
  // without a check of its own.
  return tree && tree->ExploreLevel() ? tree : nullptr;
}

}  // namespace

// Overrides call this first and then parse `extra` for themselves.
void ThingSpecialPVP::InitState(ThingStatePVPSpecial& thing, GTSpecialID kind, const std::string& extra) {
  HOOK(&ThingSpecialPVP::InitState, this, thing, kind, extra);
  state = &thing;
  type = kind;
  extraId = extra;
}

void ThingSpecialPVP::StateTriggerEnter(TSColliderQuad& other) {
  HOOK(&ThingSpecialPVP::StateTriggerEnter, this, other);
}

void ThingSpecialPVP::StateTriggerExit(TSColliderQuad& other) {
  HOOK(&ThingSpecialPVP::StateTriggerExit, this, other);
}

void ThingSpecialPVP::StateAssociateNode(GridNodePVP& node) {
  HOOK(&ThingSpecialPVP::StateAssociateNode, this, node);
  // A cell that is already listed is not added again, so Nodes holds no duplicates.
  if (std::ranges::count(Nodes, &node) == 0) Nodes.push_back(&node);
}

void ThingSpecialPVP::StateDisassociateNode(GridNodePVP& node) {
  HOOK(&ThingSpecialPVP::StateDisassociateNode, this, node);
  std::erase(Nodes, &node);
}

void ThingStatePVPSpecial::InitSpecial(const Thing_80SpFix& row, const std::string& extraId) {
  HOOK(&ThingStatePVPSpecial::InitSpecial, this, row, extraId);
  InitStatePVP(row);
  // The row's id is itself the GTSpecialID, so the ids in the table must match the enum's values.
  tspvp = BehaviourOf(GTSpecialID(row.id));
  if (tspvp) tspvp->InitState(*this, GTSpecialID(row.id), extraId);
}

void ThingStatePVPSpecial::OnQuadTriggerEnter(TSColliderQuad& other) {
  HOOK_OVER(&ThingStatePVPSpecial::OnQuadTriggerEnter, ThingStatePVP::OnQuadTriggerEnter, this, other);
  if (tspvp) tspvp->StateTriggerEnter(other);
}

void ThingStatePVPSpecial::OnQuadTriggerExit(TSColliderQuad& other) {
  HOOK_OVER(&ThingStatePVPSpecial::OnQuadTriggerExit, ThingStatePVP::OnQuadTriggerExit, this, other);
  if (tspvp) tspvp->StateTriggerExit(other);
}

void ThingStatePVPSpecial::AssociateNode(GridNodePVP& node) {
  HOOK_OVER(&ThingStatePVPSpecial::AssociateNode, ThingStatePVP::AssociateNode, this, node);
  if (tspvp) tspvp->StateAssociateNode(node);
}

void ThingStatePVPSpecial::DisassociateNode(GridNodePVP& node) {
  HOOK_OVER(&ThingStatePVPSpecial::DisassociateNode, ThingStatePVP::DisassociateNode, this, node);
  if (tspvp) tspvp->StateDisassociateNode(node);
}

// Only the behaviour adds to the hash here. Of those in this file, just the bait has something to
// add.
void ThingStatePVPSpecial::Hash(StateHash& hash) const {
  if (tspvp) tspvp->Hash(hash);
}

void TSPVP_Trigger::StateTriggerEnter(TSColliderQuad& other) {
  HOOK_OVER(&TSPVP_Trigger::StateTriggerEnter, ThingSpecialPVP::StateTriggerEnter, this, other);
  // The body is not filtered, so listeners must themselves tell humans, robots and other owners
  // apart.
  TriggerEnter.Raise(other, *this);
}

void TSPVP_Trigger::StateTriggerExit(TSColliderQuad& other) {
  HOOK_OVER(&TSPVP_Trigger::StateTriggerExit, ThingSpecialPVP::StateTriggerExit, this, other);
  TriggerExit.Raise(other, *this);
}

void TSPVP_TrapMeat::InitState(ThingStatePVPSpecial& thing, GTSpecialID kind, const std::string& extra) {
  HOOK_OVER(&TSPVP_TrapMeat::InitState, ThingSpecialPVP::InitState, this, thing, kind, extra);
  ThingSpecialPVP::InitState(thing, kind, extra);
  // Text that does not parse as a number gives 0, without a log entry.
  meatLife = ParseInt(extra).value_or(0);
}

void TSPVP_TrapMeat::Hash(StateHash& hash) const {
  hash.Add(meatLife);
}

void TSPVP_SpawnMonster::InitState(ThingStatePVPSpecial& thing, GTSpecialID kind, const std::string& extra) {
  HOOK_OVER(&TSPVP_SpawnMonster::InitState, ThingSpecialPVP::InitState, this, thing, kind, extra);
  ThingSpecialPVP::InitState(thing, kind, extra);
  const std::optional<int> group = ParseInt(extra);
  // A bad group is logged but does not stop the thing from being made; its spawnId is then 0.
  if (!group) Log::Error("a spawn point names the group \"{}\"", extra);
  spawnId = group.value_or(0);
}

void TSPVP_SpawnMonster::StateTriggerEnter(TSColliderQuad& other) {
  HOOK_OVER(&TSPVP_SpawnMonster::StateTriggerEnter, ThingSpecialPVP::StateTriggerEnter, this, other);
  const PlayerEntity* player = LivingHuman(other);
  if (!player) return;
  Log::Info("{}<=TriggerEnter=={}", state->name, player->role().NickName);
  if (player->isMain()) Log::Info("main enter:{}", spawnId);
  Service<MonsterService>().CreateSpawnMonster(spawnId);
  // The removal is delayed because this code still runs inside the thing's own trigger event. Once
  // the thing is gone, later visitors cannot wake the group again.
  state->registry->RemoveThingStateDelay(state->goods.SID);
}

// Unlike a spawn point, the exit is not removed, so it can serve several players.
void TSPVP_TransmitExit::StateTriggerEnter(TSColliderQuad& other) {
  HOOK_OVER(&TSPVP_TransmitExit::StateTriggerEnter, ThingSpecialPVP::StateTriggerEnter, this, other);
  PlayerEntity* player = LivingHuman(other);
  if (!player) return;
  Log::Info("StateTriggerEnter:{}-->{}", state->name, player->role().NickName);
  Service<LiveService>().SettleEscape(*player);
}

void TSPVP_LevelBoundary::StateTriggerEnter(TSColliderQuad& other) {
  HOOK_OVER(&TSPVP_LevelBoundary::StateTriggerEnter, ThingSpecialPVP::StateTriggerEnter, this, other);
  using enum GTSpecialID;
  ILevelExplorer* tree = ExplorerOf(other);
  if (!tree) return;
  // The centre and the corners only send an event, and only on entry. They leave the robot's level
  // as it is.
  if (type == LBCe0) return tree->SendLevelEvent("LevelCenter");
  if (type == LBCo0 || type == LBCo1 || type == LBCo2) return tree->SendLevelEvent("LevelCorner");
  LevelChanged(*tree);
}

// Leaving a centre or a corner has no effect, because LevelChanged finds no entry for those kinds.
// For the other boundaries, the one last entered or left decides the level.
void TSPVP_LevelBoundary::StateTriggerExit(TSColliderQuad& other) {
  HOOK_OVER(&TSPVP_LevelBoundary::StateTriggerExit, ThingSpecialPVP::StateTriggerExit, this, other);
  if (ILevelExplorer* tree = ExplorerOf(other)) LevelChanged(*tree);
}

void TSPVP_LevelBoundary::LevelChanged(ILevelExplorer& tree) {
  HOOK(&TSPVP_LevelBoundary::LevelChanged, this, tree);
  using enum GTSpecialID;
  constexpr std::pair<GTSpecialID, int> kLeadsTo[] = {{LBDo0, 1}, {LBUp1, 0}, {LBDo1, 2}, {LBUp2, 1}};
  // The kind is compared first, so the exchange writes the level only for the matching entry. The
  // event is sent only if the old level differed: a robot on level 0 that enters LBDo0 gets level
  // 1 and one event, and on leaving it gets level 1 again without an event.
  for (const auto& [boundary, level] : kLeadsTo)
    if (boundary == type && std::exchange(*tree.ExploreLevel(), level) != level) tree.SendLevelEvent("LevelChanged");
}

LIVE_FIELDS(TSPVP_Trigger, TriggerEnter, TriggerExit);
// The constant exists for its initializer, which exposes Nodes to scripts as `get_nodes`.
const bool kNodesExposed = script::ExposeAs<&ThingSpecialPVP::Nodes>("ThingSpecialPVP", "get_nodes");
TYPES(ThingSpecial, ThingSpecialPVP, ThingStatePVPSpecial, TSPVP_Trigger, TSPVP_TrapMeat, TSPVP_SpawnMonster,
      TSPVP_TransmitExit, TSPVP_LevelBoundary);

}  // namespace game
