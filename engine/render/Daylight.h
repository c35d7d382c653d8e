// Daylight sets sun, ambient light, lamps and fog by the hour of the day, blending between the skies of a file.
// The clearing in the fog lies around its object.
#pragma once

#include <memory>

#include "engine/render/Lighting.h"
#include "engine/scene/Object.h"

namespace engine {

struct SkyAtHour : Sky {
  float hour = 0;
  FIELDS(SkyAtHour, hour)
};

struct DayCycle {
  std::vector<SkyAtHour> skies{};  // by rising hour; the first follows the last
  FIELDS(DayCycle, skies)

  Sky At(float hour) const;
};

class Daylight : public Component {
 public:
  std::string cycle = "Models/daylight";
  Clearing clearing{.size = {58, 40}};
  FIELDS(Daylight, cycle, clearing, hour)

  float Hour() const { return hour; }
  void SetHour(float value);  // 0 to 24, and round again

  void OnEnabled() override;
  void OnStarted() override { Apply(); }  // other code may have moved the object since OnEnabled
  void OnDisabled() override;

 private:
  void Apply() const;

  float hour = 12;
  std::shared_ptr<const DayCycle> cycle_;
};

}  // namespace engine
