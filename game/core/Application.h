// IApplication is what every floor may ask of the application's root, which stands above all floors.
#pragma once

#include "game/core/Provided.h"

namespace game {

class IApplication {
 public:
  virtual ~IApplication() = default;

  // EnsureRoot makes the root for a run that did not begin in the launch scene.
  virtual void EnsureRoot() = 0;
  // CanvasCheck sets up the game's windows, cursors and commands, once. Every game scene calls it when it is created.
  virtual void CanvasCheck() = 0;
  // ReLaunch leads back to the launch scene, ReLogin to the login scene.
  virtual void ReLaunch() = 0;
  virtual void ReLogin() = 0;
};

inline IApplication& Application() {
  return *Provided<IApplication>();
}

}  // namespace game
