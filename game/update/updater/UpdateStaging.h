// Keeps the folder of downloads whole, wherever the application or the machine may die.
//
// Downloads go to ".staging", each under its hash, so a later start continues them and never mistakes one version's
// file for another's. Renaming that folder to ".ready" is the one step that decides: before it the old content holds;
// after it the files are moved into place, by this start or by the next one before anything is loaded.
#pragma once

#include <filesystem>

#include "game/bundles/Manifest.h"

namespace game {

class UpdateStaging {
 public:
  using Row = engine::BundleManifest::Row;

  static std::filesystem::path FileOf(const Row& bundle);
  static bool IsWhole(const Row& bundle);
  static void Discard(const Row& bundle);
  static uint64_t BytesLeft(const Row& bundle);  // to be downloaded
  // Whether the disk can take so much and still keep the motel.
  static bool HasRoomFor(uint64_t bytes);
  static void DropStaged();

  // Each of the following reports why it answers false, and can be tried again.

  // Decides for `manifest`, whose `changed` bundles must all be staged. After false the old content holds.
  static bool Commit(const Manifest& manifest, const Manifest::Names& changed);
  // Moves what has been committed into place, if there is any.
  static bool FinishSwitch();
  // Goes back to what the application shipped with, also in one step.
  static bool DropDownloads();
  // For the start: afterwards the downloads and the package together are exactly one version.
  static bool Recover();
};

}  // namespace game
