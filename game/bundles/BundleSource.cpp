// The bundles' resource source maps each bundle file when it is first needed, which costs no memory of our own.
#include "game/bundles/BundleSource.h"

#include "engine/assets/Bundle.h"
#include "engine/scene/Template.h"
#include "game/Common.h"
#include "game/bundles/AssetBundleUtility.h"
#include "game/framework/Configs.h"
#include "game/framework/Resources.h"

namespace game {
namespace {

using Locate = std::string (*)(const std::string& bundleName);

// Serves reads by content path from the bundle that the mapping names. The constructor copies the
// rows under their content paths, so the mapping may be destroyed afterwards. Opened bundles are
// kept as long as the source lives.
class BundleSource : public ResourceSource {
 public:
  BundleSource(const AssetsPathMapping& mapping, Locate locate) : locate_(locate) {
    for (const auto& [asset, bundle] : mapping.BundlesByAsset()) bundleByPath_.emplace(ContentPathOf(asset), bundle);
  }

  std::optional<std::string> Read(std::string_view path) override {
    const auto row = bundleByPath_.find(path);
    if (row == bundleByPath_.end()) return std::nullopt;
    std::shared_ptr<Bundle>& bundle = open_[row->second];
    if (!bundle) bundle = Bundle::Open(AssetBundleUtility::FileOfUrl(locate_(row->second)));
    const auto bytes = bundle ? bundle->Find(kPackagePrefix + AssetNameOf(path)) : std::nullopt;
    return bytes ? std::optional(std::string(*bytes)) : std::nullopt;
  }

  std::vector<std::string> List(std::string_view folder) override {
    // The closing slash keeps "UI" from matching "UIExtra/a.json". An empty folder stays empty and
    // lists everything.
    const std::string start = folder.empty() || folder.ends_with('/') ? std::string(folder) : std::string(folder) + '/';
    std::vector<std::string> paths;
    // The map is sorted, so all paths with this start are neighbours, those in subfolders
    // included, and the loop can stop at the first other path.
    for (auto row = bundleByPath_.lower_bound(start); row != bundleByPath_.end() && row->first.starts_with(start);
         ++row) {
      paths.push_back(row->first);
    }
    return paths;
  }

 private:
  Locate locate_;
  std::map<std::string, std::string, std::less<>> bundleByPath_;
  Dictionary<std::string, std::shared_ptr<Bundle>> open_;
};

void Mount(const AssetsPathMapping& mapping, Locate locate) {
  // The new source is set before the caches are emptied, so whatever is loaded again comes from
  // the new bundles and not from the old source.
  Resources::SetSource(std::make_shared<BundleSource>(mapping, locate));
  Resources::Clear();
  Configs::Manager() = {};
  UnloadTemplates();
}

}  // namespace

void MountBundles(const AssetsPathMapping& mapping) {
  Mount(mapping, AssetBundleUtility::GetAssetBundleFileUrl);
}

void MountShippedBundles() {
  AssetsPathMapping mapping;
  // The map lies in a bundle itself, so it is opened directly, before any source can find it by
  // path. The shipped copy is used here and for all later reads, even if a download exists.
  const auto bundle = Bundle::Open(AssetBundleUtility::GetStreamingAssetsFilePath(mapping.AssetbundleName));
  const auto text = bundle ? bundle->Find(mapping.AssetName) : std::nullopt;
  if (!text) return;
  // A throw here leaves the current source in place, because Mount has not run yet.
  mapping.Initialize(std::string(*text));
  Mount(mapping, AssetBundleUtility::GetStreamingAssetsFilePath);
}

}  // namespace game
