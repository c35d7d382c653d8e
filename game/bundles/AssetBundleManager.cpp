// AssetBundleManager.cpp has the manager's set-up, marks, caches and reference counts. Its requests are in
// AssetBundleRequests.cpp.
#include "game/bundles/AssetBundleManager.h"

#include "engine/assets/Bundle.h"
#include "engine/assets/Resources.h"
#include "game/Common.h"
#include "game/bundles/AssetBundleUtility.h"
#include "game/bundles/BundleSource.h"
#include "game/core/Logger.h"

namespace game {
namespace {

// NothingIsPacked looks for a package only, not for downloads: those hold only what differs from a package, and may
// remain from an earlier run with one.
bool NothingIsPacked() {
  // The bundle of the path map stands for the whole package: a temporary AssetsPathMapping
  // supplies its name, and if that one file is absent the manager works loose.
  return !std::filesystem::exists(AssetBundleUtility::GetStreamingAssetsFilePath(AssetsPathMapping().AssetbundleName));
}

std::shared_ptr<BundleAsset> ReadLoose(const std::string& assetName) {
  std::optional<std::string> bytes = Resources::ReadFile(ContentPathOf(assetName));
  if (!bytes) return nullptr;
  // The asset shares ownership of whatever holds its bytes. Here that is a string of its own, for
  // a packed asset it is the whole bundle. Either way the bytes last as long as someone holds the
  // asset, even after it has left the cache.
  const auto storage = std::make_shared<const std::string>(std::move(*bytes));
  return std::make_shared<BundleAsset>(BundleAsset{assetName, *storage, storage});
}

bool IsScene(const std::string& assetName) {
  return assetName.starts_with("Scenes/");
}

}  // namespace

void AssetBundleManager::Init() {
  HOOK(&AssetBundleManager::Init, this);
  // The mode is set here so that assets can be mapped and read in loose mode without Initialize,
  // which checks again.
  loose_ = NothingIsPacked();
}

Routine AssetBundleManager::Initialize() {
  HOOK_ROUTINE(&AssetBundleManager::Initialize, this);
  // A new Manifest replaces the old one instead of refilling it, so code that still holds a
  // pointer from curManifest keeps the former contents.
  manifest_ = std::make_shared<Manifest>();
  assetsPathMapping_ = {};
  loose_ = NothingIsPacked();
  if (loose_) co_return;

  // Both requests are queued before the first wait, so the two reads can run side by side. They
  // bypass the bundle cache and the reference counts, and therefore have to be disposed of here.
  const Requester manifestRequest = RequestAssetBundleAsync(manifest_->AssetbundleName);
  const Requester mapRequest = RequestAssetBundleAsync(assetsPathMapping_.AssetbundleName);
  AWAIT(manifestRequest);
  manifest_->LoadFromAssetbundle(manifestRequest->assetbundle());
  manifestRequest->Dispose();

  AWAIT(mapRequest);
  // This pointer keeps the bundle alive past Dispose, because the text of the map is read from it
  // afterwards. If the bundle or the map in it is missing, the mapping stays empty and nothing is
  // mounted.
  const std::shared_ptr<Bundle> mapBundle = mapRequest->assetbundle();
  mapRequest->Dispose();
  if (auto text = mapBundle ? mapBundle->Find(assetsPathMapping_.AssetName) : std::nullopt) {
    assetsPathMapping_.Initialize(std::string(*text));
    MountBundles(assetsPathMapping_);
  }

  // A bundle that another one depends on is loaded once and stays.
  for (const std::string& name : manifest_->GetAllAssetBundleNames()) {
    // The mark protects a dependency when its last count is released. It does not protect it from
    // FlushAssetsCache, which unloads resident bundles too if they have no references and are not
    // permanent.
    for (const std::string& dependency : manifest_->GetDirectDependencies(name))
      SetAssetBundleResident(dependency, true);
  }
}

Routine AssetBundleManager::Cleanup() {
  HOOK_ROUTINE(&AssetBundleManager::Cleanup, this);
  // A read or loader that ended after the clearing would put its bundle into the emptied cache or
  // release a count that is gone, so the running ones must finish first.
  AWAIT(Until([this] { return !IsProsessRunning(); }));
  ClearAssetsCache();
  // The bundles are dropped here without the delay of UnloadDelay. One that something else still
  // holds, such as an asset in use, lives on until that holder lets go.
  assetbundlesCaching_.Clear();
  assetbundleRefCount_.Clear();
  holdingDependencies_.clear();
  assetbundleResident_.clear();
}

bool AssetBundleManager::MapAssetPath(const std::string& assetPath, std::string& assetbundleName,
                                      std::string& assetName) const {
  HOOK(&AssetBundleManager::MapAssetPath, this, assetPath, assetbundleName, assetName);
  const std::string name = AssetNameOf(assetPath);
  if (!loose_) return assetsPathMapping_.MapAssetPath(name, assetbundleName, assetName);
  // Without a map, the only proof that the asset exists is to read it. The whole file is loaded,
  // and its size also helps to choose the bundle name. If there is no such file, both results are
  // emptied and the method returns false.
  const std::shared_ptr<BundleAsset> asset = ReadLoose(name);
  assetbundleName = asset ? BundleOfAsset(name, asset->bytes.size()) : "";
  assetName = asset ? name : "";
  return asset != nullptr;
}

void AssetBundleManager::SetAssetBundleResident(const std::string& name, bool resident) {
  HOOK(&AssetBundleManager::SetAssetBundleResident, this, name, resident);
  if (resident)
    assetbundleResident_.insert(name);
  else
    assetbundleResident_.erase(name);
}

bool AssetBundleManager::IsAssetBundleResident(const std::string& name) const {
  HOOK(&AssetBundleManager::IsAssetBundleResident, this, name);
  return assetbundleResident_.contains(name);
}

void AssetBundleManager::SetAssetBundlePermanent(const std::string& name, bool permanent) {
  HOOK(&AssetBundleManager::SetAssetBundlePermanent, this, name, permanent);
  // Permanent includes resident, and the two marks are set and withdrawn together: taking away
  // permanence also removes a resident mark that was set separately, for example by
  // LoadSceneAsync.
  SetAssetBundleResident(name, permanent);
  if (!permanent)
    std::erase(assetbundlePermanent_, name);
  else if (!IsPermanent(name))
    assetbundlePermanent_.push_back(name);
}

bool AssetBundleManager::IsPermanent(const std::string& name) const {
  return std::count(assetbundlePermanent_.begin(), assetbundlePermanent_.end(), name) > 0;
}

bool AssetBundleManager::IsAssetBundleLoaded(const std::string& name) const {
  HOOK(&AssetBundleManager::IsAssetBundleLoaded, this, name);
  return assetbundlesCaching_.Contains(name);
}

std::shared_ptr<Bundle> AssetBundleManager::GetAssetBundleCache(const std::string& name) const {
  HOOK(&AssetBundleManager::GetAssetBundleCache, this, name);
  return assetbundlesCaching_.Get(name);
}

void AssetBundleManager::AddAssetBundleCache(const std::string& name, std::shared_ptr<Bundle> assetbundle) {
  HOOK(&AssetBundleManager::AddAssetBundleCache, this, name, assetbundle);
  assetbundlesCaching_.Set(name, std::move(assetbundle));
}

void AssetBundleManager::RemoveAssetBundleCache(const std::string& name) {
  HOOK(&AssetBundleManager::RemoveAssetBundleCache, this, name);
  assetbundlesCaching_.Remove(name);
}

bool AssetBundleManager::IsAssetLoaded(const std::string& assetName) const {
  HOOK(&AssetBundleManager::IsAssetLoaded, this, assetName);
  return GetAssetCache(assetName) != nullptr;
}

std::shared_ptr<BundleAsset> AssetBundleManager::GetAssetCache(const std::string& assetName) const {
  HOOK(&AssetBundleManager::GetAssetCache, this, assetName);
  std::shared_ptr<BundleAsset> asset = assetsCaching_.Get(assetName);
  // A loose asset is not put into the cache here. Until someone adds it, each call reads the file
  // again and returns a new object, or null if there is no file.
  return !asset && loose_ ? ReadLoose(assetName) : asset;
}

void AssetBundleManager::AddAssetCache(const std::string& assetName, std::shared_ptr<BundleAsset> asset) {
  HOOK(&AssetBundleManager::AddAssetCache, this, assetName, asset);
  assetsCaching_.Set(assetName, std::move(asset));
}

void AssetBundleManager::AddAssetbundleAssetsCache(const std::string& name, const std::string& suffix) {
  HOOK(&AssetBundleManager::AddAssetbundleAssetsCache, this, name, suffix);
  if (loose_) return;
  const std::shared_ptr<Bundle> bundle = GetAssetBundleCache(name);
  if (!bundle) return Logger::LogError("Try to add assets cache from unloaded assetbundle : {0}", name);
  const std::vector<std::string>& assetNames = assetsPathMapping_.GetAllAssetNames(name);
  // A single scene among the names is enough to leave the whole bundle out of the asset cache.
  if (std::any_of(assetNames.begin(), assetNames.end(), IsScene)) return;

  for (const std::string& assetName : assetNames) {
    // An asset that is already cached is kept, so that its present holders and later callers go on
    // sharing one object.
    if (IsAssetLoaded(assetName) || !assetName.ends_with(suffix)) continue;
    // The map and the cache use package paths, but the bundle is searched by assets path, hence
    // the conversion. The new asset holds the bundle as its storage, so a cached asset keeps the
    // bundle in memory even after the bundle has left its own cache.
    if (auto bytes = bundle->Find(AssetBundleUtility::PackagePathToAssetsPath(assetName)))
      AddAssetCache(assetName, std::make_shared<BundleAsset>(BundleAsset{assetName, *bytes, bundle}));
    else
      Logger::LogError("the bundle {0} does not hold {1}", name, assetName);
  }
}

void AssetBundleManager::ClearAssetsCache() {
  HOOK(&AssetBundleManager::ClearAssetsCache, this);
  assetsCaching_.Clear();
}

void AssetBundleManager::FlushAssetsCache() {
  HOOK(&AssetBundleManager::FlushAssetsCache, this);
  // The assets go first because each holds its bundle in memory. The unloading then passes over
  // the permanent bundles, so those that were loaded still are, and their assets can be cached
  // again from them without a new read.
  ClearAssetsCache();
  UnloadAllUnusedResidentAssetBundles(false, true);
  for (const std::string& name : assetbundlePermanent_) {
    if (IsAssetBundleLoaded(name)) AddAssetbundleAssetsCache(name);
  }
}

int AssetBundleManager::GetReferenceCount(const std::string& name) const {
  HOOK(&AssetBundleManager::GetReferenceCount, this, name);
  return assetbundleRefCount_.Get(name);
}

int AssetBundleManager::IncreaseReferenceCount(const std::string& name) {
  HOOK(&AssetBundleManager::IncreaseReferenceCount, this, name);
  return ++assetbundleRefCount_[name];
}

int AssetBundleManager::DecreaseReferenceCount(const std::string& name) {
  HOOK(&AssetBundleManager::DecreaseReferenceCount, this, name);
  // A count that falls below 1 is removed, but the caller still gets the number. From 2 the result
  // is 1 and the entry stays; from 1 the result is 0 and the entry goes.
  const int count = --assetbundleRefCount_[name];
  if (count < 1) assetbundleRefCount_.Remove(name);
  return count;
}

void AssetBundleManager::Release(const std::string& name) {
  HOOK(&AssetBundleManager::Release, this, name);
  // With the last count gone the bundle is unloaded, unless it is resident. Its cached assets
  // stay, and its counts on its dependencies are given back.
  if (DecreaseReferenceCount(name) < 1) UnloadAssetBundle(name, false, false, true);
}

std::vector<std::string> AssetBundleManager::DependenciesOf(const std::string& name) const {
  return manifest_ ? manifest_->GetAllDependencies(name) : std::vector<std::string>();
}

bool AssetBundleManager::UnloadAssetBundle(const std::string& name, bool unloadResident, bool unloadAllLoadedObjects,
                                           bool unloadDependencies) {
  HOOK(&AssetBundleManager::UnloadAssetBundle, this, name, unloadResident, unloadAllLoadedObjects, unloadDependencies);
  // A reference always prevents unloading, whatever the flags say; the resident mark does so only
  // while unloadResident is false.
  if (GetReferenceCount(name) > 0 || (!unloadResident && IsAssetBundleResident(name))) return false;
  // A bundle whose read failed is not in the cache. The method goes on all the same, because the
  // counts on its dependencies were taken when the load began and must still be returned.
  if (auto bundle = GetAssetBundleCache(name)) UnloadDelay(bundle, unloadAllLoadedObjects, 1);
  RemoveAssetBundleCache(name);
  // Erasing the name makes sure that the counts are returned once only. A bundle that took none,
  // because it was loaded merely as a dependency, stops here.
  if (!unloadDependencies || holdingDependencies_.erase(name) == 0) return true;
  for (const std::string& dependency : DependenciesOf(name)) {
    // The count is given back in any case; a permanent dependency merely stays loaded, even when
    // unloadResident is true.
    if (DecreaseReferenceCount(dependency) < 1 && !IsPermanent(dependency))
      UnloadAssetBundle(dependency, unloadResident, unloadAllLoadedObjects, false);
  }
  return true;
}

bool AssetBundleManager::UnloadUnusedAssetBundle(const std::string& name, bool unloadAllLoadedObjects,
                                                 bool unloadDependencies) {
  HOOK(&AssetBundleManager::UnloadUnusedAssetBundle, this, name, unloadAllLoadedObjects, unloadDependencies);
  return UnloadAssetBundle(name, true, unloadAllLoadedObjects, unloadDependencies);
}

// This unloads the loaded bundles without references, except the permanent ones.
int AssetBundleManager::UnloadAllUnusedResidentAssetBundles(bool unloadAllLoadedObjects, bool unloadDependencies) {
  HOOK(&AssetBundleManager::UnloadAllUnusedResidentAssetBundles, this, unloadAllLoadedObjects, unloadDependencies);
  int total = 0;
  // The start value of -1 forces a first pass, and the passes end with one that unloads nothing.
  // If the first unloads 3, the second starts with before at 3, adds none, and the loop stops.
  for (int before = -1; before != total;) {
    before = total;
    for (const std::string& name : assetbundlesCaching_.Keys()) {
      // An earlier step of this pass may have unloaded the bundle as a dependency of another.
      // UnloadAssetBundle returns true for a name that is not loaded, so without this check the
      // total would include it.
      if (IsPermanent(name) || !IsAssetBundleLoaded(name)) continue;
      total += UnloadAssetBundle(name, true, unloadAllLoadedObjects, unloadDependencies);
    }
  }
  return total;
}

void AssetBundleManager::UnloadDelay(std::shared_ptr<Bundle> assetbundle, bool all, int delay) {
  HOOK(&AssetBundleManager::UnloadDelay, this, assetbundle, all, delay);
  if (assetbundle) unloadList_.push_back({std::move(assetbundle), all, delay});
}

void AssetBundleManager::Update_Unload() {
  HOOK(&AssetBundleManager::Update_Unload, this);
  for (UnloadAB& unload : unloadList_) {
    // The test uses the value before the decrement, so a delay of 1 passes at 1 and at 0, and the
    // bundle is dropped on the third call. A delay of 0 means the second call.
    if (unload.delay-- >= 0) continue;
    // This must come before the reset, because it finds the assets by the bundle's address. Cached
    // assets would otherwise keep the bundle in memory.
    if (unload.all) ForgetAssetsOf(*unload.assetbundle);
    unload.assetbundle.reset();
  }
  std::erase_if(unloadList_, [](const UnloadAB& unload) { return !unload.assetbundle; });
  // Memory is returned only when more than 30 places are spare: with a capacity of 40, a list of 9
  // is shrunk and a list of 10 is not.
  if (unloadList_.capacity() > unloadList_.size() + MAX_UNLOAD_QUEUE_NUM) unloadList_.shrink_to_fit();
}

void AssetBundleManager::ForgetAssetsOf(const Bundle& assetbundle) {
  for (const std::string& assetName : assetsCaching_.Keys()) {
    const std::shared_ptr<BundleAsset> asset = assetsCaching_.Get(assetName);
    // The comparison is by object and not by name, so assets from a newer copy of the same bundle,
    // loaded in the meantime, stay in the cache.
    if (asset && asset->storage.get() == &assetbundle) assetsCaching_.Remove(assetName);
  }
}

void AssetBundleManager::TestHotfix() {
  HOOK(&AssetBundleManager::TestHotfix, this);
}

const bool kBundleManagerExposed = script::Expose<&AssetBundleManager::Instance, &AssetBundleManager::curManifest>();
std::string AssetBundleManager::ManifestBundleName() {
  HOOK(&AssetBundleManager::ManifestBundleName);
  return UpdateFileNames::ManifestBundleName;
}

const bool kAssetBundleManagerConstants =
    script::Expose<&AssetBundleManager::MAX_ASSETBUNDLE_CREATE_NUM, &AssetBundleManager::MAX_UNLOAD_QUEUE_NUM>();
TYPES(AssetBundleManager);
LIVE_FIELDS(AssetBundleManager, manifest_, assetsPathMapping_, assetbundleResident_, assetbundlePermanent_,
            assetbundlesCaching_, assetbundleRefCount_, assetsCaching_, webRequesting_, webRequesterQueue_,
            prosessingWebRequester_, prosessingAssetBundleAsyncLoader_, prosessingAssetAsyncLoader_, unloadList_);

}  // namespace game
