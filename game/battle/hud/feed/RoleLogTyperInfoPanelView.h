// RoleLogTyperInfoPanelView types what the hero mutters at the start of a search, letter by letter. In a brawl the hero
// falls silent, because the bubble would cover names and health bars.
#pragma once

#include "engine/scene/Routine.h"
#include "game/battle/hud/HudPanel.h"

namespace game {

class RoleLogTyperInfoPanelView : public HudPanel {
 public:
  float returnTime = 0.1f;  // seconds between two letters
  float closeTime = 1;
  std::vector<std::string> showLog;
  FIELDS(RoleLogTyperInfoPanelView, returnTime, closeTime, showLog)

  // Letters splits a line into its characters. Each coloured character gets its own pair of tags.
  static std::vector<std::string> Letters(std::string_view line);

  void OnCreated() override;
  void OnLate() override;

 private:
  void ShowlogInfo(const std::string& line);
  Routine TypeOut();
};

}  // namespace game
