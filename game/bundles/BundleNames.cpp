/*
 * Translates between content paths, asset names and bundle names, and decides which bundle an
 * asset goes into. One alias table drives both directions of the path translation, so a new alias
 * needs a single row. All bundle names pass through BundleNameOf, which keeps their spelling
 * uniform.
 */
#include "game/bundles/BundleNames.h"

#include <optional>

#include "engine/core/Strings.h"
#include "game/Common.h"

namespace game {
namespace {

constexpr size_t kLargeAsset = 256 * 1024;

struct Form {
  std::string_view start{};
  std::string_view end{};
};

struct Alias {
  Form file{};
  Form asset{};
};

// The first row that matches wins. A row without an end matches by its start alone:
// "DataSheet/Item.bytes" becomes "Local/DataSheet/Item.bytes".
constexpr Alias kAliases[] = {
    {{"scripts/", ".lua"}, {"Lua/", ".lua.bytes"}},
    {{"DataSheet"}, {"Local/DataSheet"}},
    {{"Translations"}, {"Local/Translations"}},
    {{"DataCenter"}, {"Local/DataCenter"}},
};

std::optional<std::string> Rewrite(std::string_view path, Form from, Form to) {
  // Both ends are tested before either is cut. A start and an end that could overlap in a short
  // path would break the second cut, so keep them distinct in the table.
  if (!path.starts_with(from.start) || !path.ends_with(from.end)) return std::nullopt;
  path.remove_prefix(from.start.size());
  path.remove_suffix(from.end.size());
  return std::string(to.start).append(path).append(to.end);
}

}  // namespace

std::string BundleNameOf(std::string_view packagePath) {
  const std::string name = engine::ReplaceAll(engine::ToLower(packagePath), " ", "");
  // The suffix is added after the dots are replaced, so its own dot survives.
  return engine::ReplaceAll(name, ".", "_") + AssetBundleConfig::AssetBundleSuffix;
}

std::string AssetNameOf(std::string_view path) {
  for (const Alias& alias : kAliases) {
    if (auto name = Rewrite(path, alias.file, alias.asset)) return *name;
  }
  return Rewrite(path, {"", ".prefab"}, {"", ".json"}).value_or(std::string(path));
}

std::string ContentPathOf(std::string_view assetName) {
  for (const Alias& alias : kAliases) {
    if (auto path = Rewrite(assetName, alias.asset, alias.file)) return *path;
  }
  // The change from ".prefab" to ".json" is not undone: "UI/Main.prefab" has the asset name
  // "UI/Main.json", which comes back as "UI/Main.json".
  return std::string(assetName);
}

std::string BundleOfAsset(std::string_view assetName, size_t size) {
  constexpr std::string_view kLocal = "Local/";
  if (assetName.starts_with("Lua/")) return BundleNameOf("Lua");
  // The search starts behind "Local/", so "Local/DataSheet/Item.bytes" is cut to
  // "Local/DataSheet". Without a second slash the whole name is kept.
  if (assetName.starts_with(kLocal)) return BundleNameOf(assetName.substr(0, assetName.find('/', kLocal.size())));
  // At 262144 bytes or more an asset gets a bundle of its own. Below that, "UI/Icons/a.png" goes
  // to "ui/icons.assetbundle", and a name without a slash is used whole.
  return BundleNameOf(size >= kLargeAsset ? assetName : assetName.substr(0, assetName.rfind('/')));
}

const bool kAssetBundleConfigConstants =
    script::Expose<&AssetBundleConfig::AssetBundlesFolderName, &AssetBundleConfig::AssetBundleSuffix,
                   &AssetBundleConfig::AssetsFolderName, &AssetBundleConfig::ChannelFolderName,
                   &AssetBundleConfig::AssetsPathMapFileName, &AssetBundleConfig::VariantsMapFileName,
                   &AssetBundleConfig::AssetBundleServerUrlFileName, &AssetBundleConfig::VariantMapParttren,
                   &AssetBundleConfig::CommonMapPattren>();
const bool kUpdateFileNamesExposed =
    script::Expose<&UpdateFileNames::ChannelNameFileName, &UpdateFileNames::AppVersionFileName,
                   &UpdateFileNames::ResVersionFileName, &UpdateFileNames::NoticeVersionFileName,
                   &UpdateFileNames::AssetBundlesSizeFileName, &UpdateFileNames::UpdateNoticeFileName>("BuildUtils");

}  // namespace game
