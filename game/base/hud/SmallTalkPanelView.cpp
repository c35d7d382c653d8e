#include "game/base/hud/SmallTalkPanelView.h"

#include "engine/scene/Template.h"
#include "game/base/hud/Headroom.h"
#include "game/framework/ui/kit/Node.h"

namespace game {
namespace {

constexpr float kSecondsPerLine = 2;

Vec3 PointOverHead(const Object& figure) {
  return UIWindows::WorldToCanvasPoint(figure.Position() + Vec3::Up() * 2.5f);
}

// One whose figure is gone stays where it was.
void HangOver(Object& widget, const Object* figure) {
  if (figure) widget.SetPosition(Headroom::Claim(widget, PointOverHead(*figure)));
}

void WriteBubble(Object& bubble, const std::string& words) {
  kit::Node(&bubble).Text(words);
  ui::Rectangle::Of(bubble).ForceLayout();  // it is given its place by its size
}

}  // namespace

PanelTables SmallTalkPanelView::Tables() {
  return {.children = {{"targetIcon", targetIcon},
                       {"talkTran", talkTran},
                       {"multiTalkText", multiTalkTxt},
                       {"talkGroup", multiTalkTxtGroup}}};
}

void SmallTalkPanelView::OnCreated() {
  using Self = SmallTalkPanelView;
  On<&UIPanel::OpenWindow>(UISmallTalkPanel::Show);
  On<&UIPanel::CloseWindow>(UISmallTalkPanel::Hide);
  On<&Self::Mark>(UISmallTalkPanel::AddTarget);
  On<&Self::Unmark>(UISmallTalkPanel::RemoveTarget);
  On<&Self::DoTalk>(UISmallTalkPanel::ShowTalk);
  On<&Self::Say>(UISmallTalkPanel::ShowTalks);
  On<&Self::SayAll>(UISmallTalkPanel::ShowMultiTalk);
}

void SmallTalkPanelView::OnStarted() {
  if (isSimple) Initial();
}

// Nobody opens this window: it is shown from the start.
void SmallTalkPanelView::Initial() {
  HOOK_OVER(&SmallTalkPanelView::Initial, UIPanel::Initial, this);
  InitialBases();
  for (const Ref<Object>& widget : {targetIcon, talkTran, multiTalkTxt}) ShowByScale(widget.Get(), false);
}

void SmallTalkPanelView::Mark(Object* target) {
  targetPos = target;
  ShowTarget = target != nullptr;
}

void SmallTalkPanelView::Unmark() {
  ShowTarget = false;
}

void SmallTalkPanelView::DoTalk(Object* speaker, const std::string& words) {
  HOOK(&SmallTalkPanelView::DoTalk, this, speaker, words);
  if (!speaker) return;
  ShowTalk = true;
  talkPos = speaker;
  ShowByScale(talkTran.Get(), true);
  talkTran->SetPosition(PointOverHead(*speaker));
  WriteBubble(*talkTran, words);
  talkEnds_.Stop();
  talkEnds_ = Run(EndTalk());
}

Routine SmallTalkPanelView::EndTalk() {
  HOOK_ROUTINE(&SmallTalkPanelView::EndTalk, this);
  AWAIT(Seconds(kSecondsPerLine));
  ShowTalk = false;
  ShowByScale(talkTran.Get(), false);
}

void SmallTalkPanelView::Say(Object* speaker, const std::string& line) {
  SayAll(speaker, {line});
}

void SmallTalkPanelView::SayAll(Object* speaker, const std::vector<std::string>& lines) {
  if (speaker) Run(ShowTalkContext(GetTalkTxt(speaker), kSecondsPerLine, lines));
}

int SmallTalkPanelView::GetTalkTxt(Object* speaker) {
  HOOK(&SmallTalkPanelView::GetTalkTxt, this, speaker);
  const int slot = int(std::ranges::find(multiTalk, false, &MultiTalkTxtInfo::isUsing) - multiTalk.begin());
  if (slot == int(multiTalk.size())) {
    Object& bubble = slot == 0 ? *multiTalkTxt : Copy(*multiTalkTxt, multiTalkTxtGroup.Get());
    if (slot > 0) bubble.name = multiTalkTxt->name + std::to_string(slot - 1);
    multiTalk.push_back({.bubble = &bubble});
  }
  MultiTalkTxtInfo& talk = multiTalk[slot];
  talk.followTran = speaker;
  talk.isUsing = true;
  ShowByScale(talk.bubble.Get(), true);
  if (speaker) talk.bubble->SetPosition(PointOverHead(*speaker));
  return slot;
}

Routine SmallTalkPanelView::ShowTalkContext(int slot, float showTime, std::vector<std::string> lines) {
  HOOK_ROUTINE(&SmallTalkPanelView::ShowTalkContext, this, slot, showTime, lines);
  for (const std::string& line : lines) {
    WriteBubble(*multiTalk.at(slot).bubble, line);
    AWAIT(Seconds(showTime));
  }
  multiTalk.at(slot).isUsing = false;
  ShowByScale(multiTalk[slot].bubble.Get(), false);
}

void SmallTalkPanelView::OnLate() {
  if (!targetIcon) return;
  const bool marked = ShowTarget && targetPos && !(ShowTalk && talkPos == targetPos);  // his words take its place
  ShowByScale(targetIcon.Get(), marked);
  if (marked) HangOver(*targetIcon, targetPos.Get());
  if (ShowTalk) HangOver(*talkTran, talkPos.Get());
  for (const MultiTalkTxtInfo& talk : multiTalk)
    if (talk.isUsing) HangOver(*talk.bubble, talk.followTran.Get());
}

TYPES(SmallTalkPanelView, MultiTalkTxtInfo);
LIVE_FIELDS(SmallTalkPanelView, targetIcon, targetPos, talkTran, talkPos, ShowTarget, ShowTalk, multiTalkTxt,
            multiTalkTxtGroup, multiTalk);

}  // namespace game
