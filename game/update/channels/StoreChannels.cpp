/*
 * Passes sign-ins and purchases between the game and the platform's activity. Requests leave as
 * named calls on AndroidSDKHelper::Channel(), and the answers come back later as separated text to
 * OnLogin and OnPay. A sign-in code ends up in model::Login(), after which the provided listener
 * hears of it; a purchase ends up in PurchaseOutbox. The Google channels also keep the current
 * provider in AppConfig, where Logout finds it again.
 */
#include "game/update/channels/StoreChannels.h"

#include "engine/core/Strings.h"
#include "game/Common.h"
#include "game/core/URLSetting.h"
#include "game/data/Model.h"
#include "game/data/player/LoginInfo.h"
#include "game/net/AppConfig.h"
#include "game/update/channels/AndroidSDKHelper.h"
#include "game/update/channels/PurchaseOutbox.h"
#include "game/update/channels/SdkLoginListener.h"

namespace game {
namespace {

// The code is stored before the listener hears of the success, so the listener can already read
// it. With no listener provided, the code is still stored.
void SignedIn(std::string_view code) {
  model::Login().Code = code;
  if (auto* login = Provided<ISdkLoginListener>()) login->OnSDKLoginSuccess(false);
}

void NotSignedIn() {
  if (auto* login = Provided<ISdkLoginListener>()) login->OnSDKLoginFail();
}

// The login window locks its buttons after asking, so AskToSignIn reports a failure in a later frame, as an answer
// would come.
void AskToSignIn(const std::string& account) {
  if (!AndroidSDKHelper::Channel().Call("Login", {account})) AndroidSDKListener::Instance().CallAfter(0, NotSignedIn);
}

// An empty provider equals neither value, so callers can pass the result of a failed lookup
// without testing it first.
bool IsGoogleProvider(std::optional<LoginChannel> provider) {
  return provider == LoginChannel::Google || provider == LoginChannel::Facebook;
}

// ProviderOf takes a provider's name or number.
std::optional<LoginChannel> ProviderOf(const std::string& text) {
  // A number is first turned into its name, so both forms go through the same lookup by name. Text
  // that is no number is looked up as it stands.
  const std::optional<int> number = ParseInt(text);
  return EnumValue<LoginChannel>(number ? EnumName(LoginChannel(*number)) : text);
}

}  // namespace

void Channel_WeChat_Android::Login(const std::string& msg) {
  HOOK_OVER(&Channel_WeChat_Android::Login, BaseChannel::Login, this, msg);
  // The channel's own name goes out as the account, and OnLogin expects it back as the first
  // field.
  AskToSignIn(Name);
}

void Channel_WeChat_Android::OnLogin(const std::string& msg) {
  HOOK_OVER(&Channel_WeChat_Android::OnLogin, BaseChannel::OnLogin, this, msg);
  const std::vector<std::string_view> fields = Split(msg, '|');
  // With a Name of "X", the answer "X|abc" signs in with the code "abc", while "X" alone or
  // "Y|abc" counts as a failure. The size is tested first, since fields[1] exists only then.
  fields.size() >= 2 && fields[0] == Name ? SignedIn(fields[1]) : NotSignedIn();
}

void Channel_WeChat_Android::Logout(const std::string& msg) {
  HOOK_OVER(&Channel_WeChat_Android::Logout, BaseChannel::Logout, this, msg);
  AndroidSDKHelper::Channel().Call("Logout", {Name});
}

void Channel_WeChat_Android::Pay(const std::string& msg) {
  HOOK_OVER(&Channel_WeChat_Android::Pay, BaseChannel::Pay, this, msg);
  AndroidSDKHelper::Channel().Call("Pay", {msg});
}

bool Channel_Dev_Android::Init() {
  HOOK_OVER(&Channel_Dev_Android::Init, BaseChannel::Init, this);
  PurchaseOutbox::Instance().Startup();
  return BaseChannel::Init();
}

void Channel_Dev_Android::Pay(const std::string& msg) {
  HOOK_OVER(&Channel_Dev_Android::Pay, BaseChannel::Pay, this, msg);
  AndroidSDKHelper::Channel().Call("Pay", {msg});
}

void Channel_Dev_Android::OnPay(const std::string& msg) {
  HOOK_OVER(&Channel_Dev_Android::OnPay, BaseChannel::OnPay, this, msg);
  const std::vector<std::string_view> fields = Split(msg, ',');
  // "pack1,order,t7" adds the product "pack1" with the token "t7". An answer with fewer than three
  // fields adds nothing. The fields are views into msg, so the outbox gets strings of its own.
  if (fields.size() >= 3)
    PurchaseOutbox::Instance().Add({GetBundleID(), std::string(fields[0]), std::string(fields[2])});
}

bool Channel_Google_Android::Init() {
  HOOK_OVER(&Channel_Google_Android::Init, Channel_Dev_Android::Init, this);
  AppConfig& config = AppConfig::Current();
  // An empty server leaves both configured addresses alone. UpdateServer is virtual, so the pay
  // channel runs this same start with another address.
  if (const std::string& server = UpdateServer(); !server.empty()) {
    URLSetting::Get().START_UP_URL = server + "/dir/update/check/v2";
    config.urlDir = server + "/dir";
  }
  config.channelID = Channel::Google;
  config.loginChannelIDs = {LoginChannel::Google, LoginChannel::Facebook};
  // This start does not go through Channel_Dev_Android::Init, so it has to start the outbox
  // itself.
  PurchaseOutbox::Instance().Startup();
  return StartSDK();
}

void Channel_Google_Android::Login(const std::string& msg) {
  HOOK_OVER(&Channel_Google_Android::Login, BaseChannel::Login, this, msg);
  const std::optional<LoginChannel> provider = ProviderOf(msg);
  // The choice is stored for every known provider, but only Google and Facebook go on to a
  // platform login. Text that names no provider changes nothing.
  if (provider) AppConfig::Current().loginChannelID = *provider;
  if (IsGoogleProvider(provider)) AskToSignIn(EnumName(*provider));
}

void Channel_Google_Android::OnLogin(const std::string& msg) {
  HOOK_OVER(&Channel_Google_Android::OnLogin, BaseChannel::OnLogin, this, msg);
  const std::vector<std::string_view> fields = Split(msg, '|');
  const std::optional<LoginChannel> provider = EnumValue<LoginChannel>(fields[0]);
  if (fields.size() < 2 || !IsGoogleProvider(provider)) return NotSignedIn();
  // The provider that answered replaces the stored one, so that a later Logout addresses the
  // account that really signed in.
  AppConfig::Current().loginChannelID = *provider;
  SignedIn(fields[1]);
}

void Channel_Google_Android::Logout(const std::string& msg) {
  HOOK_OVER(&Channel_Google_Android::Logout, BaseChannel::Logout, this, msg);
  const LoginChannel provider = AppConfig::Current().loginChannelID;
  // Other providers were never signed in through the platform here, so there is nothing to call
  // for them.
  if (IsGoogleProvider(provider)) AndroidSDKHelper::Channel().Call("Logout", {EnumName(provider)});
}

const std::string& Channel_Google_Android::UpdateServer() const {
  return AppConfig::Current().urlGoogle;
}

const std::string& Channel_Google_Pay_Android::UpdateServer() const {
  return AppConfig::Current().urlGooglePay;
}

Channel_Steam_Windows::Channel_Steam_Windows()
    : BaseChannel({"", "", "corlin", "kestrelkit", "kestrelkit_test_{0}/kestrelkit_test.exe", true}) {}

bool Channel_Steam_Windows::Init() {
  HOOK_OVER(&Channel_Steam_Windows::Init, BaseChannel::Init, this);
  Log::Info("TestChannel_Windows");
  return true;
}

TYPES(Channel_Google_Pay_Android);

}  // namespace game
