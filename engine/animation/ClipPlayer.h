// ClipPlayer plays clips by name, without states: a turning wheel, a hen, a door.
#pragma once

#include <deque>

#include "engine/animation/Rig.h"

namespace engine {

enum class LoopMode { AsClip, Once, Loop, PingPong };
ENUM(LoopMode, AsClip, Once, Loop, PingPong)

class ClipPlayer : public Component {
 public:
  std::string clips = "Models/clips";
  std::string clip;  // plays from the start, if given
  LoopMode mode = LoopMode::AsClip;
  float speed = 1;
  float startAt = 0;   // seconds into that first clip, so that neighbours do not move in step
  Ref<Object> figure;  // the object whose parts move; by default the component's own
  FIELDS(ClipPlayer, clips, clip, mode, speed, startAt, figure)

  // Play drops the queue. It returns false, and changes nothing, if there is no such clip.
  bool Play(const std::string& name, LoopMode loopMode = LoopMode::AsClip);
  // Queue plays the clip when all earlier ones have ended; a looping clip ends with its round.
  void Queue(const std::string& name, LoopMode loopMode = LoopMode::AsClip);
  void Stop();  // the parts stay as they are
  bool IsPlaying() const { return playing_ != nullptr; }
  bool IsPlaying(std::string_view name) const { return playing_ && clip == name; }

  void Advance(float seconds);

  void OnEnabled() override;
  void OnStarted() override;
  void OnDisabled() override;

 private:
  const Clip* Find(const std::string& name);
  void Begin(const std::string& name, LoopMode loopMode);

  std::shared_ptr<const ClipSet> clips_;
  const Clip* playing_ = nullptr;
  std::deque<std::pair<std::string, LoopMode>> queue_;
  Rig rig_;
  float time_ = 0;
};

}  // namespace engine
