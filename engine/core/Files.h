// Files has the three folders of the application, and reads and writes whole files. Bytes are kept in strings; text is
// UTF-8.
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

  // Package is the folder that was installed: read-only, and by default "content" beside the program.
  static Path Package();
  static void SetPackage(Path folder);

  // Persistent holds what the player keeps, and Cache what may be thrown away. Until the launcher sets a home, both lie
  // in a temporary folder that is deleted with the world.
  static Path Persistent();
  static Path Cache();
  static void SetHome(Path folder);  // the persistent folder becomes this one, with the cache inside

  // Read and ReadText return nothing if the file cannot be read. ReadText drops a byte-order mark.
  static std::optional<std::string> Read(const Path& file);
  static std::optional<std::string> ReadText(const Path& file);

  // Replace and Append make missing folders, and log why they failed. Replace writes a temporary file and renames it,
  // so that a reader finds either the old bytes or the new ones, even after a crash.
  static bool Replace(const Path& file, std::string_view bytes, Access access = Access::Everyone);
  static bool Append(const Path& file, std::string_view bytes);

  // List returns the files in and below a folder, relative to it, sorted.
  static std::vector<std::string> List(const Path& folder);

  // MakeTemporaryFolder makes a new, empty folder that only the caller uses.
  static Path MakeTemporaryFolder();

  // IsSafeName tells whether a name from outside stays inside the folder that it is joined to: relative, without "..".
  static bool IsSafeName(std::string_view name);
};

}  // namespace engine
