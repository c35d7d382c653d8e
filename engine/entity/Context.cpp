/*
 * Keeps a component's bit, the index by number and the collectors' lists in step. A change passes
 * from the entity to its context, which updates the index first and then queues the entity in the
 * collectors of that component. The entity's `collected_` bits mirror those lists, so that an
 * entity stands in each list once.
 */
#include "engine/entity/Context.h"

#include <fmt/core.h>

namespace engine {

void Entity::Leaving(int index) {
  // The context reads the number through Get, which throws once the bit is cleared, so it is told
  // first.
  if (context_) context_->Leaving(*this, index);
  parts_ &= ~(uint64_t(1) << index);
}

void Entity::Arrived(int index) {
  parts_ |= uint64_t(1) << index;
  if (context_) context_->Arrived(*this, index);
}

void Entity::ThrowMisuse(const char* what, const char* component) {
  throw std::logic_error(fmt::format("the entity {} a {}", what, component));
}

Collector::Collector(ContextBase& context, int part) : context_(&context), part_(part), id_(context.collectorsMade_++) {
  // Ids are not reused, so the limit counts destroyed collectors too.
  if (id_ >= Entity::kMostCollectors) throw std::logic_error("too many systems wait on one context");
  context.collectors_[part].push_back(this);
}

void Collector::Clear() {
  for (Entity* entity : collected_) entity->collected_[id_] = false;
  collected_.clear();
}

void Collector::Deactivate() {
  Clear();
  if (context_) std::erase(std::exchange(context_, nullptr)->collectors_[part_], this);
}

void ContextBase::Adopt(Entity& entity) {
  entity.context_ = this;
  entity.creationIndex = created_++;
}

void ContextBase::Release(Entity& entity) {
  if (keyOf_ && entity.HasPart(keyPart_)) Leaving(entity, keyPart_);
  if (entity.collected_.none()) return;
  for (const auto& waiting : collectors_)
    for (Collector* collector : waiting) std::erase(collector->collected_, &entity);
}

void ContextBase::Leaving(Entity& entity, int part) {
  if (part == keyPart_) byKey_.Remove(keyOf_(entity));
}

void ContextBase::Arrived(Entity& entity, int part) {
  if (part == keyPart_ && !byKey_.Add(keyOf_(entity), &entity)) {
    // A second owner of a number loses the component again before any collector hears of it.
    const int key = keyOf_(entity);
    entity.parts_ &= ~(uint64_t(1) << part);
    throw std::logic_error(fmt::format("two entities have the number {}", key));
  }
  for (Collector* collector : collectors_[part]) {
    if (entity.collected_[collector->id_]) continue;
    entity.collected_[collector->id_] = true;
    collector->collected_.push_back(&entity);
  }
}

}  // namespace engine
