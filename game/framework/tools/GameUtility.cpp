/*
 * Reads, writes, deletes, moves and lists files. Each Safe function puts its work into a lambda
 * and passes it to Safely, the one place where exceptions become a log entry and an empty result.
 * ReadWith and Write turn the failures reported by Files into exceptions so that they take the
 * same way. The path checks and the folder listings are not wrapped, so their errors reach the
 * caller.
 */
#include "game/framework/tools/GameUtility.h"

#include <fnmatch.h>

#include <algorithm>

#include "engine/core/Files.h"
#include "engine/core/Strings.h"
#include "game/Common.h"
#include "game/core/Logger.h"
#include "game/framework/tools/FileTools.h"

namespace game::scriptframe {
namespace {

namespace fs = std::filesystem;

// Safely returns what `work` returns. If `work` throws, it logs `failure` with the reason and returns an empty result.
template <class F, class... Paths>
auto Safely(F work, std::string_view failure, const Paths&... paths) -> decltype(work()) {
  // The return type is that of the work, so the empty braces below mean false for a bool and no
  // value for an optional. The errors of std::filesystem derive from std::exception and are caught
  // here too.
  try {
    return work();
  } catch (const std::exception& error) {
    // The paths come first, so the reason has the next number: {1} after one path, {2} after the
    // two of SafeCopyFile.
    Logger::LogError(failure, paths..., error.what());
    return {};
  }
}

// A missing file is an ordinary answer and gives nothing, while a file that exists but cannot be
// read throws, so that Safely logs it. The function passed in decides between text and raw bytes.
std::optional<std::string> ReadWith(std::optional<std::string> (*read)(const fs::path&), const std::string& file) {
  if (!fs::is_regular_file(file)) return std::nullopt;
  std::optional<std::string> bytes = read(file);
  if (!bytes) throw std::runtime_error("the file cannot be read");
  return bytes;
}

// An empty path is refused without a log entry. The folder is made before the file, which could
// not be created without it.
bool Write(const std::string& file, std::string_view bytes) {
  if (file.empty()) return false;
  GameUtility::CheckFileAndCreateDirWhenNeeded(file);
  if (!Files::Replace(file, bytes)) throw std::runtime_error("the file cannot be written");
  return true;
}

// The iterator gives entries in no defined order, so the paths are sorted to make results
// repeatable. The order is by bytes, with capital letters before small ones. A missing folder
// makes the iterator throw.
GameUtility::Paths Below(const std::string& folder, FunctionRef<bool(const fs::directory_entry&)> wanted) {
  GameUtility::Paths paths;
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder))
    if (wanted(entry)) paths.push_back(entry.path().string());
  std::sort(paths.begin(), paths.end());
  return paths;
}

}  // namespace

std::optional<std::string> GameUtility::SafeReadAllText(const std::string& inFile) {
  HOOK(&GameUtility::SafeReadAllText, inFile);
  return Safely([&] { return ReadWith(Files::ReadText, inFile); }, "SafeReadAllText failed! path = {0} with err = {1}",
                inFile);
}

std::optional<std::string> GameUtility::SafeReadAllBytes(const std::string& inFile) {
  HOOK(&GameUtility::SafeReadAllBytes, inFile);
  return Safely([&] { return ReadWith(Files::Read, inFile); }, "SafeReadAllBytes failed! path = {0} with err = {1}",
                inFile);
}

std::optional<GameUtility::Lines> GameUtility::SafeReadAllLines(const std::string& inFile) {
  HOOK(&GameUtility::SafeReadAllLines, inFile);
  const auto read = [&] { return ReadWith(Files::ReadText, inFile); };
  const auto text = Safely(read, "SafeReadAllLines failed! path = {0} with err = {1}", inFile);
  return text ? std::optional(SplitLines(*text)) : std::nullopt;
}

bool GameUtility::SafeWriteAllText(const std::string& outFile, const std::string& text) {
  HOOK(&GameUtility::SafeWriteAllText, outFile, text);
  return Safely([&] { return Write(outFile, text); }, "SafeWriteAllText failed! path = {0} with err = {1}", outFile);
}

