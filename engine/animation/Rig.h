// Poses the parts below an object by a clip, and blends from the last pose when the clip changes.
// A part is found by its name when a clip first moves it; where it stands then is its rest.
#pragma once

#include "engine/animation/Clip.h"
#include "engine/scene/Object.h"

namespace engine {

class Rig {
 public:
  // Without a clip all parts go to rest. The clip must outlive its use.
  void Switch(Object& root, const Clip* clip, float blendSeconds);
  // `passed` is the time since the last call, for the blend.
  void Pose(float clipTime, float passed);

 private:
  struct Joint {
    Ref<Object> object{};
    PartPose rest{};
    PartPose shown{};
    PartPose blendFrom{};
    PartPose wanted{};
  };

  struct Track {
    const Curve* curve = nullptr;
    size_t joint = 0;
  };

  size_t JointOf(Object& part);

  std::vector<Joint> joints_;
  std::vector<Track> tracks_;
  float blendLength_ = 0;
  float blended_ = 0;
};

}  // namespace engine
