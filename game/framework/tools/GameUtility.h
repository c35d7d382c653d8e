// GameUtility has file helpers. Those named Safe never throw: they log what went wrong and return false or nothing.
#pragma once

#include <optional>
#include <string>
#include <vector>

namespace game {
namespace scriptframe {

struct GameUtility {
  using Lines = std::vector<std::string>;
  using Paths = std::vector<std::string>;

  // For an empty path or a missing file these return nothing and log nothing.
  static std::optional<std::string> SafeReadAllText(const std::string& inFile);
  static std::optional<std::string> SafeReadAllBytes(const std::string& inFile);
  static std::optional<Lines> SafeReadAllLines(const std::string& inFile);

  // These make missing folders, and replace the file in one step.
  static bool SafeWriteAllText(const std::string& outFile, const std::string& text);
  static bool SafeWriteAllBytes(const std::string& outFile, const std::string& outBytes);
  static bool SafeWriteAllLines(const std::string& outFile, const Lines& outLines);

  // These also return true when there was nothing to delete.
  static bool SafeDeleteDir(const std::string& folderPath);
  static bool SafeDeleteFile(const std::string& filePath);
  static bool SafeClearDir(const std::string& folderPath);

  // These return false for a missing source. Both replace the destination.
  static bool SafeRenameFile(const std::string& sourceFileName, const std::string& destFileName);
  static bool SafeCopyFile(const std::string& fromFile, const std::string& toFile);

  static void DeleteDirectory(const std::string& dirPath);
  static void CheckFileAndCreateDirWhenNeeded(const std::string& filePath);
  static void CheckDirAndCreateWhenNeeded(const std::string& folderPath);

  static std::string FormatToEnginePath(const std::string& path);
  static std::string FormatToSysFilePath(const std::string& path);
  static std::optional<std::string> FullPathToAssetPath(const std::string& fullPath);  // none outside the package
  static std::string GetFileExtension(const std::string& path);                        // ".png"

  // GetSpecifyFilesInFolder searches folders at every depth and returns sorted paths. A pattern may have * and ?.
  static std::optional<Paths> GetSpecifyFilesInFolder(const std::string& path, const std::optional<Lines>& extensions,
                                                      bool exclude);
  static std::optional<Paths> GetSpecifyFilesInFolder(const std::string& path, const std::string& pattern);
  static std::optional<Paths> GetAllFilesInFolder(const std::string& path);
  static Paths GetAllDirsInFolder(const std::string& path);
};

}  // namespace scriptframe

using scriptframe::GameUtility;

}  // namespace game
