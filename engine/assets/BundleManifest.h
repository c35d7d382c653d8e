// BundleManifest lists all bundles of one content version, with the size, hash and dependencies of each.
// It travels in a bundle of its own, beside its publisher's signature.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Bundle;
class SigningKey;

struct BundleManifest {
  static constexpr std::string_view kAssetName = "Manifest";
  static constexpr size_t kHashDigits = 32;

  struct Row {
    std::string name{};
    uint64_t size = 0;
    std::string hash{};
    std::vector<std::string> dependencies{};  // the direct ones

    bool Describes(std::string_view bytes) const;
  };

  // Read returns nothing if the bundle holds no manifest, or one with a malformed row or a name that is not plain and
  // relative.
  static std::optional<BundleManifest> Read(const Bundle& bundle);
  static bool IsSignedBy(const Bundle& bundle, std::string_view publicKey);

  // Write returns the bytes of the manifest's bundle. The manifest that ships inside the application needs no key.
  std::string Write(const SigningKey* key) const;

  const Row* Find(std::string_view name) const;
  // AllDependencies returns direct and indirect dependencies, nearest first, never the bundle itself.
  std::vector<std::string> AllDependencies(std::string_view name) const;

  std::string version{};
  std::vector<Row> rows{};
};

}  // namespace engine