bool GameUtility::SafeWriteAllBytes(const std::string& outFile, const std::string& outBytes) {
  HOOK(&GameUtility::SafeWriteAllBytes, outFile, outBytes);
  return Safely([&] { return Write(outFile, outBytes); }, "SafeWriteAllBytes failed! path = {0} with err = {1}",
                outFile);
}

// The last line gets a line break too, which SplitLines drops again on reading: "a" and "b" are
// stored as "a\nb\n" and come back as two lines. No lines give an empty file.
bool GameUtility::SafeWriteAllLines(const std::string& outFile, const Lines& outLines) {
  HOOK(&GameUtility::SafeWriteAllLines, outFile, outLines);
  std::string text;
  for (const std::string& line : outLines) text += line + '\n';
  return Safely([&] { return Write(outFile, text); }, "SafeWriteAllLines failed! path = {0} with err = {1}", outFile);
}

// A path that names a file counts as nothing to delete: the file stays and the result is true.
bool GameUtility::SafeDeleteDir(const std::string& folderPath) {
  HOOK(&GameUtility::SafeDeleteDir, folderPath);
  const auto remove = [&] {
    if (fs::is_directory(folderPath)) DeleteDirectory(folderPath);
    return true;
  };
  return Safely(remove, "SafeDeleteDir failed! path = {0} with err: {1}", folderPath);
}

// Here it is a folder at the path that is left alone, with true as the result.
bool GameUtility::SafeDeleteFile(const std::string& filePath) {
  HOOK(&GameUtility::SafeDeleteFile, filePath);
  const auto remove = [&] {
    if (fs::is_regular_file(filePath)) fs::remove(filePath);
    return true;
  };
  return Safely(remove, "SafeDeleteFile failed! path = {0} with err: {1}", filePath);
}

// The folder is removed whole and made anew, so after success it exists even if it was missing
// before.
bool GameUtility::SafeClearDir(const std::string& folderPath) {
  HOOK(&GameUtility::SafeClearDir, folderPath);
  const auto clear = [&] {
    if (fs::is_directory(folderPath)) DeleteDirectory(folderPath);
    fs::create_directories(folderPath);
    return true;
  };
  return Safely(clear, "SafeClearDir failed! path = {0} with err = {1}", folderPath);
}

// Unlike SafeCopyFile, this does not make the destination's folder. If that is missing, or lies on
// another file system, the rename throws, which ends as a log entry and false.
bool GameUtility::SafeRenameFile(const std::string& sourceFileName, const std::string& destFileName) {
  HOOK(&GameUtility::SafeRenameFile, sourceFileName, destFileName);
  const auto rename = [&] {
    if (!fs::is_regular_file(sourceFileName)) return false;
    fs::rename(sourceFileName, destFileName);  // in one step, so that the destination is never missing
    return true;
  };
  return Safely(rename, "SafeRenameFile failed! path = {0} with err: {1}", sourceFileName);
}

bool GameUtility::SafeCopyFile(const std::string& fromFile, const std::string& toFile) {
  HOOK(&GameUtility::SafeCopyFile, fromFile, toFile);
  const auto copy = [&] {
    const auto bytes = ReadWith(Files::Read, fromFile);
    // A missing source gives no bytes, so nothing is written and the result is false without a log
    // entry.
    return bytes && Write(toFile, *bytes);
  };
  return Safely(copy, "SafeCopyFile failed! formFile = {0}, toFile = {1}, with err = {2}", fromFile, toFile);
}

// A missing path is no error for remove_all, but other failures are thrown from here;
// SafeDeleteDir is the form that catches them.
void GameUtility::DeleteDirectory(const std::string& dirPath) {
  HOOK(&GameUtility::DeleteDirectory, dirPath);
  fs::remove_all(dirPath);
}

void GameUtility::CheckFileAndCreateDirWhenNeeded(const std::string& filePath) {
  HOOK(&GameUtility::CheckFileAndCreateDirWhenNeeded, filePath);
  CheckDirAndCreateWhenNeeded(fs::path(filePath).parent_path().string());
}

