/*
 * Turns a content folder into bundles and the files that describe them. PackContent reads the
 * shipped assets, Packing groups them by bundle and finds which bundles refer to each other, and
 * each bundle then gets a file and a manifest row. Files are written only when their bytes differ,
 * which is also how the list of changed bundles comes about. The closing steps have a fixed order:
 * manifest, version file, removal of old bundles.
 */
#include "game/update/packing/ContentPacker.h"

#include <map>
#include <set>

#include "engine/assets/Bundle.h"
#include "engine/assets/BundleManifest.h"
#include "engine/assets/Signing.h"
#include "engine/core/Files.h"
#include "engine/core/Strings.h"
#include "game/bundles/BundleNames.h"

namespace game {
namespace {

namespace fs = std::filesystem;
using engine::Files;
using Assets = std::map<std::string, std::string>;  // bytes by asset name

std::string ReadFile(const fs::path& file) {
  if (auto bytes = Files::Read(file)) return std::move(*bytes);
  throw std::runtime_error("cannot read " + file.string());
}

bool WriteIfChanged(const fs::path& file, const std::string& bytes) {
  // A missing file reads as an empty optional, which equals no string, so even an empty file is
  // created the first time.
  if (Files::Read(file) == bytes) return false;
  if (!Files::Replace(file, bytes)) throw std::runtime_error("cannot write " + file.string());
  return true;
}

// IsPreview is true for scenes that only developers look at, with --scene.
bool IsPreview(const std::string& path) {
  // "Scenes/ShopGallery.json" is a preview, but "Icons/Gallery.png" is not, because the folder
  // must match too.
  const bool named = path.find("Gallery") != path.npos || path.find("Preview") != path.npos;
  return path.starts_with("Scenes/") && (named || path == "Scenes/Yard.json");
}

bool IsShipped(const std::string& path) {
  if (IsPreview(path)) return false;
  // Editors leave these files behind.
  if (path.starts_with('.') || path.find("/.") != path.npos || path.ends_with('~')) return false;
  // Services/ holds what only the servers may know; AssetBundles/ holds the version files, which stay loose.
  return !path.starts_with("Services/") && !path.starts_with("AssetBundles/") && !path.ends_with(".md");
}

Assets ReadAssets(const fs::path& content) {
  Assets assets;
  for (const std::string& path : Files::List(content)) {
    if (!IsShipped(path)) continue;
    // The path map has one line for each asset, so a line break in a name would split its entry.
    // Files that are not shipped may have such names.
    if (path.find_first_of(",\r\n") != path.npos) throw std::runtime_error("no asset can be named " + path);
    assets[AssetNameOf(path)] = ReadFile(content / path);
  }
  return assets;
}

class Packing {
 public:
  explicit Packing(Assets assets) {
    std::string pathMap;
    for (auto& [name, bytes] : assets) {
      // The size is read here because the bytes are moved away at the end of the loop's body.
      std::string bundle = BundleOfAsset(name, bytes.size());
      if (!engine::IsPlainRelativeName(bundle)) throw std::runtime_error("no bundle can be named after " + name);
      pathMap += bundle + AssetBundleConfig::CommonMapPattren + name + '\n';
      // The key has no extension: the content path "UI/Shop.json" becomes "UI/Shop", the form that
      // AddQuoted looks up.
      bundleByResource_[fs::path(ContentPathOf(name)).replace_extension().generic_string()] = bundle;
      bundles_[bundle][kPackagePrefix + name] = std::move(bytes);
    }
    std::string mapName = AssetBundleConfig::AssetsPathMapFileName;
    // The map is added after the loop, once it is complete, and has no line for itself.
    bundles_[BundleNameOf(mapName)][kPackagePrefix + mapName] = pathMap;
  }

  const std::map<std::string, Assets>& Bundles() const { return bundles_; }

  // DependenciesOf counts every asset whose path a JSON asset quotes as a dependency.
  std::vector<std::string> DependenciesOf(const std::string& bundle) const {
    std::set<std::string> found;
    for (const auto& [name, bytes] : bundles_.at(bundle)) {
      if (name.ends_with(".json")) AddQuoted(bytes, found);
    }
    // Assets that quote others in their own bundle do not make the bundle depend on itself.
    found.erase(bundle);
    return {found.begin(), found.end()};
  }

 private:
  void AddQuoted(std::string_view json, std::set<std::string>& found) const {
    // This tries every quoted string, keys included, without parsing: {"icon":"UI/Shop"} looks up
    // "icon" and then "UI/Shop". A backslash skips the character after it, so an escaped quote
    // does not end a string. If the last quote is never closed, the search runs past the end and
    // stops.
    for (size_t open = json.find('"'); open != json.npos;) {
      size_t close = open + 1;
      while (close < json.size() && json[close] != '"') close += json[close] == '\\' ? 2 : 1;
      auto owner = bundleByResource_.find(json.substr(open + 1, close - open - 1));
      if (owner != bundleByResource_.end()) found.insert(owner->second);
      open = json.find('"', close + 1);
    }
  }

  std::map<std::string, Assets> bundles_;
  std::map<std::string, std::string, std::less<>> bundleByResource_;
};

void RemoveStaleBundles(const fs::path& folder, const engine::BundleManifest& manifest) {
  for (const std::string& name : Files::List(folder)) {
    if (name.ends_with(AssetBundleConfig::AssetBundleSuffix) && !manifest.Find(name)) fs::remove(folder / name);
  }
}

}  // namespace

PackResult PackContent(const PackOrder& order) {
  fs::path versions = order.content / AssetBundleConfig::AssetBundlesFolderName;
  engine::BundleManifest manifest{order.resVersion};
  if (manifest.version.empty()) {
    manifest.version = engine::Trim(ReadFile(versions / UpdateFileNames::ResVersionFileName));
  }

  Packing packing(ReadAssets(order.content));
  PackResult result{.bundles = packing.Bundles().size()};
  std::string kilobytes;
  for (const auto& [name, assets] : packing.Bundles()) {
    std::string bytes = engine::Bundle::Write(assets);
    if (WriteIfChanged(order.folder / name, bytes)) result.changed.push_back(name);
    // Unchanged bundles get a row too, because RemoveStaleBundles deletes every bundle that the
    // manifest lacks.
    manifest.rows.push_back({name, bytes.size(), engine::ContentHash(bytes), packing.DependenciesOf(name)});
    // Sizes are rounded up to whole kilobytes: 1024 bytes give 1, and 1025 give 2.
    kilobytes += name + AssetBundleConfig::CommonMapPattren + std::to_string((bytes.size() + 1023) / 1024) + '\n';
  }

  for (const std::string& name : Files::List(versions)) {
    // The content's version file is skipped, since the order may name another version and the file
    // must come last.
    if (name != UpdateFileNames::ResVersionFileName) WriteIfChanged(order.folder / name, ReadFile(versions / name));
  }
  WriteIfChanged(order.folder / UpdateFileNames::AssetBundlesSizeFileName, kilobytes);
  WriteIfChanged(order.folder / UpdateFileNames::ManifestBundleName, manifest.Write(order.key));
  // The version file is written last, because a server announces the version as soon as the file is there.
  WriteIfChanged(order.folder / UpdateFileNames::ResVersionFileName, manifest.version);
  // Until the new manifest is written, the old one may still list the bundles that are deleted
  // here.
  RemoveStaleBundles(order.folder, manifest);
  return result;
}

}  // namespace game
