// UpdateStaging keeps the folder of downloads whole, wherever the application or the machine may die.
//
// Downloads go to ".staging", each under its hash, so a later start continues them and never mistakes one version's
// file for another's. Renaming that folder to ".ready" is the one step that decides. Before it the old content is
// valid; after it the files are moved into place, by this start or by the next one before anything is loaded.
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
  static uint64_t BytesLeft(const Row& bundle);  // the bytes that are still to be downloaded
  // HasRoomFor tells whether the disk can take this many bytes and still save the motel.
  static bool HasRoomFor(uint64_t bytes);
  static void DropStaged();

  // The functions below report why they return false, and can be tried again.

  // Commit decides for `manifest`, whose `changed` bundles must all be staged. If it returns false, the old content
  // stays valid.
  static bool Commit(const Manifest& manifest, const Manifest::Names& changed);
  // FinishSwitch moves what has been committed into place, if there is any.
  static bool FinishSwitch();
  // DropDownloads goes back to what the application shipped with, also in one step.
  static bool DropDownloads();
  // Recover is for the start: afterwards the downloads and the package together are exactly one version.
  static bool Recover();
};

}  // namespace game
