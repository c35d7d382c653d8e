#include "game/framework/tools/PathTools.h"

#include "engine/core/Files.h"
#include "engine/core/Strings.h"
#include "game/Common.h"

namespace game {
namespace {

using P = PathTools;
const bool kPathToolsExposed =
    script::Expose<&P::pathTargetPlatform, &P::SetPathTargetPlatform, &P::FixedPath, &P::GetAppPath,
                   &P::GetBundleFileHead, &P::GetAssetStreamPath, &P::GetAssetPersistentPath, &P::GetFileStreamPath,
                   &P::GetLuaFileStreamPath, &P::GetRuntimeFolder, &P::GetSubRuntimeFolder, &P::GetAssetBundleFilePath,
                   &P::GetPlatformFolderForAssetBundles, &P::GetRuntimeFolderWWWHead, &P::GetRuntimeFolderAsestTail,
                   &P::GetWWWFileHead, &P::GetWWWStreamPath, &P::GetWWWPersistentPath, &P::GetAssetBundleWWWStreamPath,
                   &P::GetRuntimeFolderSQLHead, &P::GetSqlHead, &P::GetSqlitePath>();

struct Target {
  int platform = PathTools::kWindows;
};

const char* ByPlatform(const char* windows, const char* android, const char* ios) {
  const int platform = PathTools::pathTargetPlatform();
  return platform == PathTools::kWindows ? windows : platform == PathTools::kAndroid ? android : ios;
}

std::string DataFolder() {
  return Files::Package().parent_path();
}

std::string BundlePath(const std::string& path) {
  return fmt::format("{}/{}/{}", PathTools::kAssetBundlesOutputPath, PathTools::GetRuntimeFolder(), path);
}

}  // namespace

int PathTools::pathTargetPlatform() {
  return PerWorld<Target>().platform;
}

void PathTools::SetPathTargetPlatform(int platform) {
  PerWorld<Target>().platform = platform;
}

std::string PathTools::FixedPath(const std::string& path) {
  return ReplaceAll(path, "\\", "/");
}

std::string PathTools::GetAppPath() {
  return Files::Persistent();
}

std::string PathTools::GetBundleFileHead() {
  return "";
}

std::string PathTools::GetAssetStreamPath() {
  return GetBundleFileHead() + Files::Package().string();
}

std::string PathTools::GetAssetPersistentPath() {
  return GetBundleFileHead() + Files::Persistent().string();
}

std::string PathTools::GetFileStreamPath() {
  return DataFolder() + "/StreamingAssets/";
}

std::string PathTools::GetLuaFileStreamPath() {
  return Files::Package();
}

std::string PathTools::GetRuntimeFolder() {
  return ByPlatform("Windows", "Android", "iOS");
}

std::string PathTools::GetSubRuntimeFolder() {
  return GetRuntimeFolder();
}

std::string PathTools::GetAssetBundleFilePath(const std::string& path) {
  return GetAssetPersistentPath() + "/" + BundlePath(path);
}

std::string PathTools::GetPlatformFolderForAssetBundles(int platform) {
  constexpr std::pair<int, const char*> kFolders[] = {{0, "Windows"}, {1, "Windows"},  {2, "Windows"},   {7, "Windows"},
                                                      {8, "iOS"},     {11, "Android"}, {17, "WebPlayer"}};
  for (const auto& [id, folder] : kFolders)
    if (id == platform) return folder;
  return "";
}

std::string PathTools::GetRuntimeFolderWWWHead() {
  return ByPlatform("file:///", "jar:file://", "file://");
}

std::string PathTools::GetRuntimeFolderAsestTail() {
  return ByPlatform("/StreamingAssets/", "!/assets/", "/Raw/");
}

std::string PathTools::GetWWWFileHead() {
  return GetRuntimeFolderWWWHead();
}

std::string PathTools::GetWWWStreamPath() {
  return GetWWWFileHead() + DataFolder() + GetRuntimeFolderAsestTail();
}

std::string PathTools::GetWWWPersistentPath() {
  return GetWWWFileHead() + Files::Persistent().string();
}

std::string PathTools::GetAssetBundleWWWStreamPath(const std::string& path) {
  return GetWWWStreamPath() + BundlePath(path);
}

std::string PathTools::GetRuntimeFolderSQLHead() {
  return pathTargetPlatform() == kAndroid ? "URI=file:" : "Data Source = ";
}

std::string PathTools::GetSqlHead() {
  return GetRuntimeFolderSQLHead();
}

std::string PathTools::GetSqlitePath() {
  return GetSqlHead() + GetAssetPersistentPath();
}

}  // namespace game
