// AssetBundleUtility knows where bundle files lie: in the folder shipped with the application, and in the folder of
// downloads, whose copy wins.
#pragma once

#include <optional>
#include <string>

#include "engine/core/Type.h"
#include "game/bundles/BundleNames.h"

namespace game {

enum class RuntimePlatform { WindowsPlayer, IPhonePlayer, Android, LinuxPlayer };
ENUM(RuntimePlatform, WindowsPlayer, IPhonePlayer, Android, LinuxPlayer)

struct AssetBundleUtility {
  static std::optional<std::string> GetPlatformName(RuntimePlatform platform);

  // An empty path gives the folder itself.
  static std::string GetStreamingAssetsFilePath(const std::string& path = {});
  static std::string GetStreamingAssetsDataPath(const std::string& path = {});
  static std::string GetPersistentDataPath(const std::string& path = {});
  static std::string GetPersistentFilePath(const std::string& path = {});  // with "file://"
  static bool CheckPersistentFileExsits(const std::string& path);
  static std::string GetAssetBundleFileUrl(const std::string& path);
  // FileOfUrl returns the file that a "file://" address of the functions above names.
  static std::string FileOfUrl(const std::string& url);

  // AssetBundlePathToAssetBundleName returns an empty name for an empty path.
  static std::string AssetBundlePathToAssetBundleName(const std::string& assetPath);
  static std::string PackagePathToAssetsPath(const std::string& packagePath);
  static bool IsPackagePath(const std::string& assetPath);
  static std::string AssetsPathToPackagePath(const std::string& assetPath);
};

}  // namespace game
