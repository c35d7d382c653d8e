/*
 * Keeps loaded templates and idle copies of them by asset path, so that repeated requests need no
 * new load. A request first takes an idle copy, then copies the pooled template, and loads through
 * ResourcesManager if both are missing; the load stores the template and its idle copies before
 * the request looks again. Recycling puts a copy back on the idle list. Init has to run before
 * anything is cached or recycled, because idle copies hang under the root that it finds or
 * creates.
 */
#include "game/scriptframe/GameObjectPool.h"

#include "engine/scene/Template.h"
#include "game/core/Logger.h"
#include "game/framework/tools/IEnumeratorExtentions.h"
#include "game/scriptframe/ResourcesManager.h"

namespace game::scriptframe {
namespace {

constexpr const char* kCacheRootName = "Cache";

const bool kGameObjectPoolExposed =
    script::Expose<&GameObjectPool::Instance, &GameObjectPool::CheckHasCached, &GameObjectPool::TryGetFromCache,
                   &GameObjectPool::PreLoadGameObjectAsync, &GameObjectPool::CoPreLoadGameObjectAsync,
                   &GameObjectPool::GetGameObjectAsync, &GameObjectPool::CoGetGameObjectAsync,
                   &GameObjectPool::RecycleGameObject, &GameObjectPool::Cleanup>();

}  // namespace

void GameObjectPool::Init() {
  cacheTransRoot_ = World::Current().Root().FindChild(kCacheRootName);
  // A doomed root still turns up in the search, but copies hung under it would go down with it.
  if (!cacheTransRoot_ || cacheTransRoot_->IsDoomed()) cacheTransRoot_ = &Object::Create(kCacheRootName);
  cacheTransRoot_->KeepAcrossScenes();
}

void GameObjectPool::Dispose() {
  Cleanup(true);
  Destroy(cacheTransRoot_.Get());
}

bool GameObjectPool::CheckIsPrefab(const std::string& path) {
  if (!path.ends_with(".prefab")) Logger::LogError("GameObject must be prefab : {0}", path);
  return path.ends_with(".prefab");
}

bool GameObjectPool::CheckHasCached(const std::string& path) const {
  if (!CheckIsPrefab(path)) return false;
  const auto* waiting = instCache_.Find(path);
  return (waiting && !waiting->empty()) || goPool_.Get(path);
}

Object* GameObjectPool::TryGetFromCache(const std::string& path) {
  if (!CheckHasCached(path)) return nullptr;
  // Past the check, an empty list means that goPool_ holds the template, so the copy below has a
  // source. The lookup adds an empty list for a new path, which CheckHasCached counts as nothing
  // waiting.
  std::vector<Ref<Object>>& waiting = instCache_[path];
  if (waiting.empty()) return &Copy(*goPool_[path]);

  Object* inst = waiting.back().Get();
  waiting.pop_back();
  if (!inst) Logger::LogError("Something wrong, there gameObject instance in cache is null!");
  return inst;
}

Object* GameObjectPool::InitInst(Object* inst) {
  if (inst) inst->SetActive(true);
  return inst;
}

void GameObjectPool::CacheAndInstGameObject(const std::string& path, Object* go, int inst_count) {
  // A failed load ends here with both dictionaries untouched, so a later request for the path
  // loads again.
  if (!go) return;
  goPool_[path] = go;
  for (int i = 0; i < inst_count; ++i) {
    Object& inst = Copy(*go, cacheTransRoot_.Get());
    inst.SetActive(false);
    instCache_[path].push_back(&inst);
  }
}

void GameObjectPool::PreLoadGameObjectAsync(const std::string& path, int inst_count, Action<> callback) {
  ResourcesManager::Instance().Run(
      IEnumeratorExtentions::SuffixAction(CoPreLoadGameObjectAsync(path, inst_count, nullptr), std::move(callback)));
}

Routine GameObjectPool::CoPreLoadGameObjectAsync(std::string path, int inst_count, Action<float> progress_callback) {
  if (CheckHasCached(path)) co_return;
  const ResourcesManager::AssetCallback arrive(
      this, [this, path, inst_count](const Value& go) { CacheAndInstGameObject(path, go.As<Object*>(), inst_count); });
  AWAIT(ResourcesManager::Instance().CoLoadAsync(path, ResourcesManager::kTemplateType, progress_callback, arrive));
}

void GameObjectPool::GetGameObjectAsync(const std::string& path, ObjectCallback callback) {
  if (Object* inst = TryGetFromCache(path)) return callback(InitInst(inst));
  // The first request for a path loads the template, makes 1 waiting copy and takes it. A second
  // request then finds the list empty and copies the template inside the call.
  PreLoadGameObjectAsync(path, 1, {this, [this, path, callback] { callback(InitInst(TryGetFromCache(path))); }});
}

Routine GameObjectPool::CoGetGameObjectAsync(std::string path, Action<float> progress_callback,
                                             ObjectCallback asset_callback) {
  const Ref<GameObjectPool> pool = this;
  Object* inst = TryGetFromCache(path);
  if (!inst) {
    AWAIT(CoPreLoadGameObjectAsync(path, 1, progress_callback));
    inst = pool->TryGetFromCache(path);
  }
  if (inst) asset_callback(InitInst(inst));
}

void GameObjectPool::RecycleGameObject(const std::string& path, Object* inst) {
  if (!CheckIsPrefab(path) || !inst) return;
  // Listing a copy twice would hand the same object to two callers.
  if (inst->Parent() == cacheTransRoot_.Get() && !inst->IsActiveSelf()) return;
  inst->SetActive(false);
  inst->SetParent(cacheTransRoot_.Get());
  instCache_[path].push_back(inst);
}

void GameObjectPool::Cleanup(bool includePooledGo) {
  // Copies in use are not in these lists and survive. If the templates stay, the next request
  // copies one without loading.
  for (const auto& [path, waiting] : instCache_)
    for (const Ref<Object>& inst : waiting) Destroy(inst.Get());
  instCache_.Clear();
  if (includePooledGo) goPool_.Clear();
}

}  // namespace game::scriptframe
