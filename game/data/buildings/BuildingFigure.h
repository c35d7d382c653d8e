// IBuildingFigure is what the records and the reply handlers may ask of a building's figure. Outside the motel there is
// no figure.
#pragma once

#include "game/Common.h"
#include "game/data/tables/rows/BuildState.h"

namespace game {

// FigurePoint is a place at a building where a hero stands, and the point that the hero faces from there.
struct FigurePoint {
  Vec3 position{};
  Vec3 lookAt{};
  FIELDS(FigurePoint, position, lookAt)
};

class IBuildingFigure {
 public:
  virtual void SetState(BuildState state) = 0;
  virtual FigurePoint GetWorkPoint(int index) = 0;
  virtual FigurePoint GetUsePoint(int index) = 0;
  virtual FigurePoint GetActPoint(int index) = 0;
  virtual void StartUpdateWaterTime() = 0;
  // RemoveFromBase frees the footprint on the grid and destroys the figure.
  virtual void RemoveFromBase() = 0;

 protected:
  ~IBuildingFigure() = default;
};

}  // namespace game
