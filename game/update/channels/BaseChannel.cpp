// BaseChannel does what its row of the channel table says.
#include "game/update/channels/BaseChannel.h"

#include "game/Common.h"
#include "game/net/AppConfig.h"
#include "game/update/channels/AndroidSDKHelper.h"
#include "game/update/channels/ChannelManager.h"

namespace game {

using Platform = ChannelRow::Platform;

std::string BaseChannel::GetCompanyName() const {
  HOOK(&BaseChannel::GetCompanyName, this);
  return row_.company;
}

std::string BaseChannel::GetProductName() const {
  HOOK(&BaseChannel::GetProductName, this);
  return row_.product;
}

std::string BaseChannel::GetBundleID() const {
  HOOK(&BaseChannel::GetBundleID, this);
  return row_.bundleID;
}

std::string BaseChannel::GetSaveName(const std::string& version) const {
  HOOK(&BaseChannel::GetSaveName, this, version);
  // The pattern comes from the table at run time, so fmt::runtime is needed in place of the
  // compile-time check; a malformed pattern throws here. "Fenmarch_v{0}.apk" with version "1.2.0"
  // gives "Fenmarch_v1.2.0.apk".
  return fmt::format(fmt::runtime(row_.saveName), version);
}

bool BaseChannel::IsInternalChannel() const {
  HOOK(&BaseChannel::IsInternalChannel, this);
  return row_.internal;
}

bool BaseChannel::IsGooglePlay() const {
  HOOK(&BaseChannel::IsGooglePlay, this);
  return false;
}

bool BaseChannel::Init() {
  HOOK(&BaseChannel::Init, this);
  AppConfig::Current().loginChannelIDs = {LoginChannel::Dev};
  if (row_.greeting) Log::Info("{}", row_.greeting);
  // A channel with Platform::None is ready without any platform call. For the others the result is
  // whether the platform took the call, not whether its SDK is ready; that comes later through
  // InitCallback.
  return row_.platform == Platform::None || StartSDK();
}

bool BaseChannel::StartSDK() {
  // The listener is started before the call, so that it is there when the platform answers.
  AndroidSDKListener::Instance().Startup();
  return AndroidSDKHelper::Channel().Call("TestChannelInit");
}

void BaseChannel::DataTrackInit() {
  HOOK(&BaseChannel::DataTrackInit, this);
  // With Platform::None no answer will come from a platform, so the initialisation is completed
  // here. The other channels must not do this, since InitCallback completes theirs.
  if (row_.platform == Platform::None) ChannelManager::Instance().OnInitSDKCompleted({});
}

bool BaseChannel::DownloadGame(const std::string& url, const std::string& saveName) {
  HOOK(&BaseChannel::DownloadGame, this, url, saveName);
  // Only an Installer row gets as far as the platform call. For None and Sdk this is false at
  // once, which ChannelManager turns into the failed callback.
  return row_.platform == Platform::Installer && AndroidSDKHelper::Channel().Call("DownloadGame", {url, saveName});
}

bool BaseChannel::InstallApk() {
  HOOK(&BaseChannel::InstallApk, this);
  return row_.platform == Platform::Installer && AndroidSDKHelper::Channel().Call("InstallApk");
}

void BaseChannel::Login(const std::string& msg) {
  HOOK(&BaseChannel::Login, this, msg);
}

void BaseChannel::OnLogin(const std::string& msg) {
  HOOK(&BaseChannel::OnLogin, this, msg);
}

void BaseChannel::Logout(const std::string& msg) {
  HOOK(&BaseChannel::Logout, this, msg);
}

void BaseChannel::OnLogout(const std::string& msg) {
  HOOK(&BaseChannel::OnLogout, this, msg);
}

void BaseChannel::Pay(const std::string& msg) {
  HOOK(&BaseChannel::Pay, this, msg);
}

void BaseChannel::OnPay(const std::string& msg) {
  HOOK(&BaseChannel::OnPay, this, msg);
}

}  // namespace game
