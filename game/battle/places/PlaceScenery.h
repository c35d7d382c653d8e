// PlaceScenery is what stands and lies in a battle's place and never moves, for the code that draws it. Things are not
// scenery: they come with their records.
#pragma once

#include "game/battle/places/PlaceDrawing.h"

namespace game {

struct PlaceScenery {
  struct Piece {
    std::string model{};  // below content/Models
    Vec3 at{};
    float turn = 0;
    bool isFloor = false;  // flat, so it need not cast a shadow
  };

  struct Ground {
    std::string colour{};
    Vec3 middle{};
    Vec2 size{};
  };

  float hour = 12;              // of the day, for the light outdoors
  std::vector<Ground> grounds;  // the land or the sea, then the black under each room
  std::vector<Piece> pieces;

  explicit PlaceScenery(const PlaceDrawing& drawing);
};

}  // namespace game
