/*
 * Sends platform logins, logouts and log lines to the activity, and turns a login answer into a
 * filled LoginInfo and a call to the sign-in listener. Requests leave through
 * AndroidSDKHelper::Channel(). Answers arrive as text at OnCall of a component on a named object,
 * which GetInstance creates, so GetInstance has to run before an answer can be received. Answers
 * to other commands are dropped.
 */
#include "game/update/scripted/PlatformConnector.h"

#include "engine/core/Json.h"
#include "game/data/Model.h"
#include "game/data/json/JsonObject.h"
#include "game/data/player/LoginInfo.h"
#include "game/update/channels/AndroidSDKHelper.h"
#include "game/update/channels/SdkLoginListener.h"

namespace game {
namespace {

using Keys = PlatformConstants;

// The two have different lifetimes: Destroy ends only the connector, while the object stays to
// receive answers.
struct Shared {
  std::unique_ptr<PlatformConnector> instance;
  Ref<Object> objInstance;
};

// A missing key, or a value that is no object, gives a JSON null. Lookups can therefore be
// chained, and one test at the end covers every failure before it.
json::value ValueAt(const json::value& object, const char* key) {
  const json::value* value = object.is_object() ? object.get_object().if_contains(key) : nullptr;
  return value ? *value : nullptr;
}

// TakeText leaves the field as it is if the key is absent, and empties it if the value is no text.
void TakeText(const json::object& data, const char* key, std::string& field) {
  if (const json::value* value = data.if_contains(key)) field = value->is_string() ? value->get_string().c_str() : "";
}

}  // namespace

PlatformConnector& PlatformConnector::GetInstance() {
  HOOK(&PlatformConnector::GetInstance);
  Shared& shared = PerWorld<Shared>();
  // Each part is tested by itself, so a call after Destroy makes a new connector but no second
  // receiver of the same name.
  if (!shared.objInstance) {
    shared.objInstance = &Object::Create("BrevanePlatformConnector");
    shared.objInstance->KeepAcrossScenes();
    shared.objInstance->Add<PlatformConnectorBehaviour>();
  }
  if (!shared.instance) shared.instance = std::make_unique<PlatformConnector>();
  return *shared.instance;
}

void PlatformConnector::Destroy() {
  HOOK(&PlatformConnector::Destroy);
  // References that GetInstance returned earlier are invalid from here on.
  PerWorld<Shared>().instance.reset();
}

void PlatformConnector::Login() {
  HOOK(&PlatformConnector::Login, this);
  if (AndroidSDKHelper::Channel().Call("reqLogin")) return;
  // A refused call brings no answer, so the failure is reported here, within Login itself.
  if (auto* login = Provided<ISdkLoginListener>()) login->OnSDKLoginFail();
}

void PlatformConnector::Logout() {
  HOOK(&PlatformConnector::Logout, this);
  AndroidSDKHelper::Channel().Call("reqLogout");
}

void PlatformConnector::Log(const std::string& level, const std::string& message) {
  HOOK(&PlatformConnector::Log, this, level, message);
  AndroidSDKHelper::Channel().Call("reqLog", {level, message});
}

void PlatformConnectorBehaviour::OnCall(std::string_view method, const std::string& argument) {
  if (method == "OnBrevanePlatformMessage") OnBrevanePlatformMessage(argument);
}

void PlatformConnectorBehaviour::OnBrevanePlatformMessage(const std::string& text) {
  HOOK(&PlatformConnectorBehaviour::OnBrevanePlatformMessage, this, text);
  // Text that does not parse becomes null, which then fails the status test below.
  const json::value message = TryParseJson(text).value_or(nullptr);
  const json::value status = ValueAt(message, Keys::KEY_STATUS);
  // A status of "0" in quotes is no number and ends here, as does STATUS_ERR, without a word to
  // the listener. Reading a double accepts whole and fractional numbers alike.
  if (!status.is_number() || status.to_number<double>() == Keys::STATUS_ERR) return;
  if (ValueAt(message, Keys::KEY_COMMAND_ID) != Keys::COMMAND_SEND_AUTH_RESP_USER_INFO) return;

  const json::value data = ValueAt(message, Keys::KEY_MESSAGE);
  const json::value errorCode = ValueAt(data, Keys::USERINFO_KEY_ERR_CODE);
  // A numeric error code also proves that data and message are objects, which the get_object calls
  // below rely on.
  if (!errorCode.is_number()) return;
  if (errorCode.to_number<double>() != 0) return SendSDKLoginFail(JsonObject(message.get_object()));
  if (!data.get_object().contains(Keys::USERINFO_KEY_CODE)) return;

  LoginInfo& login = model::Login();
  // All fields are filled before the listener is called. An answer with only "errCode" and "code"
  // sets Code and leaves OpenID, Time and Sign as they were.
  TakeText(data.get_object(), Keys::USERINFO_KEY_CODE, login.Code);
  TakeText(data.get_object(), Keys::USERINFO_KEY_ID, login.OpenID);
  TakeText(data.get_object(), Keys::USERINFO_KEY_TIME, login.Time);
  TakeText(data.get_object(), Keys::USERINFO_KEY_SIGN, login.Sign);
  SendSDKLoginSuccess(JsonObject(message.get_object()));
}

void PlatformConnectorBehaviour::SendSDKLoginSuccess(const JsonObject& message) {
  HOOK(&PlatformConnectorBehaviour::SendSDKLoginSuccess, this, message);
  if (auto* login = Provided<ISdkLoginListener>()) login->OnSDKLoginSuccess(false);
}

void PlatformConnectorBehaviour::SendSDKLoginFail(const JsonObject& message) {
  HOOK(&PlatformConnectorBehaviour::SendSDKLoginFail, this, message);
  if (auto* login = Provided<ISdkLoginListener>()) login->OnSDKLoginFail();
}

// The bool gives Expose a place to run while the program's globals are initialized. A new constant
// reaches the scripts through this list only if it is added here.
const bool kPlatformConstantsConstants =
    script::Expose<&PlatformConstants::KEY_COMMAND_ID, &PlatformConstants::KEY_MESSAGE, &PlatformConstants::KEY_STATUS,
                   &PlatformConstants::STATUS_OK, &PlatformConstants::STATUS_ERR,
                   &PlatformConstants::COMMAND_SEND_AUTH_RESP_USER_INFO, &PlatformConstants::COMMAND_WX_NOT_FOUND,
                   &PlatformConstants::COMMAND_LOGOUT, &PlatformConstants::USERINFO_KEY_CODE,
                   &PlatformConstants::USERINFO_KEY_ID, &PlatformConstants::USERINFO_KEY_TIME,
                   &PlatformConstants::USERINFO_KEY_SIGN, &PlatformConstants::USERINFO_KEY_ERR_CODE>();
TYPES(PlatformConnector);

}  // namespace game
