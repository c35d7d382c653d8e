// AssetBundleRequests.cpp has the manager's loads and downloads, and the four steps that move them on every frame.
#include "engine/assets/Bundle.h"
#include "game/Common.h"
#include "game/bundles/AssetBundleManager.h"
#include "game/bundles/AssetBundleUtility.h"
#include "game/core/Logger.h"
#include "game/core/URLSetting.h"

namespace game {

using Origin = ResourceWebRequester::Origin;
using Requester = AssetBundleManager::Requester;

std::string AssetBundleManager::DownloadUrl() {
  HOOK(&AssetBundleManager::DownloadUrl);
  return scriptframe::URLSetting::Get().SERVER_RESOURCE_URL;
}

bool AssetBundleManager::IsProsessRunning() const {
  HOOK(&AssetBundleManager::IsProsessRunning, this);
  return !prosessingWebRequester_.empty() || !prosessingAssetBundleAsyncLoader_.empty() ||
         !prosessingAssetAsyncLoader_.empty();
}

// A bundle holds one count for its pending read, and one for each loader that waits for it.
std::shared_ptr<BaseAssetBundleAsyncLoader> AssetBundleManager::LoadAssetBundleAsync(const std::string& name) {
  HOOK(&AssetBundleManager::LoadAssetBundleAsync, this, name);
  if (loose_) {
    // Nothing will be read, so this loader takes no counts and does not enter the processing list.
    auto done = std::make_shared<EditorAssetBundleAsyncLoader>();
    done->assetbundleName = name;
    return done;
  }
  const std::vector<std::string> dependencies = DependenciesOf(name);
  // Only the first load since the last unload takes counts on the dependencies. UnloadAssetBundle
  // gives back one for each, so a second set from a repeated load would never be returned.
  const bool takesHold = holdingDependencies_.insert(name).second;
  for (const std::string& dependency : dependencies) {
    // This runs even if no hold is taken, so that a dependency whose earlier read failed is tried
    // again. The dependencies are queued ahead of the bundle itself and so start no later than it
    // does.
    CreateAssetBundleAsync(dependency);
    if (takesHold) IncreaseReferenceCount(dependency);
  }
  const auto loader = prosessingAssetBundleAsyncLoader_.emplace_back(AssetBundleAsyncLoader::Get());
  loader->Init(name, dependencies);
  CreateAssetBundleAsync(name);
  // For a bundle that is not loaded, the read has just made the count 1 and this makes it 2. The
  // end of the read takes it to 1 and the end of the loader to 0, at which point Release unloads
  // it unless it is resident. If the bundle was loaded already, only the loader's count is added.
  IncreaseReferenceCount(name);
  return loader;
}

std::shared_ptr<BaseAssetAsyncLoader> AssetBundleManager::LoadAssetAsync(const std::string& assetPath,
                                                                         const std::string& assetType) {
  HOOK(&AssetBundleManager::LoadAssetAsync, this, assetPath, assetType);
  std::string bundleName, assetName;
  if (!MapOrReport(assetPath, bundleName, assetName)) return nullptr;
  const auto loader = prosessingAssetAsyncLoader_.emplace_back(AssetAsyncLoader::Get());
  // A cached asset needs no bundle, so no counts are taken. In loose mode GetAssetCache reads the
  // file itself, and this branch is the usual one.
  if (auto cached = GetAssetCache(assetName))
    loader->Init(assetName, cached);
  else
    loader->Init(assetName, LoadAssetBundleAsync(bundleName));
  return loader;
}

std::shared_ptr<BaseAssetBundleAsyncLoader> AssetBundleManager::LoadSceneAsync(const std::string& assetPath) {
  HOOK(&AssetBundleManager::LoadSceneAsync, this, assetPath);
  std::string bundleName, assetName;
  if (!MapOrReport(assetPath, bundleName, assetName)) return nullptr;
  // The loader's count ends with the load, so without this mark the scene's bundle would be
  // unloaded right after it.
  SetAssetBundleResident(bundleName, true);
  return LoadAssetBundleAsync(bundleName);
}

bool AssetBundleManager::MapOrReport(const std::string& assetPath, std::string& assetbundleName,
                                     std::string& assetName) const {
  if (MapAssetPath(assetPath, assetbundleName, assetName)) return true;
  Logger::LogError("No assetbundle at asset path :{0}", assetPath);
  return false;
}

bool AssetBundleManager::CreateAssetBundleAsync(const std::string& name) {
  HOOK(&AssetBundleManager::CreateAssetBundleAsync, this, name);
  // If the bundle is loaded or a request is under way, no count is taken, because there is no new
  // read that could return it.
  if (IsAssetBundleLoaded(name) || webRequesting_.Contains(name)) return false;
  Enqueue(name, AssetBundleUtility::GetAssetBundleFileUrl(name), Origin::Device, false);
  // This count belongs to the read. OnProsessingWebRequester returns it when the read ends,
  // whether or not it gave a bundle.
  IncreaseReferenceCount(name);
  return true;
}

Requester AssetBundleManager::DownloadWebResourceAsync(const std::string& url) {
  HOOK(&AssetBundleManager::DownloadWebResourceAsync, this, url);
  return Enqueue(url, url, Origin::Server, true);
}

Requester AssetBundleManager::DownloadAssetFileAsync(const std::string& filePath) {
  HOOK(&AssetBundleManager::DownloadAssetFileAsync, this, filePath);
  return DownloadAssetBundleAsync(filePath);
}

Requester AssetBundleManager::DownloadAssetBundleAsync(const std::string& filePath, const std::string& intoFile) {
  HOOK(&AssetBundleManager::DownloadAssetBundleAsync, this, filePath, intoFile);
  // The address and the path are joined as they stand, with no separator added. The path alone is
  // the key, so two unfinished downloads of one path collide even if they go into different files.
  if (!DownloadUrl().empty()) return Enqueue(filePath, DownloadUrl() + filePath, Origin::Server, true, intoFile);
  Logger::LogError("You should set download url first!!!");
  return nullptr;
}

Requester AssetBundleManager::RequestAssetFileAsync(const std::string& filePath, bool streamingAssetsOnly) {
  HOOK(&AssetBundleManager::RequestAssetFileAsync, this, filePath, streamingAssetsOnly);
  const std::string url = streamingAssetsOnly ? AssetBundleUtility::GetStreamingAssetsFilePath(filePath)
                                              : AssetBundleUtility::GetAssetBundleFileUrl(filePath);
  return Enqueue(filePath, url, Origin::Device, true);
}

Requester AssetBundleManager::RequestAssetBundleAsync(const std::string& name) {
  HOOK(&AssetBundleManager::RequestAssetBundleAsync, this, name);
  return RequestAssetFileAsync(name, false);
}

Requester AssetBundleManager::GetAssetBundleAsyncCreater(const std::string& key) const {
  HOOK(&AssetBundleManager::GetAssetBundleAsyncCreater, this, key);
  return webRequesting_.Get(key);
}

Requester AssetBundleManager::Enqueue(const std::string& key, const std::string& url, Origin origin, bool noCache,
                                      const std::string& intoFile) {
  const Requester running = webRequesting_.Get(key);
  if (running && !running->IsDone()) throw std::logic_error("there is already a request for " + key);
  const Requester requester = webRequesterQueue_.emplace_back(ResourceWebRequester::Get());
  requester->Init(key, url, noCache, origin, intoFile);
  // The request is registered while it still waits in the queue, so a second one with its key is
  // refused before the first has even started. A finished request that is still registered is
  // simply replaced.
  webRequesting_.Set(key, requester);
  return requester;
}

void AssetBundleManager::OnFrame() {
  HOOK_OVER(&AssetBundleManager::OnFrame, Component::OnFrame, this);
  // The order lets a result move on within one frame: finished reads enter the cache before the
  // bundle loaders are updated, and those come before the asset loaders. Unloading is last, and
  // its delay keeps a bundle released in this frame through the next one too.
  OnProsessingWebRequester();
  OnProsessingAssetBundleAsyncLoader();
  OnProsessingAssetAsyncLoader();
  Update_Unload();
}

void AssetBundleManager::OnProsessingWebRequester() {
  HOOK(&AssetBundleManager::OnProsessingWebRequester, this);
  // Going backwards makes the erasure harmless: it shifts only entries that have already been
  // visited.
  for (size_t i = prosessingWebRequester_.size(); i-- > 0;) {
    // The copy keeps the requester alive after it is erased from the list; `key` below refers to a
    // string inside it.
    const Requester requester = prosessingWebRequester_[i];
    requester->Update();
    if (!requester->IsDone()) continue;
    const std::string& key = requester->assetbundleName;
    prosessingWebRequester_.erase(prosessingWebRequester_.begin() + i);
    // A newer request may have taken over the key in the meantime, and its entry must stay.
    if (webRequesting_.Get(key) == requester) webRequesting_.Remove(key);
    // An uncached request has no count, and its result belongs to the caller, who reads it and
    // disposes of it as Initialize does.
    if (requester->noCache) continue;

    if (auto bundle = requester->assetbundle())
      AddAssetBundleCache(key, bundle);
    else if (requester->error.empty())
      Logger::LogError("www error :{0}:{1}", "not a whole bundle", requester->url);
    // The bundle is cached before its count is returned, so if nobody else wants it, Release finds
    // it and unloads it again. A failed read must come here too, or its count would remain.
    // Dispose follows last, after the final use of `key`.
    Release(key);
    requester->Dispose();
  }
  // Places that became free above are filled in the same frame. If 2 of 5 requests have ended, 3
  // remain and up to 2 start now; their first Update comes with the next frame.
  while (prosessingWebRequester_.size() < MAX_ASSETBUNDLE_CREATE_NUM && !webRequesterQueue_.empty()) {
    prosessingWebRequester_.emplace_back(std::move(webRequesterQueue_.front()))->Start();
    webRequesterQueue_.pop_front();
  }
}

void AssetBundleManager::OnProsessingAssetBundleAsyncLoader() {
  HOOK(&AssetBundleManager::OnProsessingAssetBundleAsyncLoader, this);
  auto& loaders = prosessingAssetBundleAsyncLoader_;
  for (size_t i = loaders.size(); i-- > 0;) {
    loaders[i]->Update();
    if (!loaders[i]->IsDone()) continue;
    // This returns the count that LoadAssetBundleAsync took for the loader. Two loaders of one
    // bundle hold two counts, so the bundle stays until both are done.
    Release(loaders[i]->assetbundleName);
    loaders.erase(loaders.begin() + i);
  }
}

void AssetBundleManager::OnProsessingAssetAsyncLoader() {
  HOOK(&AssetBundleManager::OnProsessingAssetAsyncLoader, this);
  auto& loaders = prosessingAssetAsyncLoader_;
  for (size_t i = loaders.size(); i-- > 0;) loaders[i]->Update();
  // No count is returned here, because an asset loader takes none of its own; the bundle loader it
  // waits for has one. The caller's pointer keeps a finished loader alive.
  std::erase_if(loaders, [](const auto& loader) { return loader->IsDone(); });
}

}  // namespace game
