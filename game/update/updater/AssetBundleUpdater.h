// AssetBundleUpdater runs between the launch scene and the game's scripts. It asks the directory for the current
// versions, fetches a new application, changed bundles or nothing, starts the game's scripts and removes itself.
#pragma once

#include <set>

#include "game/bundles/AssetBundleManager.h"

namespace game {

class JsonObject;

class AssetBundleUpdater : public MonoSingleton<AssetBundleUpdater> {
 public:
  using Routine = engine::Routine;

  enum Status { kChecking, kPreparing, kUpdating, kDownloadingGame };
  enum Tip { kNewVersion, kCheckFailed, kUpdateSize, kUpdateFailed, kMobileData, kUpdateRefused, kNoRoom, kNotSaved };

  static constexpr size_t MAX_DOWNLOAD_NUM = 5;
  static constexpr int UPDATE_SIZE_LIMIT = 5 * 1024 * 1024;

  engine::Signal<int> Evt_status;
  engine::Signal<float> Evt_progress;
  // Evt_tips shows a tip; its routine ends when the player has answered.
  std::function<Routine(int tip, std::string text)> Evt_tips;
  // Evt_download tells whether a new application has arrived; the action installs it, or tries again.
  engine::Signal<bool, engine::Action<>> Evt_download;
  engine::Signal<> Evt_destroy;
  FIELDS(AssetBundleUpdater, Evt_status, Evt_progress, Evt_tips, Evt_download, Evt_destroy, clientAppVersion_,
         serverAppVersion_, clientResVersion_, serverResVersion_, needDownloadGame_, needUpdateGame_, timeStamp_,
         isDownloading_, hasError_, needDownloadList_, downloadSize_, totalDownloadCount_, finishedDownloadCount_,
         booting_)

  // The first start, Startup, loads the bundles, the localisation and the script host. Restart, for a relaunch, leaves
  // them as they are.
  Routine Startup();
  Routine Restart();
  Routine CheckUpdate();

  static bool ShowUpdatePrompt(int size);
  static std::string KBSizeToString(int size);
  void TestHotfix();

  void OnFrame() override;
  void OnFocused(bool focused) override;

 protected:
  void Init() override;

 private:
  using Requester = AssetBundleManager::Requester;

  // The start (AssetBundleUpdater.cpp):
  Routine InitAppVersion();
  Routine InitChannel();
  Routine InitLocalVersion();
  Routine InitSDK();
  Routine CheckUpdateOrDownloadGame();
  Routine StartGame();
  Routine LoadContent();
  void StartScripts(bool anew);
  static void EndTrial();
  Routine ShowTip(Tip tip, std::string text = {});
  Routine ReportFailure(std::string what, std::string file, Requester request);
  static std::string ReadShipped(const std::string& file);
  static std::string ReadStored(const std::string& file);
  static void Store(const std::string& file, const std::string& text);

  // Addresses and versions (UpdateDirectory.cpp):
  Routine GetUrlListAndCheckUpdate(bool isInternal);
  Routine InternalGetUrlList();
  Routine DownloadLocalServerAppVersion();
  Routine DownloadLocalServerResVersion();
  Routine DownloadVersion(std::string file, std::string* version);
  Routine OutnetGetUrlList();
  void ApplyUrlList(const JsonObject& reply);

  // Changed bundles (BundleUpdate.cpp):
  Routine CheckGameUpdate(bool isInternal);
  Routine CheckIfNeededUpdate(bool isInternal);
  Routine DownloadHostManifest(std::string address, bool isInternal);
  bool AcceptHostManifest(std::string bytes, bool isInternal);
  Routine GetDownloadAssetBundlesSize();
  Routine DownloadChanges(bool isInternal);
  Routine StartUpdate();
  bool HasRoom() const;
  Tip WhyNotSaved() const { return HasRoom() ? kNotSaved : kNoRoom; }
  void CollectDownloads();
  void StartDownloads();
  Routine UpdateFinish();
  Routine DownloadNotice();
  const engine::BundleManifest::Row& HostRow(const std::string& name) const;

  // A whole new application (GameDownload.cpp):
  Routine StartDownloadGame();
  void DownloadGame();
  void DownloadGameSuccess();
  void DownloadGameFail();

  std::string clientAppVersion_ = "0.0.0";
  std::string serverAppVersion_ = "0.0.0";
  std::string clientResVersion_ = "0.0.0";
  std::string serverResVersion_ = "0.0.0";
  bool needDownloadGame_ = false;
  bool needUpdateGame_ = false;
  bool scriptsWait_ = false;  // the scripts start after the update check, instead of before it
  double timeStamp_ = 0;      // milliseconds; added to addresses so that no cache answers them

  Manifest localManifest_;
  Manifest hostManifest_;
  std::vector<std::string> needDownloadList_;
  std::vector<Requester> downloadingRequest_;
  std::set<std::string> arrivedDamaged_;
  bool isDownloading_ = false;
  bool hasError_ = false;
  std::optional<Tip> obstacle_;  // why the old content stays, if an update has failed
  int downloadSize_ = 0;         // kilobytes
  int totalDownloadCount_ = 0;
  int finishedDownloadCount_ = 0;

  bool booting_ = false;  // the store's page has been opened
  engine::RoutineHandle storeTip_;
};

}  // namespace game
