// ChannelManager forwards to the chosen channel, and keeps the callbacks of the one download or installation that is
// running.
#include "game/update/channels/ChannelManager.h"

#include "game/Common.h"
#include "game/core/Logger.h"
#include "game/core/Provided.h"
#include "game/net/Versions.h"

namespace game {

void ChannelManager::Init(const std::string& name) {
  // Init is also inherited from Singleton, so the overload has to be picked by its signature.
  HOOK(script::overload<void(const std::string&)>(&ChannelManager::Init), this, name);
  // The name is recorded even if the table does not have it, while the channel changes only if it
  // does.
  channelName = name;
  InitChannel(name);
}

void ChannelManager::InitChannel(const std::string& name) {
  HOOK(&ChannelManager::InitChannel, this, name);
  // An unknown name gives null, and the channel in use stays. A known name destroys the old
  // channel, so pointers to it become invalid.
  if (auto made = MakeChannel(name)) channel_ = std::move(made);
}

BaseChannel* ChannelManager::GetChannel(const std::string& name) {
  HOOK(&ChannelManager::GetChannel, this, name);
  // This is more than a lookup: it makes the named channel the current one, but leaves channelName
  // alone. For an unknown name the caller gets the channel already in use, or null if there is
  // none. The manager keeps ownership.
  InitChannel(name);
  return channel_.get();
}

bool ChannelManager::InitSDK(Action<> completed) {
  HOOK(&ChannelManager::InitSDK, this, completed);
  // The callback is stored before the channel starts, because the completion can come before this
  // method returns.
  onInitCompleted_ = std::move(completed);
  // Without a channel there is nothing to wait for, so `completed` runs at once.
  if (!channel_) {
    OnInitSDKCompleted({});
    return true;
  }
  if (!channel_->Init()) return false;
  // This must follow a successful Init. On a channel without a platform it runs `completed` before
  // InitSDK returns.
  channel_->DataTrackInit();
  return true;
}

void ChannelManager::OnInitSDKCompleted(const std::string& msg) {
  HOOK(&ChannelManager::OnInitSDKCompleted, this, msg);
  Logger::Client().platChannel = channelName;
  // The callback is taken out of the field before it runs. It can therefore call InitSDK again
  // without the new callback being cleared afterwards.
  std::exchange(onInitCompleted_, {})();
}

bool ChannelManager::IsInternalVersion() const {
  HOOK(&ChannelManager::IsInternalVersion, this);
  // Having no channel counts as internal, whereas IsGooglePlay answers false in that case.
  return !channel_ || channel_->IsInternalChannel();
}

bool ChannelManager::IsGooglePlay() const {
  HOOK(&ChannelManager::IsGooglePlay, this);
  return channel_ && channel_->IsGooglePlay();
}

std::string ChannelManager::GetSaveName(const std::string& version) const {
  HOOK(&ChannelManager::GetSaveName, this, version);
  // The name used without a channel does not contain the version.
  return channel_ ? channel_->GetSaveName(version) : "kestrelkit_test.apk";
}

void ChannelManager::StartDownloadGame(const std::string& url, Action<> succeed, Action<> failed, Action<int> progress,
                                       const std::string& saveName) {
  HOOK(&ChannelManager::StartDownloadGame, this, url, succeed, failed, progress, saveName);
  // There is room for one action only. Starting another replaces the callbacks of an unfinished
  // one without calling them, so wait for the end of the first.
  action_ = {std::move(succeed), std::move(failed), std::move(progress)};
  // The callbacks are already in place here, so a refusal can go through the same ending as a real
  // answer. `failed` then runs before this method returns.
  if (!channel_ || !channel_->DownloadGame(url, saveName)) OnActionFinshed(false);
}

void ChannelManager::InstallGame(Action<> succeed, Action<> failed) {
  HOOK(&ChannelManager::InstallGame, this, succeed, failed);
  // onProgress is left empty, since an installation reports no progress.
  action_ = {std::move(succeed), std::move(failed)};
  if (!channel_ || !channel_->InstallApk()) OnActionFinshed(false);
}

void ChannelManager::OnDownloadGameFinished(bool succeed) {
  HOOK(&ChannelManager::OnDownloadGameFinished, this, succeed);
  OnActionFinshed(succeed);
}

void ChannelManager::OnInstallGameFinished(bool succeed) {
  HOOK(&ChannelManager::OnInstallGameFinished, this, succeed);
  OnActionFinshed(succeed);
}

void ChannelManager::OnDownloadGameProgressValueChange(int percent) {
  HOOK(&ChannelManager::OnDownloadGameProgressValueChange, this, percent);
  // Progress can be reported many times, so the callbacks stay in place until the action finishes.
  action_.onProgress(percent);
}

// OnActionFinshed clears the callbacks before it calls one, since that may start the next action.
void ChannelManager::OnActionFinshed(bool succeed) {
  HOOK(&ChannelManager::OnActionFinshed, this, succeed);
  // The local copy keeps the callback alive while it runs, even if it stores a new action in
  // action_.
  const RunningAction finished = std::exchange(action_, {});
  succeed ? finished.onSucceed() : finished.onFailed();
}

void ChannelManager::Login(const std::string& msg) {
  HOOK(&ChannelManager::Login, this, msg);
  // Without a channel the request is dropped, and the caller is not told.
  if (channel_) channel_->Login(msg);
}

void ChannelManager::Logout(const std::string& msg) {
  HOOK(&ChannelManager::Logout, this, msg);
  if (channel_) channel_->Logout(msg);
}

void ChannelManager::Pay(const std::string& msg) {
  HOOK(&ChannelManager::Pay, this, msg);
  if (channel_) channel_->Pay(msg);
}

void ChannelManager::OnLogin(const std::string& msg) {
  HOOK(&ChannelManager::OnLogin, this, msg);
  if (channel_) channel_->OnLogin(msg);
}

void ChannelManager::OnLogout(const std::string& msg) {
  HOOK(&ChannelManager::OnLogout, this, msg);
  if (channel_) channel_->OnLogout(msg);
}

void ChannelManager::OnPay(const std::string& msg) {
  HOOK(&ChannelManager::OnPay, this, msg);
  if (channel_) channel_->OnPay(msg);
}

const bool kChannelManagerExposed = script::Expose<&ChannelManager::Instance>();
TYPES(ChannelManager);

// The versions are read from the manager at each call, so a later change to its fields is seen
// without registering again.
struct ChannelVersions : IVersions {
  std::string AppVersion() const override { return ChannelManager::Instance().appVersion; }
  std::string ResVersion() const override { return ChannelManager::Instance().resVersion; }
};

PROVIDES(IVersions, &PerWorld<ChannelVersions>());

LIVE_FIELDS(ChannelManager, channel_, onInitCompleted_);

}  // namespace game
