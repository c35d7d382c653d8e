// AssetBundleManager loads assets by path from reference-counted bundles, and carries the updater's downloads, five at
// a time. When nothing is packed, as in most tests, assets come straight from the loose content and every load is done
// at once.
#pragma once

#include <deque>
#include <set>

#include "game/bundles/AssetsPathMapping.h"
#include "game/bundles/Loaders.h"
#include "game/bundles/Manifest.h"
#include "game/core/Singleton.h"

namespace game {

class AssetBundleManager : public MonoSingleton<AssetBundleManager> {
 public:
  using Requester = std::shared_ptr<ResourceWebRequester>;
  static constexpr size_t MAX_ASSETBUNDLE_CREATE_NUM = 5;
  static constexpr size_t MAX_UNLOAD_QUEUE_NUM = 30;  // how many spare places the list of delayed unloads keeps
  FIELDS(AssetBundleManager)

  static std::string ManifestBundleName();
  static std::string DownloadUrl();

  // Initialize loads the manifest and the path map, and mounts the bundles behind the engine's resources.
  engine::Routine Initialize();
  // Cleanup forgets every bundle, count and resident mark; the list of permanent bundles stays.
  engine::Routine Cleanup();

  bool IsLoose() const { return loose_; }
  std::shared_ptr<Manifest> curManifest() const { return manifest_; }
  bool IsProsessRunning() const;  // queued requests that have not started do not count

  bool MapAssetPath(const std::string& assetPath, std::string& assetbundleName, std::string& assetName) const;

  // A resident bundle stays loaded without references; a permanent one also keeps its assets over a flush.
  void SetAssetBundleResident(const std::string& name, bool resident);
  bool IsAssetBundleResident(const std::string& name) const;
  void SetAssetBundlePermanent(const std::string& name, bool permanent);

  // A bundle that could not be read is never cached: the next load tries again.
  bool IsAssetBundleLoaded(const std::string& name) const;
  std::shared_ptr<engine::Bundle> GetAssetBundleCache(const std::string& name) const;
  bool IsAssetLoaded(const std::string& assetName) const;
  std::shared_ptr<BundleAsset> GetAssetCache(const std::string& assetName) const;
  void AddAssetCache(const std::string& assetName, std::shared_ptr<BundleAsset> asset);
  void AddAssetbundleAssetsCache(const std::string& name, const std::string& suffix = {});
  void ClearAssetsCache();
  void FlushAssetsCache();

  std::shared_ptr<BaseAssetBundleAsyncLoader> LoadAssetBundleAsync(const std::string& name);
  // LoadAssetAsync and LoadSceneAsync return null, and report it, for a path that is not in the map.
  std::shared_ptr<BaseAssetAsyncLoader> LoadAssetAsync(const std::string& assetPath, const std::string& assetType = {});
  std::shared_ptr<BaseAssetBundleAsyncLoader> LoadSceneAsync(const std::string& assetPath);

  // These requests are not cached. Each throws while another one with the same key is unfinished.
  Requester DownloadWebResourceAsync(const std::string& url);
  // DownloadAssetFileAsync and DownloadAssetBundleAsync return null if there is no download address.
  Requester DownloadAssetFileAsync(const std::string& filePath);
  Requester DownloadAssetBundleAsync(const std::string& filePath, const std::string& intoFile = {});
  Requester RequestAssetFileAsync(const std::string& filePath, bool streamingAssetsOnly);
  Requester RequestAssetBundleAsync(const std::string& name);
  Requester GetAssetBundleAsyncCreater(const std::string& key) const;

  // Code that holds an asset keeps its bytes: `unloadAllLoadedObjects` and `all` only take it out of the cache.
  bool UnloadUnusedAssetBundle(const std::string& name, bool unloadAllLoadedObjects, bool unloadDependencies);
  int UnloadAllUnusedResidentAssetBundles(bool unloadAllLoadedObjects, bool unloadDependencies);
  void UnloadDelay(std::shared_ptr<engine::Bundle> assetbundle, bool all, int delay);
  int GetReferenceCount(const std::string& name) const;

  void TestHotfix();
  void OnFrame() override;

 protected:
  void Init() override;

 private:
  struct UnloadAB {
    std::shared_ptr<engine::Bundle> assetbundle{};
    bool all = false;
    int delay = 0;
  };

  bool IsPermanent(const std::string& name) const;
  std::vector<std::string> DependenciesOf(const std::string& name) const;
  bool MapOrReport(const std::string& assetPath, std::string& assetbundleName, std::string& assetName) const;

  Requester Enqueue(const std::string& key, const std::string& url, ResourceWebRequester::Origin origin, bool noCache,
                    const std::string& intoFile = {});
  void AddAssetBundleCache(const std::string& name, std::shared_ptr<engine::Bundle> assetbundle);
  void RemoveAssetBundleCache(const std::string& name);
  bool CreateAssetBundleAsync(const std::string& name);
  int IncreaseReferenceCount(const std::string& name);
  int DecreaseReferenceCount(const std::string& name);
  void Release(const std::string& name);
  bool UnloadAssetBundle(const std::string& name, bool unloadResident, bool unloadAllLoadedObjects,
                         bool unloadDependencies);

  void OnProsessingWebRequester();
  void OnProsessingAssetBundleAsyncLoader();
  void OnProsessingAssetAsyncLoader();
  void Update_Unload();
  void ForgetAssetsOf(const engine::Bundle& assetbundle);

  bool loose_ = false;
  std::shared_ptr<Manifest> manifest_;
  AssetsPathMapping assetsPathMapping_;
  std::set<std::string> assetbundleResident_;
  std::vector<std::string> assetbundlePermanent_;
  engine::Dictionary<std::string, std::shared_ptr<engine::Bundle>> assetbundlesCaching_;
  engine::Dictionary<std::string, int> assetbundleRefCount_;  // only counts of 1 or more
  // Each of these bundles has one count on all it depends on, until it is unloaded.
  std::set<std::string> holdingDependencies_;
  engine::Dictionary<std::string, std::shared_ptr<BundleAsset>> assetsCaching_;
  engine::Dictionary<std::string, Requester> webRequesting_;
  std::deque<Requester> webRequesterQueue_;
  std::vector<Requester> prosessingWebRequester_;
  std::vector<std::shared_ptr<AssetBundleAsyncLoader>> prosessingAssetBundleAsyncLoader_;
  std::vector<std::shared_ptr<AssetAsyncLoader>> prosessingAssetAsyncLoader_;
  std::vector<UnloadAB> unloadList_;
};

}  // namespace game
