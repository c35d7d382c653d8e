// PlaceView is a place as it is seen and heard: its scenery, its light, and the wind over it. Rooms have a light of
// their own.
#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/render/Daylight.h"
#include "game/Common.h"

namespace game {

class PlaceDrawing;

class PlaceView : public Component {
 public:
  FIELDS(PlaceView)

  void Show(const PlaceDrawing& drawing);
  void OnLate() override;

 private:
  void AddAmbience(const char* clip, float volume);

  Ref<Daylight> daylight_;
  std::vector<Ref<AudioSource>> ambience_;
  std::vector<int> rooms_;  // without islands, which have room numbers too, but lie under the sky
  float hour_ = 12;
  bool indoors_ = false;
};

}  // namespace game