void GameUtility::CheckDirAndCreateWhenNeeded(const std::string& folderPath) {
  HOOK(&GameUtility::CheckDirAndCreateWhenNeeded, folderPath);
  // A bare name such as "a.txt" has an empty parent path. It lies in the current folder, so there
  // is nothing to make.
  if (!folderPath.empty()) fs::create_directories(folderPath);
}

std::string GameUtility::FormatToEnginePath(const std::string& path) {
  HOOK(&GameUtility::FormatToEnginePath, path);
  return ReplaceAll(path, "\\", "/");
}

std::string GameUtility::FormatToSysFilePath(const std::string& path) {
  HOOK(&GameUtility::FormatToSysFilePath, path);
  return ReplaceAll(path, "/", "\\");
}

// Backslashes are turned first, so that the comparison sees one kind of separator.
std::optional<std::string> GameUtility::FullPathToAssetPath(const std::string& fullPath) {
  HOOK(&GameUtility::FullPathToAssetPath, fullPath);
  const std::string path = FormatToEnginePath(fullPath);
  const std::string package = Files::Package().string();
  if (!path.starts_with(package)) return std::nullopt;
  // The rest keeps its leading slash, so none is added: with the package at "/data/game",
  // "/data/game/ui/a.png" becomes "Assets/ui/a.png".
  return "Assets" + path.substr(package.size());
}

// Only the last extension counts, with its dot: "A.TAR.GZ" gives ".gz". A name without one gives
// an empty text.
std::string GameUtility::GetFileExtension(const std::string& path) {
  HOOK(&GameUtility::GetFileExtension, path);
  return ToLower(fs::path(path).extension().string());
}

// The extensions must be written as GetFileExtension returns them, in small letters and with the
// dot, or they match nothing.
std::optional<GameUtility::Paths> GameUtility::GetSpecifyFilesInFolder(const std::string& path,
                                                                       const std::optional<Lines>& extensions,
                                                                       bool exclude) {
  using ByExtensions = std::optional<Paths>(const std::string&, const std::optional<Lines>&, bool);
  HOOK(script::overload<ByExtensions>(&GameUtility::GetSpecifyFilesInFolder), path, extensions, exclude);
  if (path.empty()) return std::nullopt;
  return Below(path, [&](const fs::directory_entry& entry) {
    // Without a list every regular file is wanted, whatever `exclude` says.
    if (!entry.is_regular_file() || !extensions) return entry.is_regular_file();
    const auto listed = std::find(extensions->begin(), extensions->end(), GetFileExtension(entry.path().string()));
    // The inequality flips the answer when excluding: a listed ".png" gives true != true, so it is
    // left out, and an unlisted one gives false != true and is kept.
    return (listed != extensions->end()) != exclude;
  });
}

std::optional<GameUtility::Paths> GameUtility::GetSpecifyFilesInFolder(const std::string& path,
                                                                       const std::string& pattern) {
  using ByPattern = std::optional<Paths>(const std::string&, const std::string&);
  HOOK(script::overload<ByPattern>(&GameUtility::GetSpecifyFilesInFolder), path, pattern);
  if (path.empty()) return std::nullopt;
  return Below(path, [&](const fs::directory_entry& entry) {
    // Only the file name is matched, not its folders, and case counts: "*.png" finds "a.png" but
    // not "a.PNG". fnmatch returns 0 for a match.
    return entry.is_regular_file() && fnmatch(pattern.c_str(), entry.path().filename().c_str(), 0) == 0;
  });
}

std::optional<GameUtility::Paths> GameUtility::GetAllFilesInFolder(const std::string& path) {
  HOOK(&GameUtility::GetAllFilesInFolder, path);
  return GetSpecifyFilesInFolder(path, std::nullopt, false);
}

// The folder itself is not among the results. An empty path is not caught here as in the file
// searches, but goes on to the iterator.
GameUtility::Paths GameUtility::GetAllDirsInFolder(const std::string& path) {
  HOOK(&GameUtility::GetAllDirsInFolder, path);
  return Below(path, [](const fs::directory_entry& entry) { return entry.is_directory(); });
}

}  // namespace game::scriptframe
