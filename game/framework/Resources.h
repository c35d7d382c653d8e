// Resources gives the game its content: the engine's loads, with a cache by path that is emptied after every scene
// load. What is not declared here (LoadAll, LoadAsync, ReadFile and so on) goes straight to the engine.
#pragma once

#include <any>

#include "engine/assets/Resources.h"
#include "engine/scene/World.h"

namespace game {

class Resources : public engine::Resources {
 public:
  FIELDS(Resources)

  // These return a template, which is to be copied. The forms with a name load `path` followed by `name`, without a
  // leading "/".
  static engine::Object* Load(const std::string& path);
  static engine::Object* Load(const std::string& name, const std::string& path);

  // LoadGO returns a copy of a template, in the scene.
  static engine::Object* LoadGO(const std::string& path);
  static engine::Object* LoadGO(const std::string& name, const std::string& path);

  // Load<T> loads any other kind of resource.
  template <class T>
  static std::shared_ptr<T> Load(std::string_view path) {
    if (auto* cached = std::any_cast<std::shared_ptr<T>>(Cached(path))) return *cached;
    std::shared_ptr<T> asset = path.empty() ? nullptr : Find<T>(path);
    asset ? Keep(path, asset) : WarnMissing(path);
    return asset;
  }

  template <class T>
  static std::shared_ptr<T> Load(const std::string& name, const std::string& path) {
    return Load<T>(Join(name, path));
  }

  // FindObjectsOfTypeAll returns every component of the type: in the scene, active or not, and in the loaded templates.
  template <class T>
  static std::vector<T*> FindObjectsOfTypeAll() {
    const engine::World& world = engine::World::Current();
    std::vector<T*> found = world.FindAllByType<T>(engine::Inactive::Include);
    for (T* inTemplate : world.Shelf().GetAllBelow<T>(engine::Inactive::Include)) found.push_back(inTemplate);
    return found;
  }

  // Exist says whether the resource is in the cache; it never loads.
  static bool Exist(const std::string& name, const std::string& path);
  static void Unload(const std::string& name, const std::string& path);
  static void Clear();
  static std::shared_ptr<engine::Operation> UnloadUnusedAssets() { return ReleaseUnused(); }

  // UnloadAsset and GetBuiltinResource do not use the cache.
  static void UnloadAsset(std::string_view path) { engine::Resources::Unload(path); }
  template <class T>
  static std::shared_ptr<T> GetBuiltinResource(std::string_view path) {
    return engine::Resources::Load<T>(path);
  }

 private:
  static std::string Join(std::string_view name, std::string_view path);
  static std::any* Cached(std::string_view path);
  static void Keep(std::string_view path, std::any asset);
  static void WarnMissing(std::string_view path);
};

}  // namespace game
