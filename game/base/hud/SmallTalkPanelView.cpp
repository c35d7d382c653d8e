#include "game/base/hud/SmallTalkPanelView.h"

#include "engine/scene/Template.h"
#include "engine/ui/Canvases.h"
#include "game/framework/ui/kit/Node.h"

namespace game {
namespace {

constexpr float kSecondsPerLine = 2;

Vec3 PointOverHead(const Object& figure) {
  return UIWindows::WorldToCanvasPoint(figure.Position() + Vec3::Up() * 2.5f);
}

// The bubble keeps away from the edges of the screen, and its tail points at the speaker. If the speaker is gone, the
// bubble stays where it is.
void HangBubble(Object& bubble, const Object* speaker, Object& field, Headroom::Side& side) {
  if (!speaker) return;
  const Vec3 wanted = PointOverHead(*speaker);
  const ui::Area figure = Headroom::FigureAt(speaker->Position());
  bubble.SetPosition(Headroom::ClaimTalk(figure, wanted, ui::Rectangle::Of(field).ScreenArea(), bubble, side));
  Headroom::PointTail(bubble, figure.Center(), side);
}

void WriteBubble(Object& bubble, const std::string& words) {
  kit::Node(&bubble).Text(words);
  ui::Rectangle::Of(bubble).ForceLayout();  // its place depends on its size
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

// No code opens this window: it is visible from the start.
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

Object* SmallTalkPanelView::TargetAt(Vec2 onScreen) const {
  HOOK(&SmallTalkPanelView::TargetAt, this, onScreen);
  if (!targetPos || !targetIcon || !ui::IsShown(*targetIcon)) return nullptr;
  const bool isMeant = ui::Rectangle::Of(*targetIcon).ScreenArea().Contains(onScreen) ||
                       Headroom::FigureAt(targetPos->Position()).Contains(onScreen);
  return isMeant ? targetPos.Get() : nullptr;
}

void SmallTalkPanelView::DoTalk(Object* speaker, const std::string& words) {
  HOOK(&SmallTalkPanelView::DoTalk, this, speaker, words);
  if (!speaker) return;
  ShowTalk = true;
  talkPos = speaker;
  talkSide_ = {};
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
  talk.side = {};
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
  // The figure's bubble replaces the mark.
  const bool marked = ShowTarget && targetPos && !(ShowTalk && talkPos == targetPos);
  ShowByScale(targetIcon.Get(), marked);
  Headroom::Side markSide{};  // it stays for long, and so returns over the head as soon as there is room
  if (marked) HangBubble(*targetIcon, targetPos.Get(), *multiTalkTxtGroup, markSide);
  if (ShowTalk) HangBubble(*talkTran, talkPos.Get(), *multiTalkTxtGroup, talkSide_);
  for (MultiTalkTxtInfo& talk : multiTalk)
    if (talk.isUsing) HangBubble(*talk.bubble, talk.followTran.Get(), *multiTalkTxtGroup, talk.side);
}

TYPES(SmallTalkPanelView, MultiTalkTxtInfo);
LIVE_FIELDS(SmallTalkPanelView, targetIcon, targetPos, talkTran, talkPos, ShowTarget, ShowTalk, multiTalkTxt,
            multiTalkTxtGroup, multiTalk);
LIVES(InTheMotel, SmallTalkPanel);

}  // namespace game
