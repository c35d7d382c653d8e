#include "game/framework/ui/dialogs/MsgBoxTipView.h"

#include "engine/core/Strings.h"
#include "engine/ui/Widgets.h"
#include "game/Common.h"
#include "game/core/LevelScene.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/rules/Situations.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/framework/ui/UIWindows.h"
#include "game/framework/ui/dialogs/BoxDetails.h"
#include "game/framework/ui/kit/Answer.h"
#include "game/framework/ui/kit/Aside.h"
#include "game/framework/ui/kit/Front.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Node.h"

namespace game {
namespace {

using Kind = MsgPanelTyte;
using View = MsgBoxTipView;

std::string WithLineBreaks(std::string_view text) {
  return ReplaceAll(text, "*n", "\n");
}

template <class Second>
struct TextAnd {
  std::string text{};
  Second second{};
};

// ReadPair reads a message of two values whose first is a text or a text id.
template <class Second>
std::optional<TextAnd<Second>> ReadPair(MsgBase& msg) {
  if (const auto* pair = msg.Get<std::string, Second>()) return {{pair->Data, pair->Param}};
  if (const auto* pair = msg.Get<int, Second>()) return {{TxTExtensions::String(pair->Data), pair->Param}};
  return std::nullopt;
}

// ReadConfirmation also takes a text with only the action of OK, which scripts and most features send.
std::optional<TextAnd<BoxDetails>> ReadConfirmation(MsgBase& msg) {
  if (const auto plain = ReadPair<Action<>>(msg)) return {{plain->text, {.ok = plain->second}}};
  return ReadPair<BoxDetails>(msg);
}

const char* StyleOf(Stake stake) {
  switch (stake) {
    case Stake::Nothing:
      return "MainButton";
    case Stake::Spends:
      return "CommitButton";
    case Stake::CannotBeUndone:
      return "RiskButton";
  }
  return "MainButton";
}

// CanBeHurt says whether a hero is in danger now. No hero is while time stands still.
bool CanBeHurt() {
  return AnswersFor(LevelScene::Here()).isDangerous && Clock::TimeScale() > 0;
}

// StandAside puts a card into the corner during a fight, so that the player keeps mouse, keys and stick.
void StandAside(kit::Node card, bool aside) {
  constexpr float kWidth = 720, kWidthBesideHealth = 560;
  constexpr Vec2 kMiddle{0.5f, 0.5f};
  card["Shade_n"].Show(!aside);
  auto& frame = card["Frame_n"].As<ui::Rectangle>();
  frame.SetSizeOn(ui::kAcross, aside ? kWidthBesideHealth : kWidth);
  if (aside) return kit::LayBesideFight(frame);
  frame.SetAnchors(kMiddle, kMiddle);
  frame.SetPivot(kMiddle);
  frame.SetAnchoredPosition({});
}

// Reveal is for the parts of a message that come and go. A hidden part also gives up its room.
void Reveal(Object& part, bool shown) {
  ShowByScale(&part, shown);
  part.SetActive(shown);
}

View* OpenBox() {
  if (!PerWorldIfMade<UIWindows>()) return nullptr;  // the reply handlers also run without windows
  return UIWindows::IsVisible(WindowID::MsgTip) ? dynamic_cast<View*>(UIWindows::Loaded(WindowID::MsgTip)) : nullptr;
}

// ScriptMember returns the cards and their widgets by the names of the fields that scripts know.
script::Value ScriptMember(const MsgBoxTipView& view, std::string_view name) {
  constexpr struct {
    const char *field, *child, *widget = nullptr;
  } kMembers[] = {{"showString", "ShowStringPanel"},
                  {"MsgText", "txt_MsgText", "Text"},
                  {"specialText", "txt_Special", "Text"},
                  {"showHopePanel", "ShowHopeValuePanel"},
                  {"hopeText1", "txt_HopeValue1", "Text"},
                  {"hopeText2", "txt_HopeValue2", "Text"},
                  {"showBuilding", "ShowBuildingValue"},
                  {"buildingValue1", "txt_BuildingValue1", "Text"},
                  {"buildingValue2", "txt_BuildingValue2", "Text"},
                  {"okOrCancel", "TrueOrFalsePanel"},
                  {"okOrCancelText", "txt_TrueOrFalse", "Text"},
                  {"okBtn", "OKBtn", "Button"},
                  {"truePanel", "TruePanel"},
                  {"truePanel_Text", "txt_TrueContent", "Text"},
                  {"truePanel_trueBtn", "TrueBtn", "Button"},
                  {"leftTrueOrFalsePanel", "LeftTrueOrFalsePanel"},
                  {"leftTxt", "txt_LeftTrueOrFalse", "Text"},
                  {"leftOkBtn", "LeftOKBtn", "Button"}};
  for (const auto& member : kMembers) {
    if (member.field != name) continue;
    if (!member.widget) return view.GetGameObject(member.child);
    return view.GetGOComponent(member.child, member.widget);
  }
  throw std::invalid_argument(fmt::format("MsgBoxTipView has no member {}", name));
}

const bool kMsgBoxTipExposed = script::Expose<&ScriptMember>("MsgBoxTipView");

}  // namespace

bool MsgBoxTipView::IsUp() {
  HOOK(&MsgBoxTipView::IsUp);
  const View* box = OpenBox();
  const auto isShown = [](const SubPanel& card) { return IsShownByScale(*card.root); };
  return box && std::any_of(box->subPanels_.begin(), box->subPanels_.end(), isShown);
}

bool MsgBoxTipView::IsAsking(const std::string& question) {
  HOOK(&MsgBoxTipView::IsAsking, question);
  View* box = OpenBox();
  const SubPanel* card = box ? &box->Sub(Kind::OkOrCancel) : nullptr;
  return card && IsShownByScale(*card->root) && card->body->GetText() == WithLineBreaks(question);
}

bool MsgBoxTipView::IsTelling(const std::string& words) {
  HOOK(&MsgBoxTipView::IsTelling, words);
  View* box = OpenBox();
  const auto isShown = [](const SubPanel& card) { return IsShownByScale(*card.root); };
  return box && std::ranges::count_if(box->subPanels_, isShown) == 1 && isShown(box->Sub(Kind::ShowString)) &&
         box->Sub(Kind::ShowString).body->GetText() == WithLineBreaks(words);
}

bool MsgBoxTipView::AwaitsAnAnswer() {
  HOOK(&MsgBoxTipView::AwaitsAnAnswer);
  View* box = OpenBox();
  return box &&
         (IsShownByScale(*box->Sub(Kind::OkOrCancel).root) || IsShownByScale(*box->Sub(Kind::LeftOkOrCanel).root));
}

PanelTables MsgBoxTipView::Tables() {
  auto& [message, hope, okOrCancel, okOnly, building, leftOk] = subPanels_;
  const Action<> close = Act<&View::CloseWindow>(this);
  return {
      .children = {{"ShowStringPanel", message.root},
                   {"txt_MsgText", message.body},
                   {"txt_Special", message.secondLine},
                   {"ChargeBtn", ChargeBtn},
                   {"ShowHopeValuePanel", hope.root},
                   {"txt_HopeValue1", hope.body},
                   {"txt_HopeValue2", hope.secondLine},
                   {"TrueOrFalsePanel", okOrCancel.root},
                   {"txt_TrueOrFalse", okOrCancel.body},
                   {"OKBtn", okOrCancel.ok},
                   {"TruePanel", okOnly.root},
                   {"txt_TrueContent", okOnly.body},
                   {"TrueBtn", okOnly.ok},
                   {"ShowBuildingValue", building.root},
                   {"txt_BuildingValue1", building.body},
                   {"txt_BuildingValue2", building.secondLine},
                   {"LeftTrueOrFalsePanel", leftOk.root},
                   {"txt_LeftTrueOrFalse", leftOk.body},
                   {"LeftOKBtn", leftOk.ok}},
      .captions = {{"txt_Charge", TxT::MsgBox_Charge},
                   {"txt_ShowStringClose", TxT::MsgBox_True},
                   {"txt_trueOrFlalseTrue", TxT::MsgBox_True},
                   {"txt_trueOrFalse_Cancel", TxT::MsgBox_Cancel},
                   {"txt_True", TxT::MsgBox_True},
                   {"txt_LeftOk", TxT::MsgBox_True},
                   {"txt_LeftCancel", TxT::MsgBox_Cancel}},
      .clicks = {{"ChargeBtn", Act<&View::ChargeBtnCallBack>(this)},
                 {"ShowStringCloseBtn", Act<&View::CloseString>(this)},
                 {"ShowHopeValueCloseBtn", Act<&View::CloseHopeValue>(this)},
                 {"CancelBtn", Act<&View::AnswerOtherwise>(this)},
                 {"TrueOrFalseCloseBtn", Act<&View::CloseTrueFalse>(this)},
                 {"TrueCloseBtn", Act<&View::CloseTrue>(this)},
                 {"ShowBuildingValueCloseBtn", Act<&View::CloseBuild>(this)},
                 {"LeftCancelBtn", close},
                 {"LeftTrueOrFalseCloseBtn", {this, [this] { HidePanel(Kind::LeftOkOrCanel); }}}},
  };
}

void MsgBoxTipView::OnCreated() {
  On<&View::ShowMessage>(UIMsgBoxTip::Show);
  On<&View::ShowHope>(UIMsgBoxTip::ShowHope);
  On<&View::ShowBuilding>(UIMsgBoxTip::ShowBuilding);
  On<&View::ShowOkCancel>(UIMsgBoxTip::ShowOkCancel);
  On<&View::ShowOK>(UIMsgBoxTip::ShowOK);
  On<&View::ShowLeftOkCancel>(UIMsgBoxTip::ShowLeftOkCancel);
  On<&View::CloseAll>(UIMsgBoxTip::Hide);
}

void MsgBoxTipView::Initial() {
  HOOK_OVER(&MsgBoxTipView::Initial, UIPanel::Initial, this);
  UIPanel::Initial();
  Hide();
  PerWorld<SceneExits>().done.AddOnce(Act<&View::EndQuestions>(this));
}

void MsgBoxTipView::CloseAll() {
  ClearTitles();
  CloseWindow();
}

// ShowMessage shows the earlier text again if the message has no usable one.
void MsgBoxTipView::ShowMessage(MsgBase& msg) {
  const auto withSpecial = ReadPair<std::string>(msg);
  const auto withType = ReadPair<ShowStringType>(msg);
  const auto withDetails = ReadPair<BoxDetails>(msg);
  const auto* changing = msg.Get<std::function<std::string()>>();
  std::optional<std::string> text;
  if (const int* id = msg.Get<int>()) text = TxTExtensions::String(*id);
  if (const std::string* plain = msg.Get<std::string>()) text = *plain;
  if (withSpecial) text = withSpecial->text;
  if (withType) text = withType->text;
  if (withDetails) text = withDetails->text;
  if (changing) text = (*changing)();
  if (changing && text->empty()) return;

  if (text && CanBeHurt()) {
    noteNow_ = changing ? *changing : nullptr;
    return ShowNote(withSpecial ? *text + "\n" + withSpecial->second : *text);
  }

  SubPanel& panel = Sub(Kind::ShowString);
  if (text) panel.body->SetText(WithLineBreaks(*text));
  if (withSpecial) panel.secondLine->SetText(WithLineBreaks(withSpecial->second));
  Reveal(panel.secondLine->Owner(), withSpecial.has_value());
  Reveal(*ChargeBtn, withType && withType->second == ShowStringType::PB && model::Player().sellsPb);
  ShowWhicPanel(Kind::ShowString);
  if (withDetails) IsAbout(withDetails->second.about);
  OpenWindow();
}

void MsgBoxTipView::ShowNote(const std::string& words) {
  constexpr float kSecondsToRead = 7;
  kit::Node(this).Find("Note").Show().Text(WithLineBreaks(words));
  CancelCalls();
  CallAfter(kSecondsToRead, [this] { kit::Node(this).Find("Note").Hide(); });
  OpenWindow();
}

void MsgBoxTipView::ShowHope(MsgBase& msg) {
  const auto* lines = msg.Get<std::string, std::string>();
  if (!lines) return ShowWhicPanel(Kind::ShowHopeValue);
  CloseBuild();
  ShowExplanation(Kind::ShowHopeValue, lines->Data, lines->Param);
}

void MsgBoxTipView::ShowBuilding(MsgBase& msg) {
  const auto* lines = msg.Get<std::string, std::string>();
  if (!lines) return;
  CloseHopeValue();
  ShowExplanation(Kind::ShowBuilding, lines->Data, lines->Param);
}

void MsgBoxTipView::ShowExplanation(Kind kind, const std::string& first, const std::string& second) {
  Sub(kind).body->SetText(first);
  Sub(kind).secondLine->SetText(WithLineBreaks(second));
  ShowWhicPanel(kind);
  OpenWindow();
}

void MsgBoxTipView::ShowOkCancel(MsgBase& msg) {
  ShowConfirmation(Kind::OkOrCancel, msg);
}

void MsgBoxTipView::ShowOK(MsgBase& msg) {
  ShowConfirmation(Kind::Ok, msg);
}

void MsgBoxTipView::ShowLeftOkCancel(MsgBase& msg) {
  ShowConfirmation(Kind::LeftOkOrCanel, msg);
}

// OK closes the window before the callback runs, so the callback may post the next box.
void MsgBoxTipView::ShowConfirmation(Kind kind, MsgBase& msg) {
  const auto request = ReadConfirmation(msg);
  if (!request) return;
  const BoxDetails& details = request->second;
  SubPanel& panel = Sub(kind);
  panel.body->SetText(WithLineBreaks(request->text));
  panel.isNew = true;
  panel.asker.reset();
  if (kind == Kind::Ok) StandAside(kit::Node(panel.root), CanBeHurt());
  NameAnswers(kind, details);
  kit::Node(panel.ok).Style(StyleOf(details.stake));
  kit::ForgetMark();  // Enter may have been pressed once for the question that this one replaces
  panel.ok->clicked.Clear();
  panel.ok->clicked.Add(Act<&View::CloseWindow>(this));
  Listen::ToClick(&panel.ok->Owner(), details.ok, SoundClip_UI::Normal_btn_c1);
  ShowWhicPanel(kind);
  IsAbout(details.about);
  OpenWindow();
}

void MsgBoxTipView::NameAnswers(Kind kind, const BoxDetails& details) {
  const kit::Node card(Sub(kind).root);
  if (kind == Kind::Ok) card["txt_True"].Text(details.okName);
  if (kind != Kind::OkOrCancel) return;
  card["txt_trueOrFlalseTrue"].Text(details.okName);
  card["txt_trueOrFalse_Cancel"].Text(details.otherName);
  otherwise_ = details.other;
  card["Goods_n"].Show(!details.goods.empty());
  card["Good_n"].Repeat(details.goods, [](kit::Node tile, const ItemInfo& good) {
    items::ShowIcon(tile["Icon_n"], good.itemType, good.itemID);
    tile["Name_n"].Text(items::NameOf(good.itemType, good.itemID));
    tile["Count_n"].Text(good.itemCount);
  });
}

// ShowWhicPanel leaves the other cards as they are, under the new one.
void MsgBoxTipView::ShowWhicPanel(Kind kind) {
  HOOK(&MsgBoxTipView::ShowWhicPanel, this, kind);
  UIWindows::CloseWindow(WindowID::GasBonusPanel);
  IsAbout("");
  // A message with the same words as the new card is hidden, because it would look like a notice that cannot be closed.
  if (kind != Kind::ShowString && Sub(Kind::ShowString).body->GetText() == Sub(kind).body->GetText())
    HidePanel(Kind::ShowString);
  ShowByScale(Sub(kind).root.Get(), true);
  Sub(kind).root->SetAsLastSibling();
  if (auto* body = Sub(kind).root->GetBelow<ui::ScrollView>()) body->SetContentPosition({});
  SetTitle(kind, TxTExtensions::txt(TxT::MsgBoxTitle_Tip));
}

// AnswerOtherwise closes the window before the callback runs, as OK does.
void MsgBoxTipView::AnswerOtherwise() {
  const Action<> other = std::exchange(otherwise_, {});
  CloseWindow();
  if (other) other();
}

// OnFrame finds out which window has asked a question: the one that lies open under the question a frame later. A
// question whose window closes as it asks belongs to the scene.
void MsgBoxTipView::OnFrame() {
  const bool opensMenu = !std::exchange(showsMenu_, UIWindows::IsVisible(WindowID::Menu_Main)) && showsMenu_;
  const kit::Node note = kit::Node(this).Find("Note");
  // A note about the place must not cover a window that the player opens there, such as a stall. All other notes are
  // answers to what the player does, perhaps in such a window.
  if (noteNow_) {
    const std::string words = note.As<Aside>().HasRoom() ? noteNow_() : "";
    if (words.empty()) noteNow_ = nullptr;
    words.empty() ? note.Hide() : note.Text(WithLineBreaks(words));
  }
  if (opensMenu) note.Hide();  // a note would cover the menu's title
  for (const Kind kind : {Kind::OkOrCancel, Kind::LeftOkOrCanel}) {
    SubPanel& question = Sub(kind);
    if (!IsShownByScale(*question.root)) continue;
    if (std::exchange(question.isNew, false)) {
      if (const UIPanel* asker = kit::WindowInFrontOfAllBut(*this)) question.asker = asker;
    } else if (question.asker && !(*question.asker && (*question.asker)->IsVisible())) {
      HidePanel(kind);
    }
  }
}

void MsgBoxTipView::EndQuestions() {
  for (const Kind kind : {Kind::OkOrCancel, Kind::LeftOkOrCanel}) HidePanel(kind);
}

void MsgBoxTipView::HidePanel(Kind kind) {
  ShowByScale(Sub(kind).root.Get(), false);
  SetTitle(kind, "");
}

// SetTitle sets the title of one card. Every card has its own.
void MsgBoxTipView::SetTitle(Kind kind, const std::string& title) {
  const Object* label = Sub(kind).root->FindBelow("txt_title");
  if (auto* text = label ? label->Get<ui::Text>() : nullptr) text->SetText(title);
}

void MsgBoxTipView::ClearTitles() {
  for (size_t kind = 0; kind < subPanels_.size(); ++kind) SetTitle(Kind(kind), "");
}

void MsgBoxTipView::Hide() {
  HOOK_OVER(&MsgBoxTipView::Hide, UIPanel::Hide, this);
  UIPanel::Hide();
  for (size_t kind = 0; kind < subPanels_.size(); ++kind) HidePanel(Kind(kind));
  kit::Node(this).Find("Note").Hide();
}

void MsgBoxTipView::Deactivate() {
  HOOK_OVER(&MsgBoxTipView::Deactivate, UIPanel::Deactivate, this);
  ClearTitles();
  UIPanel::Deactivate();
}

void MsgBoxTipView::Delete() {
  HOOK_OVER(&MsgBoxTipView::Delete, UIPanel::Delete, this);
  ClearTitles();
  UIPanel::Delete();
}

void MsgBoxTipView::ChargeBtnCallBack() {
  HOOK(&MsgBoxTipView::ChargeBtnCallBack, this);
  UIWindows::OpenWindow(WindowID::ChargeShop);
  HidePanel(Kind::ShowString);
}

void MsgBoxTipView::CloseString() {
  HOOK(&MsgBoxTipView::CloseString, this);
  HidePanel(Kind::ShowString);
}

void MsgBoxTipView::CloseHopeValue() {
  HOOK(&MsgBoxTipView::CloseHopeValue, this);
  HidePanel(Kind::ShowHopeValue);
}

void MsgBoxTipView::CloseTrueFalse() {
  HOOK(&MsgBoxTipView::CloseTrueFalse, this);
  HidePanel(Kind::OkOrCancel);
}

void MsgBoxTipView::CloseTrue() {
  HOOK(&MsgBoxTipView::CloseTrue, this);
  HidePanel(Kind::Ok);
}

void MsgBoxTipView::CloseBuild() {
  HOOK(&MsgBoxTipView::CloseBuild, this);
  HidePanel(Kind::ShowBuilding);
}

TYPES(MsgBoxTipView, ShowStringType);
LIVE_FIELDS(MsgBoxTipView, ChargeBtn);
LIVES(Everywhere, MsgTip);

}  // namespace game
