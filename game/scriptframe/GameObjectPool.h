// GameObjectPool has copies of templates by asset path ("UI/Prefabs/View/UILaunch.prefab"). Copies that wait hang
// inactive under "Cache"; the last one in is the first one out. The scene loader empties the pool at every switch.
#pragma once

#include "game/Common.h"
#include "game/core/Singleton.h"

namespace game::scriptframe {

class GameObjectPool : public Singleton<GameObjectPool> {
 public:
  using ObjectCallback = Action<Object*>;
  FIELDS(GameObjectPool)

  void Init() override;
  void Dispose() override;

  bool CheckHasCached(const std::string& path) const;
  Object* TryGetFromCache(const std::string& path);  // a waiting copy stays inactive

  // These load the template and make copies that wait, unless the pool has something for the path already.
  void PreLoadGameObjectAsync(const std::string& path, int inst_count, Action<> callback);
  Routine CoPreLoadGameObjectAsync(std::string path, int inst_count, Action<float> progress_callback);

  // These hand out an active copy: inside the call if one is waiting. If the load fails, GetGameObjectAsync calls back
  // with null, and CoGetGameObjectAsync not at all.
  void GetGameObjectAsync(const std::string& path, ObjectCallback callback);
  Routine CoGetGameObjectAsync(std::string path, Action<float> progress_callback, ObjectCallback asset_callback);

  void RecycleGameObject(const std::string& path, Object* inst);  // a copy that already waits is ignored
  void Cleanup(bool includePooledGo);

 private:
  static bool CheckIsPrefab(const std::string& path);
  static Object* InitInst(Object* inst);
  void CacheAndInstGameObject(const std::string& path, Object* go, int inst_count);

  Ref<Object> cacheTransRoot_;
  Dictionary<std::string, Ref<Object>> goPool_;
  Dictionary<std::string, std::vector<Ref<Object>>> instCache_;
};

}  // namespace game::scriptframe
