#include "game/tutorial/story/OpeningViews.h"

#include "engine/ui/WidgetTweens.h"

namespace game {
namespace {

struct Lamp {
  const char* name;
  kit::Ink ink;
  float goesOutAfter;  // seconds: the engine coughs then (Sound/van_stall)
};

constexpr Lamp kLamps[] = {
    {"Battery_n", kit::Ink::Short, 0.5f}, {"Ice_n", kit::Ink::Cold, 1.2f}, {"Engine_n", kit::Ink::Short, 1.9f}};

}  // namespace

void TeachUICarView::OnCreated() {
  On<&TeachUICarView::SwitchOn>(TeachSceneUI::ShowCarUI);
  On<&TeachUICarView::Stall>(TeachSceneUI::HideCarUI);
}

void TeachUICarView::OnStarted() {
  if (isSimple) Initial();
}

// The dashboard is shown from the start.
void TeachUICarView::Initial() {
  HOOK_OVER(&TeachUICarView::Initial, UIPanel::Initial, this);
  InitialBases();
}

void TeachUICarView::SwitchOn() {
  stalledAt_.reset();
  Show();
}

void TeachUICarView::OnFrame() {
  if (!IsShownByScale(Owner())) return;
  constexpr float kSecondsPerBlink = 0.9f, kUnlit = 0.15f, kSpeed = 0.3f;
  constexpr float kSecondsToStop = 3;  // the eyes are shut by then
  const float stalled = stalledAt_ ? Clock::Time() - *stalledAt_ : 0;
  const bool blinks = std::fmod(Clock::Time(), kSecondsPerBlink) < kSecondsPerBlink / 2;
  for (const Lamp& lamp : kLamps) {
    const bool isLit = stalled < lamp.goesOutAfter && (blinks || lamp.name != std::string_view("Engine_n"));
    kit::Node(this)[lamp.name].Tint(kit::ColorOf(lamp.ink).WithAlpha(isLit ? 1 : kUnlit));
  }
  kit::Node(this)["Speed_n"].Fill(kSpeed * (1 - stalled / kSecondsToStop));
  if (stalled >= kSecondsToStop) Hide();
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
