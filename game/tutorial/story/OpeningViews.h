// What covers the prologue's first and last pictures: the van's dashboard, and the hero's eyelids.
#pragma once

#include "engine/ui/Rectangle.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

// TeachUICarView has the dashboard. HideCarUI is sent when the engine stalls: the lamps go out one after another, then
// the dashboard is hidden.
class TeachUICarView : public UIPanel {
 public:
  bool isSimple = false;
  FIELDS(TeachUICarView, isSimple)

  void OnCreated() override;
  void OnStarted() override;
  void Initial() override;
  void OnFrame() override;

 private:
  void SwitchOn();
  void Stall() { stalledAt_ = Clock::Time(); }

  std::optional<float> stalledAt_;
};

// TeachUIBlackScreenView has the eyelids. ShowStartBlackScreen opens the eyes and HideStartBlackScreen closes them.
// Each counts as a step of the story at once.
class TeachUIBlackScreenView : public UIPanel {
 public:
  Ref<ui::Rectangle> up, down;
  bool isSimple = false;
  FIELDS(TeachUIBlackScreenView, up, down, isSimple)

  PanelTables Tables() override;
  void OnCreated() override;
  void OnStarted() override;
  void Initial() override;

 private:
  void OpenEyes();
  void ShutEyes();
  void MoveLids(float apart);
};

}  // namespace game
