#include "services/PrivateFile.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cstdlib>
#include <system_error>
#include <tuple>

#include "engine/core/Files.h"

namespace services {
namespace {

constexpr int kDigits = 10;

[[noreturn]] void Fail(const std::filesystem::path& path) {
  const int reason = errno;
  throw std::system_error(reason, std::generic_category(), "cannot write " + path.string());
}

int Open(const std::filesystem::path& path, int how) {
  const int descriptor = open(path.c_str(), how | O_CREAT | O_CLOEXEC, S_IRUSR | S_IWUSR);
  if (descriptor < 0) Fail(path);
  return descriptor;
}

}  // namespace

PrivateFile::PrivateFile(const std::filesystem::path& path)
    : path_(path), descriptor_(Open(path, O_WRONLY | O_APPEND)) {}

PrivateFile::~PrivateFile() {
  close(descriptor_);
}

void PrivateFile::Append(std::string_view bytes) {
  const off_t end = lseek(descriptor_, 0, SEEK_END);
  while (!bytes.empty()) {
    const ssize_t written = write(descriptor_, bytes.data(), bytes.size());
    if (written < 0 && errno != EINTR) CutBackTo(end);
    if (written > 0) bytes.remove_prefix(static_cast<size_t>(written));
  }
}

void PrivateFile::Save(std::string_view bytes) {
  const off_t end = lseek(descriptor_, 0, SEEK_END);
  Append(bytes);
  if (fdatasync(descriptor_) != 0) CutBackTo(end);
}

// CutBackTo removes the bytes of a failed write, and throws.
void PrivateFile::CutBackTo(long end) const {
  const int reason = errno;
  std::ignore = ftruncate(descriptor_, end);
  errno = reason;
  Fail(path_);
}

bool PrivateFile::TryLock() {
  return flock(descriptor_, LOCK_EX | LOCK_NB) == 0;
}

bool PrivateFile::IsInPlace() const {
  struct stat own {
  }, there{};
  return fstat(descriptor_, &own) == 0 && stat(path_.c_str(), &there) == 0 && own.st_dev == there.st_dev &&
         own.st_ino == there.st_ino;
}

PrivateNumber::PrivateNumber(const std::filesystem::path& path) : descriptor_(Open(path, O_RDWR)) {}

PrivateNumber::~PrivateNumber() {
  close(descriptor_);
}

int PrivateNumber::Read() const {
  char digits[kDigits + 1] = "";
  return pread(descriptor_, digits, kDigits, 0) > 0 ? std::atoi(digits) : 0;
}

void PrivateNumber::Write(int number) {
  const std::string digits = fmt::format("{:0{}}\n", number, kDigits);
  std::ignore = pwrite(descriptor_, digits.data(), digits.size(), 0);
}

void PrivateNumber::Sync() {
  fdatasync(descriptor_);
}

void ReplacePrivateFile(const std::filesystem::path& path, std::string_view bytes) {
  if (!engine::Files::Replace(path, bytes, engine::Files::Access::OwnerOnly)) Fail(path);
  // Without a sync of the folder, a power cut may bring the old file back.
  const int folder = open(path.parent_path().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (folder < 0) return;
  fsync(folder);
  close(folder);
}

void UpdatePrivateFile(const std::filesystem::path& path, std::string_view bytes) {
  if (engine::Files::Read(path) != bytes) ReplacePrivateFile(path, bytes);
}

}  // namespace services
