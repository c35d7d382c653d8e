#include "game/tutorial/story/TalkView.h"

#include "engine/core/Strings.h"
#include "engine/ui/WidgetTweens.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Texts.h"
#include "game/framework/ui/kit/Node.h"

namespace game {
namespace {

constexpr float kSecondsPerLetter = 0.05f;
constexpr float kSecondsToRead = 1;  // for a player who still strikes when the fight is over
constexpr int kEnd = -1;

}  // namespace

TalkCtrl::TalkCtrl(UIPanel* view) : bases(view) {
  HOOK_NEW(view);
  const kit::Node window(view);
  panel = window["Bg_n"].Get();
  showText = &window["Text"].As<ui::Text>();
  tip = window["Tip"].Get();
  kit::Node(panel).Hide();
  kit::Node(tip).Hide();
  showText->SetText("");
}

void TalkCtrl::ShowTalk(int line) {
  HOOK(&TalkCtrl::ShowTalk, this, line);
  const auto* row = StaticData::Current().StaticFix<StoryFix>(line);
  if (!row || row->id == kEnd) return;
  kit::Node(panel).Show();
  kit::Node(tip).Hide();
  readCheck = false;
  showText->SetText("");
  const float seconds = float(CountCharacters(row->talkValue)) * kSecondsPerLetter;
  const Tween typing = tween::Typewrite(*showText, row->talkValue, seconds);
  Tween::Sequence(*showText).Append(typing).Wait(kSecondsToRead).Call([this, alive = bases, next = row->nextId] {
    if (!alive) return;
    kit::Node(tip).Show();
    nextId = next;
    readCheck = true;
  });
}

void TalkCtrl::OnPointerDown() {
  HOOK(&TalkCtrl::OnPointerDown, this);
  if (!std::exchange(readCheck, false)) return;
  kit::Node(tip).Hide();
  nextId == kEnd ? MsgCenter::SendMsgEasy(UITalk::Hide) : MsgCenter::SendMsgEasy(UITalk::Show, nextId);
}

void TalkCtrl::HideTalk() {
  HOOK(&TalkCtrl::HideTalk, this);
  showText->SetText("");
  kit::Node(panel).Hide();
  MsgCenter::SendMsgEasy(QuestEvent::QuestDo);
}

void TalkView::OnCreated() {
  On<&TalkView::ShowLine>(UITalk::Show);
  On<&TalkView::HideBox>(UITalk::Hide);
  On<&TalkView::ChangeImage>(UITalk::ChangeImage);
  On<&TalkView::HideImage>(UITalk::HideImage);
}

void TalkView::OnStarted() {
  if (isSimple) Initial();
}

void TalkView::Initial() {
  HOOK_OVER(&TalkView::Initial, UIPanel::Initial, this);
  InitialBases();  // no message opens this window: it is shown from the start, with its box hidden
  icon = &kit::Node(this)["RoleIcon"].As<ui::Image>();
  ctrl = std::make_shared<TalkCtrl>(this);
  Listen::ToClick(kit::Node(this)["TouchCheck"].Get(), Action<>(this, [this] { ctrl->OnPointerDown(); }), std::nullopt);
}

void TalkView::OnFrame() {
  if (ctrl) kit::Node(this)["TouchCheck"].Enable(ctrl->readCheck);
}

void TalkView::ChangeImage(const std::string& atlas, const std::string& sprite) {
  HOOK(&TalkView::ChangeImage, this, atlas, sprite);
  kit::Node(icon).Show().Icon(atlas, sprite);
}

void TalkView::HideImage() {
  HOOK(&TalkView::HideImage, this);
  kit::Node(icon).Hide();
}

TYPES(TalkView, TalkCtrl);

}  // namespace game
