/*
 * Builds the path and address strings for the application's folders by joining a head, a folder
 * and a tail. The parts that differ by platform are chosen from one number per world, which
 * SetPathTargetPlatform writes and pathTargetPlatform reads. The strings are built anew on each
 * call, so a change of platform shows in the next call but not in strings that a caller has kept.
 * The longer forms are composed from the shorter public methods, so a change to a head or tail
 * reaches the addresses built on it.
 */
#include "game/framework/tools/PathTools.h"

#include "engine/core/Files.h"
#include "engine/core/Strings.h"
#include "game/Common.h"

namespace game {
namespace {

using P = PathTools;
// The setter has no HOOK, unlike the other methods of the class, and is given to the scripts here.
// The constant exists so that its initialiser runs during static initialisation.
const bool kPathToolsExposed = script::Expose<&P::SetPathTargetPlatform>();

// A world starts with the Windows forms until SetPathTargetPlatform is called for it.
struct Target {
  int platform = PathTools::kWindows;
};

const char* ByPlatform(const char* windows, const char* android, const char* ios) {
  const int platform = PathTools::pathTargetPlatform();
  // The last branch takes every number except 1 and 2, so 0 gives the iOS form too.
  return platform == PathTools::kWindows ? windows : platform == PathTools::kAndroid ? android : ios;
}

// The result has no slash at its end: a package folder of /a/b gives /a. What is appended must
// therefore bring its own separator.
std::string DataFolder() {
  return Files::Package().parent_path();
}

// The result starts without a slash: on Android, ui/menu becomes AssetBundles/Android/ui/menu. The
// caller must end its own part with one.
std::string BundlePath(const std::string& path) {
  return fmt::format("{}/{}/{}", PathTools::kAssetBundlesOutputPath, PathTools::GetRuntimeFolder(), path);
}

}  // namespace

int PathTools::pathTargetPlatform() {
  HOOK(&PathTools::pathTargetPlatform);
  return PerWorld<Target>().platform;
}

void PathTools::SetPathTargetPlatform(int platform) {
  PerWorld<Target>().platform = platform;
}

std::string PathTools::FixedPath(const std::string& path) {
  HOOK(&PathTools::FixedPath, path);
  return ReplaceAll(path, "\\", "/");
}

std::string PathTools::GetAppPath() {
  HOOK(&PathTools::GetAppPath);
  return Files::Persistent();
}

std::string PathTools::GetBundleFileHead() {
  HOOK(&PathTools::GetBundleFileHead);
  return "";
}

std::string PathTools::GetAssetStreamPath() {
  HOOK(&PathTools::GetAssetStreamPath);
  return GetBundleFileHead() + Files::Package().string();
}

std::string PathTools::GetAssetPersistentPath() {
  HOOK(&PathTools::GetAssetPersistentPath);
  return GetBundleFileHead() + Files::Persistent().string();
}

std::string PathTools::GetFileStreamPath() {
  HOOK(&PathTools::GetFileStreamPath);
  return DataFolder() + "/StreamingAssets/";
}

std::string PathTools::GetLuaFileStreamPath() {
  HOOK(&PathTools::GetLuaFileStreamPath);
  return Files::Package();
}

std::string PathTools::GetRuntimeFolder() {
  HOOK(&PathTools::GetRuntimeFolder);
  return ByPlatform("Windows", "Android", "iOS");
}

std::string PathTools::GetSubRuntimeFolder() {
  HOOK(&PathTools::GetSubRuntimeFolder);
  return GetRuntimeFolder();
}

// The slash is written here, whereas GetAssetBundleWWWStreamPath gets it from the end of the
// platform's tail.
std::string PathTools::GetAssetBundleFilePath(const std::string& path) {
  HOOK(&PathTools::GetAssetBundleFilePath, path);
  return GetAssetPersistentPath() + "/" + BundlePath(path);
}

// These ids are a different numbering from kWindows and kAndroid: 2 is Windows here but Android
// there, and Android is 11 here. Don't pass pathTargetPlatform() to it. An id that is not in the
// table gives an empty string.
std::string PathTools::GetPlatformFolderForAssetBundles(int platform) {
  HOOK(&PathTools::GetPlatformFolderForAssetBundles, platform);
  constexpr std::pair<int, const char*> kFolders[] = {{0, "Windows"}, {1, "Windows"},  {2, "Windows"},   {7, "Windows"},
                                                      {8, "iOS"},     {11, "Android"}, {17, "WebPlayer"}};
  for (const auto& [id, folder] : kFolders)
    if (id == platform) return folder;
  return "";
}

// The Windows head has a third slash because a drive path such as C:/x does not start with one,
// while the absolute paths of the other two do.
std::string PathTools::GetRuntimeFolderWWWHead() {
  HOOK(&PathTools::GetRuntimeFolderWWWHead);
  return ByPlatform("file:///", "jar:file://", "file://");
}

// Each tail ends in a slash, on which BundlePath relies. The Android tail closes the jar address
// that GetRuntimeFolderWWWHead opens, with the exclamation mark between archive and entry, so
// change the two together.
std::string PathTools::GetRuntimeFolderAsestTail() {
  HOOK(&PathTools::GetRuntimeFolderAsestTail);
  return ByPlatform("/StreamingAssets/", "!/assets/", "/Raw/");
}

std::string PathTools::GetWWWFileHead() {
  HOOK(&PathTools::GetWWWFileHead);
  return GetRuntimeFolderWWWHead();
}

std::string PathTools::GetWWWStreamPath() {
  HOOK(&PathTools::GetWWWStreamPath);
  return GetWWWFileHead() + DataFolder() + GetRuntimeFolderAsestTail();
}

std::string PathTools::GetWWWPersistentPath() {
  HOOK(&PathTools::GetWWWPersistentPath);
  return GetWWWFileHead() + Files::Persistent().string();
}

std::string PathTools::GetAssetBundleWWWStreamPath(const std::string& path) {
  HOOK(&PathTools::GetAssetBundleWWWStreamPath, path);
  return GetWWWStreamPath() + BundlePath(path);
}

std::string PathTools::GetRuntimeFolderSQLHead() {
  HOOK(&PathTools::GetRuntimeFolderSQLHead);
  return pathTargetPlatform() == kAndroid ? "URI=file:" : "Data Source = ";
}

std::string PathTools::GetSqlHead() {
  HOOK(&PathTools::GetSqlHead);
  return GetRuntimeFolderSQLHead();
}

// The result ends at the persistent folder and names no database file.
std::string PathTools::GetSqlitePath() {
  HOOK(&PathTools::GetSqlitePath);
  return GetSqlHead() + GetAssetPersistentPath();
}

const bool kPathToolsConstants = script::Expose<&PathTools::kAssetBundlesOutputPath>();

}  // namespace game
