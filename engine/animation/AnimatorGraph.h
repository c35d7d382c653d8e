// AnimatorGraph is the file behind an Animator: parameters, states and the edges between them. The first state is the
// initial one.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/Dictionary.h"
#include "engine/core/Type.h"

namespace engine {

struct AnimatorState {
  std::string name{};
  std::string tag{};
  std::string clip{};
  std::optional<float> length{};  // the clip is stretched to this; by default its own
  std::optional<bool> loop{};     // by default as the clip says
  FIELDS(AnimatorState, name, tag, clip, length, loop)
};

enum class Comparison { Equal, Unequal, Above, Below };
ENUM(Comparison, Equal, Unequal, Above, Below)

// In files a condition is written ["Speed", "Above", 0].
struct AnimatorCondition {
  std::string parameter{};
  Comparison is = Comparison::Equal;
  float value = 1;
  FIELDS(AnimatorCondition, parameter, is, value)
};

// Of the edges whose conditions all hold, the animator takes the first.
struct AnimatorEdge {
  std::string from{};  // empty: from any state
  std::string to{};
  std::string trigger{};
  std::vector<AnimatorCondition> when{};
  bool atEnd = false;    // only once the state has played to its end
  bool restart = false;  // may lead into the current state
  float blend = 0.15f;
  std::string clip{};  // played instead of the state's own
  FIELDS(AnimatorEdge, from, to, trigger, when, atEnd, restart, blend, clip)
};

struct AnimatorGraph {
  std::string layer = "Base";
  std::string clips = "Models/clips";
  Dictionary<std::string, float> parameters{};  // with their first values; triggers and switches are 0 or 1
  std::vector<AnimatorState> states{};
  std::vector<AnimatorEdge> edges{};
  FIELDS(AnimatorGraph, layer, clips, parameters, states, edges)
};

}  // namespace engine
