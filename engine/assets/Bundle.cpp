// Every length that a bundle's bytes state is checked before it is used.
#include "engine/assets/Bundle.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cstdint>

#include "engine/core/Bytes.h"

namespace engine {
namespace {

// Write puts this first and Index refuses bytes that begin otherwise.
constexpr std::string_view kMagic = "MWB1";

// Reader takes pieces off the front of a text. Once a piece does not fit, all later ones fail too.
struct Reader {
  std::string_view rest{};
  bool failed = false;

  std::string_view Take(size_t size) {
    // The size is compared before anything is cut. An empty result may also be a piece of length
    // 0, so callers must look at `failed`.
    failed = failed || size > rest.size();
    if (failed) return {};
    std::string_view piece = rest.substr(0, size);
    rest.remove_prefix(size);
    return piece;
  }

  uint32_t TakeNumber() { return ReadUint32(Take(4)); }
};

}  // namespace

std::shared_ptr<Bundle> Bundle::Open(const std::filesystem::path& file) {
  int descriptor = open(file.c_str(), O_RDONLY | O_CLOEXEC);
  if (descriptor < 0) return nullptr;
  struct stat facts {};
  // If the size is unknown or 0, mmap refuses the empty length and Open returns null.
  size_t size = fstat(descriptor, &facts) == 0 ? facts.st_size : 0;
  void* memory = mmap(nullptr, size, PROT_READ, MAP_PRIVATE, descriptor, 0);
  close(descriptor);
  if (memory == MAP_FAILED) return nullptr;

  // The mapping outlives the closed descriptor. It is released with its last owner, also when
  // Index refuses the bytes.
  std::shared_ptr<void> mapping(memory, [size](void* start) { munmap(start, size); });
  return Index(std::move(mapping), {static_cast<const char*>(memory), size});
}

std::shared_ptr<Bundle> Bundle::FromBytes(std::string bytes) {
  // The text gets its final place before Index makes views into it; moving a short string later
  // would leave them dangling.
  auto storage = std::make_shared<const std::string>(std::move(bytes));
  return Index(storage, *storage);
}

std::shared_ptr<Bundle> Bundle::Index(std::shared_ptr<const void> storage, std::string_view bytes) {
  Reader reader{bytes};
  if (reader.Take(kMagic.size()) != kMagic) return nullptr;

  auto bundle = std::make_shared<Bundle>();
  std::vector<uint32_t> sizes;
  // The stated count is not used to reserve memory, and a count that is too high ends at the first
  // missing piece.
  for (uint32_t left = reader.TakeNumber(); left > 0 && !reader.failed; --left) {
    std::string_view path = reader.Take(reader.TakeNumber());
    // Paths must rise strictly, which rules out duplicates and lets Find search by halves. Write
    // meets this because a map keeps its keys in the same order.
    if (!bundle->items_.empty() && path <= bundle->items_.back().path) return nullptr;
    bundle->items_.push_back({path, {}});
    sizes.push_back(reader.TakeNumber());
  }
  for (size_t i = 0; i < sizes.size(); ++i) bundle->items_[i].bytes = reader.Take(sizes[i]);
  // Bytes left over are refused just like missing ones.
  if (reader.failed || !reader.rest.empty()) return nullptr;

  bundle->storage_ = std::move(storage);
  return bundle;
}

// The table of paths and sizes comes first, then all contents in the same order. One asset "a"
// holding "xy" takes 4 + 4 + (4 + 1 + 4) + 2 = 19 bytes.
std::string Bundle::Write(const std::map<std::string, std::string>& assets) {
  std::string out(kMagic);
  AppendUint32(out, assets.size());
  for (const auto& [path, bytes] : assets) {
    AppendUint32(out, path.size());
    out += path;
    AppendUint32(out, bytes.size());
  }
  for (const auto& [path, bytes] : assets) out += bytes;
  return out;
}

std::optional<std::string_view> Bundle::Find(std::string_view path) const {
  auto item = std::partition_point(items_.begin(), items_.end(), [&](const Item& each) { return each.path < path; });
  // A missing path gives nullopt, while an asset without content gives an empty view.
  if (item == items_.end() || item->path != path) return std::nullopt;
  return item->bytes;
}

bool IsPlainRelativeName(std::string_view name) {
  constexpr size_t kLongestName = 240;
  auto plain = [](unsigned char c) { return std::isalnum(c) || c == '_' || c == '-' || c == '.' || c == '/'; };
  if (name.empty() || name.size() > kLongestName || !std::all_of(name.begin(), name.end(), plain)) return false;
  // This refuses "/a", ".a" and "a/"; the next line refuses "a//b", "a/.b" and "a..b".
  if (name.front() == '/' || name.front() == '.' || name.back() == '/') return false;
  return name.find("//") == name.npos && name.find("/.") == name.npos && name.find("..") == name.npos;
}

}  // namespace engine
