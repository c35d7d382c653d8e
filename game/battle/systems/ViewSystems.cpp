/*
 * Tells listeners which game entities are ready, and fills the scene with players and monsters at
 * initialization.
 */
#include "game/battle/systems/ViewSystems.h"

#include "game/battle/goods/SceneGoods.h"
#include "game/battle/rules/MonsterService.h"
#include "game/battle/rules/PlayerService.h"
#include "game/battle/world/BattleWorld.h"

namespace game {

void ReadyEventSystem::Execute(const Batch& entities) {
  HOOK(&ReadyEventSystem::Execute, this, entities);
  const std::vector<GameEntity*> holders =
      Contexts::sharedInstance().game.GetEntities(GameEntity::AllOf<ReadyListenerComponent>());
  // Each list of listeners is copied before the calls, so that OnReady may change the list without
  // upsetting the loop.
  for (GameEntity* ready : entities)
    for (GameEntity* holder : holders)
      for (const auto& listener : std::vector(holder->Get<ReadyListenerComponent>().value))
        if (listener) listener->OnReady(*ready);
}

void ScenePlayerSystem::Initialize() {
  HOOK_OVER(&ScenePlayerSystem::Initialize, System::Initialize, this);
  Service<PlayerService>().CreatePlayer(context_);
}

void SceneMonsterSystem::Initialize() {
  HOOK_OVER(&SceneMonsterSystem::Initialize, System::Initialize, this);
  MonsterService& monsters = Service<MonsterService>();
  // An entry with a nonzero extraId is handed over as a spawn monster, and the others are created
  // at once.
  for (const CharacterWrapper& entry : BattleWorld::Current().goods->allCharacter)
    entry.extraId ? monsters.AddSpawnMonster(entry) : void(monsters.CreateMonster(entry));
}

}  // namespace game
