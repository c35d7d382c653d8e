// ChannelManager hides which store or test build this copy of the game came from, and knows its versions.
#pragma once

#include "game/core/Singleton.h"
#include "game/update/channels/BaseChannel.h"

namespace game {

class ChannelManager : public Singleton<ChannelManager> {
 public:
  std::string channelName = "channel";
  std::string noticeVersion = "0.0.0";
  std::string resVersion = "0.0.0";
  std::string appVersion = "0.0.0";
  std::string fullVersion = "0.0.0.0";  // the version that the player is shown
  FIELDS(ChannelManager, channelName, noticeVersion, resVersion, appVersion, fullVersion)

  // Init leaves the channel as it is if the name is not in the table; at first there is no channel.
  using Singleton::Init;
  void Init(const std::string& name);
  void InitChannel(const std::string& name);
  BaseChannel* GetChannel(const std::string& name);

  // InitSDK returns false if the platform could not be asked; `completed` will not run then.
  bool InitSDK(engine::Action<> completed);
  void OnInitSDKCompleted(const std::string& msg);

  bool IsInternalVersion() const;
  bool IsGooglePlay() const;
  std::string GetSaveName(const std::string& version) const;

  // StartDownloadGame and InstallGame end in one of their two callbacks, also on a channel that cannot do them.
  void StartDownloadGame(const std::string& url, engine::Action<> succeed, engine::Action<> failed,
                         engine::Action<int> progress, const std::string& saveName);
  void InstallGame(engine::Action<> succeed, engine::Action<> failed);
  void OnDownloadGameFinished(bool succeed);
  void OnDownloadGameProgressValueChange(int percent);
  void OnInstallGameFinished(bool succeed);

  void Login(const std::string& msg);  // the name of a LoginChannel
  void Logout(const std::string& msg);
  void Pay(const std::string& msg);  // "pb_" and the id of the goods
  void OnLogin(const std::string& msg);
  void OnLogout(const std::string& msg);
  void OnPay(const std::string& msg);

 private:
  struct RunningAction {
    engine::Action<> onSucceed{};
    engine::Action<> onFailed{};
    engine::Action<int> onProgress{};
  };

  void OnActionFinshed(bool succeed);

  std::unique_ptr<BaseChannel> channel_;
  engine::Action<> onInitCompleted_;
  RunningAction action_;
};

}  // namespace game
