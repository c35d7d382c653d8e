// Rig poses the parts below an object by a clip, and blends from the last pose when the clip changes.
// A part is found by its name when a clip first moves it; its place at that moment is its pose at rest.
#pragma once

#include "engine/animation/Clip.h"
#include "engine/scene/Object.h"

namespace engine {

class Rig {
 public:
  // Switch without a clip brings all parts to rest. The clip must live as long as the rig uses it.
  void Switch(Object& root, const Clip* clip, float blendSeconds);
  // `passed` is the time since the last call of Pose; the blend needs it.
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
