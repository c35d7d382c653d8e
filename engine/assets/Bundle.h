// A Bundle is an archive of named assets: the unit in which content is shipped and updated. README.md describes the
// format.
#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Bundle {
 public:
  // Open and FromBytes return null if the bundle is missing or not whole. A file is mapped, so only the assets that are
  // asked for are read.
  static std::shared_ptr<Bundle> Open(const std::filesystem::path& file);
  static std::shared_ptr<Bundle> FromBytes(std::string bytes);

  // Equal assets always give equal bytes.
  static std::string Write(const std::map<std::string, std::string>& assets);

  // The bytes that Find returns live as long as the bundle.
  std::optional<std::string_view> Find(std::string_view path) const;

 private:
  struct Item {
    std::string_view path{};
    std::string_view bytes{};
  };

  static std::shared_ptr<Bundle> Index(std::shared_ptr<const void> storage, std::string_view bytes);

  std::shared_ptr<const void> storage_;
  std::vector<Item> items_;  // sorted by path
};

// IsPlainRelativeName tells whether a name from outside stays below the folder that it is joined to, and means the same
// in an address.
bool IsPlainRelativeName(std::string_view name);

}  // namespace engine
