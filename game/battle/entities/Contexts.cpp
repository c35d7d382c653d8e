/*
 * Opens the entities of the current battle to rules and scripts, and derives some values from
 * them. Player values are looked up in the role's properties at each call. Readiness is no stored
 * flag: it is the existence of one GameEntity with a ReadyComponent, so IsReady and SetIsReady
 * both go through readyEntity.
 */
#include "game/battle/entities/Contexts.h"

#include "engine/entity/EntityScripts.h"
#include "engine/script/Conversion.h"
#include "game/battle/entities/PhysicScript.h"
#include "game/battle/lockstep/CommandTrees.h"
#include "game/battle/rules/Buffs.h"
#include "game/battle/world/BattleWorld.h"

namespace game {
namespace {

template <class C>
bool ExposeContext(const char* name) {
  using E = std::remove_reference_t<decltype(std::declval<C>().CreateEntity())>;
  // The entity type comes from what CreateEntity returns, so a context and its entity are exposed
  // together.
  EntityScripts<E>::Expose();
  return script::Expose<&C::CreateEntity, &C::DestroyEntity, &C::GetEntityWithNumber,
                        script::overload<const std::vector<E*>&() const>(&C::GetEntities)>(name);
}

// The chain stops at the first exposure that returns false, and those after it are then not made.
const bool kContextsExposed =
    ExposeContext<PlayerContext>("PlayerContext") && ExposeContext<MonsterContext>("MonsterContext") &&
    ExposeContext<FrameContext>("FrameContext") && ExposeContext<GameContext>("GameContext") &&
    ExposeContext<InputContext>("InputContext") && script::Expose<&Contexts::sharedInstance, &Contexts::Reset>();

SCRIPTED(IReadyListener, OnReady, (GameEntity & entity), &entity);
SCRIPTED(IViewAnimListener, OnViewAnim, (PlayerEntity & entity, PlayerAnimState value), &entity, value);
SCRIPTED(IViewAnimSpeedListener, OnViewAnimSpeed, (PlayerEntity & entity, float value), &entity, value);
SCRIPTED(IViewEquipBodyIdListener, OnViewEquipBodyId, (PlayerEntity & entity, int value), &entity, value);
SCRIPTED(IViewEquipHandIdListener, OnViewEquipHandId, (PlayerEntity & entity, int value), &entity, value);
SCRIPTED(IViewEquipHeadIdListener, OnViewEquipHeadId, (PlayerEntity & entity, int value), &entity, value);
SCRIPTED(IViewWeaponBagIdListener, OnViewWeaponBagId, (PlayerEntity & entity, int value), &entity, value);
SCRIPTED(IViewWeaponUseIdListener, OnViewWeaponUseId, (PlayerEntity & entity, int value), &entity, value);

}  // namespace

FP PlayerEntity::Value(Prop_PVP prop) const {
  HOOK(&PlayerEntity::Value, this, prop);
  const RoleValueDataBase* parts = role().allRoleProps.Find(prop);
  // A property that the role lacks counts as 0.
  return parts ? parts->GetValue() : 0;
}

FP PlayerEntity::MaxHp() const {
  HOOK(&PlayerEntity::MaxHp, this);
  // Radiation is the percentage of health that is lost: with HP 30000 and radiation 20, the
  // maximum is 30000 * 80 / 100 = 24000.
  return Value(Prop_PVP::HP) * (100 - Value(Prop_PVP::RADIATION)) / 100;
}

IPlayerView& PlayerEntity::view() {
  static IPlayerView unseen;
  IView* shown = Has<ViewComponent>() ? Get<ViewComponent>().value.Get() : nullptr;
  IPlayerView* figure = shown ? dynamic_cast<IPlayerView*>(shown) : nullptr;
  return figure ? *figure : unseen;
}

GameEntity* GameContext::readyEntity() const {
  HOOK(&GameContext::readyEntity, this);
  const std::vector<GameEntity*> holders = GetEntities(GameEntity::AllOf<ReadyComponent>());
  // Two ready entities would make the answer ambiguous, so this throws, and through it IsReady and
  // SetIsReady throw too.
  if (holders.size() > 1) throw std::logic_error("more than one entity is ready");
  return holders.empty() ? nullptr : holders.front();
}

bool GameContext::IsReady() const {
  HOOK(&GameContext::IsReady, this);
  return readyEntity() != nullptr;
}

void GameContext::SetIsReady(bool ready) {
  HOOK(&GameContext::SetIsReady, this, ready);
  // Without this return, a repeated true would make a second ready entity, and a repeated false
  // would dereference null.
  if (ready == IsReady()) return;
  ready ? CreateEntity().SetFlag<ReadyComponent>(true) : DestroyEntity(*readyEntity());
}

Contexts& Contexts::sharedInstance() {
  // The world is looked up at each call, so the reference belongs to the battle that is current at
  // that moment.
  return BattleWorld::Current().contexts;
}

void Contexts::Reset() {
  frame.Reset();
  game.Reset();
  input.Reset();
  monster.Reset();
  player.Reset();
}

TYPES(PlayerAnimState, FxEnum, SetFxState, MonsterType, MonsterAI, AcccountData, PlayerDeadInfo, GameOverInfo,
      BuyItemInfo, OutputFrame);
LIVE_FIELDS(PhysicScript, nowGrid);

}  // namespace game
