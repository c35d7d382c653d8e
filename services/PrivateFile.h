// PrivateFile is a file that only its owner may read. Every failure throws.
#pragma once

#include <filesystem>
#include <string_view>

namespace services {

class PrivateFile {
 public:
  // The constructor opens the file for appending, and creates it if need be.
  explicit PrivateFile(const std::filesystem::path& path);
  PrivateFile(const PrivateFile&) = delete;
  ~PrivateFile();

  void Append(std::string_view bytes);  // writes all bytes or, if there is no room, none
  void Save(std::string_view bytes);    // like Append, and syncs them to the disk
  // TryLock returns false if another process holds the lock. The lock ends with this object, or with the process.
  bool TryLock();
  // IsInPlace is false once the path leads to nothing, or to another file.
  bool IsInPlace() const;

 private:
  [[noreturn]] void CutBackTo(long end) const;

  std::filesystem::path path_;
  int descriptor_;
};

// PrivateNumber is a number with a file of its own, written in place: that is cheap enough for every change. A kill
// leaves the old number or the new one.
class PrivateNumber {
 public:
  explicit PrivateNumber(const std::filesystem::path& path);
  PrivateNumber(const PrivateNumber&) = delete;
  ~PrivateNumber();

  int Read() const;  // 0 if it was never written
  void Write(int number);
  void Sync();

 private:
  int descriptor_;
};

// ReplacePrivateFile is atomic: after a kill, the file holds either its old bytes or the new ones.
void ReplacePrivateFile(const std::filesystem::path& path, std::string_view bytes);
// UpdatePrivateFile does the same, but leaves a file alone that has these bytes already. So a start that changes
// nothing needs no room on the disk.
void UpdatePrivateFile(const std::filesystem::path& path, std::string_view bytes);

}  // namespace services
