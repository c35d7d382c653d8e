// A Context owns the entities of one kind, in the order of their creation, and tells collectors which entities have
// changed.
#pragma once

#include <memory>
#include <vector>

#include "engine/core/Dictionary.h"
#include "engine/entity/Entity.h"

namespace engine {

// A Collector gathers the entities on which one component was added or replaced: each once, in the order of their first
// change. It must not outlive its context.
class Collector {
 public:
  Collector(ContextBase& context, int part);
  Collector(const Collector&) = delete;
  ~Collector() { Deactivate(); }

  const std::vector<Entity*>& Collected() const { return collected_; }
  void Clear();
  void Deactivate();

 private:
  friend class ContextBase;

  ContextBase* context_;
  int part_;
  size_t id_;
  std::vector<Entity*> collected_;
};

class ContextBase : public Hookable {
 public:
  ContextBase() = default;
  ContextBase(const ContextBase&) = delete;

 protected:
  // With `keyOf`, entities are found by the number that it reads from the component `keyPart`.
  ContextBase(int keyPart, int (*keyOf)(Entity&)) : keyPart_(keyPart), keyOf_(keyOf) {}

  void Adopt(Entity& entity);
  void Release(Entity& entity);
  void RestartCreationIndex() { created_ = 0; }
  Entity* WithKey(int key) const { return byKey_.Get(key); }

 private:
  friend class Entity;
  friend class Collector;

  void Leaving(Entity& entity, int part);
  void Arrived(Entity& entity, int part);

  std::vector<Collector*> collectors_[64];  // by the component that they wait for
  size_t collectorsMade_ = 0;
  int created_ = 0;
  int keyPart_ = -1;
  int (*keyOf_)(Entity&) = nullptr;
  Dictionary<int, Entity*> byKey_;
};

// `Key`, if given, is a component with an int `value` that no two entities share.
template <class E, class Key = void>
class Context : public ContextBase {
 public:
  Context() requires std::is_void_v<Key>
  = default;
  Context() requires(!std::is_void_v<Key>)
      : ContextBase(E::template kIndex<Key>,
                    [](Entity& entity) { return static_cast<E&>(entity).template Get<Key>().value; }) {}
  ~Context() { Reset(); }

  E& CreateEntity() {
    entities_.push_back(new E());
    Adopt(*entities_.back());
    return *entities_.back();
  }

  void DestroyEntity(E& entity) {
    Release(entity);
    std::erase(entities_, &entity);
    delete &entity;
  }

  // Creating or destroying an entity invalidates a walk over the list.
  const std::vector<E*>& GetEntities() const { return entities_; }

  std::vector<E*> GetEntities(Matcher matcher) const {
    std::vector<E*> group;
    for (E* entity : entities_)
      if (entity->Matches(matcher)) group.push_back(entity);
    return group;
  }

  E* GetEntityWithNumber(int value) const { return static_cast<E*>(WithKey(value)); }

  void Reset() {
    while (!entities_.empty()) DestroyEntity(*entities_.back());
    RestartCreationIndex();
  }

 private:
  std::vector<E*> entities_;
};

}  // namespace engine
