// File helpers. Those named Safe never throw: they report what went wrong and answer false or nothing.
#pragma once

#include <optional>
#include <string>
#include <vector>

namespace game {
namespace scriptframe {

struct GameUtility {
  using Lines = std::vector<std::string>;
  using Paths = std::vector<std::string>;

  // None, without a report, for an empty path or a missing file.
  static std::optional<std::string> SafeReadAllText(const std::string& inFile);
  static std::optional<std::string> SafeReadAllBytes(const std::string& inFile);
  static std::optional<Lines> SafeReadAllLines(const std::string& inFile);

  // They make missing folders, and replace the file in one step.
  static bool SafeWriteAllText(const std::string& outFile, const std::string& text);
  static bool SafeWriteAllBytes(const std::string& outFile, const std::string& outBytes);
  static bool SafeWriteAllLines(const std::string& outFile, const Lines& outLines);

  // True also when there was nothing to delete.
  static bool SafeDeleteDir(const std::string& folderPath);
  static bool SafeDeleteFile(const std::string& filePath);
  static bool SafeClearDir(const std::string& folderPath);

  // False for a missing source. Both replace the destination.
  static bool SafeRenameFile(const std::string& sourceFileName, const std::string& destFileName);
  static bool SafeCopyFile(const std::string& fromFile, const std::string& toFile);

  static void DeleteDirectory(const std::string& dirPath);
  static void CheckFileAndCreateDirWhenNeeded(const std::string& filePath);
  static void CheckDirAndCreateWhenNeeded(const std::string& folderPath);

  static std::string FormatToEnginePath(const std::string& path);
  static std::string FormatToSysFilePath(const std::string& path);
  static std::optional<std::string> FullPathToAssetPath(const std::string& fullPath);  // none outside the package
  static std::string GetFileExtension(const std::string& path);                        // ".png"

  // At every depth, sorted. The pattern knows * and ?.
  static std::optional<Paths> GetSpecifyFilesInFolder(const std::string& path, const std::optional<Lines>& extensions,
                                                      bool exclude);
  static std::optional<Paths> GetSpecifyFilesInFolder(const std::string& path, const std::string& pattern);
  static std::optional<Paths> GetAllFilesInFolder(const std::string& path);
  static Paths GetAllDirsInFolder(const std::string& path);
};

}  // namespace scriptframe

using scriptframe::GameUtility;

}  // namespace game
