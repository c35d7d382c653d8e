// Types what the hero mutters as he starts to search, letter by letter.
#pragma once

#include "engine/scene/Routine.h"
#include "game/battle/hud/HudPanel.h"

namespace game {

class RoleLogTyperInfoPanelView : public HudPanel {
 public:
  float returnTime = 0.1f;  // between two letters
  float closeTime = 1;
  std::vector<std::string> showLog;
  FIELDS(RoleLogTyperInfoPanelView, returnTime, closeTime, showLog)

  // The characters of a line; one that is coloured has its own pair of tags.
  static std::vector<std::string> Letters(std::string_view line);

  void OnCreated() override;

 private:
  void ShowlogInfo(const std::string& line);
  Routine TypeOut();
};

}  // namespace game
