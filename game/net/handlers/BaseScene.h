// What the handlers may ask of the current scene when it is the motel.
#pragma once

namespace game {

class IBaseScene {
 public:
  // Starts the music that fits the time of day and the gramophone.
  virtual void UpdateBgm() = 0;

 protected:
  ~IBaseScene() = default;
};

}  // namespace game
