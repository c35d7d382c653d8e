/*
 * Keeps the player's language in a file and in memory, and turns a list of block names into the
 * bundles or folders that hold the text for that language. Bundled content needs Initialize first:
 * it takes the bundle names from the manifest, reads the block map and loads one bundle for each
 * block. ResetLang then swaps just the bundles that differ between two languages, and Cleanup lets
 * go of them. Name choices all pass through EffectiveName, so loading, release and file lookup
 * agree as long as the language, the blocks and the known bundle names stay the same between them.
 */
#include "game/bundles/LocalManager.h"

#include "engine/assets/Bundle.h"
#include "engine/assets/Resources.h"
#include "engine/core/Files.h"
#include "game/Common.h"
#include "game/bundles/AssetBundleManager.h"
#include "game/bundles/AssetBundleUtility.h"
#include "game/core/Logger.h"
#include "game/framework/tools/FileTools.h"

namespace game::scriptframe {
namespace {

using Names = LocalManager::Names;

Files::Path LanguageFile() {
  return Files::Persistent() / LocalManager::persistentLangFileName;
}

// Empty lines are dropped because each remaining line becomes a block, and an empty one would be
// turned into a bundle name like the others.
Names BlocksOfMap(std::string_view map) {
  Names names = SplitLines(map);
  std::erase(names, "");
  return names;
}

bool Contains(const Names& names, const std::string& name) {
  return std::find(names.begin(), names.end(), name) != names.end();
}

Names Without(Names names, const Names& others) {
  std::erase_if(names, [&](const std::string& name) { return Contains(others, name); });
  return names;
}

const bool kLocalManagerExposed =
    script::Expose<&LocalManager::Instance, &LocalManager::Default, &LocalManager::Initialize,
                   &LocalManager::InitBlocks, &LocalManager::ResetLang, &LocalManager::Cleanup,
                   &LocalManager::GetDataLangs, &LocalManager::HasDataLang, &LocalManager::GetAssetBundleName,
                   &LocalManager::LoadFile, &LocalManager::FindFile>();

}  // namespace

void LocalManager::Default(const std::string& code) {
  // A missing file and an empty one both count as no stored language, so either lets the code be
  // written.
  if (Files::ReadText(LanguageFile()).value_or("").empty()) Choose(code);
}

void LocalManager::Choose(const std::string& code) {
  // This changes the file alone. The manager's own lang follows when Init reads the file or
  // ResetLang sets it.
  Files::Replace(LanguageFile(), code);
}

void LocalManager::Init() {
  HOOK(&LocalManager::Init, this);
  lang = Files::ReadText(LanguageFile()).value_or("");
  if (AssetBundleManager::Instance().IsLoose())
    blocks = BlocksOfMap(engine::Resources::ReadFile(localMapFileName).value_or(""));
}

Routine LocalManager::Initialize() {
  AssetBundleManager& manager = AssetBundleManager::Instance();
  // Loose content has no bundles to load, so reading the language and the block map again is all
  // there is to do.
  if (manager.IsLoose()) co_return Init();
  if (auto manifest = manager.curManifest()) {
    const Names names = manifest->GetAllAssetBundleNames();
    // The names must be in place before InitBlocks, since HasBundle looks them up to decide which
    // bundle each block uses.
    abNames_ = {names.begin(), names.end()};
  }
  // Cached answers come from the earlier set of bundle names and could hide a language bundle that
  // the new manifest has.
  hasLangs_.Clear();

  const std::string mapPath = AssetBundleUtility::PackagePathToAssetsPath(localMapFileName);
  const auto request = manager.RequestAssetBundleAsync(AssetBundleUtility::AssetBundlePathToAssetBundleName(mapPath));
  AWAIT(request);
  const std::shared_ptr<Bundle> bundle = request->assetbundle();
  request->Dispose();
  const auto map = bundle ? bundle->Find(mapPath) : std::nullopt;
  // A map that is absent or empty leaves the blocks as they were, and no bundles are loaded.
  if (map && !map->empty()) AWAIT(InitBlocks(BlocksOfMap(*map)));
}

Routine LocalManager::InitBlocks(Names names) {
  blocks = std::move(names);
  AWAIT(LoadBundles(GetDataLangs()));
}

Routine LocalManager::ResetLang(std::string code) {
  // The same language returns early, before the file is written or any bundle touched.
  if (code == lang) co_return;
  Choose(code);
  // The two lists must be taken on either side of the change to lang, because GetDataLangs reads
  // it. With blocks A and B, and only A_ZH_CN present besides the neutral bundles, going from no
  // language to ZH_CN gives A, B and then A_ZH_CN, B. So A is released, A_ZH_CN is loaded and B is
  // left alone.
  const Names before = GetDataLangs();
  lang = code;
  const Names after = GetDataLangs();
  ReleaseBundles(Without(before, after));
  AWAIT(LoadBundles(Without(after, before)));
}

void LocalManager::Cleanup() {
  // The release comes first because the names to release are worked out from the blocks and the
  // known bundles, which the next lines clear.
  ReleaseBundles(GetDataLangs());
  blocks.clear();
  abNames_.clear();
  hasLangs_.Clear();
}

// The names are taken by value so that the list lives in the coroutine while it waits; callers
// pass temporaries.
Routine LocalManager::LoadBundles(Names names) {
  AssetBundleManager& manager = AssetBundleManager::Instance();
  for (const std::string& name : names) {
    if (!HasBundle(name)) continue;
    // The mark is set before loading starts, so it is already there when the loader is disposed.
    manager.SetAssetBundlePermanent(GetAssetBundleName(name), true);
    const auto loader = manager.LoadAssetBundleAsync(GetAssetBundleName(name));
    AWAIT(loader);
    loader->Dispose();
  }
}

void LocalManager::ReleaseBundles(const Names& names) {
  for (const std::string& name : names) {
    if (HasBundle(name)) AssetBundleManager::Instance().SetAssetBundlePermanent(GetAssetBundleName(name), false);
  }
}

Names LocalManager::GetDataLangs() {
  Names names;
  for (const std::string& block : blocks) names.push_back(EffectiveName(block));
  return names;
}

// Writes the candidate name to dataLang even when the answer is false. Block "Name" with language
// ZH_CN gives "Name_ZH_CN"; with no language it gives "Name" itself. The answer is cached under
// the full name, so a change of language needs no clearing.
bool LocalManager::HasDataLang(const std::string& block, std::string& dataLang) {
  dataLang = lang.empty() ? block : block + "_" + lang;
  if (!hasLangs_.Contains(dataLang)) hasLangs_.Add(dataLang, HasBundle(dataLang));
  return hasLangs_.Get(dataLang);
}

std::string LocalManager::GetAssetBundleName(const std::string& name) {
  return AssetBundleUtility::AssetBundlePathToAssetBundleName(fmt::format("{}/{}", localAssetFolder, name));
}

bool LocalManager::HasBundle(const std::string& name) const {
  if (!AssetBundleManager::Instance().IsLoose()) return abNames_.contains(GetAssetBundleName(name));
  // A loose block has no manifest entry, so it counts as present when its folder lists at least
  // one file.
  return !engine::Resources::ListFiles(ContentPathOf(fmt::format("{}/{}", localAssetFolder, name))).empty();
}

std::string LocalManager::EffectiveName(const std::string& block) {
  std::string dataLang;
  if (HasDataLang(block, dataLang)) return dataLang;
  // The neutral blocks are English. For a player who reads traditional Chinese, simplified Chinese is better than that.
  if (lang == "ZH_TW" && HasBundle(block + "_ZH_CN")) return block + "_ZH_CN";
  // The neutral name is returned without a check that it exists; LoadBundles skips it if it does
  // not.
  return block;
}

std::string LocalManager::AssetPath(const std::string& block, const std::string& path) {
  return fmt::format("{0}/{1}/{2}", localAssetFolder, EffectiveName(block), path);
}

// Looks only in the asset cache and starts no load, so a block's bundle must have been loaded
// beforehand when content is bundled.
std::optional<std::string> LocalManager::FindFile(const std::string& block, const std::string& path) {
  const auto asset =
      Contains(blocks, block) ? AssetBundleManager::Instance().GetAssetCache(AssetPath(block, path)) : nullptr;
  return asset ? std::optional(asset->Text()) : std::nullopt;
}

std::optional<std::string> LocalManager::LoadFile(const std::string& block, const std::string& path) {
  if (auto text = FindFile(block, path)) return text;
  const std::string assetPath = AssetPath(block, path);
  std::string bundleName, assetName;
  // The lookup has already failed here. These tests only find out why, from the widest cause to
  // the narrowest: unknown block, unmapped path, then an asset that is not in the cache.
  if (!Contains(blocks, block))
    Logger::LogError("Does not contain DataBlock : {0}, You should add it into LocalMap first!!!", block);
  else if (!AssetBundleManager::Instance().MapAssetPath(assetPath, bundleName, assetName))
    Logger::LogError("MapAssetPath failed : {0}", assetPath);
  else
    Logger::LogError("Load file failed : {0}, You should preload file assetbundle first!!!", assetPath);
  return std::nullopt;
}

const bool kLocalManagerConstants = script::Expose<&LocalManager::localAssetFolder, &LocalManager::localMapFileName,
                                                   &LocalManager::persistentLangFileName>();
LIVE_FIELDS(LocalManager, abNames_, hasLangs_);

}  // namespace game::scriptframe
