// A Clip is a motion of named parts, as curves over time. A file of clips maps names to them; see
// content/Models/README.md.
#pragma once

#include <string>
#include <vector>

#include "engine/core/Dictionary.h"
#include "engine/core/Math.h"

namespace engine {

// PartPose is a part's difference from its pose at rest.
struct PartPose {
  Vec3 at{};
  Vec3 turn{};
  Vec3 size = Vec3::One();
  Vec3 spin{};  // degrees about the part's own axes, after `turn`
};

// A Channel names the value that a curve changes: "at", "turn", "size" or "spin", and after a space the axis. Without
// an axis the curve changes all three.
struct Channel {
  Vec3 PartPose::*value = &PartPose::at;
  float Vec3::*axis = nullptr;
  FIELDS(Channel)

  static Channel FromText(std::string_view text);
  void Set(PartPose& pose, float to) const;
};

struct Curve {
  std::string part{};  // empty: the animated object itself
  Channel change{};
  std::vector<Vec2> keys{};  // second, value
  bool linear = false;       // otherwise the curve eases from key to key
  bool repeats = false;      // the curve starts over after its last key, within a longer clip
  FIELDS(Curve, part, change, keys, linear, repeats)

  float At(float seconds) const;
};

struct Clip {
  float length = 1;
  bool loop = false;
  std::vector<Curve> curves{};
  FIELDS(Clip, length, loop, curves)
};

using ClipSet = Dictionary<std::string, Clip>;

}  // namespace engine
