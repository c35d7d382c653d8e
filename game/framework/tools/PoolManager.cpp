/*
 * Reuses copies of template objects instead of making a new one for each request.
 * GetPrefabFromCachePool goes through HandOut, which finds or registers the pool for the
 * template's name, tries Spawn and falls back to CreatePrefab. Inside a pool, a copy moves from
 * the list in use to the free list with Despawn or HideAll, and back with Spawn. Copies can be
 * destroyed elsewhere while they are listed, so dead entries are removed when a list is next used
 * for handing out or adding.
 */
#include "game/framework/tools/PoolManager.h"

#include "engine/scene/Template.h"

namespace game {
namespace {

// Placement is either empty or a position and a rotation, and so selects the matching overloads of
// Spawn and CreatePrefab. The pool is found by name alone, so two templates with the same name
// share their copies.
template <class... Placement>
Object* HandOut(Object* source, Object* parent, Placement... placement) {
  if (!source) {
    Log::Error("o is null");
    return nullptr;
  }
  // This is a reference to the dictionary's entry, so the assignment below registers the new pool.
  std::shared_ptr<Pool>& pool = PoolManager::PoolDic()[source->name];
  if (!pool) {
    pool = std::make_shared<Pool>();
    pool->PoolName = source->name;
  }
  Object* copy = pool->Spawn(placement...);
  if (!copy) copy = pool->CreatePrefab(source, placement...);
  if (parent) copy->SetParent(parent, Keep::Local);
  // A reused copy may still have the scale of its last use.
  copy->SetLocalScale(Vec3::One());
  return copy;
}

bool IsGone(const Ref<Object>& copy) {
  return !copy || copy->IsDoomed();
}

}  // namespace

Object* Pool::TakeFree() {
  std::erase_if(DeSpawnls, IsGone);
  if (DeSpawnls.empty()) return nullptr;
  // The copy is added to the list in use before it is erased, because afterwards front() would be
  // the next one. Free copies a, b give a and leave b.
  Spawnls.push_back(DeSpawnls.front());
  DeSpawnls.erase(DeSpawnls.begin());
  return Spawnls.back().Get();
}

Object* Pool::Spawn() {
  HOOK(script::overload<Object*()>(&Pool::Spawn), this);
  Object* copy = TakeFree();
  if (copy) copy->SetActive(true);
  return copy;
}

Object* Pool::Spawn(Vec3 pos, Quat rotation) {
  HOOK(script::overload<Object*(Vec3, Quat)>(&Pool::Spawn), this, pos, rotation);
  Object* copy = TakeFree();
  if (!copy) return nullptr;
  // The copy is placed before it is activated, so that a hidden one does not show up at its old
  // place.
  copy->SetPosition(pos);
  copy->SetRotation(rotation);
  copy->SetActive(true);
  return copy;
}

Object* Pool::Adopt(Object& copy, const Object& source) {
  copy.name = source.name;
  copy.SetLocalScale(Vec3::One());
  // TakeFree cleans just the free list, so the list in use is cleaned here, whenever a new copy
  // joins it.
  std::erase_if(Spawnls, IsGone);
  Spawnls.push_back(&copy);
  return &copy;
}

// This overload leaves the active state as Copy made it, while the one with a position switches
// the copy on.
Object* Pool::CreatePrefab(Object* o) {
  HOOK(script::overload<Object*(Object*)>(&Pool::CreatePrefab), this, o);
  return o ? Adopt(Copy(*o), *o) : nullptr;
}

Object* Pool::CreatePrefab(Object* o, Vec3 pos, Quat rotation) {
  HOOK(script::overload<Object*(Object*, Vec3, Quat)>(&Pool::CreatePrefab), this, o, pos, rotation);
  if (!o) return nullptr;
  Object& copy = Copy(*o, pos, rotation);
  copy.SetActive(true);
  return Adopt(copy, *o);
}

// The active state is not touched here. The overload with setActive sets it, even if the copy was
// free already.
void Pool::Despawn(Object* obj) {
  HOOK(script::overload<void(Object*)>(&Pool::Despawn), this, obj);
  if (!obj || std::find(DeSpawnls.begin(), DeSpawnls.end(), obj) != DeSpawnls.end()) return;
  std::erase(Spawnls, obj);
  DeSpawnls.push_back(obj);
}

void Pool::Despawn(Object* obj, bool setActive) {
  HOOK(script::overload<void(Object*, bool)>(&Pool::Despawn), this, obj, setActive);
  Despawn(obj);
  if (obj) obj->SetActive(setActive);
}

void Pool::HideAll() {
  HOOK(&Pool::HideAll, this);
  // The list is emptied before the loop, so a Despawn called while a copy is being deactivated
  // cannot change the list being walked. It also finds the copy among the free ones and returns.
  for (const Ref<Object>& copy : std::exchange(Spawnls, {})) {
    if (!copy) continue;
    DeSpawnls.push_back(copy);
    copy->SetActive(false);
  }
}

void Pool::CleanAll() {
  HOOK(&Pool::CleanAll, this);
  for (const Ref<Object>& copy : std::exchange(Spawnls, {})) Destroy(copy.Get());
  for (const Ref<Object>& copy : std::exchange(DeSpawnls, {})) Destroy(copy.Get());
}

PoolManager::Pools& PoolManager::PoolDic() {
  HOOK(&PoolManager::PoolDic);
  return PerWorld<Pools>();
}

Object* PoolManager::GetPrefabFromCachePool(Object* o, Object* parent) {
  HOOK(script::overload<Object*(Object*, Object*)>(&PoolManager::GetPrefabFromCachePool), o, parent);
  return HandOut(o, parent);
}

Object* PoolManager::GetPrefabFromCachePool(Object* o, Vec3 pos, Quat rotation, Object* parent) {
  HOOK(script::overload<Object*(Object*, Vec3, Quat, Object*)>(&PoolManager::GetPrefabFromCachePool), o, pos, rotation,
       parent);
  return HandOut(o, parent, pos, rotation);
}

void PoolManager::UnLoadPool(const std::string& name) {
  HOOK(&PoolManager::UnLoadPool, name);
  // Get registers no pool for an unknown name, and the local shared_ptr keeps the pool alive
  // during CleanAll.
  if (const std::shared_ptr<Pool> pool = PoolDic().Get(name)) pool->CleanAll();
}

void PoolManager::UnLoadAllPool() {
  HOOK(&PoolManager::UnLoadAllPool);
  for (const std::string& name : PoolDic().Keys()) UnLoadPool(name);
}

TYPES(Pool, EPoolName);

}  // namespace game
