// UpdateDirectory.cpp learns the servers' addresses and the current versions: from the directory, or, on an internal
// channel, from plain files on the server that the package names.
#include "engine/core/Json.h"
#include "engine/core/Strings.h"
#include "engine/http/Http.h"
#include "game/Common.h"
#include "game/core/Logger.h"
#include "game/core/URLSetting.h"
#include "game/data/json/JsonObject.h"
#include "game/net/AppConfig.h"
#include "game/update/channels/ChannelManager.h"
#include "game/update/updater/AssetBundleUpdater.h"
#include "game/update/updater/BuildUtils.h"

namespace game {
namespace {

// Links a key of the directory's reply to the setting that it fills. With emptyCounts, an empty
// address replaces the setting; without it, an empty address leaves the setting alone.
struct AddressKey {
  const char* key = "";
  std::string URLSetting::*setting = nullptr;
  bool emptyCounts = false;
};

constexpr AddressKey kAddressKeys[] = {
    {"serverlist", &URLSetting::SERVER_LIST_URL, true}, {"verifying", &URLSetting::LOGIN_URL, true},
    {"logserver", &URLSetting::REPORT_ERROR_URL, true}, {"notice_url", &URLSetting::NOTICE_URL},
    {"channel_url", &URLSetting::CHANNEL_URL},          {"app", &URLSetting::APP_DOWNLOAD_URL},
    {"res", &URLSetting::SERVER_RESOURCE_URL},
};

// A missing key and a JSON null both count as absent. A value that is no string is returned as its
// JSON text, so the number 5 becomes 5 in text form.
std::optional<std::string> TextOf(const JsonObject& reply, const char* key) {
  const json::value* value = reply.Raw().if_contains(key);
  if (!value || value->is_null()) return std::nullopt;
  return value->is_string() ? std::string(value->get_string()) : ToJsonText(*value);
}

// TakeVersion returns false if the text is empty or no version.
bool TakeVersion(std::string_view text, std::string& version) {
  text = Trim(text);
  // Empty text is passed over without a log line, since ApplyUrlList also passes it for a key that
  // is absent. Whenever the result is false, version keeps its old value.
  if (text.empty()) return false;
  const bool plain = BuildUtils::IsPlainVersion(text);
  if (plain)
    version = text;
  else
    Logger::LogError("the server's version \"{0}\" is ignored: it is not digits and dots", text);
  return plain;
}

}  // namespace

// The addresses and versions have to be known before the two flags can be set. On an internal
// channel needUpdateGame_ is true whatever the versions are, so that testers also get an equal or
// older one; FaultOf lets it pass there.
Routine AssetBundleUpdater::GetUrlListAndCheckUpdate(bool isInternal) {
  HOOK_ROUTINE(&AssetBundleUpdater::GetUrlListAndCheckUpdate, this, isInternal);
  AWAIT(isInternal ? InternalGetUrlList() : OutnetGetUrlList());
  const bool storeOnly = isInternal && ChannelManager::Instance().IsGooglePlay();
  if (storeOnly) Log::Error("No support for local server download game for GooglePlay now !!!");
  needDownloadGame_ = !storeOnly && BuildUtils::CheckIsNewVersion(clientAppVersion_, serverAppVersion_);
  needUpdateGame_ = isInternal || BuildUtils::CheckIsNewVersion(clientResVersion_, serverResVersion_);
}

// The base address is joined to the names without a separator, so the shipped file has to end it
// with a slash. The application's version is fetched before the last line, which builds the
// download's name from it.
Routine AssetBundleUpdater::InternalGetUrlList() {
  HOOK_ROUTINE(&AssetBundleUpdater::InternalGetUrlList, this);
  const std::string base = ReadShipped(AssetBundleConfig::AssetBundleServerUrlFileName);
  URLSetting::Get().SERVER_RESOURCE_URL = base + "AssetBundles/";
  AWAIT(DownloadLocalServerAppVersion());
  AWAIT(DownloadLocalServerResVersion());
  const ChannelManager& channel = ChannelManager::Instance();
  if (!channel.IsGooglePlay()) URLSetting::Get().APP_DOWNLOAD_URL = base + channel.GetSaveName(serverAppVersion_);
}

Routine AssetBundleUpdater::DownloadLocalServerAppVersion() {
  HOOK(&AssetBundleUpdater::DownloadLocalServerAppVersion, this);
  // The routine writes through this pointer after it has waited, so the target has to outlive the
  // call. A member does; a local variable here would not.
  return DownloadVersion(BuildUtils::AppVersionFileName, &serverAppVersion_);
}

Routine AssetBundleUpdater::DownloadLocalServerResVersion() {
  HOOK(&AssetBundleUpdater::DownloadLocalServerResVersion, this);
  return DownloadVersion(BuildUtils::ResVersionFileName, &serverResVersion_);
}

// DownloadVersion does not retry: after a failure the version counts as unchanged.
Routine AssetBundleUpdater::DownloadVersion(std::string file, std::string* version) {
  const Requester request = AssetBundleManager::Instance().DownloadAssetFileAsync(file);
  AWAIT(request);
  if (!request->error.empty()) {
    AWAIT(ReportFailure("Download", file, request));
    co_return;
  }
  // Text that is no plain version leaves the old value in place, just as a failed download does.
  TakeVersion(ReplaceAll(request->text(), "\r", ""), *version);
  request->Dispose();
}

// The form is built once and sent again unchanged on every try. The loop ends only with a reply
// that parses as a JSON object; after anything else the player sees kCheckFailed, and the request
// is repeated when the tip has been answered.
Routine AssetBundleUpdater::OutnetGetUrlList() {
  HOOK_ROUTINE(&AssetBundleUpdater::OutnetGetUrlList, this);
  const ChannelManager& channel = ChannelManager::Instance();
  const std::string form =
      fmt::format("package={0}&app_version={1}&res_version={2}&notice_version={3}", channel.channelName,
                  channel.appVersion, clientResVersion_, channel.noticeVersion);
  while (true) {
    const auto request = PerWorld<Http>().Post(URLSetting::Get().START_UP_URL, form);
    request->GiveUpAfter(AppConfig::Current().signInPatience);
    AWAIT(request);
    const auto reply = request->Succeeded() ? JsonObject::TryParse(request->Body()) : std::nullopt;
    if (reply) co_return ApplyUrlList(*reply);

    std::string reason = request->Failure();
    // No failure text means that the request itself went through and its body was the problem: it
    // was either empty or not a JSON object.
    if (reason.empty()) reason = request->Body().empty() ? "bytes length 0" : "Deserialize url list null!";
    Logger::LogError("Get url list for args {0} with err : {1}", form, reason);
    AWAIT(ShowTip(kCheckFailed));
  }
}

// Each entry is judged on its own, so one bad address or version does not keep the others from
// being applied.
void AssetBundleUpdater::ApplyUrlList(const JsonObject& reply) {
  for (const AddressKey& row : kAddressKeys) {
    const std::optional<std::string> address = TextOf(reply, row.key);
    // An empty serverlist clears its setting, while an empty channel_url is skipped and the
    // address known so far stays.
    if (!address || (address->empty() && !row.emptyCounts)) continue;
    if (address->empty() || address->starts_with("https://"))
      URLSetting::Get().*row.setting = *address;
    else
      Logger::LogError("the directory's address \"{0}\" is ignored: it is not HTTPS", row.key);
  }
  TakeVersion(TextOf(reply, "app_version").value_or(""), serverAppVersion_);
  TakeVersion(TextOf(reply, "res_version").value_or(""), serverResVersion_);
  // The reference lets TakeVersion write straight into the channel manager, whose value the next
  // directory request sends. It is stored on the disk only if it was accepted.
  std::string& notice = ChannelManager::Instance().noticeVersion;
  if (TakeVersion(TextOf(reply, "notice_version").value_or(""), notice))
    Store(BuildUtils::NoticeVersionFileName, notice);
}

}  // namespace game
