// What the HUD's bars read from the things they hang over. Which bar it has given to whom it notes in the thing itself.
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
  virtual int RoleId() const = 0;  // of the hero at work, or 0

 protected:
  ~IProgressBar() = default;
};

class IWaterPump {
 public:
  Ref<Object> waterProgress;

  virtual Vec3 ScreenPoint() const = 0;
  virtual float WaterProgress() const = 0;  // the share of the fuel that is burnt
  virtual bool WaterLayerHide() const = 0;
  virtual float UsedTime() const = 0;  // seconds of pumping since the last refill

 protected:
  ~IWaterPump() = default;
};

}  // namespace game
