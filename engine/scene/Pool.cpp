/*
 * Moves copies of a template between used_ and free_, dropping Refs whose objects are gone
 * whenever Take looks through the lists.
 */
#include "engine/scene/Pool.h"

#include <algorithm>

#include "engine/scene/Template.h"

namespace engine {
namespace {

bool IsUsable(const Ref<Object>& object) {
  return object && !object->IsDoomed();
}

}  // namespace

ObjectPool::Taken ObjectPool::Take(Object* parent) {
  Object* reused = TakeFree();
  Object& object = reused ? *reused : Copy(*source_, parent);
  std::erase_if(used_, [](const Ref<Object>& used) { return !used; });
  used_.push_back(&object);
  // Only a reused object needs the move, since Copy was given the parent. SetParent also makes it
  // the last child if the parent is unchanged.
  if (reused) object.SetParent(parent, Keep::Local);
  object.SetActive(true);
  return {object, !reused};
}

Object* ObjectPool::TakeFree() {
  std::erase_if(free_, std::not_fn(IsUsable));
  if (free_.empty()) return nullptr;
  // New entries go to the back, so the front is the one free longest.
  const auto place = order_ == PoolOrder::FirstFree ? free_.begin() : free_.end() - 1;
  Object* object = place->Get();
  free_.erase(place);
  return object;
}

bool ObjectPool::GiveBack(Object* object) {
  if (!object || std::erase(used_, object) == 0) return false;
  free_.push_back(object);
  return true;
}

void ObjectPool::GiveBackAll() {
  free_.insert(free_.end(), used_.begin(), used_.end());
  used_.clear();
  // Callbacks of SetActive may call Take and so change free_, hence the copy.
  for (const Ref<Object>& object : std::deque(free_))
    if (object) object->SetActive(false);
}

void ObjectPool::Clear() {
  for (const Ref<Object>& object : std::exchange(used_, {})) Destroy(object.Get());
  for (const Ref<Object>& object : std::exchange(free_, {})) Destroy(object.Get());
}

int ObjectPool::CountInUse() const {
  return int(std::count_if(used_.begin(), used_.end(), IsUsable));
}

}  // namespace engine
