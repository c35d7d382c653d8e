/*
 * Brings downloaded bundles into use so that an interruption at any step can be repaired at a
 * later start. Downloads gather in a staging folder under their hashes; Commit checks them, adds
 * the version and the manifest, and renames the folder to the ready folder. From then on
 * FinishSwitch can move the files to their live names, as often as it takes. Recover completes
 * such a switch and drops all downloads if the result does not fit the package.
 */
#include "game/update/updater/UpdateStaging.h"

#include <fcntl.h>
#include <unistd.h>

#include "engine/assets/Bundle.h"
#include "engine/core/Files.h"
#include "game/Common.h"
#include "game/bundles/AssetBundleUtility.h"
#include "game/core/Logger.h"
#include "game/framework/tools/GameUtility.h"

namespace game {
namespace {

namespace fs = std::filesystem;

// Both folders lie inside the live folder, so bringing a bundle into use is a rename and needs no
// second copy on the disk.
constexpr char kStaging[] = ".staging";
constexpr char kReady[] = ".ready";
// HasRoomFor keeps these 16,777,216 bytes out of what an update may use.
constexpr uint64_t kLeftForTheMotel = 16 << 20;
constexpr const char* kManifest = UpdateFileNames::ManifestBundleName;
constexpr const char* kVersion = UpdateFileNames::ResVersionFileName;

fs::path Live(const std::string& name = {}) {
  return AssetBundleUtility::GetPersistentDataPath(name);
}

fs::path Dropped() {
  // The operator appends to the name without a separator, so this folder lies beside the live one.
  // DropDownloads could not rename the live folder to a place inside itself.
  return Live() += ".dropped";
}

std::optional<BundleManifest> ReadManifest(const fs::path& folder) {
  const std::shared_ptr<Bundle> file = Bundle::Open(folder / kManifest);
  return file ? BundleManifest::Read(*file) : std::nullopt;
}

bool HasSize(const fs::path& file, uint64_t size) {
  std::error_code missing;
  // On an error file_size returns the largest possible value, so a missing file does not match.
  return fs::file_size(file, missing) == size;
}

bool Holds(const fs::path& file, const BundleManifest::Row& bundle) {
  // The cheap size check comes first; only a file of the right size is read and hashed.
  return HasSize(file, bundle.size) && bundle.Describes(Files::Read(file).value_or(""));
}

// Flush writes a file's bytes, or a folder's names, to the disk. Without it, a power cut may keep a later step and lose
// an earlier one.
void Flush(const fs::path& path) {
  const int descriptor = open(path.c_str(), O_RDONLY | O_CLOEXEC);
  // The error number is saved before close, which may overwrite it.
  const int failure = descriptor >= 0 && fsync(descriptor) == 0 ? 0 : errno;
  if (descriptor >= 0) close(descriptor);
  if (failure) throw std::system_error(failure, std::generic_category(), path);
}

void MoveIn(const fs::path& from, const fs::path& name) {
  // A missing source is normal: the bundle did not change, or an interrupted run has already moved
  // it.
  if (!fs::exists(from)) return;
  fs::create_directories(Live(name.parent_path()));
  fs::rename(from, Live(name));
  // Every folder from the file's own up to the live one is flushed: for a/b the loop flushes a,
  // then the live folder, and stops.
  for (fs::path folder = name; !folder.empty();) Flush(Live(folder = folder.parent_path()));
}

// MoveReadyFiles can repeat every step. The manifest moves last: while it is in the ready folder, there is more to do.
void MoveReadyFiles() {
  const fs::path ready = Live(kReady);
  if (const auto manifest = ReadManifest(ready)) {
    // This puts Commit's rename on the disk before the first file leaves the ready folder.
    Flush(Live());
    for (const BundleManifest::Row& row : manifest->rows) MoveIn(ready / row.hash, row.name);
    MoveIn(ready / kVersion, kVersion);
    MoveIn(ready / kManifest, kManifest);
  }
  fs::remove_all(ready);
}

// DownloadsFit checks that no bundle is missing. Downloads are only what differed from the package at that time, and
// another package may lack the rest.
bool DownloadsFit() {
  // Without a downloaded manifest the package's own bundles are in use, and there is nothing to
  // compare.
  if (!AssetBundleUtility::CheckPersistentFileExsits(kManifest)) return true;
  const std::optional<BundleManifest> inUse = ReadManifest(Live());
  const auto shipped = ReadManifest(AssetBundleUtility::GetStreamingAssetsFilePath()).value_or(BundleManifest());
  const auto isThere = [&](const BundleManifest::Row& row) {
    // A downloaded file has to match by size and hash. Without one, the package's manifest has to
    // list the bundle with the same hash; its file is not read.
    if (AssetBundleUtility::CheckPersistentFileExsits(row.name)) return Holds(Live(row.name), row);
    const BundleManifest::Row* copy = shipped.Find(row.name);
    return copy && copy->hash == row.hash;
  };
  return inUse && std::all_of(inUse->rows.begin(), inUse->rows.end(), isThere);
}

bool Tried(std::string_view what, FunctionRef<void()> work) {
  try {
    work();
    return true;
  } catch (const std::exception& error) {
    Logger::LogError("{0} failed: {1}", what, error.what());
    return false;
  }
}

}  // namespace

fs::path UpdateStaging::FileOf(const Row& bundle) {
  // With the hash as its name, a partial download of one version of a bundle is not continued with
  // the bytes of another.
  return Live(kStaging) / bundle.hash;
}

bool UpdateStaging::IsWhole(const Row& bundle) {
  return Holds(FileOf(bundle), bundle);
}

void UpdateStaging::Discard(const Row& bundle) {
  std::error_code ignored;
  fs::remove(FileOf(bundle), ignored);
}

uint64_t UpdateStaging::BytesLeft(const Row& bundle) {
  std::error_code missing;
  const uint64_t staged = fs::file_size(FileOf(bundle), missing);
  // The minimum keeps the unsigned subtraction from wrapping: for a size of 100 with 130 bytes
  // staged, 0 are left. If the staged size cannot be read, the whole bundle counts.
  return missing ? bundle.size : bundle.size - std::min(staged, bundle.size);
}

bool UpdateStaging::HasRoomFor(uint64_t bytes) {
  std::error_code unknown;
  const fs::space_info disk = fs::space(Files::Persistent(), unknown);
  // The first comparison protects the subtraction from wrapping on a nearly full disk. With 20 MiB
  // available, an update may take 4 MiB. If the free space cannot be learned, the update may try.
  return unknown || (disk.available >= kLeftForTheMotel && disk.available - kLeftForTheMotel >= bytes);
}

void UpdateStaging::DropStaged() {
  GameUtility::SafeDeleteDir(Live(kStaging));
}

bool UpdateStaging::Commit(const Manifest& manifest, const Manifest::Names& changed) {
  return Tried("storing the update", [&] {
    const fs::path staging = Live(kStaging);
    const BundleManifest& content = *manifest.assetbundleManifest();
    for (const Row& row : content.rows) {
      if (std::count(changed.begin(), changed.end(), row.name) == 0)
        fs::remove(FileOf(row));  // the beginning of a download that is no longer needed
      else if (IsWhole(row))
        Flush(FileOf(row));
      else
        throw std::runtime_error(row.name + " is not whole");
    }
    if (!Files::Replace(staging / kVersion, content.version) ||
        !Files::Replace(staging / kManifest, manifest.SavedBytes())) {
      throw std::runtime_error("the manifest cannot be written");
    }
    Flush(staging);
    // This rename is the point of no return: before it a failure leaves the live files as they
    // were, and after it the switch can be finished at any time. Everything in the folder
    // therefore has to be flushed first.
    fs::rename(staging, Live(kReady));
  });
}

bool UpdateStaging::FinishSwitch() {
  return Tried("switching to the update", [] { MoveReadyFiles(); });
}

bool UpdateStaging::DropDownloads() {
  return Tried("dropping the downloads", [] {
    fs::remove_all(Dropped());
    // The rename takes all downloads out of use in one step, and the slow deletion follows. If
    // that is interrupted, Recover deletes the remains. An older dropped folder has to go first,
    // because a rename cannot replace a folder that has files in it.
    fs::rename(Live(), Dropped());
    Flush(Dropped().parent_path());
    GameUtility::SafeDeleteDir(Dropped());
  });
}

bool UpdateStaging::Recover() {
  GameUtility::SafeDeleteDir(Dropped());
  // The switch is finished before the check, so that DownloadsFit judges the files that would
  // really be used.
  if (FinishSwitch() && DownloadsFit()) return true;
  Log::Warning("the downloaded bundles are damaged or do not fit this package, and are dropped");
  return DropDownloads();
}

}  // namespace game
