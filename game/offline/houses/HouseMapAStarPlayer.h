// HouseMapAStarPlayer is the hero's icon on a house's map. It walks from point to point, to where the player has
// clicked or back to the door.
#pragma once

#include "engine/navigation/PointGraph.h"
#include "game/offline/Names.h"

namespace game::offline {

class HouseMapAStarPlayer : public Component {
 public:
  Ref<PointGraph> seeker;  // of the map that is shown
  PointPath path;
  float playerMoveSpeed = 220;  // canvas units a second
  int currentWayPoint = 0;
  bool stopMove = true;
  Vec3 startPosition;   // relative to its parent, so that it does not depend on the screen's size
  bool isBack = false;  // the window closes when the icon arrives
  FIELDS(HouseMapAStarPlayer, seeker, path, playerMoveSpeed, currentWayPoint, stopMove, startPosition, isBack)

  void SetStartPosition(Vec3 position);
  void SetMove(bool back);  // to the door, otherwise to the pointer
  void WalkTo(Vec3 place);
  void Back();
  void HidePanel();
  void OnPathComplete(const PointPath& found);

  void OnFrame() override;

 private:
  bool StopsWork();
  void Take(const PointPath& found);
  void Tread();
  void Arrive();

  float sinceStep_ = 0;
  bool rightFoot_ = false;
};

}  // namespace game::offline
