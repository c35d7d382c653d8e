// IBaseScene is what the handlers may ask of the current scene when it is the motel.
#pragma once

#include "game/framework/MessageIds.h"

namespace game {

// PlaceAnswer::Refused: a request to build or to move a building has ended without a building.
MESSAGE_GROUP(PlaceAnswer, 40377, 40379, Refused)

class IBaseScene {
 public:
  // UpdateBgm starts the music that fits the time of day and the gramophone.
  virtual void UpdateBgm() = 0;

 protected:
  ~IBaseScene() = default;
};

}  // namespace game
