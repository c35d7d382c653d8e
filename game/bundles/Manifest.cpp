/*
 * Wraps an optional BundleManifest and answers questions about bundle names, dependencies and
 * hashes from its rows. LoadFromAssetbundle fills the parsed form, while SaveBytes keeps the raw
 * file separately, and neither updates the other. Lookups of a single row go through Find, which
 * gives null both for an unknown name and before loading, so callers get a default instead of an
 * error.
 */
#include "game/bundles/Manifest.h"

#include "engine/assets/Bundle.h"
#include "game/Common.h"
#include "game/bundles/AssetBundleUtility.h"
#include "game/core/Logger.h"
#include "game/framework/tools/GameUtility.h"

namespace game {

void Manifest::LoadFromAssetbundle(const std::shared_ptr<Bundle>& assetbundle) {
  HOOK(&Manifest::LoadFromAssetbundle, this, assetbundle);
  // A null bundle is logged and leaves the manifest loaded earlier in place.
  if (!assetbundle) return Logger::LogError("Manifest LoadFromAssetbundle assetbundle null!");
  manifest_ = BundleManifest::Read(*assetbundle);
}

int Manifest::Length() const {
  HOOK(&Manifest::Length, this);
  return manifest_ ? int(manifest_->rows.size()) : 0;
}

Manifest::Names Manifest::GetAllAssetBundleNames() const {
  HOOK(&Manifest::GetAllAssetBundleNames, this);
  Names names;
  if (!manifest_) return names;
  for (const BundleManifest::Row& row : manifest_->rows) names.push_back(row.name);
  return names;
}

// Our bundles have no variants.
Manifest::Names Manifest::GetAllAssetBundlesWithVariant() const {
  HOOK(&Manifest::GetAllAssetBundlesWithVariant, this);
  return {};
}

Manifest::Names Manifest::GetDirectDependencies(const std::string& name) const {
  HOOK(&Manifest::GetDirectDependencies, this, name);
  const BundleManifest::Row* row = Find(name);
  return row ? row->dependencies : Names();
}

Manifest::Names Manifest::GetAllDependencies(const std::string& name) const {
  HOOK(&Manifest::GetAllDependencies, this, name);
  return manifest_ ? manifest_->AllDependencies(name) : Names();
}

std::string Manifest::GetAssetBundleHash(const std::string& name) const {
  HOOK(&Manifest::GetAssetBundleHash, this, name);
  const BundleManifest::Row* row = Find(name);
  return row ? row->hash : std::string(BundleManifest::kHashDigits, '0');
}

void Manifest::SaveBytes(std::string bytes) {
  HOOK(&Manifest::SaveBytes, this, bytes);
  // The hook above is given the bytes too, so the move has to come after it.
  manifestBytes_ = std::move(bytes);
}

void Manifest::SaveToDiskCahce() const {
  HOOK(&Manifest::SaveToDiskCahce, this);
  // What is written is the text given to SaveBytes, not the parsed manifest. Without such text the
  // file on disk is left alone.
  if (!manifestBytes_.empty())
    GameUtility::SafeWriteAllBytes(AssetBundleUtility::GetPersistentDataPath(AssetbundleName), manifestBytes_);
}

Manifest::Names Manifest::CompareTo(const Manifest& other) const {
  HOOK(&Manifest::CompareTo, this, other);
  Names names = other.GetAllAssetBundleNames();
  std::erase_if(names, [&](const std::string& name) {
    // Find is needed besides the hashes: a name unknown here yields all zeros, which would match a
    // row whose hash is also all zeros. Bundles that exist only in this manifest are not reported.
    // If this one has a and b, and the other has a changed b and a new c, the result is b, c.
    return Find(name) && GetAssetBundleHash(name) == other.GetAssetBundleHash(name);
  });
  return names;
}

const BundleManifest::Row* Manifest::Find(const std::string& name) const {
  return manifest_ ? manifest_->Find(name) : nullptr;
}

TYPES(Manifest);
LIVE_FIELDS(Manifest, manifest_, manifestBytes_);

}  // namespace game
