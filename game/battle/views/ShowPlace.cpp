#include "game/battle/views/ShowPlace.h"

#include "engine/render/Daylight.h"
#include "engine/render/Scenery.h"
#include "game/battle/places/PlaceScenery.h"

namespace game {

void ShowPlace(Object& object, const PlaceDrawing& drawing) {
  const PlaceScenery listed(drawing);
  Scenery& scenery = object.Add<Scenery>();
  scenery.square = 16;
  for (const PlaceScenery::Ground& ground : listed.grounds)
    scenery.Add(Solid{.shape = SolidShape::plane,
                      .at = ground.middle,
                      .size = {ground.size.x, 1, ground.size.y},
                      .colour = ground.colour});
  for (const PlaceScenery::Piece& piece : listed.pieces) scenery.Add(piece.model, piece.at, piece.turn);

  // Rooms lie to the east, and no fog may show in the black around them.
  const Int2 high = drawing.high + Int2{drawing.areas.back().IsRoom() ? 14 : 0, 0};
  const Int2 sum = drawing.low + high, span = high - drawing.low;
  Daylight& light = object.Add<Daylight>();
  light.cycle = "Models/battles/daylight";
  light.clearing = {{sum.x / 2.0f, sum.y / 2.0f}, {float(span.x), float(span.y)}};
  light.SetHour(listed.hour);
}

}  // namespace game
