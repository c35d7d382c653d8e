// The walking grid ends at the fence. Between the gate and the road this moves its object in the path follower's place,
// and it lowers the defence door for whoever passes.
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

// Sinks the door into the ground while somebody is at the gate, and lets it rise around nobody. It is up again before
// the night.
class GuestDoor : public Component {
 public:
  FIELDS(GuestDoor)

  std::vector<Ref<GateCrossing>> passers;

  void OnFrame() override;

 private:
  float sunk_ = 0;  // 0 to 1
  bool opening_ = false;
};

// A sound of content/AudioClips/Sound from where the object is.
void SoundFrom(Object& source, const std::string& name);

}  // namespace game
