// PackContent packs a content folder into bundles, with the manifest, the path map and the version files beside them.
// The result serves both as the folder the application ships with and as an update server's folder.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace engine {
class SigningKey;
}

namespace game {

struct PackOrder {
  std::filesystem::path content{};
  std::filesystem::path folder{};           // receives the bundles; old ones that are no longer part of it are removed
  std::string resVersion{};                 // empty: the version that the content names
  const engine::SigningKey* key = nullptr;  // an update is accepted only when signed
};

struct PackResult {
  size_t bundles = 0;
  std::vector<std::string> changed{};  // the bundles that were written; the others were the same
};

// PackContent throws if a file cannot be read or written, or has a name that no bundle can carry.
PackResult PackContent(const PackOrder& order);

}  // namespace game
