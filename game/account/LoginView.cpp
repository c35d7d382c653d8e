#include "game/account/LoginView.h"

#include "engine/core/Strings.h"
#include "engine/input/Input.h"
#include "engine/input/InputMethod.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/events/EventSystem.h"
#include "game/Common.h"
#include "game/account/LoginBehaviour.h"
#include "game/data/Model.h"
#include "game/data/local/LocalStorage.h"
#include "game/data/player/LoginInfo.h"
#include "game/data/rules/Names.h"
#include "game/data/tables/ConfigExtensions.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/framework/ui/UISubManager.h"
#include "game/framework/ui/kit/Front.h"
#include "game/input/KeyInput.h"
#include "game/update/channels/ChannelManager.h"

namespace game {
namespace {

constexpr std::array kLangsName{"English", "简体中文"};
constexpr std::array kLangsValue{LANG::EN_US, LANG::ZH_CN};

constexpr std::pair<const char*, LoginChannel> kProviders[] = {{"Login_Dev_c", LoginChannel::Dev},
                                                               {"Login_WeChat_c", LoginChannel::WeChat},
                                                               {"Login_Google_c", LoginChannel::Google},
                                                               {"Login_Facebook_c", LoginChannel::Facebook}};

constexpr TxT kWelcome{7101}, kNameLabel{7102}, kNameHint{7103}, kNameMissing{28102};

constexpr const char* kLastName = "lastName";

// TypedName keeps the name outside the window, because a change of language makes the window anew.
struct TypedName {
  std::string text = LocalStorage::GetInstance().GetValue(kLastName, "");
};

// PressMenu opens the menu itself, because on a desktop presses on the screen do not count as keys.
void PressMenu(bool pressed) {
  KeyInput::SetButton(KeyBtn::Menu, pressed);
  if (pressed && KeyInput::KI().inputModel == KeyInput::InputModel::Key && !UIWindows::IsVisible(WindowID::Menu_Main))
    UIWindows::OpenWindow(WindowID::Menu_Main);
}

bool IsOffered(LoginChannel provider) {
  const std::vector<LoginChannel>& offered = AppConfig::Current().loginChannelIDs;
  return std::find(offered.begin(), offered.end(), provider) != offered.end();
}

}  // namespace

PanelTables LoginView::Tables() {
  return {.children = {{"txt_Version", text_ver},
                       {"txt_Load", textTip},
                       {"InputUsername", username},
                       {"txt_NameLength", nameLength_},
                       {"dpd_Lang", dpd_lang}},
          .captions = {{"txt_Welcome", kWelcome}, {"txt_NameLabel", kNameLabel}, {"txt_NameHint", kNameHint}}};
}

void LoginView::OnCreated() {
  HOOK_OVER(&LoginView::OnCreated, UIPanel::OnCreated, this);
  msgIds = {UILogin::Login, UILogin::LoginButton, UILogin::Show, UILogin::Hide, UILogin::Delete, UILogin::ShowTip};
  RegistSelf();
  World::Current().At(Stage::Input, Act<&LoginView::TakeTyping>(this));  // before the field reads this frame's keys
}

void LoginView::OnStarted() {
  HOOK_OVER(&LoginView::OnStarted, UIPanel::OnStarted, this);
  if (simpleModel) Initial();
}

void LoginView::Initial() {
  HOOK_OVER(&LoginView::Initial, UIPanel::Initial, this);
  UIPanel::Initial();
  text_ver->SetText(ChannelManager::Instance().fullVersion);
  for (const auto& [name, provider] : kProviders) InitSub(GetSubManager(name), provider);
  InitNameField();
  textTip->SetText("");
  InitLanguages();
  AddPressLisenter("btn_menu", [](bool pressed) { PressMenu(pressed); });
}

void LoginView::InitSub(UISubManager* sub, LoginChannel provider) {
  HOOK(&LoginView::InitSub, this, sub, provider);
  if (!sub) return;
  sub->Owner().SetActive(IsOffered(provider));
  if (!IsOffered(provider)) return;
  sub->ChangeTextContent("txt_Start", TxTExtensions::txt(TxT::login_start));
  sub->AddButtonListener("", Action<>([this, provider] { GoToNextView(provider); }));
  btnSubs.push_back(sub);
}

void LoginView::InitNameField() {
  const bool offered = IsOffered(LoginChannel::Dev);
  username->Owner().SetActive(offered);
  if (Object* frame = GetGameObject("PanelWindows")) frame->SetActive(offered);
  if (!offered) return;
  username->limit = ConfigExtensions::Value<int>(Config::NameMaxLength);
  AddInputSubmitEnterLisenter("InputUsername", [this](const std::string&) { GoToNextView(LoginChannel::Dev); });
  username->SetText(PerWorld<TypedName>().text);
  username->changed.Add(Act<&LoginView::NameChanged>(this));
  NameChanged(username->GetText());
}

void LoginView::Show() {
  HOOK_OVER(&LoginView::Show, UIPanel::Show, this);
  UIPanel::Show();
  FocusName();
}

void LoginView::NameChanged(const std::string& name) {
  PerWorld<TypedName>().text = name;
  nameLength_->SetText(fmt::format("{} / {}", CountUtf16Units(name), username->limit));
  if (!locked_) textTip->SetText("");
}

void LoginView::FocusName() {
  username->BeginEditing();
}

// The window has only one text field, so typing goes there, also after Escape or a click beside the field.
void LoginView::TakeTyping() {
  const bool isListening = username && IsVisible() && !PerWorld<ui::EventSystem>().IsTyping();
  if (!isListening || kit::WindowInFrontOfAllBut(*this)) return;
  const ui::Area place = username->Box().ScreenArea();
  InputMethod::Want(place.min, place.max);
  if (!Trim(Input::TypedText()).empty()) FocusName();
}

void LoginView::InitLanguages() {
  dpd_lang->SetOptions({kLangsName.begin(), kLangsName.end()});
  const auto current = std::find(kLangsValue.begin(), kLangsValue.end(), PrefSetting::PS().L_Main());
  if (current == kLangsValue.end()) {
    Log::Error("mian language Error!");
  } else {
    dpd_lang->SetValue(int(current - kLangsValue.begin()));
  }
  dpd_lang->changed.Add(Act<&LoginView::LangChanged>(this));
}

void LoginView::ProcessEvent(MsgBase* msg) {
  HOOK_OVER(&LoginView::ProcessEvent, UIPanel::ProcessEvent, this, msg);
  if (!msg) return;
  if (const bool* enabled = msg->Get<bool>(); enabled && msg->msgId == UILogin::LoginButton) SetButtonState(*enabled);
  if (msg->msgId == UILogin::Show) OpenWindow();
  if (msg->msgId == UILogin::Hide) CloseWindow();
  if (msg->msgId == UILogin::ShowTip) textTip->SetText(TxTExtensions::txt(TxT::login_load));
}

void LoginView::GoToNextView(LoginChannel provider) {
  HOOK(&LoginView::GoToNextView, this, provider);
  const std::string name(rules::Trimmed(username->GetText()));
  if (locked_) return;
  if (provider == LoginChannel::Dev && rules::IsBlank(name)) {
    textTip->SetText(TxTExtensions::txt(kNameMissing));
    // The name gets the focus in the next frame, because the Enter that was pressed is about to end the editing.
    CallAfter(0, Act<&LoginView::FocusName>(this));
    return;
  }

  SendMsgEasy(UILogin::LoginButton, false);  // before the login, which may fail and free the buttons at once
  if (provider != LoginChannel::Dev) return ChannelManager::Instance().Login(std::string(EnumName(provider)));
  model::Login().Code = name;
  LocalStorage::GetInstance().SetValue(kLastName, name);  // written to disk with the token
  if (LoginBehaviour* flow = LoginBehaviour::Instance()) flow->OnSDKLoginSuccess(false);
}

// The choice of language is locked, too, because a change of language makes this window anew, with free buttons.
void LoginView::SetButtonState(bool enabled) {
  HOOK(&LoginView::SetButtonState, this, enabled);
  locked_ = !enabled;
  for (const Ref<UISubManager>& sub : btnSubs) sub->Owner().Get<ui::Button>()->interactable = enabled;
  dpd_lang->interactable = enabled;
  textTip->SetText(enabled ? ""
                           : TxTExtensions::txt(TxT::login_load));  // tells the player that the game waits for a server
}

void LoginView::LangChanged(int index) {
  HOOK(&LoginView::LangChanged, this, index);
  if (kLangsValue.at(index) != PrefSetting::PS().L_Main()) Run(ResetLang(kLangsValue[index]));
}

Routine LoginView::ResetLang(LANG language) {
  HOOK(&LoginView::ResetLang, this, language);
  return SwitchLanguage(language);
}

Routine LoginView::SwitchLanguage(LANG language) {
  AWAIT(PrefSetting::PS().L_Main_Reset(language));
  StaticData::Current().ResetLang();
  UIWindows::ReloadUI();
}

TYPES(LoginView);
LIVE_FIELDS(LoginView, text_ver, textTip, username, dpd_lang, btnSubs);

}  // namespace game
