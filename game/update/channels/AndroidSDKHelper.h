// The channels' two ends of the line to the platform: the helper calls it, the listener takes its answers.
#pragma once

#include "game/core/Singleton.h"
#include "game/update/channels/Activity.h"

namespace game {

class AndroidSDKHelper : public engine::Hookable {
 public:
  FIELDS(AndroidSDKHelper)

  static AndroidSDKHelper& Channel() { return engine::PerWorld<AndroidSDKHelper>(); }

  // False, and reported, if the platform did not take the call: nobody should wait for its answer then.
  bool Call(const std::string& methodName, const Activity::Arguments& arguments = {});
};

class AndroidSDKListener : public MonoSingleton<AndroidSDKListener> {
 public:
  FIELDS(AndroidSDKListener)

  void InitCallback(const std::string& msg);
  void DownloadGameCallback(const std::string& msg);
  void DownloadGameProgressValueChangeCallback(const std::string& msg);
  void InstallApkCallback(const std::string& msg);
  void LoginCallback(const std::string& msg);
  void LogoutCallback(const std::string& msg);
  void PayCallback(const std::string& msg);

  void OnCall(std::string_view method, const std::string& argument) override;
};

}  // namespace game
