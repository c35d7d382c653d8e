#include "game/tutorial/talk/TeachView.h"

#include "engine/core/Strings.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/WidgetTweens.h"
#include "game/data/tables/StaticData.h"
#include "game/framework/ui/kit/Node.h"
#include "game/framework/ui/kit/Talk.h"
#include "game/tutorial/steps/TeachRequest.h"
#include "game/tutorial/talk/TeachController.h"

namespace game {
namespace {

constexpr TxT kDone{25001};

// The portraits that the actions Enter and Exit show, by key. The four heroes have portraits of their own.
constexpr std::pair<int, const char*> kVisitors[] = {{1001, "jinlian_1001"}, {1002, "ximen_1002"},
                                                     {1003, "wangpo_1003"},  {1004, "wuda_1004"},
                                                     {1005, "caizhu_1005"},  {1006, "wusong_1006"}};

ui::SpritePtr VisitorOf(int key) {
  for (const auto& [id, picture] : kVisitors)
    if (const ui::SpritePtr sprite = id == key ? ui::Sprite::Find(picture) : nullptr) return sprite;
  return ui::Sprite::Find(fmt::format("Portraits/{}_big", key));
}

std::vector<std::string> Letters(std::string_view words) {
  std::vector<std::string> letters;
  while (!words.empty()) AppendCharacter(letters.emplace_back(), PopCharacter(words));
  return letters;
}

// SplitAtTags splits a line at each "<" and ">". Every second part is the inside of a tag.
std::vector<std::string_view> SplitAtTags(std::string_view line) {
  std::vector<std::string_view> parts;
  for (size_t end = 0; end != line.npos;) {
    end = line.find_first_of("<>");
    parts.push_back(line.substr(0, end));
    if (end != line.npos) line.remove_prefix(end + 1);
  }
  return parts;
}

// The line without its tags, as the player reads it.
std::string Plain(std::string_view line) {
  std::string plain;
  bool inTag = false;
  for (const char each : line) {
    if (each == '<') inTag = true;
    if (!inTag) plain += each;
    if (each == '>') inTag = false;
  }
  return plain;
}

std::vector<std::string> ColouredLetters(std::string_view line) {
  const std::vector<std::string_view> parts = SplitAtTags(line);
  std::vector<std::vector<std::string>> lists;
  for (const std::string_view part : parts) lists.push_back(Letters(part));
  for (size_t closing = 2; closing < parts.size(); ++closing) {
    if (parts[closing] != "/color") continue;
    const std::string tag(parts[closing - 2]);
    for (std::string& letter : lists[closing - 1])
      letter = TxTExtensions::txt_f(TxT::pvpTip_addColorString, tag, letter);
    lists[closing - 2].clear();
    lists[closing].clear();
  }
  std::vector<std::string> all;
  for (const auto& list : lists) all.insert(all.end(), list.begin(), list.end());
  return all;
}

}  // namespace

ui::SpritePtr ActionRoleExtensions::sprite(ActionRoleIcon icon) {
  HOOK(&ActionRoleExtensions::sprite, icon);
  if (icon == ActionRoleIcon::None || EnumName(icon) == std::to_string(int(icon))) return nullptr;
  const std::string who = icon == ActionRoleIcon::OldMan ? "oldman" : std::to_string(int(icon));
  return UIPanel::Sprite("Reusing_TeachIcon_Atlas", who + "_big");
}

TeachCtrl::TeachCtrl(TeachView* panel) : view(panel) {
  HOOK_NEW(panel);
  TeachController::Instance().LoadActionData();
  Restore();
}

void TeachCtrl::Restore() {
  const auto& position = *TeachController::Instance().currAction();
  if (position.isNew || position.bg.empty()) return;
  bg = position.bg;
  view->bg->SetSprite(ui::Sprite::Find(bg));
  const auto put = [](bool shown, const Ref<ui::Image>& portrait, int key) {
    if (!shown) return;
    portrait->SetSprite(VisitorOf(key));
    portrait->SetNativeSize();
    portrait->Owner().SetActive(true);
  };
  put(isLeft = position.isLeft, view->left, leftSpriteID = position.leftSpriteID);
  put(isRight = position.isRight, view->right, rightSpriteID = position.rightSpriteID);
}

void TeachCtrl::NextLog() {
  HOOK(&TeachCtrl::NextLog, this);
  if (view->talk) view->talk->Show();
}

void TeachCtrl::SelectClick() {
  HOOK(&TeachCtrl::SelectClick, this);
  ShowByScale(view->selections.Get(), false);
}

void TeachCtrl::ShowSelection(const std::vector<TeachSelectionData>& choices) {
  HOOK(&TeachCtrl::ShowSelection, this, choices);
  kit::Node(view->selection).Repeat(choices, [](kit::Node row, const TeachSelectionData& choice) {
    row.Get()->GetOrAdd<TeachSelectItem>().InitSelect(choice);
  });
}

void TeachCtrl::ChangeBG(const std::string& picture) {
  HOOK(&TeachCtrl::ChangeBG, this, picture);
  constexpr float kSeconds = 0.5f;
  bg = picture;
  view->bg->Owner().SetActive(true);
  tween::Colour(*view->bg, Color::Hex(0x000000), kSeconds).OnComplete([image = view->bg, picture] {
    if (!image) return;
    image->SetSprite(ui::Sprite::Find(picture));
    tween::Colour(*image, Color::Hex(0xFFFFFF), kSeconds);
  });
  view->AllowNext(true);
  SetUIData();
}

void TeachCtrl::Enter(const TeachTalkAction& action) {
  HOOK(&TeachCtrl::Enter, this, action);
  const bool onLeft = action.whichInOrOut == WhichEnterOrExit::Left;
  ui::Image& portrait = onLeft ? *view->left : *view->right;
  portrait.SetSprite(VisitorOf(action.nameID));
  portrait.SetNativeSize();
  portrait.Owner().SetActive(true);
  portrait.color = portrait.color.WithAlpha(0);
  tween::Fade(portrait, 1, 1);
  (onLeft ? isLeft : isRight) = true;
  (onLeft ? leftSpriteID : rightSpriteID) = action.nameID;
  view->AllowNext(true);
  SetUIData();
}

void TeachCtrl::Exit(const TeachTalkAction& action) {
  HOOK(&TeachCtrl::Exit, this, action);
  const bool onLeft = action.whichInOrOut == WhichEnterOrExit::Left;
  tween::Fade(onLeft ? *view->left : *view->right, 0, 0.5f);
  (onLeft ? isLeft : isRight) = false;
  view->AllowNext(true);
  SetUIData();
}

void TeachCtrl::SetUIData() {
  HOOK(&TeachCtrl::SetUIData, this);
  TeachController::Instance().SetCurrUIActionDate(isLeft, isRight, leftSpriteID, rightSpriteID, bg);
}

PanelTables TeachView::Tables() {
  return {.children = {{"dialog", dialog},
                       {"selections", selections},
                       {"TeachSelectItem", selection},
                       {"left", lastBtn},
                       {"txt_Name", logName},
                       {"txt_Log", log},
                       {"next", next},
                       {"Left", left},
                       {"Right", right},
                       {"BG", bg}},
          .captions = {{"txt_Jump", TxT::Teach_Skip}, {"txt_JumpAll", TxT::Teach_skipStory}},
          .clicks = {{"dialog", Act<&TeachView::TurnPage>(this)},
                     {"next", [this] { ctrl->NextLog(); }},
                     {"CloseBtn", Act<&TeachView::CloseBtnCallBack>(this)},
                     {"JumpBtn", Act<&TeachView::Jump>(this)},
                     {"JumpAllBtn", [this] { kit::AskForGood(kSkipLessons, Act<&TeachView::JumpAll>(this)); }}}};
}

void TeachView::OnCreated() {
  On<&TeachView::Open>(TeachLog::Show);
  On<&TeachView::CloseWindow>(TeachLog::Hide);
  On<&TeachView::Remove>(TeachLog::Delete);
  On<&TeachView::ShowChoices>(TeachLog::ShowSelections);
  On<&TeachView::ShowAction>(TeachLog::Action);
}

void TeachView::Initial() {
  HOOK_OVER(&TeachView::Initial, UIPanel::Initial, this);
  UIPanel::Initial();
  const kit::Node window(this);
  for (const char* hidden : {"CloseBtn", "JumpBtn", "left", "Left", "Right", "BG"}) window[hidden].Hide();
  ShowByScale(dialog.Get(), false);
  ShowByScale(selections.Get(), false);
  ClearWords();
  ctrl = std::make_shared<TeachCtrl>(this);
}

// The talk is drawn over the menus, so it hides while one is open.
void TeachView::OnFrame() {
  constexpr WindowID kMenus[] = {WindowID::Menu_Main, WindowID::Menu_Sys, WindowID::Menu_Key};
  const bool shown = std::ranges::none_of(kMenus, &UIWindows::IsVisible);
  ShowByScale(kit::Node(this)["All_n"].Get(), shown);
}

void TeachView::TurnPage() {
  if (_showlog.IsRunning()) return FinishLine();
  if (IsShownByScale(*dialog) && IsShownByScale(next->Owner())) ctrl->NextLog();
}

void TeachView::Hide() {
  HOOK_OVER(&TeachView::Hide, UIPanel::Hide, this);
  UIPanel::Hide();
  ClearWords();
  for (const Ref<ui::Image>& picture : {right, left, bg}) {
    picture->SetSprite(nullptr);
    picture->Owner().SetActive(false);
  }
}

void TeachView::Open() {
  ClearWords();
  OpenWindow();
}

void TeachView::Remove() {
  UIWindows::DeleteWindow(WindowID::TeachLogPanel);
}

void TeachView::ClearWords() {
  _showlog.Stop();
  logName->SetText("");
  log->SetText("");
}

void TeachView::AllowNext(bool allowed) {
  ShowByScale(&next->Owner(), allowed);
}

void TeachView::FinishLine() {
  if (!_showlog.IsRunning()) return;
  _showlog.Stop();
  std::string all;
  for (const std::string& letter : showLog) all += letter;
  log->SetText(all);
  AllowNext(true);
}

void TeachView::Jump() {
  HOOK(&TeachView::Jump, this);
  if (talk) talk->JumpThis();
}

void TeachView::JumpAll() {
  HOOK(&TeachView::JumpAll, this);
  TeachRequest::SkipLessons();
}

void TeachView::CloseBtnCallBack() {
  HOOK(&TeachView::CloseBtnCallBack, this);
  CloseWindow();
}

void TeachView::ShowChoices(const std::vector<TeachSelectionData>& choices) {
  OpenWindow();
  ctrl->ShowSelection(choices);
  ShowByScale(dialog.Get(), false);
  ShowByScale(selections.Get(), true);
}

void TeachView::ShowAction(TeachTalk* from, const TeachTalkAction& action) {
  talk = from;
  AllowNext(false);
  OpenWindow();
  ShowByScale(dialog.Get(), true);
  ShowByScale(selections.Get(), false);
  switch (action.actionEvent) {
    case ActionEvent::None:
      return from->Show();
    case ActionEvent::Enter:
      return ctrl->Enter(action);
    case ActionEvent::Exit:
      return ctrl->Exit(action);
    case ActionEvent::ChangeBG:
      ctrl->ChangeBG(action.Bg);
      return from->Show();
    case ActionEvent::Log:
      return Say(action);
    case ActionEvent::completion:
      from->Completion(from->actionID);
      Log::Info("完成了：{}", action.completionID);
      return from->Show();
  }
}

void TeachView::Say(const TeachTalkAction& action) {
  StaticData& tables = StaticData::Current();
  const ui::SpritePtr face = ActionRoleExtensions::sprite(action.roleIcon);
  left->SetSprite(face);
  left->Owner().SetActive(face != nullptr);
  logName->SetText(action.isTest ? action.nameTex : tables.GetTeachUIString(action.nameID));
  log->SetText("");
  StartShow(action.isTest ? action.logTex : tables.GetTeachUIString(action.logID));
}

void TeachView::StartShow(const std::string& line) {
  HOOK(&TeachView::StartShow, this, line);
  showLog = ColouredLetters(line);
  BreakLine(Plain(line));
  _showlog.Stop();
  _showlog = Run(TypeLine());
}

// BreakLine breaks the line at the last space before the edge, so that no word jumps to the next line while it is
// typed.
void TeachView::BreakLine(const std::string& plain) {
  ui::Rectangle& place = ui::Rectangle::Of(log->Owner());
  place.ForceLayout();
  const float width = std::floor(std::abs(place.Size().x));
  const std::vector<std::string> letters = Letters(plain);
  float sum = 0;
  std::optional<size_t> lastSpace;
  for (size_t at = 0; at < std::min(letters.size(), showLog.size()); ++at) {
    if (letters[at] == " ") {
      lastSpace = at;
      sum += GetWordSize(" ");
    }
    sum += GetWordSize(letters[at]);
    if (!lastSpace || sum <= width) continue;
    showLog[*std::exchange(lastSpace, std::nullopt)].assign(1, '\n');
    sum = 0;
  }
}

float TeachView::GetWordSize(const std::string& word) const {
  HOOK(&TeachView::GetWordSize, this, word);
  float size = 0;
  for (std::string_view rest = word; !rest.empty();) size += log->Advance(PopCharacter(rest));
  return size;
}

Routine TeachView::TypeLine() {
  for (size_t typed = 0; typed < showLog.size(); ++typed) {
    log->SetText(log->GetText() + showLog[typed]);
    AWAIT(Seconds(waitLogTime));
  }
  AllowNext(true);
}

void TeachSelectItem::InitSelect(const TeachSelectionData& choice) {
  HOOK(&TeachSelectItem::InitSelect, this, choice);
  next = choice.node;
  const kit::Node row(this);
  row["txt_Select"].Text(choice.isTest ? choice.nameTex : TxTExtensions::txt(TxT(choice.nameID)));
  const auto* talk = dynamic_cast<TeachTalk*>(next.Get());
  row["txt_Complete"].Text(talk ? TxTExtensions::txt_f(kDone, int(talk->completionRate * 100 + 0.5f)) : "");
  row.OnClick(Act<&TeachSelectItem::ClickCallBack>(this));
}

void TeachSelectItem::ClickCallBack() {
  HOOK(&TeachSelectItem::ClickCallBack, this);
  if (next) next->StartShow();
}

TYPES(TeachView, TeachCtrl, TeachSelectItem);

}  // namespace game
