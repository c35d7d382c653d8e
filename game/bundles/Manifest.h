// A Manifest has the bundles of one content version, in the form that scripts and the updater ask for. Until one is
// loaded, every answer is empty.
#pragma once

#include <memory>

#include "engine/assets/BundleManifest.h"
#include "engine/core/Type.h"
#include "engine/script/Hook.h"
#include "game/bundles/BundleNames.h"

namespace game {

class Manifest : public engine::Hookable {
 public:
  using Names = std::vector<std::string>;

  std::string AssetbundleName = UpdateFileNames::ManifestBundleName;
  FIELDS(Manifest, AssetbundleName)

  void LoadFromAssetbundle(const std::shared_ptr<engine::Bundle>& assetbundle);
  const engine::BundleManifest* assetbundleManifest() const {
    HOOK_INLINE(&Manifest::assetbundleManifest, this);
    return manifest_ ? &*manifest_ : nullptr;
  }

  int Length() const;
  Names GetAllAssetBundleNames() const;
  Names GetAllAssetBundlesWithVariant() const;
  Names GetDirectDependencies(const std::string& name) const;
  Names GetAllDependencies(const std::string& name) const;
  std::string GetAssetBundleHash(const std::string& name) const;  // all zeros if unknown

  // SaveBytes keeps the manifest's file as it was downloaded.
  void SaveBytes(std::string bytes);
  const std::string& SavedBytes() const { return manifestBytes_; }
  void SaveToDiskCahce() const;

  // CompareTo returns the bundles that are new or changed in the other manifest, in its order.
  Names CompareTo(const Manifest& other) const;

 private:
  const engine::BundleManifest::Row* Find(const std::string& name) const;

  std::optional<engine::BundleManifest> manifest_;
  std::string manifestBytes_;
};

}  // namespace game
