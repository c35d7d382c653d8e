// The staging folder and the switch.
#include "game/update/updater/UpdateStaging.h"

#include <fcntl.h>
#include <unistd.h>

#include "engine/assets/Bundle.h"
#include "engine/core/Files.h"
#include "game/Common.h"
#include "game/app/scriptframe/Logger.h"
#include "game/update/bundles/AssetBundleUtility.h"

namespace game {
namespace {

namespace fs = std::filesystem;

constexpr char kStaging[] = ".staging";
constexpr char kReady[] = ".ready";
constexpr const char* kManifest = UpdateFileNames::ManifestBundleName;
constexpr const char* kVersion = UpdateFileNames::ResVersionFileName;

fs::path Live(const std::string& name) {
  return AssetBundleUtility::GetPersistentDataPath(name);
}

// So that a power cut cannot leave a file that has its name but not its bytes.
void Flush(const fs::path& file) {
  const int descriptor = open(file.c_str(), O_RDONLY | O_CLOEXEC);
  const int failure = descriptor >= 0 && fsync(descriptor) == 0 ? 0 : errno;
  if (descriptor >= 0) close(descriptor);
  if (failure) throw std::system_error(failure, std::generic_category(), file);
}

void MoveIfThere(const fs::path& from, const fs::path& to) {
  if (!fs::exists(from)) return;
  fs::create_directories(to.parent_path());
  fs::rename(from, to);
}

// Every step can be done again. The manifest moves last: while it is here, there is more to do.
void MoveReadyFiles() {
  const fs::path ready = Live(kReady);
  const std::shared_ptr<Bundle> file = Bundle::Open(ready / kManifest);
  if (const auto manifest = file ? BundleManifest::Read(*file) : std::nullopt) {
    for (const BundleManifest::Row& row : manifest->rows) MoveIfThere(ready / row.hash, Live(row.name));
    MoveIfThere(ready / kVersion, Live(kVersion));
    MoveIfThere(ready / kManifest, Live(kManifest));
  }
  fs::remove_all(ready);
}

bool Tried(FunctionRef<void()> work) {
  try {
    work();
    return true;
  } catch (const std::exception& error) {
    Logger::LogError("the update could not be switched in: {0}", error.what());
    return false;
  }
}

}  // namespace

fs::path UpdateStaging::FileOf(const Row& bundle) {
  return Live(kStaging) / bundle.hash;
}

bool UpdateStaging::IsWhole(const Row& bundle) {
  std::error_code missing;
  return fs::file_size(FileOf(bundle), missing) == bundle.size &&
         bundle.Describes(Files::Read(FileOf(bundle)).value_or(""));
}

void UpdateStaging::Discard(const Row& bundle) {
  std::error_code ignored;
  fs::remove(FileOf(bundle), ignored);
}

bool UpdateStaging::Commit(const Manifest& manifest) {
  const fs::path staging = Live(kStaging);
  const BundleManifest& content = *manifest.assetbundleManifest();
  if (!FinishSwitch() || !Files::Replace(staging / kManifest, manifest.SavedBytes()) ||
      !Files::Replace(staging / kVersion, content.version)) {
    return false;
  }
  return Tried([&] {
    for (const Row& row : content.rows) IsWhole(row) ? Flush(FileOf(row)) : Discard(row);
    fs::rename(staging, Live(kReady));
    MoveReadyFiles();
  });
}

bool UpdateStaging::FinishSwitch() {
  return Tried([] { MoveReadyFiles(); });
}

}  // namespace game
