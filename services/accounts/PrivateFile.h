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

  void Append(std::string_view bytes);  // all of them or, if there is no room, none
  void Save(std::string_view bytes);    // the same, and when this returns they are on the disk
  // False if somebody else holds the lock. It ends with this object, or with the process.
  bool TryLock();
  // Whether the path still leads to this file, and not to nothing or to another.
  bool IsInPlace() const;

 private:
  [[noreturn]] void CutBackTo(long end) const;

  std::filesystem::path path_;
  int descriptor_;
};

// A number with a file of its own, written in place: so cheaply that it can follow every change. A kill leaves the old
// one or the new one.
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

// Whenever the process is killed, the file holds either its old bytes or the new ones.
void ReplacePrivateFile(const std::filesystem::path& path, std::string_view bytes);
// The same, but a file that says so already is left alone. So a start that changes nothing needs no room on the disk.
void UpdatePrivateFile(const std::filesystem::path& path, std::string_view bytes);

}  // namespace services
