// PVPGamePlayView shows the rules of the place, at the left, until they have been read. The time until dusk and, on
// a stop, the count of the boxes that are left stay. If there is neither, it folds to a button.
#pragma once

#include "game/battle/hud/HudPanel.h"
#include "game/core/LevelScene.h"

namespace game {

class PVPGamePlayView : public HudPanel {
 public:
  int count = 0, maxCount = 0;
  FIELDS(PVPGamePlayView, count, maxCount)

  PanelTables Tables() override;
  void OnCreated() override;
  void Initial() override;
  void OnStarted() override;

  void SetPVPSceneInitialPalyNotes(GameSceneID place);
  void SetOfflinePveSceneInitialPlayNotes();
  void SetBoxSurplusNumInitialDesc();
  void ShowPlayNotesPanel();
  void HidePlayNotesPanel();
  void OnCloseBtnDown();

 private:
  void Init(GameSceneID place);
  void UpdateBoxNum();
  void TellTips();
  void StrikeOutTask();
  void ShowNotesOfStop(bool withItsTask);
  void ShowNotes(const std::string& place, const std::string& notes);
  void ShowForGood();
  void PressTitle();
  void PressMinus();
  bool TellsMore() const;
  void Fold();
  void FoldRules();
  void OfferCross();
  Routine TellOfDusk();
  Routine FoldOnceRead();

  RoutineHandle dusk_, folding_;
  std::string place_;  // its name
};

}  // namespace game
