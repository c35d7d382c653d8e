// AssetsPathMapping tells which bundle holds which asset, read from the lines "bundle,asset" of "AssetsMap.bytes".
#pragma once

#include <string>
#include <vector>

#include "engine/core/Type.h"
#include "game/bundles/BundleNames.h"

namespace game {

// ResourcesMapItem is a row of the asset path map.
struct ResourcesMapItem {
  std::string assetbundleName{}, assetName{};
  FIELDS(ResourcesMapItem, assetbundleName, assetName)
};

class AssetsPathMapping : public engine::Hookable {
 public:
  std::string AssetName = "Assets/AssetsPackage/AssetsMap.bytes";
  std::string AssetbundleName = BundleNameOf(AssetBundleConfig::AssetsPathMapFileName);
  FIELDS(AssetsPathMapping, AssetName, AssetbundleName)

  // Initialize throws at a line that names an asset for the second time.
  void Initialize(const std::string& content);

  bool MapAssetPath(const std::string& assetPath, std::string& assetbundleName, std::string& assetName) const;
  const std::vector<std::string>& GetAllAssetNames(const std::string& assetbundleName) const;
  std::optional<std::string> GetAssetBundleName(const std::string& assetName) const;

  const engine::Dictionary<std::string, std::string>& BundlesByAsset() const { return assetbundleLookup_; }
  engine::Dictionary<std::string, ResourcesMapItem> PathLookup() const;  // the rows by asset name

 private:
  engine::Dictionary<std::string, std::vector<std::string>> assetsLookup_;
  engine::Dictionary<std::string, std::string> assetbundleLookup_;
};

}  // namespace game
