#include "game/bundles/AssetBundleUtility.h"

#include "engine/core/Files.h"
#include "game/Common.h"
#include "game/core/Logger.h"

namespace game {
namespace {

constexpr std::string_view kFileScheme = "file://";

std::string Below(const Files::Path& root, const std::string& path) {
  const Files::Path folder = root / AssetBundleConfig::AssetBundlesFolderName;
  // Joining an empty path would leave a separator at the end, so the folder is returned as it is.
  return path.empty() ? folder : folder / path;
}

using U = AssetBundleUtility;
const bool kAssetBundleUtilityExposed =
    script::Expose<&U::GetPlatformName, &U::GetStreamingAssetsFilePath, &U::GetStreamingAssetsDataPath,
                   &U::GetPersistentDataPath, &U::GetPersistentFilePath, &U::CheckPersistentFileExsits,
                   &U::GetAssetBundleFileUrl, &U::AssetBundlePathToAssetBundleName, &U::PackagePathToAssetsPath,
                   &U::IsPackagePath, &U::AssetsPathToPackagePath>();

}  // namespace

std::optional<std::string> AssetBundleUtility::GetPlatformName(RuntimePlatform platform) {
  HOOK(&AssetBundleUtility::GetPlatformName, platform);
  if (platform == RuntimePlatform::WindowsPlayer) return "Windows";
  if (platform == RuntimePlatform::IPhonePlayer) return "iOS";
  if (platform == RuntimePlatform::Android) return "Android";
  // LinuxPlayer ends up here, so callers must be ready for a platform without a name.
  Logger::LogError("Error platform!!!");
  return std::nullopt;
}

std::string AssetBundleUtility::GetStreamingAssetsFilePath(const std::string& path) {
  HOOK(&AssetBundleUtility::GetStreamingAssetsFilePath, path);
  return Below(Files::Package(), path);
}

std::string AssetBundleUtility::GetStreamingAssetsDataPath(const std::string& path) {
  HOOK(&AssetBundleUtility::GetStreamingAssetsDataPath, path);
  return GetStreamingAssetsFilePath(path);
}

std::string AssetBundleUtility::GetPersistentDataPath(const std::string& path) {
  HOOK(&AssetBundleUtility::GetPersistentDataPath, path);
  return Below(Files::Persistent(), path);
}

std::string AssetBundleUtility::GetPersistentFilePath(const std::string& path) {
  HOOK(&AssetBundleUtility::GetPersistentFilePath, path);
  return std::string(kFileScheme) + GetPersistentDataPath(path);
}

bool AssetBundleUtility::CheckPersistentFileExsits(const std::string& path) {
  HOOK(&AssetBundleUtility::CheckPersistentFileExsits, path);
  // With an error code, is_regular_file answers false for a missing file instead of throwing. A
  // folder of that name gives false too.
  std::error_code missing;
  return std::filesystem::is_regular_file(GetPersistentDataPath(path), missing);
}

std::string AssetBundleUtility::GetAssetBundleFileUrl(const std::string& path) {
  HOOK(&AssetBundleUtility::GetAssetBundleFileUrl, path);
  return CheckPersistentFileExsits(path) ? GetPersistentFilePath(path) : GetStreamingAssetsFilePath(path);
}

std::string AssetBundleUtility::FileOfUrl(const std::string& url) {
  return url.starts_with(kFileScheme) ? url.substr(kFileScheme.size()) : url;
}

std::string AssetBundleUtility::AssetBundlePathToAssetBundleName(const std::string& assetPath) {
  HOOK(&AssetBundleUtility::AssetBundlePathToAssetBundleName, assetPath);
  if (assetPath.empty()) return {};
  // "Assets/AssetsPackage/UI/Main Menu.prefab" becomes "UI/Main Menu.prefab" and then
  // "ui/mainmenu_prefab.assetbundle". A path that does not start with "Assets/" is taken to be a
  // package path already.
  return BundleNameOf(assetPath.starts_with("Assets/") ? AssetsPathToPackagePath(assetPath) : assetPath);
}

std::string AssetBundleUtility::PackagePathToAssetsPath(const std::string& packagePath) {
  HOOK(&AssetBundleUtility::PackagePathToAssetsPath, packagePath);
  return kPackagePrefix + packagePath;
}

bool AssetBundleUtility::IsPackagePath(const std::string& assetPath) {
  HOOK(&AssetBundleUtility::IsPackagePath, assetPath);
  return assetPath.starts_with(kPackagePrefix);
}

std::string AssetBundleUtility::AssetsPathToPackagePath(const std::string& assetPath) {
  HOOK(&AssetBundleUtility::AssetsPathToPackagePath, assetPath);
  if (IsPackagePath(assetPath)) return assetPath.substr(std::string_view(kPackagePrefix).size());
  // A path outside the package is logged and handed back unchanged, so the caller still gets a
  // usable string.
  Log::Error("Asset path is not a package path!");
  return assetPath;
}

}  // namespace game
