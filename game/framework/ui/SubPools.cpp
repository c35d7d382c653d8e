/*
 * Hands out clones of named row templates and takes them back. AddTemplate registers a template,
 * the first Take makes its pool through PoolOf, and GiveBack finds that pool again by the clone's
 * name.
 */
#include "game/framework/ui/SubPools.h"

#include "game/framework/ui/UISubManager.h"

namespace game {

bool SubPools::AddTemplate(UISubManager& item) {
  if (Template(item.Owner().name)) return false;
  templates_.Set(item.Owner().name, &item);
  return true;
}

UISubManager* SubPools::Template(std::string_view name) const {
  return templates_.Get(name).Get();
}

engine::ObjectPool* SubPools::PoolOf(std::string_view name) {
  UISubManager* item = Template(name);
  // Add succeeds just once for a name, so the template is hidden when its pool is made and not on
  // later calls.
  if (item && pools_.Add(name, engine::ObjectPool(&item->Owner()))) item->Owner().SetActive(false);
  return pools_.Find(name);
}

UISubManager* SubPools::Take(std::string_view name) {
  const UISubManager* item = Template(name);
  if (!item) return nullptr;
  engine::ObjectPool& pool = *PoolOf(name);
  const engine::ObjectPool::Taken taken = pool.Take(item->Owner().Parent());
  auto& clone = taken.object.GetOrAdd<UISubManager>();
  if (taken.isNew) {
    // GiveBack looks up the pool by this name, so a clone must not be renamed. Reused clones keep
    // their name and registered children.
    taken.object.name = name;
    clone.RegistChildGameObject();
  }
  // The count already includes this clone, so the first gets index 1 and the second 2.
  taken.object.SetSiblingIndex(pool.CountInUse());
  return &clone;
}

void SubPools::GiveBack(UISubManager* clone) {
  if (engine::ObjectPool* pool = clone ? PoolOf(clone->Owner().name) : nullptr) pool->GiveBack(&clone->Owner());
}

int SubPools::CountInUse(std::string_view name) const {
  // Find makes no pool, so asking for the count does not hide the template.
  const engine::ObjectPool* pool = pools_.Find(name);
  return pool ? pool->CountInUse() : 0;
}

// An empty name reaches just the pools that exist already, while a given name can make the pool of
// its template.
void SubPools::ForPools(std::string_view name, void (engine::ObjectPool::*operation)()) {
  if (name.empty())
    for (auto& [poolName, pool] : pools_) (pool.*operation)();
  else if (engine::ObjectPool* pool = PoolOf(name))
    (pool->*operation)();
}

}  // namespace game
