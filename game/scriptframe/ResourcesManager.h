// ResourcesManager loads single assets and whole bundles through the bundle manager. Results come in a later frame; the
// functions that begin with Co are routines for the caller to run.
#pragma once

#include "game/core/MessageCenter.h"
#include "game/core/Singleton.h"
#include "game/scriptframe/AssetConfigs.h"

namespace game::scriptframe {

class ResourcesManager : public MonoSingleton<ResourcesManager> {
 public:
  // An AssetCallback gets a template's Object, a sprite, or for any other type the file as a BundleAsset. It gets nil
  // if the load brought nothing.
  using AssetCallback = Action<const Value&>;
  static constexpr const char* kTemplateType = "Object";
  static constexpr const char* kSpriteType = "Sprite";
  FIELDS(ResourcesManager)

  bool IsProsessRunning() const;
  void SetAssetBundleResident(const std::string& path, bool resident);
  void Cleanup();

  void LoadAssetBundleAsync(const std::string& path, Action<> callback);
  Routine CoLoadAssetBundleAsync(std::string path, Action<float> progress_callback);

  void LoadAsync(const std::string& path, const std::string& res_type, AssetCallback callback);
  Routine CoLoadAsync(std::string path, std::string res_type, Action<float> progress_callback,
                      AssetCallback asset_callback);
};

class AtlasManager : public Singleton<AtlasManager> {
 public:
  FIELDS(AtlasManager)

  // `callback` gets the sprite or nil, then `args`.
  void LoadImageAsync(const AtlasConfig::Config& atlas_config, const std::string& image_name, const Callable& callback,
                      const Values& args);
  Routine CoLoadImageAsync(const AtlasConfig::Config& atlas_config, const std::string& image_name,
                           Action<float> progress_callback, ResourcesManager::AssetCallback asset_callback);
};

}  // namespace game::scriptframe
