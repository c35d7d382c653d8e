// ZoneView draws the edge of the safe ground: a bright line with a low curtain, violet ground beyond it, and
// chevrons where the edge will stop.
#pragma once

#include "engine/render/Renderer.h"
#include "game/battle/rules/SafeZones.h"

namespace game {

class ZoneView : public Renderer {
 public:
  Ref<SafeZone> zone;
  bool isLine = false;  // the ground north of a line is safe; otherwise the ground inside a circle
  Color outside = Color::Hex(0x4B2A78, 0.42f);
  FIELDS(ZoneView, zone, isLine, outside)

  void OnFrame() override;
  void Submit(SceneList& list) override;

 private:
  struct Rim {
    float edge = 0;  // the radius, or the line's z
    float height = 0;
    Color colour{};
  };

  Vec3 PointAt(int piece, const Rim& rim) const;
  void SubmitBand(SceneList& list, const Rim& from, const Rim& to) const;
  void SubmitChevrons(SceneList& list, float next) const;

  std::optional<float> edge_;  // the edge as it is drawn now
  bool moving_ = false;
};

}  // namespace game
