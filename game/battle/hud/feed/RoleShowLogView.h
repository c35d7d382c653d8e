// RoleShowLogView shows short notices that slide in at the right, below or beside the map: too heavy, nothing found,
// out of breath.
#pragma once

#include "game/battle/hud/HudPanel.h"

namespace game {

class RoleShowLogView : public HudPanel {
 public:
  float showCD = 0.2f;
  FIELDS(RoleShowLogView, showCD, count, currInfos)

  void OnCreated() override;
  void Initial() override;
  void ShowInfo(const std::string& words);

 private:
  void ShowNowAndThen(const std::string& words);
  void FlyTo(const std::string& words);

  int count = 0;                       // notices that wait or are on the screen
  std::vector<Ref<Object>> currInfos;  // notices on the screen, the oldest first
  std::string latest_;                 // the words of the latest notice, even if it still waits
  WidgetPool gridPool;
  double quietUntil_ = 0;
};

}  // namespace game
