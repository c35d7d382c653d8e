/*
 * Reads, replaces, appends and lists files, and keeps the package and home folders of each world.
 * File contents go through OpenFile, which owns the handle and retries interrupted calls. Replace
 * writes a neighbouring file first and then renames it over the target. If no home is set,
 * Persistent makes a temporary one, which is deleted together with the world's Folders.
 */
#include "engine/core/Files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstring>

#include "engine/core/Log.h"
#include "engine/core/PerWorld.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

struct Folders {
  // Only Persistent fills `temporary`, so a home chosen through SetHome is left on disk.
  ~Folders() {
    std::error_code ignored;
    if (!temporary.empty()) fs::remove_all(temporary, ignored);
  }

  fs::path package = fs::read_symlink("/proc/self/exe").parent_path() / "content";
  fs::path home;
  fs::path temporary;
};

// A failed open leaves a negative handle, which ReadAll and WriteAll report as failure, so callers
// need no check of their own.
class OpenFile {
 public:
  OpenFile(const fs::path& path, int flags, mode_t mode = 0644)
      : handle_(open(path.c_str(), flags | O_CLOEXEC, mode)) {}
  OpenFile(const OpenFile&) = delete;
  ~OpenFile() {
    if (handle_ >= 0) close(handle_);
  }

  std::optional<std::string> ReadAll() const {
    struct stat status {};
    // A folder can be opened for reading too; the test for a regular file refuses it here.
    if (handle_ < 0 || fstat(handle_, &status) != 0 || !S_ISREG(status.st_mode)) return std::nullopt;
    std::string bytes(size_t(status.st_size), '\0');
    for (size_t done = 0; done < bytes.size();) {
      const ssize_t count = read(handle_, bytes.data() + done, bytes.size() - done);
      if (count < 0 && errno != EINTR) return std::nullopt;
      // The file has become shorter since its size was taken: cutting the string to what was read
      // also ends the loop.
      if (count == 0) bytes.resize(done);
      if (count > 0) done += size_t(count);
    }
    return bytes;
  }

  bool WriteAll(std::string_view bytes) const {
    while (handle_ >= 0 && !bytes.empty()) {
      // One write may take only part of the bytes, so the loop goes on with the rest.
      const ssize_t count = write(handle_, bytes.data(), bytes.size());
      if (count < 0 && errno != EINTR) return false;
      if (count > 0) bytes.remove_prefix(size_t(count));
    }
    return handle_ >= 0;
  }

  bool Sync() const { return fdatasync(handle_) == 0; }

 private:
  int handle_;
};

void MakeFolderOf(const fs::path& file) {
  std::error_code ignored;  // if this fails, opening the file reports it
  fs::create_directories(file.parent_path(), ignored);
}

// ReportFailure leaves the reason in errno, for callers that report it as well.
bool ReportFailure(const fs::path& file) {
  // Logging may itself change errno, so the reason is saved first and put back afterwards.
  const int reason = errno;
  Log::Error("cannot write {}: {}", file.string(), std::strerror(reason));
  errno = reason;
  return false;
}

}  // namespace

Files::Path Files::Package() {
  return PerWorld<Folders>().package;
}

void Files::SetPackage(Path folder) {
  PerWorld<Folders>().package = std::move(folder);
}

Files::Path Files::Persistent() {
  Folders& folders = PerWorld<Folders>();
  // SetHome fills the home of this same Folders object, so the reference sees it on the next line.
  if (folders.home.empty()) SetHome(folders.temporary = MakeTemporaryFolder());
  return folders.home;
}

Files::Path Files::Cache() {
  return Persistent() / "cache";
}

void Files::SetHome(Path folder) {
  fs::create_directories(folder / "cache");
  // An absolute path stays valid if the working directory changes later.
  PerWorld<Folders>().home = fs::absolute(folder);
}

std::optional<std::string> Files::Read(const Path& file) {
  return OpenFile(file, O_RDONLY).ReadAll();
}

std::optional<std::string> Files::ReadText(const Path& file) {
  std::optional<std::string> text = Read(file);
  // Drops the UTF-8 byte order mark, so that it does not become part of the text.
  if (text && text->starts_with("\xEF\xBB\xBF")) text->erase(0, 3);
  return text;
}

bool Files::Replace(const Path& file, std::string_view bytes, Access access) {
  MakeFolderOf(file);
  const std::string temporary = file.string() + ".writing";
  unlink(temporary.c_str());  // a file left by a crash may have other permissions
  const OpenFile out(temporary, O_WRONLY | O_CREAT | O_EXCL, access == Access::OwnerOnly ? 0600 : 0644);
  // The order matters: the bytes reach the disk before the rename puts them under the final name,
  // so a failure up to there leaves the old file as it was.
  if (out.WriteAll(bytes) && out.Sync() && rename(temporary.c_str(), file.c_str()) == 0) return true;
  ReportFailure(file);
  const int reason = errno;
  unlink(temporary.c_str());
  errno = reason;
  return false;
}

bool Files::Append(const Path& file, std::string_view bytes) {
  MakeFolderOf(file);
  return OpenFile(file, O_WRONLY | O_CREAT | O_APPEND).WriteAll(bytes) || ReportFailure(file);
}

std::vector<std::string> Files::List(const Path& folder) {
  std::vector<std::string> names;
  std::error_code missing;
  // With the error code, a missing folder gives an empty list instead of an exception.
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder, missing))
    if (entry.is_regular_file()) names.push_back(entry.path().lexically_relative(folder).generic_string());
  // The file system gives no fixed order, so sorting makes the result repeatable.
  std::sort(names.begin(), names.end());
  return names;
}

Files::Path Files::MakeTemporaryFolder() {
  std::string pattern = fs::temp_directory_path() / "marrowick-XXXXXX";
  // mkdtemp writes the name it chose over the X characters, so `pattern` then holds the real path.
  if (!mkdtemp(pattern.data())) throw std::system_error(errno, std::generic_category(), pattern);
  return pattern;
}

bool Files::IsSafeName(std::string_view name) {
  // Taking the character as unsigned keeps bytes of UTF-8 letters, from 0x80 up, from counting as
  // control characters.
  const auto isForbidden = [](unsigned char c) { return c < ' ' || c == '\\' || c == ':'; };
  // Two dots are refused anywhere, so "a..b" fails as "../a" does, while "a/b.txt" passes.
  return !name.empty() && name.front() != '/' && name.find("..") == name.npos &&
         std::none_of(name.begin(), name.end(), isForbidden);
}

}  // namespace engine
