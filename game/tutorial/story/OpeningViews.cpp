#include "game/tutorial/story/OpeningViews.h"

#include "engine/ui/WidgetTweens.h"

namespace game {

void TeachUICarView::OnCreated() {
  On<&UIPanel::Show>(TeachSceneUI::ShowCarUI);
  On<&UIPanel::Hide>(TeachSceneUI::HideCarUI);
}

void TeachUICarView::OnStarted() {
  if (isSimple) Initial();
}

// It is seen from the start.
void TeachUICarView::Initial() {
  HOOK_OVER(&TeachUICarView::Initial, UIPanel::Initial, this);
  InitialBases();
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

// The eyes are shut at first.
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
