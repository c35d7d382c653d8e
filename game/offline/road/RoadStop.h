// Makes a stop from its plan while the scene is loaded, before anything in it wakes. Its object lies at the origin.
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
