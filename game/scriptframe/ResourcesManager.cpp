/*
 * Turns load requests into loaders of the bundle manager, waits for them frame by frame and hands
 * the result to a callback. The functions without Co start the matching routine on this component;
 * the routines follow the loader, take its result and dispose of it. AtlasManager builds an
 * image's path and sends it down the same way as a sprite.
 */
#include "game/scriptframe/ResourcesManager.h"

#include "engine/ui/Sprite.h"
#include "game/bundles/AssetBundleManager.h"
#include "game/bundles/AssetBundleUtility.h"
#include "game/framework/tools/IEnumeratorExtentions.h"

namespace game::scriptframe {
namespace {

// Follow takes at least one frame, also when the loader is done at once: callers see the same order with and without
// bundles.
Routine Follow(std::shared_ptr<Operation> loader, Action<float> progress_callback) {
  // Progress is reported before each wait and not after the last one, so a callback may never see
  // the final value.
  do {
    progress_callback(loader->Progress());
    AWAIT(NextFrame());
  } while (!loader->IsDone());
}

Value AssetAs(const std::shared_ptr<BundleAsset>& asset, const std::string& type) {
  if (!asset) return {};
  if (type == ResourcesManager::kTemplateType) return asset->Template();
  // A sprite is loaded by the asset's resource path; the BundleAsset itself only supplies that
  // path.
  if (type == ResourcesManager::kSpriteType) return ui::Sprite::Load(asset->ResourcePath());
  return asset;
}

const bool kResourcesManagerExposed =
    script::Expose<&ResourcesManager::Instance, &ResourcesManager::IsProsessRunning,
                   &ResourcesManager::SetAssetBundleResident, &ResourcesManager::Cleanup,
                   &ResourcesManager::LoadAssetBundleAsync, &ResourcesManager::CoLoadAssetBundleAsync,
                   &ResourcesManager::LoadAsync, &ResourcesManager::CoLoadAsync, &AtlasManager::Instance,
                   &AtlasManager::LoadImageAsync, &AtlasManager::CoLoadImageAsync, &AtlasConfig::Indexer,
                   &AtlasConfig::Item, &EffectConfig::Indexer, &EffectConfig::Item>();

}  // namespace

bool ResourcesManager::IsProsessRunning() const {
  return AssetBundleManager::Instance().IsProsessRunning();
}

void ResourcesManager::SetAssetBundleResident(const std::string& path, bool resident) {
  // Callers pass a bundle's path, while the bundle manager knows bundles by name.
  AssetBundleManager::Instance().SetAssetBundleResident(AssetBundleUtility::AssetBundlePathToAssetBundleName(path),
                                                        resident);
}

void ResourcesManager::Cleanup() {
  AssetBundleManager::Instance().FlushAssetsCache();
}

void ResourcesManager::LoadAssetBundleAsync(const std::string& path, Action<> callback) {
  // The callback runs once the routine has ended and gets no result.
  Run(IEnumeratorExtentions::SuffixAction(CoLoadAssetBundleAsync(path, nullptr), std::move(callback)));
}

Routine ResourcesManager::CoLoadAssetBundleAsync(std::string path, Action<float> progress_callback) {
  const std::string name = AssetBundleUtility::AssetBundlePathToAssetBundleName(path);
  const auto loader = AssetBundleManager::Instance().LoadAssetBundleAsync(name);
  AWAIT(Follow(loader, progress_callback));
  loader->Dispose();
}

void ResourcesManager::LoadAsync(const std::string& path, const std::string& res_type, AssetCallback callback) {
  Run(CoLoadAsync(path, res_type, nullptr, std::move(callback)));
}

Routine ResourcesManager::CoLoadAsync(std::string path, std::string res_type, Action<float> progress_callback,
                                      AssetCallback asset_callback) {
  std::shared_ptr<BundleAsset> asset;
  // Without a loader there is no wait: the asset stays empty and the callback gets nil at once.
  if (const auto loader = AssetBundleManager::Instance().LoadAssetAsync(path, res_type)) {
    AWAIT(Follow(loader, progress_callback));
    // The asset is taken before Dispose, after which the loader is no longer used.
    asset = loader->asset;
    loader->Dispose();
  }
  asset_callback(AssetAs(asset, res_type));
}

void AtlasManager::LoadImageAsync(const AtlasConfig::Config& atlas_config, const std::string& image_name,
                                  const Callable& callback, const Values& args) {
  // The callback and the arguments are captured by value because the sprite arrives after this
  // call has returned. With args {7, "a"} the callback gets the sprite, 7 and "a".
  const auto arrive = [callback, args](const Value& sprite) {
    Values all{sprite};
    all.insert(all.end(), args.begin(), args.end());
    callback(all);
  };
  ResourcesManager::Instance().Run(CoLoadImageAsync(atlas_config, image_name, nullptr, arrive));
}

Routine AtlasManager::CoLoadImageAsync(const AtlasConfig::Config& atlas_config, const std::string& image_name,
                                       Action<float> progress_callback,
                                       ResourcesManager::AssetCallback asset_callback) {
  // This is a plain function that returns the routine of CoLoadAsync. Both reference parameters
  // are read here, before any wait, so they need not outlive the call. An AtlasPath of "UI/Comm"
  // and the image "ok.png" give "UI/Comm/ok.png".
  return ResourcesManager::Instance().CoLoadAsync(atlas_config.AtlasPath + "/" + image_name,
                                                  ResourcesManager::kSpriteType, std::move(progress_callback),
                                                  std::move(asset_callback));
}

}  // namespace game::scriptframe
