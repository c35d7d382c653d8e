// AssetBundleUpdater.cpp has the updater's start: versions, channel, content and script host, and the choice between a
// new application, changed bundles and no update.
#include "game/update/updater/AssetBundleUpdater.h"

#include "engine/core/Files.h"
#include "engine/core/Strings.h"
#include "game/Common.h"
#include "game/bundles/AssetBundleUtility.h"
#include "game/bundles/LocalManager.h"
#include "game/core/Logger.h"
#include "game/core/LoggerHelper.h"
#include "game/framework/tools/GameUtility.h"
#include "game/scriptframe/ScriptHelper.h"
#include "game/scriptframe/ScriptManager.h"
#include "game/update/channels/ChannelManager.h"
#include "game/update/updater/BuildUtils.h"
#include "game/update/updater/UpdateStaging.h"

namespace game {
namespace {

using namespace scriptframe;

constexpr float kPauseBeforeRetry = 1;  // real seconds, when there is no player to ask
constexpr double kLongestSdkStart = 30;
constexpr const char* kScriptsOnTrial = "scripts_on_trial.bytes";  // exists until the start has looked for an update

}  // namespace

void AssetBundleUpdater::Init() {
  HOOK(&AssetBundleUpdater::Init, this);
  timeStamp_ = Clock::WallTime() * 1000;
}

Routine AssetBundleUpdater::Startup() {
  HOOK_ROUTINE(&AssetBundleUpdater::Startup, this);
  LoggerHelper::Instance().Startup();
  while (!UpdateStaging::Recover()) AWAIT(ShowTip(kUpdateFailed));
  AWAIT(InitAppVersion());
  AWAIT(InitChannel());
  AWAIT(LoadContent());
  // Scripts start before the update check, because they may patch the updater itself. But if the last start did not get
  // as far as the check, its scripts may be the cause, and no update could ever replace them. So this start runs the
  // check first.
  scriptsWait_ = !ReadStored(kScriptsOnTrial).empty();
  scriptsWait_ ? EndTrial() : StartScripts(false);
}

void AssetBundleUpdater::StartScripts(bool anew) {
  Store(kScriptsOnTrial, "yes");
  ScriptManager& scripts = ScriptManager::Instance();
  anew ? scripts.Restart() : scripts.OnInit();
  scripts.StartHotfix(false);
  scriptsWait_ = false;
}

void AssetBundleUpdater::EndTrial() {
  GameUtility::SafeDeleteFile(AssetBundleUtility::GetPersistentDataPath(kScriptsOnTrial));
}

Routine AssetBundleUpdater::Restart() {
  HOOK_ROUTINE(&AssetBundleUpdater::Restart, this);
  AWAIT(InitAppVersion());
  AWAIT(InitChannel());
}

Routine AssetBundleUpdater::LoadContent() {
  AssetBundleManager& manager = AssetBundleManager::Instance();
  AWAIT(manager.Initialize());
  AWAIT(LocalManager::Instance().Initialize());
  const std::string scripts = ScriptManager::Instance().AssetbundleName();
  manager.SetAssetBundlePermanent(scripts, true);
  const auto loader = manager.LoadAssetBundleAsync(scripts);
  AWAIT(loader);
  loader->Dispose();
}

Routine AssetBundleUpdater::InitAppVersion() {
  HOOK_ROUTINE(&AssetBundleUpdater::InitAppVersion, this);
  const auto shippedIsNewer = [](const char* file) {
    return BuildUtils::CheckIsNewVersion(ReadStored(file), ReadShipped(file));
  };
  // A downloaded copy wins over the shipped one, so the downloads must go if the package is newer.
  if (shippedIsNewer(BuildUtils::AppVersionFileName) || shippedIsNewer(BuildUtils::ResVersionFileName))
    UpdateStaging::DropDownloads();
  const std::string version = ReadShipped(BuildUtils::AppVersionFileName);
  Store(BuildUtils::AppVersionFileName, version);
  ChannelManager::Instance().appVersion = version;
  co_return;
}

Routine AssetBundleUpdater::InitChannel() {
  HOOK_ROUTINE(&AssetBundleUpdater::InitChannel, this);
  ChannelManager::Instance().Init(ReadShipped(BuildUtils::ChannelNameFileName));
  co_return;
}

Routine AssetBundleUpdater::CheckUpdate() {
  HOOK_ROUTINE(&AssetBundleUpdater::CheckUpdate, this);
  Evt_status.Raise(kChecking);
  AWAIT(CheckUpdateOrDownloadGame());
}

Routine AssetBundleUpdater::CheckUpdateOrDownloadGame() {
  HOOK_ROUTINE(&AssetBundleUpdater::CheckUpdateOrDownloadGame, this);
  AWAIT(InitLocalVersion());
  AWAIT(InitSDK());
  // An internal package that names no server asks the directory. That is so with the local services, whose port
  // changes.
  const bool isInternal = ChannelManager::Instance().IsInternalVersion() &&
                          !ReadShipped(AssetBundleConfig::AssetBundleServerUrlFileName).empty();
  serverAppVersion_ = clientAppVersion_;
  serverResVersion_ = clientResVersion_;
  AWAIT(GetUrlListAndCheckUpdate(isInternal));
  if (!needDownloadGame_) {
    if (needUpdateGame_) AWAIT(CheckGameUpdate(isInternal));
    if (scriptsWait_) StartScripts(false);
  }
  AWAIT(NextFrame());  // this frame does not come if the scripts hang and the player has to end the game
  EndTrial();
  if (needDownloadGame_)
    AWAIT(StartDownloadGame());
  else
    AWAIT(StartGame());
}

Routine AssetBundleUpdater::InitLocalVersion() {
  HOOK_ROUTINE(&AssetBundleUpdater::InitLocalVersion, this);
  ChannelManager& channel = ChannelManager::Instance();
  clientAppVersion_ = channel.appVersion;
  const std::string shipped = ReadShipped(BuildUtils::ResVersionFileName);
  const std::string stored = ReadStored(BuildUtils::ResVersionFileName);
  clientResVersion_ = BuildUtils::CheckIsNewVersion(shipped, stored) ? stored : shipped;
  Store(BuildUtils::ResVersionFileName, clientResVersion_);
  const std::string notice = ReadStored(BuildUtils::NoticeVersionFileName);
  channel.noticeVersion = notice.empty() ? "0.0.0" : notice;
  co_return;
}

Routine AssetBundleUpdater::InitSDK() {
  HOOK_ROUTINE(&AssetBundleUpdater::InitSDK, this);
  const auto ready = std::make_shared<bool>(false);
  while (true) {
    const double giveUp = Clock::RealTime() + kLongestSdkStart;
    if (ChannelManager::Instance().InitSDK([ready] { *ready = true; })) {
      AWAIT(Until([=] { return *ready || Clock::RealTime() > giveUp; }));
      if (*ready) co_return;
      Logger::LogError("the platform did not answer its start");
    }
    AWAIT(ShowTip(kCheckFailed));
  }
}

Routine AssetBundleUpdater::StartGame() {
  HOOK_ROUTINE(&AssetBundleUpdater::StartGame, this);
  Evt_status.Raise(kPreparing);
  Logger::Client().clientVerstion = clientAppVersion_;
  ChannelManager& channel = ChannelManager::Instance();
  channel.resVersion = serverResVersion_;
  channel.fullVersion = BuildUtils::GetFullVersion(clientAppVersion_, serverResVersion_);
  ScriptManager::Instance().StartGame();
  CustomDataStruct::Helper::Startup();
  Evt_destroy.Raise();
  Delete();
  co_return;
}

Routine AssetBundleUpdater::ShowTip(Tip tip, std::string text) {
  if (Evt_tips)
    AWAIT(Evt_tips(tip, text));
  else if (tip == kCheckFailed || tip == kUpdateFailed)
    AWAIT(RealSeconds(kPauseBeforeRetry));
}

Routine AssetBundleUpdater::ReportFailure(std::string what, std::string file, Requester request) {
  AWAIT(ShowTip(kCheckFailed));
  Logger::LogError("{0} :  {1}\n from url : {2}\n err : {3}", what, file, request->url, request->error);
  request->Dispose();
}

// ReadShipped reads the version files at once. They are a few bytes each, and a request would cost the start two frames
// for every one.
std::string AssetBundleUpdater::ReadShipped(const std::string& file) {
  return std::string(Trim(Files::ReadText(AssetBundleUtility::GetStreamingAssetsFilePath(file)).value_or("")));
}

std::string AssetBundleUpdater::ReadStored(const std::string& file) {
  return Files::ReadText(AssetBundleUtility::GetPersistentDataPath(file)).value_or("");
}

void AssetBundleUpdater::Store(const std::string& file, const std::string& text) {
  if (ReadStored(file) != text) GameUtility::SafeWriteAllText(AssetBundleUtility::GetPersistentDataPath(file), text);
}

void AssetBundleUpdater::TestHotfix() {
  HOOK(&AssetBundleUpdater::TestHotfix, this);
}

const bool kUpdaterExposed = script::Expose<&AssetBundleUpdater::Instance>();
const bool kAssetBundleUpdaterConstants =
    script::Expose<&AssetBundleUpdater::MAX_DOWNLOAD_NUM, &AssetBundleUpdater::UPDATE_SIZE_LIMIT>();
TYPES(AssetBundleUpdater);
LIVE_FIELDS(AssetBundleUpdater, localManifest_, hostManifest_, downloadingRequest_);

}  // namespace game
