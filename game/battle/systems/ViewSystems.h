// The last systems of every run. They tell the views what has changed, and make and remove players and monsters.
#pragma once

#include "engine/entity/Systems.h"
#include "game/battle/entities/Contexts.h"

namespace game {

// ViewEventSystem passes a player's new value to its listeners: once in a run, however often the value was written.
template <class Value, class Listeners, auto kTell>
class ViewEventSystem : public ReactiveSystem<PlayerEntity> {
 public:
  explicit ViewEventSystem(Contexts& contexts) : ReactiveSystem(contexts.player, PlayerEntity::kIndex<Value>) {}

  // Execute gets both components without asking, so a player who lacks either must be dropped
  // here.
  bool Filter(PlayerEntity& player) override { return player.Matches(PlayerEntity::AllOf<Value, Listeners>()); }

  void Execute(const Batch& players) override {
    for (PlayerEntity* player : players) {
      // The value is copied once, so that all listeners hear the same one even if one of them
      // replaces it; the list is copied for the same reason.
      const auto value = player->Get<Value>().value;
      for (const auto& listener : std::vector(player->Get<Listeners>().value))
        if (listener) Guarded(Value::kName, [&] { (*listener.*kTell)(*player, value); });
    }
  }
};

// For ViewAnim this makes ViewAnimEventSystem, which reads ViewAnimComponent and
// ViewAnimListenerComponent and calls IViewAnimListener::OnViewAnim.
#define VIEW_EVENT_SYSTEM(unused, Name) \
  using Name##EventSystem = ViewEventSystem<Name##Component, Name##ListenerComponent, &I##Name##Listener::On##Name>;
ENGINE_EACH(VIEW_EVENT_SYSTEM, , ViewAnim, ViewAnimSpeed, ViewEquipBodyId, ViewEquipHandId, ViewEquipHeadId,
            ViewWeaponBagId, ViewWeaponUseId)
#undef VIEW_EVENT_SYSTEM

class ReadyEventSystem : public ReactiveSystem<GameEntity> {
 public:
  explicit ReadyEventSystem(Contexts& contexts) : ReactiveSystem(contexts.game, GameEntity::kIndex<ReadyComponent>) {}

  bool Filter(GameEntity& entity) override { return entity.Has<ReadyComponent>(); }
  void Execute(const Batch& entities) override;
};

// SceneSystem removes the entities that have a DestroyComponent, with their figures.
template <class E, class C>
class SceneSystem : public ReactiveSystem<E> {
 public:
  explicit SceneSystem(C& context)
      : ReactiveSystem<E>(context, E::template kIndex<DestroyComponent>), context_(context) {}

  bool Filter(E& entity) override { return entity.template Has<DestroyComponent>(); }

  void Execute(const std::vector<E*>& entities) override {
    for (E* entity : entities) {
      // The view is unlinked while its entity still exists, and DestroyEntity comes last because
      // the view is found through the entity's component.
      if (IView* view = Unlinked(*entity)) view->Hide();
      context_.DestroyEntity(*entity);
    }
  }

  void TearDown() override {
    // Here the views are only cut loose: they are not hidden, and the entities are not destroyed.
    for (E* entity : context_.GetEntities()) Unlinked(*entity);
  }

 protected:
  C& context_;

 private:
  // Returns the view after unlinking it, or null if the entity has no ViewComponent or the
  // component holds no view.
  static IView* Unlinked(E& entity) {
    const ViewComponent* shown = entity.template Find<ViewComponent>();
    IView* view = shown ? shown->value.Get() : nullptr;
    if (view) view->Unlink();
    return view;
  }
};

class ScenePlayerSystem : public SceneSystem<PlayerEntity, PlayerContext> {
 public:
  explicit ScenePlayerSystem(Contexts& contexts) : SceneSystem(contexts.player) {}
  // Runs in addition to the removing of players, which comes from the base class.
  void Initialize() override;
};

class SceneMonsterSystem : public SceneSystem<MonsterEntity, MonsterContext> {
 public:
  explicit SceneMonsterSystem(Contexts& contexts) : SceneSystem(contexts.monster) {}
  void Initialize() override;
};

}  // namespace game
