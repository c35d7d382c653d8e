// What the HUD's bars read from the things that they hang over. The HUD also notes in each thing which bar belongs to
// it.
#pragma once

#include "game/Common.h"
#include "game/data/tables/rows/BuildState.h"

namespace game {

class IProgressBar {
 public:
  Ref<Component> buildProgress;
  Ref<Object> progressBar;
  bool showHpBar = false;

  virtual Vec3 ScreenPoint() const = 0;  // on the main canvas
  virtual float Progress() const = 0;
  virtual int LeftTime() const = 0;
  virtual int ShownTime() const { return LeftTime(); }
  virtual bool LayerHide() const = 0;
  virtual BuildState State() const = 0;
  virtual int RoleId() const = 0;  // of the hero at work; 0: nobody

 protected:
  ~IProgressBar() = default;
};

class IWaterPump {
 public:
  Ref<Object> waterProgress;

  virtual Vec3 ScreenPoint() const = 0;
  virtual float WaterProgress() const = 0;  // the share of the fuel that is used up, 0 to 1
  virtual bool WaterLayerHide() const = 0;
  virtual float UsedTime() const = 0;  // seconds of pumping since the last refill

 protected:
  ~IWaterPump() = default;
};

}  // namespace game
