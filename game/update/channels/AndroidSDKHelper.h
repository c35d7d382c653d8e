// AndroidSDKHelper calls the platform for the channels, and AndroidSDKListener takes the platform's answers.
#pragma once

#include "game/core/Singleton.h"
#include "game/update/channels/Activity.h"

namespace game {

class AndroidSDKHelper : public engine::Hookable {
 public:
  FIELDS(AndroidSDKHelper)

  static AndroidSDKHelper& Channel() { return engine::PerWorld<AndroidSDKHelper>(); }

  // Call returns false, and reports it, if the platform did not take the call. Do not wait for an answer then.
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
