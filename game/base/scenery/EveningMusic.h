// In the evening the motel's usual record gives way to the music on this object. A record that the player has chosen
// plays on.
#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/render/Daylight.h"
#include "game/Common.h"

namespace game {

class EveningMusic : public Component {
 public:
  int usualRecord = 1001;
  float from = 18;  // hours of the scene's daylight
  float until = 6;
  FIELDS(EveningMusic, usualRecord, from, until)

  void OnStarted() override;
  void OnFrame() override;

 private:
  Ref<Daylight> daylight_;
  Ref<AudioSource> source_;
  std::optional<float> fader_;  // -1: the record, 1: the evening. The two differ in tempo, so between them is silence.
};

}  // namespace game
