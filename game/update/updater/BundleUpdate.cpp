// BundleUpdate.cpp updates changed bundles: the server's manifest, the size, passes of downloads, and the switch.
// Nothing is used unless the manifest bears the publisher's signature and every bundle has the manifest's hash.
#include "engine/assets/Bundle.h"
#include "engine/core/Device.h"
#include "engine/core/Format.h"
#include "engine/core/Strings.h"
#include "game/Common.h"
#include "game/bundles/LocalManager.h"
#include "game/core/Logger.h"
#include "game/core/URLSetting.h"
#include "game/data/tables/StaticData.h"
#include "game/net/AppConfig.h"
#include "game/update/updater/AssetBundleUpdater.h"
#include "game/update/updater/BuildUtils.h"
#include "game/update/updater/UpdateStaging.h"

namespace game {
namespace {

// Each line is a name, a comma and a size. A line without a comma is logged and skipped, but one
// whose size is no integer is kept with size 0, so its name still counts as listed. The lines and
// fields are views into the local text, which therefore has to outlive the loop.
Dictionary<std::string, int> ReadSizes(const std::string& file) {
  const std::string text = ReplaceAll(file, "\r", "");
  Dictionary<std::string, int> sizes;
  for (std::string_view line : Split(Trim(text), '\n')) {
    const std::vector<std::string_view> fields = Split(line, ',');
    if (fields.size() < 2) {
      line.empty() ? Logger::LogError("line empty!") : Logger::LogError("line split err : {0}", line);
      continue;
    }
    const std::optional<int> size = ParseInt(fields[1]);
    if (!size) Logger::LogError("size TryParse err : {0}", line);
    sizes.Set(fields[0], size.value_or(0));
  }
  return sizes;
}

// FaultOf returns what is wrong with a manifest, or nothing. Only testers, on an internal channel, follow their server
// back to an older version.
std::string FaultOf(const Bundle* file, const std::string& versionInUse, bool isInternal) {
  // The signature is checked before the manifest's rows are read, so nothing in an unsigned file
  // is interpreted. A null file gets the same answer.
  if (!file || !BundleManifest::IsSignedBy(*file, AppConfig::Current().updateKey)) return "it is not the publisher's";
  const std::optional<BundleManifest> manifest = BundleManifest::Read(*file);
  if (!manifest || !BuildUtils::IsPlainVersion(manifest->version)) return "it is malformed";
  // CheckIsNewVersion is also false for equal versions, so outside an internal channel a manifest
  // of the version in use is refused as well: with 2.3.17 in use, 2.3.17 and 2.3.16 are refused
  // and 2.3.18 passes.
  if (!isInternal && !BuildUtils::CheckIsNewVersion(versionInUse, manifest->version))
    return "it belongs to version " + manifest->version;
  for (const BundleManifest::Row& row : manifest->rows) {
    if (!row.name.ends_with(AssetBundleConfig::AssetBundleSuffix)) return row.name + " is no name for a bundle";
  }
  return {};
}

}  // namespace

// The steps hand over their results in members: needDownloadList_, hostManifest_ and obstacle_.
// UpdateFinish also runs if no bundle has to be downloaded, because the new manifest and version
// still have to be stored. Once obstacle_ is set, the switch is skipped and the game goes on with
// its old content.
Routine AssetBundleUpdater::CheckGameUpdate(bool isInternal) {
  HOOK_ROUTINE(&AssetBundleUpdater::CheckGameUpdate, this, isInternal);
  AWAIT(CheckIfNeededUpdate(isInternal));
  const bool hasDownloads = !needDownloadList_.empty();
  if (hasDownloads) AWAIT(DownloadChanges(isInternal));
  if (hostManifest_.assetbundleManifest() && !obstacle_) AWAIT(UpdateFinish());
  serverResVersion_ = clientResVersion_;                  // the game is told the version that it really has
  if (obstacle_ == kNoRoom) UpdateStaging::DropStaged();  // the motel needs the room that is left on the disk
  if (obstacle_)
    AWAIT(ShowTip(*obstacle_));
  else if (hasDownloads)
    AWAIT(DownloadNotice());
}

Routine AssetBundleUpdater::CheckIfNeededUpdate(bool isInternal) {
  HOOK_ROUTINE(&AssetBundleUpdater::CheckIfNeededUpdate, this, isInternal);
  // This is a copy, and it has to stay unchanged until UpdateFinish, which compares it with the
  // server's manifest a second time.
  localManifest_ = *AssetBundleManager::Instance().curManifest();
  hostManifest_ = {};
  const std::string& name = hostManifest_.AssetbundleName;
  AWAIT(DownloadHostManifest(isInternal ? name : fmt::format("{}?v{}", name, timeStamp_), isInternal));
  needDownloadList_ = localManifest_.CompareTo(hostManifest_);
}

// Outside an internal channel a failed download is repeated until the manifest arrives. On an
// internal channel the first failure ends the routine with hostManifest_ still empty, and
// CheckGameUpdate then skips the switch. A manifest that arrives but is refused is not fetched
// again; it sets obstacle_ instead.
Routine AssetBundleUpdater::DownloadHostManifest(std::string address, bool isInternal) {
  HOOK_ROUTINE(&AssetBundleUpdater::DownloadHostManifest, this, address, isInternal);
  while (const Requester request = AssetBundleManager::Instance().DownloadAssetBundleAsync(address)) {
    AWAIT(request);
    if (request->error.empty()) {
      if (!AcceptHostManifest(request->bytes(), isInternal)) obstacle_ = kUpdateRefused;
      request->Dispose();
      co_return;
    }
    AWAIT(ReportFailure("Download host manifest", hostManifest_.AssetbundleName, request));
    if (isInternal) co_return;
  }
}

bool AssetBundleUpdater::AcceptHostManifest(std::string bytes, bool isInternal) {
  const std::shared_ptr<Bundle> file = Bundle::FromBytes(bytes);
  if (const std::string fault = FaultOf(file.get(), clientResVersion_, isInternal); !fault.empty()) {
    Logger::LogError("the manifest of version {0} is refused: {1}", serverResVersion_, fault);
    return false;
  }
  hostManifest_.LoadFromAssetbundle(file);
  // The bytes are kept exactly as they arrived, because Commit writes them to the disk as the new
  // manifest, signature included.
  hostManifest_.SaveBytes(std::move(bytes));
  // The version that the directory has announced bears no signature, but the manifest does.
  serverResVersion_ = hostManifest_.assetbundleManifest()->version;
  return true;
}

Routine AssetBundleUpdater::DownloadChanges(bool isInternal) {
  AWAIT(GetDownloadAssetBundlesSize());
  // Without room the player is not asked about the size: StartUpdate finds the same shortage and
  // sets kNoRoom before any download starts.
  if (HasRoom() && (isInternal || ShowUpdatePrompt(downloadSize_)))
    AWAIT(ShowTip(kUpdateSize, KBSizeToString(downloadSize_)));
  Evt_status.Raise(kUpdating);
  Evt_progress.Raise(0);
  // The total is taken before the first pass, since the downloads then take names out of the list
  // and put failed ones back. OnFrame divides by it; it is not zero, because CheckGameUpdate comes
  // here only with a list that has names.
  totalDownloadCount_ = int(needDownloadList_.size());
  finishedDownloadCount_ = 0;
  AWAIT(StartUpdate());
  if (!obstacle_) Evt_progress.Raise(1);
}

Routine AssetBundleUpdater::GetDownloadAssetBundlesSize() {
  HOOK_ROUTINE(&AssetBundleUpdater::GetDownloadAssetBundlesSize, this);
  const std::string file = BuildUtils::AssetBundlesSizeFileName;
  Requester request;
  while (true) {
    request = AssetBundleManager::Instance().DownloadAssetFileAsync(file);
    AWAIT(request);
    if (request->error.empty()) break;
    AWAIT(ReportFailure("Download assetbundls_size", file, request));
  }
  const Dictionary<std::string, int> sizes = ReadSizes(request->text());
  request->Dispose();

  // The sum is 64 bits wide, so it cannot overflow before it is clamped: three sizes of
  // 1,000,000,000 give 3,000,000,000, which is stored as 2,147,483,647. It serves only the prompt
  // and its text; HasRoom counts from the signed manifest.
  int64_t sum = 0;
  for (const std::string& name : needDownloadList_) {
    if (!sizes.Contains(name)) Logger::LogError("no assetbundle size info : {0}", name);
    sum += sizes.Get(name);
  }
  downloadSize_ = int(std::clamp<int64_t>(sum, 0, INT32_MAX));
}

bool AssetBundleUpdater::ShowUpdatePrompt(int size) {
  HOOK(&AssetBundleUpdater::ShowUpdatePrompt, size);
  if (UPDATE_SIZE_LIMIT <= 0 && Device::IsOnWifi()) return false;
  return size >= UPDATE_SIZE_LIMIT;
}

// 1023 gives 1023K, and 1536 gives 1.5M.
std::string AssetBundleUpdater::KBSizeToString(int size) {
  HOOK(&AssetBundleUpdater::KBSizeToString, size);
  return size < 1024 ? Format("{0}K", size) : Format("{0:0.0}M", float(size) / 1024);
}

// Each turn of the loop is one pass. The routine only sets the flags and waits, while OnFrame does
// the downloading and clears isDownloading_ when no request is left. Room is measured again before
// every pass, and what earlier passes have staged no longer counts as missing.
Routine AssetBundleUpdater::StartUpdate() {
  HOOK_ROUTINE(&AssetBundleUpdater::StartUpdate, this);
  while (HasRoom()) {
    isDownloading_ = true;
    // An error left from the last pass would keep OnFrame from starting any download.
    hasError_ = false;
    AWAIT(Until([this] { return !isDownloading_; }));
    // No request is running here, so the list holds exactly the bundles that are still missing. An
    // empty list means that all have arrived; otherwise the next pass fetches only the rest.
    if (needDownloadList_.empty() || obstacle_) co_return;
    AWAIT(ShowTip(kUpdateFailed));
  }
  obstacle_ = kNoRoom;
}

bool AssetBundleUpdater::HasRoom() const {
  uint64_t missing = 0;
  // Only the missing part of a bundle counts: one of 10 MB with 4 MB already staged adds 6 MB.
  for (const std::string& name : needDownloadList_) missing += UpdateStaging::BytesLeft(HostRow(name));
  return UpdateStaging::HasRoomFor(missing);
}

void AssetBundleUpdater::OnFrame() {
  HOOK_OVER(&AssetBundleUpdater::OnFrame, Component::OnFrame, this);
  if (!isDownloading_) return;
  // Collecting comes first, so that the slots of finished requests are filled again in the same
  // frame. After an error or an obstacle no new download starts, but the running ones are still
  // collected, and the pass ends when the last is gone.
  CollectDownloads();
  if (!hasError_ && !obstacle_) StartDownloads();
  isDownloading_ = !downloadingRequest_.empty();
  // A running request counts as a fraction of a bundle: with 3 of 10 finished and two more at 0.5
  // and 0.25, the progress is 0.375.
  auto done = float(finishedDownloadCount_);
  for (const Requester& request : downloadingRequest_) done += request->Progress();
  Evt_progress.Raise(done / float(totalDownloadCount_));
}

void AssetBundleUpdater::CollectDownloads() {
  // The loop runs backwards, so that erasing an entry does not move one that is still to be
  // visited.
  for (size_t i = downloadingRequest_.size(); i-- > 0;) {
    const Requester request = downloadingRequest_[i];
    const BundleManifest::Row& row = HostRow(request->assetbundleName);
    // A request that has received more than the manifest's size is ended at once, since it can no
    // longer match. Otherwise a wrong file could go on filling the disk.
    if (!request->IsDone() && request->ReceivedBytes() <= row.size) continue;
    downloadingRequest_.erase(downloadingRequest_.begin() + i);
    // What the code below needs from the request is copied before Dispose.
    const std::string url = request->url;
    std::string error = request->error;
    const bool couldNotBeSaved = request->CouldNotBeSaved();
    request->Dispose();

    // The staged file decides, not the request: a download without an error counts as finished
    // only if its size and hash match.
    if (error.empty() && UpdateStaging::IsWhole(row)) {
      ++finishedDownloadCount_;
      continue;
    }
    if (error.empty()) {
      // The first damaged download may come from what an earlier try left, so it is discarded and starts over. If the
      // second one is damaged, too, the server's file is wrong.
      error = "its size or hash is not the manifest's";
      UpdateStaging::Discard(row);
      if (!arrivedDamaged_.insert(row.name).second) obstacle_ = kUpdateRefused;
    } else if (couldNotBeSaved) {
      obstacle_ = WhyNotSaved();
    } else {
      hasError_ = true;
    }
    Logger::LogError("Error when downloading file : {0}\n from url : {1}\n err : {2}", row.name, url, error);
    // After a first damaged download StartDownloads can take the name up again in this same frame.
    // After hasError_ it waits for the next pass.
    needDownloadList_.push_back(row.name);
  }
}

void AssetBundleUpdater::StartDownloads() {
  while (downloadingRequest_.size() < MAX_DOWNLOAD_NUM && !needDownloadList_.empty()) {
    const BundleManifest::Row& row = HostRow(needDownloadList_.back());
    needDownloadList_.pop_back();
    // A bundle that an earlier try has staged completely needs no request, but it still counts
    // towards the progress.
    if (UpdateStaging::IsWhole(row))
      ++finishedDownloadCount_;
    else
      downloadingRequest_.push_back(
          AssetBundleManager::Instance().DownloadAssetBundleAsync(row.name, UpdateStaging::FileOf(row)));
  }
}

// The reference points into hostManifest_, so it must not be kept after that manifest is replaced.
const BundleManifest::Row& AssetBundleUpdater::HostRow(const std::string& name) const {
  const BundleManifest::Row* row = hostManifest_.assetbundleManifest()->Find(name);
  if (!row) throw std::logic_error("the server's manifest has no bundle " + name);
  return *row;
}

Routine AssetBundleUpdater::UpdateFinish() {
  HOOK_ROUTINE(&AssetBundleUpdater::UpdateFinish, this);
  Evt_status.Raise(kPreparing);
  // The changes are computed afresh, because the downloads have emptied needDownloadList_. If
  // Commit fails, the routine ends before anything in use has been touched.
  if (!UpdateStaging::Commit(hostManifest_, localManifest_.CompareTo(hostManifest_))) {
    obstacle_ = WhyNotSaved();
    co_return;
  }
  if (!UpdateStaging::FinishSwitch()) {
    // Some bundles have been replaced, and others not. If that cannot be finished now, Recover goes back to the
    // package's own bundles.
    do AWAIT(ShowTip(kNotSaved));
    while (!UpdateStaging::Recover());
    AWAIT(InitAppVersion());
  }
  AWAIT(InitLocalVersion());

  // The old content is cleaned up only now that the new files are in place, and the scripts start
  // last, after LoadContent has finished.
  AWAIT(AssetBundleManager::Instance().Cleanup());
  LocalManager::Instance().Cleanup();
  AWAIT(LoadContent());
  StaticData::Drop();  // these tables were read before the switch
  StartScripts(true);
}

// The notice is optional: without an address, or after a failed download, the stored one stays as
// it is and nobody is asked to retry.
Routine AssetBundleUpdater::DownloadNotice() {
  const std::string address = URLSetting::Get().NOTICE_URL;
  if (address.empty()) co_return;
  const Requester request =
      AssetBundleManager::Instance().DownloadWebResourceAsync(fmt::format("{}?v{}", address, timeStamp_));
  AWAIT(request);
  if (request->error.empty()) Store(BuildUtils::UpdateNoticeFileName, request->text());
  request->Dispose();
}

}  // namespace game
