// PathTools returns the folders of the application, in the forms that each target platform writes them.
#pragma once

#include <string>

namespace game {

class PathTools {
 public:
  static constexpr int kWindows = 1;
  static constexpr int kAndroid = 2;  // any other number means iOS
  static constexpr const char* kAssetBundlesOutputPath = "AssetBundles";

  static int pathTargetPlatform();
  static void SetPathTargetPlatform(int platform);

  static std::string FixedPath(const std::string& path);  // with forward slashes only

  static std::string GetAppPath();
  static std::string GetBundleFileHead();
  static std::string GetAssetStreamPath();
  static std::string GetAssetPersistentPath();
  static std::string GetFileStreamPath();
  static std::string GetLuaFileStreamPath();

  static std::string GetRuntimeFolder();
  static std::string GetSubRuntimeFolder();
  static std::string GetAssetBundleFilePath(const std::string& path);
  static std::string GetPlatformFolderForAssetBundles(int platform);  // by the system's platform id

  // Addresses.
  static std::string GetRuntimeFolderWWWHead();
  static std::string GetRuntimeFolderAsestTail();
  static std::string GetWWWFileHead();
  static std::string GetWWWStreamPath();
  static std::string GetWWWPersistentPath();
  static std::string GetAssetBundleWWWStreamPath(const std::string& path);

  // Databases.
  static std::string GetRuntimeFolderSQLHead();
  static std::string GetSqlHead();
  static std::string GetSqlitePath();
};

}  // namespace game
