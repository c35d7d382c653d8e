// UserNickNameView asks a player without a nickname for one. It closes when the server has accepted the name.
#include "engine/core/Random.h"
#include "engine/core/Strings.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/InputField.h"
#include "game/battle/geometry/RandomStream.h"
#include "game/data/rules/Names.h"
#include "game/data/tables/ConfigExtensions.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Texts.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/framework/ui/kit/Typed.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/AccountRequests.h"

namespace game {

class UserNickNameView : public UIPanel {
 public:
  bool simpleModel = false;  // the window stands in a scene, and sets itself up
  FIELDS(UserNickNameView, simpleModel)

  PanelTables Tables() override;
  void OnCreated() override;
  void OnStarted() override;
  void Initial() override;
  void Show() override;

  void RandomName();
  void Confirm();

 private:
  void ShowWhetherNamed(const std::string& typed);
  ui::InputField& Input() const { return kit::Node(this)["InputNickName"].As<ui::InputField>(); }

  RandomStream random_{Random::Range(-32768, 32767)};
};

PanelTables UserNickNameView::Tables() {
  constexpr TxT kTitle{1762}, kHint{1763}, kRange{1917}, kWhatFor{23005};
  return {.captions = {{"txt_Title", kTitle},
                       {"txt_WhatFor", kWhatFor},
                       {"Placeholder", kHint},
                       {"txt_ok", TxT::panel_confirm},
                       {"txt_NameRange", kRange}},
          .clicks = {{"OKBtn", [this] { Confirm(); }}, {"RandomBtn", [this] { RandomName(); }}}};
}

void UserNickNameView::OnCreated() {
  On<&UIPanel::OpenWindow>(UINickName::Show);
  On<&UIPanel::CloseWindow>(UINickName::Hide);
}

void UserNickNameView::Initial() {
  HOOK_OVER(&UserNickNameView::Initial, UIPanel::Initial, this);
  UIPanel::Initial();
  Input().changed.Add(Act<&UserNickNameView::ShowWhetherNamed>(this));
  kit::KeepWhatIsTyped(Input(), "name");
  ShowWhetherNamed(Input().GetText());
  AddInputSubmitEnterLisenter("InputNickName", [this](const std::string&) { Confirm(); });
}

void UserNickNameView::OnStarted() {
  if (simpleModel) Initial();
}

void UserNickNameView::Show() {
  HOOK_OVER(&UserNickNameView::Show, UIPanel::Show, this);
  UIPanel::Show();
  Input().limit = ConfigExtensions::Value<int>(Config::NameMaxLength);
  Input().BeginEditing();
}

// ShowWhetherNamed lights the button only when there is a name. An unlit one still says what is missing when pressed.
void UserNickNameView::ShowWhetherNamed(const std::string& typed) {
  const bool isBlank = rules::IsBlank(typed);
  kit::Node(this)["OKBtn"].As<ui::Button>().pose = isBlank ? std::optional(ui::ControlState::Disabled) : std::nullopt;
}

void UserNickNameView::RandomName() {
  HOOK(&UserNickNameView::RandomName, this);
  constexpr int kFirstRow = 1000;
  StaticData& tables = StaticData::Current();
  const int first = random_.Int(1, tables.AllStaticFix<FirstNameFix>().Size());
  const int second = random_.Int(1, tables.AllStaticFix<SecondNameFix>().Size());
  const auto* begins = tables.StaticFix<FirstNameFix>(kFirstRow + first);
  const auto* ends = tables.StaticFix<SecondNameFix>(kFirstRow + second);
  if (begins && ends) Input().SetText(begins->FirstName + ends->SecondName);
}

void UserNickNameView::Confirm() {
  HOOK(&UserNickNameView::Confirm, this);
  constexpr TxT kEmpty{1439}, kTooLong{1437};
  Input().BeginEditing();  // the click has ended the editing, and the player may have to type another name
  NickNameRequest request;
  request.nickname = rules::Trimmed(Input().GetText());
  if (rules::IsBlank(request.nickname)) return kit::Tell(kEmpty);
  if (CountUtf16Units(request.nickname) > ConfigExtensions::Value<int>(Config::NameMaxLength))
    return kit::Tell(kTooLong);
  RequestLock::Send(GetGameObject("OKBtn"), request);
}

TYPES(UserNickNameView);
LIVES(InTheMotel, UserNickName);

}  // namespace game
