// FOVCenter hides the other players wherever the fog of war lies, except those who have just traded blows with the
// local player.
#pragma once

#include "game/battle/views/ViewPlayer.h"
#include "game/battle/vision/fov.h"
#include "game/framework/Timer.h"

namespace game {

class PlaceDrawing;

class FOVCenter : public Component {
 public:
  Ref<fov> center;
  std::vector<Ref<ViewPlayer>> forceViews;
  FIELDS(FOVCenter, center, forceViews)

  // Cover lays the fog over a place, cell on cell. Walls, hedges and things as large as a van block the sight.
  static FOVCenter& Cover(const PlaceDrawing& drawing);

  // ForceView shows the player for `time` seconds from now, whatever was asked before.
  void ForceView(ViewPlayer* player, float time);
  Dictionary<ViewPlayer*, Timer*> Dict() const;  // the timers of the players who were ever shown so

  void OnCreated() override;
  void OnStep() override;

 private:
  std::vector<std::pair<Ref<ViewPlayer>, std::unique_ptr<Timer>>> dict;
};

}  // namespace game
