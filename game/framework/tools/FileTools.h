// Folders, byte ranges and text files by the line, mostly for scripts. Errors of the file system are thrown.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace game {

// SplitLines splits at "
// " or "\r
// "; the last line need not end in one.
std::vector<std::string> SplitLines(std::string_view text);

struct FileTools {
  using Bytes = std::vector<uint8_t>;

  static int32_t ByteToInt(const Bytes& tmpBytes);  // the first four, little-endian
  static bool IsExistFile(const std::string& path);
  static void CopyFolder(const std::string& strFromPath, const std::string& strToPath);
  static void DeleteFolder(const std::string& strfrompath);

  // MemCpy throws if a range does not fit; only the last form ignores it.
  static void MemCpy(Bytes& des, const Bytes& sou, int desStart);
  static void MemCpy(Bytes& des, const Bytes& sou, int desStart, int length);
  static void MemCpy(Bytes& des, int desStart, const Bytes& sou, int souStart, int length);
  static void MemCpy(Bytes& des, const Bytes& sou, int desStart, int souStart, int length);
};

// The functions of StreamTools make the folder if it is missing.
struct StreamTools {
  static void WriteFileByLine(const std::string& file_path, const std::string& file_name, const std::string& str_info);
  static void WriteFileInfoByLine(const std::string& file_path, const std::string& file_name,
                                  const std::string& str_info);
  // This one writes no line break.
  static void WriteFileStreamByLine(const std::string& file_path, const std::string& file_name,
                                    const std::string& str_info);
  static std::optional<std::vector<std::string>> ReadFileList(const std::string& file_path,
                                                              const std::string& file_name);
};

}  // namespace game
