// The bundle manager calls Update of each requester and loader once a frame.
#include "game/bundles/Loaders.h"

#include "engine/assets/Bundle.h"
#include "engine/core/Files.h"
#include "engine/http/Http.h"
#include "engine/scene/Template.h"
#include "game/Common.h"
#include "game/bundles/AssetBundleManager.h"
#include "game/bundles/AssetBundleUtility.h"
#include "game/core/Logger.h"

namespace game {
namespace {

const bool kLoadersExposed = script::Expose<&BundleAsset::Text, &BundleAsset::ResourcePath, &BundleAsset::Template,
                                            &ResourceAsyncOperation::IsDone>();

}  // namespace

// The name "Lua/ui/Main.lua.bytes" becomes "scripts/ui/Main.lua" and then "scripts/ui/Main". Only
// the last extension is removed.
std::string BundleAsset::ResourcePath() const {
  return Files::Path(ContentPathOf(name)).replace_extension();
}

Object* BundleAsset::Template() const {
  return LoadTemplate(ResourcePath());
}

// Prepares a fresh or recycled requester but sends nothing; until Start has run, Update passes it
// by. The old download_ is not touched here, since Dispose has already dropped it.
void ResourceWebRequester::Init(std::string key, std::string address, bool uncached, Origin origin, std::string file) {
  HOOK(&ResourceWebRequester::Init, this, key, address, uncached, origin, file);
  assetbundleName = std::move(key);
  url = std::move(address);
  noCache = uncached;
  origin_ = origin;
  file_ = std::move(file);
  error.clear();
  isOver = started_ = false;
}

void ResourceWebRequester::Start() {
  HOOK(&ResourceWebRequester::Start, this);
  started_ = true;
  // A device file needs no request: Update checks that it exists, and bytes or assetbundle reads
  // it on demand.
  if (isOver || origin_ == Origin::Device) return;
  download_ = file_.empty() ? PerWorld<Http>().Get(url) : PerWorld<Http>().Download(url, file_);
}

void ResourceWebRequester::Update() {
  HOOK_OVER(&ResourceWebRequester::Update, ResourceAsyncOperation::Update, this);
  // After Start, a device file gets past this line at the first Update, a download only once its
  // request is done. The test of isOver also keeps a failure from being logged twice.
  if (isOver || !started_ || (download_ && !download_->IsDone())) return;
  isOver = true;
  std::error_code missing;
  if (download_)
    error = download_->Failure();
  else if (!std::filesystem::is_regular_file(AssetBundleUtility::FileOfUrl(url), missing))
    error = "no such file";
  if (!error.empty()) Logger::LogError("www error :{0}:{1}", error, url);
}

float ResourceWebRequester::Progress() const {
  HOOK(&ResourceWebRequester::Progress, this);
  // A failed request reports 1 as well, so success has to be read from error.
  return isOver ? 1 : download_ ? download_->Progress() : 0;
}

void ResourceWebRequester::Dispose() {
  HOOK(&ResourceWebRequester::Dispose, this);
  // Marked as over first, so that an Update still to come does nothing. Results must be read
  // before Dispose, because the object may then serve another request.
  isOver = true;
  download_.reset();
  Recycle();
}

std::shared_ptr<Bundle> ResourceWebRequester::assetbundle() const {
  HOOK(&ResourceWebRequester::assetbundle, this);
  // The bundle is not kept by the requester, so callers should hold on to the result instead of
  // asking again.
  if (origin_ == Origin::Device) return Bundle::Open(AssetBundleUtility::FileOfUrl(url));
  return Bundle::FromBytes(bytes());
}

std::string ResourceWebRequester::bytes() const {
  HOOK(&ResourceWebRequester::bytes, this);
  if (origin_ == Origin::Device) return Files::Read(AssetBundleUtility::FileOfUrl(url)).value_or("");
  // A missing device file and a failed download both give an empty string; only error tells them
  // from empty content.
  return download_ && error.empty() ? download_->Body() : "";
}

std::string ResourceWebRequester::text() const {
  HOOK(&ResourceWebRequester::text, this);
  constexpr std::string_view kByteOrderMark = "\xEF\xBB\xBF";
  const std::string all = bytes();
  // A UTF-8 byte order mark of three bytes is cut off, so that parsers and comparisons see the
  // first real character.
  return all.starts_with(kByteOrderMark) ? all.substr(kByteOrderMark.size()) : all;
}

uint64_t ResourceWebRequester::ReceivedBytes() const {
  return download_ ? download_->ReceivedBytes() : 0;
}

bool ResourceWebRequester::CouldNotBeSaved() const {
  return download_ && download_->CouldNotBeSaved();
}

void AssetBundleAsyncLoader::Init(std::string name, const std::vector<std::string>& dependencies) {
  HOOK(&AssetBundleAsyncLoader::Init, this, name, dependencies);
  const AssetBundleManager& manager = AssetBundleManager::Instance();
  assetbundleName = std::move(name);
  assetbundle = manager.GetAssetBundleCache(assetbundleName);
  isOver = false;
  waitingList_ = dependencies;
  waitingList_.push_back(assetbundleName);
  // Only what is not loaded yet is waited for. With three dependencies, one of them loaded, and
  // the bundle itself missing, three names remain and waitingCount_ becomes 3. Even with none
  // left, isOver stays false until Update has filled the asset cache.
  std::erase_if(waitingList_, [&](const std::string& each) { return manager.IsAssetBundleLoaded(each); });
  waitingCount_ = waitingList_.size();
}

void AssetBundleAsyncLoader::Update() {
  HOOK_OVER(&AssetBundleAsyncLoader::Update, ResourceAsyncOperation::Update, this);
  if (isOver) return;
  AssetBundleManager& manager = AssetBundleManager::Instance();
  // A name is finished when the manager has no creater for it any more, whether or not its load
  // succeeded. The creaters must therefore exist before the first Update, or the wait ends too
  // early.
  std::erase_if(waitingList_, [&](const std::string& each) { return !manager.GetAssetBundleAsyncCreater(each); });
  if (!waitingList_.empty()) return;
  isOver = true;
  assetbundle = manager.GetAssetBundleCache(assetbundleName);
  // The assets are cached in the same call that sets isOver, because AssetAsyncLoader looks in
  // that cache as soon as this loader is done. After a failed load the bundle is null and nothing
  // is cached.
  if (assetbundle) manager.AddAssetbundleAssetsCache(assetbundleName);
}

float AssetBundleAsyncLoader::Progress() const {
  HOOK(&AssetBundleAsyncLoader::Progress, this);
  // The test for zero avoids a division by zero when there was nothing to wait for. With two of
  // three names left, the result below is about 0.33.
  if (isOver || waitingCount_ == 0) return 1;
  return 1 - float(waitingList_.size()) / float(waitingCount_);
}

void AssetBundleAsyncLoader::Dispose() {
  HOOK(&AssetBundleAsyncLoader::Dispose, this);
  if (!isOver) return;  // the manager still needs the loader's name, to release the bundle
  assetbundleName.clear();
  assetbundle.reset();
  Recycle();
}

// For an asset that is at hand already: the loader is done at once and needs no Update.
void AssetAsyncLoader::Init(std::string assetName, std::shared_ptr<BundleAsset> ready) {
  HOOK(script::overload<void(std::string, std::shared_ptr<BundleAsset>)>(&AssetAsyncLoader::Init), this, assetName,
       ready);
  AssetName = std::move(assetName);
  asset = std::move(ready);
  isOver = true;
}

// The loader must not be null, since Update and Progress use it unchecked while isOver is false.
void AssetAsyncLoader::Init(std::string assetName, std::shared_ptr<BaseAssetBundleAsyncLoader> loader) {
  HOOK(script::overload<void(std::string, std::shared_ptr<BaseAssetBundleAsyncLoader>)>(&AssetAsyncLoader::Init), this,
       assetName, loader);
  AssetName = std::move(assetName);
  assetbundleLoader_ = std::move(loader);
  isOver = false;
}

void AssetAsyncLoader::Update() {
  HOOK_OVER(&AssetAsyncLoader::Update, ResourceAsyncOperation::Update, this);
  if (isOver || !assetbundleLoader_->IsDone()) return;
  isOver = true;
  // The result stays null if the bundle did not load or does not hold this name.
  asset = AssetBundleManager::Instance().GetAssetCache(AssetName);
  // The member is emptied before the bundle loader goes back to its pool. A reference kept here
  // would make Recycled::Get pass the loader over, as it reuses only objects that nobody else
  // holds.
  std::exchange(assetbundleLoader_, {})->Dispose();
}

float AssetAsyncLoader::Progress() const {
  HOOK(&AssetAsyncLoader::Progress, this);
  return isOver ? 1 : assetbundleLoader_->Progress();
}

void AssetAsyncLoader::Dispose() {
  HOOK_OVER(&AssetAsyncLoader::Dispose, BaseAssetAsyncLoader::Dispose, this);
  // Must be set along with the reset of assetbundleLoader_, because Update and Progress would
  // otherwise use a null loader.
  isOver = true;
  AssetName.clear();
  asset.reset();
  assetbundleLoader_.reset();
  Recycle();
}

// Does nothing, which suits operations that are done from the start: isOver begins as true, and
// classes that wait override this.
void ResourceAsyncOperation::Update() {
  HOOK(&ResourceAsyncOperation::Update, this);
}

void BaseAssetAsyncLoader::Dispose() {
  HOOK(&BaseAssetAsyncLoader::Dispose, this);
  asset.reset();
}

LIVE_FIELDS(ResourceAsyncOperation, isOver);
LIVE_FIELDS(BaseAssetBundleAsyncLoader, assetbundle);
LIVE_FIELDS(AssetBundleAsyncLoader, waitingList_, waitingCount_);
LIVE_FIELDS(AssetAsyncLoader, assetbundleLoader_);
LIVE_FIELDS(ResourceWebRequester, download_);

}  // namespace game
