// StandInActivity answers every call of the channels and the platform connector one frame later.
#include "game/update/channels/StandInActivity.h"

#include "engine/assets/Bundle.h"
#include "engine/assets/Signing.h"
#include "engine/core/Device.h"
#include "engine/http/Http.h"
#include "game/Common.h"
#include "game/net/AppConfig.h"

namespace game {
namespace {

// The code is "guest-" and the first eight characters of the device id, so an id of "0123456789"
// gives "guest-01234567". A shorter id is used whole.
std::string GuestCode() {
  return "guest-" + Device::Id().substr(0, 8);
}

// Zero stands for success, the reverse of a bool turned into a number.
std::string Outcome(bool success) {
  return success ? "0" : "1";
}

Files::Path DownloadedFile(const std::string& saveName) {
  return Files::Cache() / "Packages" / saveName;
}

}  // namespace

// Each call either queues its answer or starts a routine that will; only reqLog acts at once and
// answers nothing. Names that begin with "Info_" are accepted without effect, and other unknown
// names throw.
void StandInActivity::Call(const std::string& method, const Arguments& arguments) {
  if (method == "TestChannelInit") return Answer("InitCallback", "");
  if (method == "Login") return Answer("LoginCallback", arguments.at(0) + "|" + GuestCode());
  if (method == "Logout") return Answer("LogoutCallback", arguments.at(0));
  if (method == "Pay") {
    // OnPay of the dev channel splits this at the commas and takes the third field as the token.
    // The counter keeps two tokens apart when the clock reads the same for both.
    return Answer("PayCallback",
                  fmt::format("{},order,{}-{}-{}", arguments.at(0), GuestCode(), Clock::WallTime(), ++orders_));
  }
  if (method == "DownloadGame") {
    // The name is checked before it becomes part of a path in DownloadedFile and Install.
    if (!IsPlainRelativeName(arguments.at(1))) throw std::invalid_argument("not a name for a package");
    // Two running downloads would both write checkedPackage_, so the older one ends first.
    download_.Stop();
    download_ = Run(Download(arguments[0], arguments[1]));
    return;
  }
  if (method == "InstallApk") return Answer("InstallApkCallback", Outcome(Install()));
  if (method == "reqLogin") {
    return AnswerConnector("send_auth_resp_user_info", fmt::format(R"({{"errCode":0,"code":"{}"}})", GuestCode()));
  }
  if (method == "reqLogout") return AnswerConnector("logout", "{}");
  if (method == "reqLog") return Log::Info("[{}] {}", arguments.at(0), arguments.at(1));
  if (!method.starts_with("Info_")) throw std::invalid_argument("the activity has no such method");
}

void StandInActivity::Answer(const std::string& method, const std::string& text) {
  // The lambda copies both strings, because the caller's references may be gone when it runs.
  CallAfter(0, [=] { SendNativeMessage("AndroidSDKListener", method, text); });
}

void StandInActivity::AnswerConnector(const std::string& command, const std::string& message) {
  // The message goes in without quotes, so it must be JSON itself; doubled braces print as single
  // ones.
  const std::string text = fmt::format(R"({{"status":0,"command":"{}","message":{}}})", command, message);
  CallAfter(0, [=] { SendNativeMessage("BrevanePlatformConnector", "OnBrevanePlatformMessage", text); });
}

// The signature lies beside the package, and covers the package's name too: an old version cannot pose as the new one.
Routine StandInActivity::Download(std::string url, std::string saveName) {
  // Until this download has passed its check, Install finds nothing to install, not even an
  // earlier package.
  checkedPackage_.clear();
  const auto signature = PerWorld<Http>().Get(url + ".signature");
  const auto package = PerWorld<Http>().Get(url);
  while (!package->IsDone() || !signature->IsDone()) {
    Answer("DownloadGameProgressValueChangeCallback", std::to_string(int(package->Progress() * 100)));
    AWAIT(NextFrame());
  }
  // For the name "game.apk" the signed text is "game.apk", a line feed and then the package's
  // bytes.
  const bool genuine = package->Succeeded() && VerifySignature(AppConfig::Current().updateKey,
                                                               saveName + '\n' + package->Body(), signature->Body());
  if (genuine && Files::Replace(DownloadedFile(saveName), package->Body())) checkedPackage_ = saveName;
  Answer("DownloadGameCallback", Outcome(!checkedPackage_.empty()));
}

bool StandInActivity::Install() {
  const auto bytes = checkedPackage_.empty() ? std::nullopt : Files::Read(DownloadedFile(checkedPackage_));
  return bytes && Files::Replace(Files::Persistent() / "Installed" / checkedPackage_, *bytes);
}

}  // namespace game
