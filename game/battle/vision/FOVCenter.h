// Hides the other players wherever the fog of war lies, but for those who have just traded blows with the local one.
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

  // Lays the fog over a place, cell on cell. Walls, hedges and what is as large as a van block the sight.
  static FOVCenter& Cover(const PlaceDrawing& drawing);

  void ForceView(ViewPlayer* player, float time);  // from now, whatever was asked before

  void OnCreated() override;
  void OnStep() override;

 private:
  std::vector<std::pair<Ref<ViewPlayer>, std::unique_ptr<Timer>>> dict;
};

}  // namespace game
