// PlacePreview shows a plan as it is built, without a battle: ./play --scene PlacePreview. Its scene file names the
// place.
#pragma once

#include "game/Common.h"
#include "game/core/GameSceneID.h"

namespace game {

class PlacePreview : public Component {
 public:
  GameSceneID scene = GameSceneID::PVP_Plumbum_Pak;
  FIELDS(PlacePreview, scene)

  void OnStarted() override;
};

}  // namespace game
