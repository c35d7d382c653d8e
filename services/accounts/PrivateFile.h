// Files that only their owner may read. Every failure throws.
#pragma once

#include <filesystem>
#include <string_view>

namespace services {

class PrivateFile {
 public:
  // Opens for appending, and creates the file if need be.
  explicit PrivateFile(const std::filesystem::path& path);
  PrivateFile(const PrivateFile&) = delete;
  ~PrivateFile();

  void Append(std::string_view bytes);
  // Returns when all that was appended is on the disk.
  void Sync();
  // False if somebody else holds the lock. It ends with this object, or with the process.
  bool TryLock();
  // Whether the path still leads to this file, and not to nothing or to another.
  bool IsInPlace() const;

 private:
  std::filesystem::path path_;
  int descriptor_;
};

// Whenever the process is killed, the file holds either its old bytes or the new ones.
void ReplacePrivateFile(const std::filesystem::path& path, std::string_view bytes);

}  // namespace services
