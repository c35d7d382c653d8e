// Animator chooses a figure's clip by a graph of states. Parameters take effect at its next step: a state that is read
// straight after a parameter was set is still the old one. Names that the graph does not know are ignored.
#pragma once

#include "engine/animation/AnimatorGraph.h"
#include "engine/animation/Rig.h"
#include "engine/core/Signal.h"

namespace engine {

struct AnimatorStateInfo {
  std::string name{};  // "Idle"
  std::string path{};  // "Base.Idle"
  std::string tag{};
  float length = 0;
  float normalizedTime = 0;  // rounds played
  bool loop = false;
  FIELDS(AnimatorStateInfo, name, path, tag, length, normalizedTime, loop)

  bool IsName(std::string_view nameOrPath) const { return nameOrPath == name || nameOrPath == path; }
  bool IsTag(std::string_view other) const { return other == tag; }
  int PathHash() const;
};

class Animator : public Component {
 public:
  std::string controller;  // the path of its AnimatorGraph
  float speed = 1;
  FIELDS(Animator, controller, speed)

  Signal<const AnimatorStateInfo&> stateEntered;

  static int Hash(std::string_view path);

  // A trigger stays set until an edge uses it.
  void SetTrigger(const std::string& name) { SetFloat(name, 1); }
  void ResetTrigger(const std::string& name) { SetFloat(name, 0); }
  void SetBool(const std::string& name, bool value) { SetFloat(name, value); }
  void SetInt(const std::string& name, int value) { SetFloat(name, float(value)); }
  void SetFloat(const std::string& name, float value);
  bool GetBool(const std::string& name) { return GetFloat(name) != 0; }
  int GetInt(const std::string& name) { return int(GetFloat(name)); }
  float GetFloat(const std::string& name);

  bool HasState(std::string_view nameOrPath);
  const AnimatorStateInfo& CurrentState();
  const ClipSet* Clips();

  // Advance takes one step: at most one edge, then the pose of the parts. The frame calls it by itself.
  void Advance(float seconds);

  // Hold freezes the figure for this many seconds, for example after a blow that has struck home.
  void Hold(float seconds) { held_ = seconds; }

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  bool Load();
  const AnimatorState* FindState(std::string_view nameOrPath) const;
  bool Holds(const AnimatorEdge& edge) const;
  void MakeCurrent(const AnimatorState& state, const std::string& clip);

  std::optional<std::shared_ptr<const AnimatorGraph>> graph_;
  std::shared_ptr<const ClipSet> clips_;
  Dictionary<std::string, float> parameters_;
  AnimatorStateInfo current_;
  const Clip* clip_ = nullptr;
  Rig rig_;
  bool begun_ = false;
  float held_ = 0;
};

}  // namespace engine
