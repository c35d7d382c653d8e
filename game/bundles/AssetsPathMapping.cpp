/*
 * Parses the text of the asset map into two tables, one from asset to bundle and one from bundle
 * to its assets, and answers lookups in both directions. Initialize fills both from the same rows
 * and has to run first, since the lookups find nothing in empty tables. A lookup that fails says
 * so in its result and does not throw.
 */
#include "game/bundles/AssetsPathMapping.h"

#include "engine/core/Strings.h"
#include "game/Common.h"
#include "game/core/Logger.h"

namespace game {

void AssetsPathMapping::Initialize(const std::string& content) {
  HOOK(&AssetsPathMapping::Initialize, this, content);
  if (content.empty()) return Logger::LogError("ResourceNameMap empty!!");
  // Without this step a "\r" would stay attached to the asset name and no lookup would match it.
  // The fields below are views into this string, so it must outlive the loop.
  const std::string text = ReplaceAll(content, "\r\n", "\n");
  for (std::string_view line : Split(text, '\n')) {
    if (line.empty()) continue;
    const std::vector<std::string_view> fields = Split(line, AssetBundleConfig::CommonMapPattren);
    if (fields.size() < 2) {
      Logger::LogError("splitArr length < 2 : {0}", line);
      continue;
    }
    // Add refuses a key that is already there, so a duplicate is caught before it reaches the
    // second table. Rows read before the throw stay in both tables.
    if (!assetbundleLookup_.Add(fields[1], std::string(fields[0]))) {
      throw std::runtime_error(fmt::format("the asset map names an asset twice: {}", line));
    }
    assetsLookup_[fields[0]].emplace_back(fields[1]);
  }
}

bool AssetsPathMapping::MapAssetPath(const std::string& assetPath, std::string& assetbundleName,
                                     std::string& assetName) const {
  HOOK(&AssetsPathMapping::MapAssetPath, this, assetPath, assetbundleName, assetName);
  const std::string* bundle = assetbundleLookup_.Find(assetPath);
  // Both outputs are overwritten on a miss too, so no value of an earlier call survives in them.
  assetbundleName = bundle ? *bundle : "";
  assetName = bundle ? assetPath : "";
  return bundle != nullptr;
}

const std::vector<std::string>& AssetsPathMapping::GetAllAssetNames(const std::string& assetbundleName) const {
  HOOK(&AssetsPathMapping::GetAllAssetNames, this, assetbundleName);
  // The method returns a reference, so the empty result needs an object that outlives the call.
  static const std::vector<std::string> kEmptyList;
  const std::vector<std::string>* names = assetsLookup_.Find(assetbundleName);
  return names ? *names : kEmptyList;
}

std::optional<std::string> AssetsPathMapping::GetAssetBundleName(const std::string& assetName) const {
  HOOK(&AssetsPathMapping::GetAssetBundleName, this, assetName);
  const std::string* bundle = assetbundleLookup_.Find(assetName);
  return bundle ? std::optional(*bundle) : std::nullopt;
}

Dictionary<std::string, ResourcesMapItem> AssetsPathMapping::PathLookup() const {
  HOOK_AS("AssetsPathMapping.get_pathLookup", &AssetsPathMapping::PathLookup, this);
  Dictionary<std::string, ResourcesMapItem> rows;
  // The rows are built anew at each call; changing the result does not change the mapping.
  for (const auto& [asset, bundle] : assetbundleLookup_) rows.Add(asset, {bundle, asset});
  return rows;
}

TYPES(ResourcesMapItem);
LIVE_FIELDS(AssetsPathMapping, assetsLookup_, assetbundleLookup_);

}  // namespace game
