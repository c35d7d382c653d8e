#include "game/tutorial/story/OpeningViews.h"

#include "engine/ui/WidgetTweens.h"

namespace game {
namespace {

constexpr int kDashes = 6;

}  // namespace

void TeachUICarView::OnCreated() {
  On<&UIPanel::Show>(TeachSceneUI::ShowCarUI);
  On<&UIPanel::Hide>(TeachSceneUI::HideCarUI);
}

void TeachUICarView::OnStarted() {
  if (isSimple) Initial();
}

// The dashboard is shown from the start.
void TeachUICarView::Initial() {
  HOOK_OVER(&TeachUICarView::Initial, UIPanel::Initial, this);
  InitialBases();
  dashes_ = kit::Node(this)["Dash_n"].Copies(kDashes);
}

void TeachUICarView::OnFrame() {
  if (!IsShownByScale(Owner())) return;
  constexpr float kSecondsPerBlink = 0.9f, kUnlit = 0.25f;
  const bool isLit = std::fmod(Clock::Time(), kSecondsPerBlink) < kSecondsPerBlink / 2;
  kit::Node(this)["Engine_n"].Tint(kit::ColorOf(kit::Ink::Short).WithAlpha(isLit ? 1 : kUnlit));
  DriveOn();
}

// Perspective: a point n times as far ahead as the windscreen's lower edge is drawn at 1/n of the edge's distance from
// the horizon.
void TeachUICarView::DriveOn() {
  constexpr float kLowerEdge = -190, kWidthByDrop = 0.28f;  // the horizon is at 0
  constexpr float kLength = 0.7f, kGap = 1.5f, kGapsPerSecond = 1.4f;
  const auto heightAt = [](float distance) { return kLowerEdge / std::max(distance, 1.0f); };
  float begin = 1 - kLength + kGap * (1 - std::fmod(Clock::Time() * kGapsPerSecond, 1.0f));
  for (const kit::Node& dash : dashes_) {
    const float near = heightAt(begin), far = heightAt(begin + kLength);
    auto& box = dash.As<ui::Rectangle>();
    box.SetAnchoredPosition({0, (near + far) / 2});
    box.SetSize({-near * kWidthByDrop, far - near});
    begin += kGap;
  }
}

PanelTables TeachUIBlackScreenView::Tables() {
  return {.children = {{"Up", up}, {"Down", down}}};
}

void TeachUIBlackScreenView::OnCreated() {
  On<&TeachUIBlackScreenView::OpenEyes>(TeachSceneUI::ShowStartBlackScreen);
  On<&TeachUIBlackScreenView::ShutEyes>(TeachSceneUI::HideStartBlackScreen);
}

void TeachUIBlackScreenView::OnStarted() {
  if (isSimple) Initial();
}

// The eyes are closed at the start.
void TeachUIBlackScreenView::Initial() {
  HOOK_OVER(&TeachUIBlackScreenView::Initial, UIPanel::Initial, this);
  InitialBases();
}

void TeachUIBlackScreenView::OpenEyes() {
  MoveLids(620);
  SendMsgEasy(QuestEvent::QuestDo);
}

void TeachUIBlackScreenView::ShutEyes() {
  MoveLids(0);
  SendMsgEasy(QuestEvent::QuestDo);
}

void TeachUIBlackScreenView::MoveLids(float apart) {
  constexpr float kSeconds = 0.8f;
  tween::MoveAnchored(*up, {0, apart}, kSeconds);
  tween::MoveAnchored(*down, {0, -apart}, kSeconds);
}

TYPES(TeachUICarView, TeachUIBlackScreenView);

}  // namespace game
