// What every floor may ask of the application's root, which stands above them all.
#pragma once

#include "game/core/Provided.h"

namespace game {

class IApplication {
 public:
  virtual ~IApplication() = default;

  // For a run that did not begin in the launch scene.
  virtual void EnsureRoot() = 0;
  // Sets up the game's windows, cursors and commands, once. Every game scene asks for it when it is created.
  virtual void CanvasCheck() = 0;
  // Back to the launch scene, or to the login.
  virtual void ReLaunch() = 0;
  virtual void ReLogin() = 0;
};

inline IApplication& Application() {
  return *Provided<IApplication>();
}

}  // namespace game
