/*
 * Sends calls by method name to the current activity, and turns the texts that come back into
 * calls on ChannelManager. The two directions are separate: Call only tells whether the platform
 * took the call, and the result arrives later through the listener. There OnCall picks the handler
 * by name, and the handler parses the text if it stands for a number.
 */
#include "game/update/channels/AndroidSDKHelper.h"

#include "engine/core/Strings.h"
#include "game/Common.h"
#include "game/core/Logger.h"
#include "game/update/channels/ChannelManager.h"

namespace game {
namespace {

const bool kAndroidSDKHelperExposed = script::Expose<&AndroidSDKHelper::Channel>();

}  // namespace

bool AndroidSDKHelper::Call(const std::string& methodName, const Activity::Arguments& arguments) {
  HOOK(&AndroidSDKHelper::Call, this, methodName, arguments);
  // An exception derived from std::exception ends here as a log entry and false, so callers test
  // the result and need no try block.
  try {
    Activity::Current().Call(methodName, arguments);
    return true;
  } catch (const std::exception& error) {
    Logger::LogError("the platform call {0} failed: {1}", methodName, error.what());
    return false;
  }
}

void AndroidSDKListener::OnCall(std::string_view method, const std::string& argument) {
  using Self = AndroidSDKListener;
  // Names are compared exactly, including case. A name that is not in this table calls nothing.
  constexpr std::pair<std::string_view, void (Self::*)(const std::string&)> kAnswers[] = {
      {"InitCallback", &Self::InitCallback},
      {"DownloadGameCallback", &Self::DownloadGameCallback},
      {"DownloadGameProgressValueChangeCallback", &Self::DownloadGameProgressValueChangeCallback},
      {"InstallApkCallback", &Self::InstallApkCallback},
      {"LoginCallback", &Self::LoginCallback},
      {"LogoutCallback", &Self::LogoutCallback},
      {"PayCallback", &Self::PayCallback},
  };
  for (const auto& [name, take] : kAnswers) {
    if (name == method) (this->*take)(argument);
  }
}

void AndroidSDKListener::InitCallback(const std::string& msg) {
  HOOK(&AndroidSDKListener::InitCallback, this, msg);
  ChannelManager::Instance().OnInitSDKCompleted(msg);
}

void AndroidSDKListener::DownloadGameCallback(const std::string& msg) {
  HOOK(&AndroidSDKListener::DownloadGameCallback, this, msg);
  // Only a text that parses to 0 is a success: "0" gives true and "1" gives false. A text that is
  // not a number gives an empty result, which never equals 0, so it counts as a failure.
  ChannelManager::Instance().OnDownloadGameFinished(ParseInt(msg) == 0);
}

void AndroidSDKListener::DownloadGameProgressValueChangeCallback(const std::string& msg) {
  HOOK(&AndroidSDKListener::DownloadGameProgressValueChangeCallback, this, msg);
  // A text that cannot be parsed is passed on as 0.
  ChannelManager::Instance().OnDownloadGameProgressValueChange(ParseInt(msg).value_or(0));
}

void AndroidSDKListener::InstallApkCallback(const std::string& msg) {
  HOOK(&AndroidSDKListener::InstallApkCallback, this, msg);
  ChannelManager::Instance().OnInstallGameFinished(ParseInt(msg) == 0);
}

void AndroidSDKListener::LoginCallback(const std::string& msg) {
  HOOK(&AndroidSDKListener::LoginCallback, this, msg);
  ChannelManager::Instance().OnLogin(msg);
}

void AndroidSDKListener::LogoutCallback(const std::string& msg) {
  HOOK(&AndroidSDKListener::LogoutCallback, this, msg);
  ChannelManager::Instance().OnLogout(msg);
}

void AndroidSDKListener::PayCallback(const std::string& msg) {
  HOOK(&AndroidSDKListener::PayCallback, this, msg);
  ChannelManager::Instance().OnPay(msg);
}

TYPES(AndroidSDKHelper, AndroidSDKListener);

}  // namespace game
