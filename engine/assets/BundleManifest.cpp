// The manifest's text: the version on the first line, then "name size hash dependency..." for each bundle.
#include "engine/assets/BundleManifest.h"

#include <algorithm>
#include <sstream>

#include "engine/assets/Bundle.h"
#include "engine/assets/Signing.h"

namespace engine {
namespace {

constexpr std::string_view kSignatureName = "Manifest.signature";

bool IsHash(std::string_view text) {
  // Capital digits are refused, because Describes compares hashes as text.
  return text.size() == BundleManifest::kHashDigits && text.find_first_not_of("0123456789abcdef") == text.npos;
}

std::optional<BundleManifest::Row> ReadRow(const std::string& line) {
  std::istringstream words(line);
  BundleManifest::Row row;
  words >> row.name >> row.size >> row.hash;
  // A missing word or a size that is no number puts the stream into a failed state, so an empty
  // line is refused too.
  if (!words || !IsPlainRelativeName(row.name) || !IsHash(row.hash)) return std::nullopt;
  for (std::string name; words >> name;) {
    if (!IsPlainRelativeName(name)) return std::nullopt;
    row.dependencies.push_back(name);
  }
  return row;
}

}  // namespace

bool BundleManifest::Row::Describes(std::string_view bytes) const {
  // The size is compared first, so the hash is worked out only for bytes of the right length.
  return bytes.size() == size && ContentHash(bytes) == hash;
}

std::optional<BundleManifest> BundleManifest::Read(const Bundle& bundle) {
  auto text = bundle.Find(kAssetName);
  if (!text) return std::nullopt;

  std::istringstream lines{std::string(*text)};
  BundleManifest manifest;
  std::getline(lines, manifest.version);
  for (std::string line; std::getline(lines, line);) {
    auto row = ReadRow(line);
    // One bad row or a repeated name refuses the whole manifest. A dependency without a row of its
    // own is accepted.
    if (!row || manifest.Find(row->name)) return std::nullopt;
    manifest.rows.push_back(std::move(*row));
  }
  return manifest;
}

// The signature covers the exact text of the manifest asset, so even a changed space breaks it. An
// unsigned manifest gives false.
bool BundleManifest::IsSignedBy(const Bundle& bundle, std::string_view publicKey) {
  auto text = bundle.Find(kAssetName);
  auto signature = bundle.Find(kSignatureName);
  return text && signature && VerifySignature(publicKey, *text, *signature);
}

std::string BundleManifest::Write(const SigningKey* key) const {
  std::string text = version + '\n';
  for (const Row& row : rows) {
    text += row.name + ' ' + std::to_string(row.size) + ' ' + row.hash;
    for (const std::string& dependency : row.dependencies) text += ' ' + dependency;
    text += '\n';
  }
  std::map<std::string, std::string> assets{{std::string(kAssetName), text}};
  // Without a key the bundle holds the text alone, which Read accepts but IsSignedBy does not.
  if (key) assets.emplace(kSignatureName, key->Sign(text));
  return Bundle::Write(assets);
}

// The result points into `rows`, so it is good only until that list changes.
const BundleManifest::Row* BundleManifest::Find(std::string_view name) const {
  auto row = std::find_if(rows.begin(), rows.end(), [&](const Row& each) { return each.name == name; });
  return row == rows.end() ? nullptr : &*row;
}

std::vector<std::string> BundleManifest::AllDependencies(std::string_view name) const {
  // The list is both the result and the queue, and a name enters it once, so circles end. If a
  // needs b and c, and b needs a, it grows to a, b, c.
  std::vector<std::string> reached{std::string(name)};
  for (size_t i = 0; i < reached.size(); ++i) {
    const Row* row = Find(reached[i]);
    // A name without a row stays in the result but leads no further.
    if (!row) continue;
    for (const std::string& dependency : row->dependencies) {
      if (std::find(reached.begin(), reached.end(), dependency) == reached.end()) reached.push_back(dependency);
    }
  }
  // The name asked for is still at the front, and is not its own dependency.
  reached.erase(reached.begin());
  return reached;
}

}  // namespace engine
