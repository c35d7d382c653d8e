// GameDownload.cpp fetches a whole new application: from the store's page, or by a download through the channel. It
// never goes on into the game.
#include "engine/core/Device.h"
#include "game/Common.h"
#include "game/core/URLSetting.h"
#include "game/update/channels/ChannelManager.h"
#include "game/update/updater/AssetBundleUpdater.h"

namespace game {

Routine AssetBundleUpdater::StartDownloadGame() {
  HOOK_ROUTINE(&AssetBundleUpdater::StartDownloadGame, this);
  AWAIT(ShowTip(kNewVersion));
  if (const std::string& page = URLSetting::Get().CHANNEL_URL; !page.empty()) {
    Device::OpenAddress(page);
    booting_ = true;
    co_return;
  }
  if (!Device::IsOnWifi()) AWAIT(ShowTip(kMobileData));
  DownloadGame();
}

void AssetBundleUpdater::DownloadGame() {
  HOOK(&AssetBundleUpdater::DownloadGame, this);
  Evt_status.Raise(kDownloadingGame);
  Evt_progress.Raise(0);
  ChannelManager& channel = ChannelManager::Instance();
  channel.StartDownloadGame(URLSetting::Get().APP_DOWNLOAD_URL, Act<&AssetBundleUpdater::DownloadGameSuccess>(this),
                            Act<&AssetBundleUpdater::DownloadGameFail>(this),
                            {this, [this](int percent) { Evt_progress.Raise(float(percent) * 0.01f); }},
                            channel.GetSaveName(serverAppVersion_));
}

void AssetBundleUpdater::DownloadGameSuccess() {
  HOOK(&AssetBundleUpdater::DownloadGameSuccess, this);
  const auto install = [this] {
    ChannelManager::Instance().InstallGame(Act<&AssetBundleUpdater::DownloadGameSuccess>(this),
                                           Act<&AssetBundleUpdater::DownloadGameFail>(this));
  };
  Evt_download.Raise(true, {this, install});
}

void AssetBundleUpdater::DownloadGameFail() {
  HOOK(&AssetBundleUpdater::DownloadGameFail, this);
  Evt_download.Raise(false, Act<&AssetBundleUpdater::DownloadGame>(this));
}

// When the player comes back from the store's page, OnFocused shows the tip again, but never a second one beside it.
void AssetBundleUpdater::OnFocused(bool focused) {
  HOOK_OVER(&AssetBundleUpdater::OnFocused, Component::OnFocused, this, focused);
  if (focused && booting_ && !storeTip_.IsRunning()) storeTip_ = Run(StartDownloadGame());
}

}  // namespace game
