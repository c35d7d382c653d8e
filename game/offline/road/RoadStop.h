// RoadStop makes a stop from its plan while the scene is loaded, before anything in the scene wakes. The object with
// RoadStop lies at the origin.
#pragma once

#include "game/offline/Names.h"

namespace game::offline {

class RoadStop : public Component {
 public:
  std::string plan;  // a name in content/Plans/Road
  FIELDS(RoadStop, plan)

  void OnLoaded() override;
  void OnStarted() override;

 private:
  bool dark_ = false;
  Ref<Object> bootMat_;
};

}  // namespace game::offline
