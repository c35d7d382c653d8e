// GateCrossing moves a guest or a car between the gate and the road, in place of its path follower, because the walking
// grid ends at the fence. It also has the defence door lowered for them.
#pragma once

#include "engine/navigation/PathFollower.h"
#include "game/Common.h"

namespace game {

class GateCrossing : public Component {
 public:
  FIELDS(GateCrossing)

  bool IsAtTheGate() const;

  void OnCreated() override { agent_ = Owner().Get<PathFollower>(); }
  void OnFrame() override;

 private:
  bool IsOutside() const;
  void ReturnToTheGrid();

  Ref<PathFollower> agent_;
};

// GuestDoor sinks the defence door into the ground while a guest or a car is at the gate. By day the door does not rise
// through the avatar. From dusk to dawn it stays shut, so that the question about the night shows it as it stands.
class GuestDoor : public Component {
 public:
  FIELDS(GuestDoor)

  std::vector<Ref<GateCrossing>> passers;

  void OnFrame() override;

 private:
  float sunk_ = 0;  // the share of the door's height that is in the ground, 0 to 1
  bool opening_ = false;
};

// SoundFrom plays a sound of content/AudioClips/Sound at the object's position.
void SoundFrom(Object& source, const std::string& name);

}  // namespace game
