// Keeps an update apart until all of it has arrived, then switches it in as a whole.
//
// Downloads go to ".staging", each under its hash, so a later start continues them and never mistakes one version's
// file for another's. Renaming that folder to ".ready" is the one step that decides: before it the old content holds;
// after it the files are moved into place, by this start or, if it dies, by the next one before anything is loaded.
#pragma once

#include <filesystem>

#include "game/update/bundles/Manifest.h"

namespace game {

class UpdateStaging {
 public:
  using Row = engine::BundleManifest::Row;

  static std::filesystem::path FileOf(const Row& bundle);
  static bool IsWhole(const Row& bundle);
  static void Discard(const Row& bundle);

  // Makes `manifest`, with the staged bundles, the content in use. False if the disk refused; it can be tried again.
  static bool Commit(const Manifest& manifest);
  // True also when no switch was under way.
  static bool FinishSwitch();
};

}  // namespace game
