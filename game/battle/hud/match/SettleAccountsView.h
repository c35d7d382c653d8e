// SettleAccountsView says how the match ended for the player, and counts down to the way home. It shows the hero at the
// place of the match, and names the hope that the server will give.
#pragma once

#include "engine/scene/Routine.h"
#include "game/battle/entities/PlayerEntity.h"
#include "game/battle/entities/TruthData.h"
#include "game/battle/hud/HudPanel.h"

namespace game {

class SettleAccountsView : public HudPanel {
 public:
  int defaultBackTime = 0;  // seconds
  bool back = false;        // the way home has been asked for
  FIELDS(SettleAccountsView, defaultBackTime, back)

  PanelTables Tables() override;
  void OnCreated() override;
  void Initial() override;

  void GoToBuildScene();
  Routine AutoBack();

 private:
  void SetAcccountData(const AcccountData& record);
  void ShowHeroAtPlace(const std::string& pose, Color light);
  void Open(bool failure);
  void OpenAsWon() { Open(false); }
  void Remove();

  std::string sound_ = "Sound/victory";
};

}  // namespace game
