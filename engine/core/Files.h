// The three folders of the application and whole-file reading and writing. Bytes are kept in strings; text is UTF-8.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Files {
 public:
  using Path = std::filesystem::path;
  enum class Access { Everyone, OwnerOnly };

  // What was installed: read-only. By default "content" beside the program.
  static Path Package();
  static void SetPackage(Path folder);

  // What the player keeps, and what may be thrown away. Until the launcher sets a home they lie in a temporary folder
  // that ends with the world.
  static Path Persistent();
  static Path Cache();
  static void SetHome(Path folder);  // it becomes the persistent folder, with the cache inside

  // None if the file cannot be read. ReadText drops a byte-order mark.
  static std::optional<std::string> Read(const Path& file);
  static std::optional<std::string> ReadText(const Path& file);

  // Both make missing folders, and log why they failed. Replace writes a temporary file and renames it: whoever reads,
  // even after a crash, finds the old bytes or the new ones.
  static bool Replace(const Path& file, std::string_view bytes, Access access = Access::Everyone);
  static bool Append(const Path& file, std::string_view bytes);

  // The files in and below a folder, relative to it, sorted.
  static std::vector<std::string> List(const Path& folder);

  // A new, empty folder of the caller's own.
  static Path MakeTemporaryFolder();

  // Whether a name from outside stays inside the folder it is joined to: relative, without "..".
  static bool IsSafeName(std::string_view name);
};

}  // namespace engine
