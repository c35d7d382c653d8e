// BundleNames has the rules by which bundles, assets and the files of an update are named. The game, the pack tool and
// the services all use them.
#pragma once

#include <string>
#include <string_view>

namespace game {

struct AssetBundleConfig {
  static constexpr const char* AssetBundlesFolderName = "AssetBundles";
  static constexpr const char* AssetBundleSuffix = ".assetbundle";
  static constexpr const char* AssetsFolderName = "AssetsPackage";
  static constexpr const char* ChannelFolderName = "Channel";
  static constexpr const char* AssetsPathMapFileName = "AssetsMap.bytes";
  static constexpr const char* VariantsMapFileName = "VariantsMap.bytes";
  static constexpr const char* AssetBundleServerUrlFileName = "AssetBundleServerUrl.txt";
  static constexpr const char* VariantMapParttren = "Variant";
  static constexpr char CommonMapPattren = ',';
};

struct UpdateFileNames {
  static constexpr const char* ManifestBundleName = "AssetBundles";
  static constexpr const char* ChannelNameFileName = "channel_name.bytes";
  static constexpr const char* AppVersionFileName = "app_version.bytes";
  static constexpr const char* ResVersionFileName = "res_version.bytes";
  static constexpr const char* NoticeVersionFileName = "notice_version.bytes";
  static constexpr const char* AssetBundlesSizeFileName = "assetbundls_size.bytes";
  static constexpr const char* UpdateNoticeFileName = "update_notice.bytes";
};

// Inside a bundle, an asset lies under this prefix and its name.
inline constexpr char kPackagePrefix[] = "Assets/AssetsPackage/";

// BundleNameOf turns "Config/Item List.bytes" into "config/itemlist_bytes.assetbundle".
std::string BundleNameOf(std::string_view packagePath);

// An asset's name is its path below content/, except that "scripts/X.lua" is known as "Lua/X.lua.bytes", that the
// tables and their translations count as localised data under "Local/", and that "X.prefab" means "X.json".
std::string AssetNameOf(std::string_view path);
std::string ContentPathOf(std::string_view assetName);

// BundleOfAsset puts all scripts into one bundle, and each block of localised data into one. Any other asset shares the
// bundle of its folder, unless it is so large that a change to a neighbour should not ship it again.
std::string BundleOfAsset(std::string_view assetName, size_t size);

}  // namespace game
