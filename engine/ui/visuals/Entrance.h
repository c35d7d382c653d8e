// An Entrance lets a window glide and fade in whenever it comes into view, and out when it is hidden or destroyed. It
// changes only what is drawn: showing and hiding stay immediate for the game and for pointers.
#pragma once
#include "engine/ui/Rectangle.h"

namespace engine::ui {

class Entrance final : public Widget {
 public:
  static constexpr float kLeaveSeconds = 0.12f;

  Vec2 from{0, -24};
  float seconds = 0.18f;
  float delay = 0;
  FIELDS(Entrance, from, seconds, delay)

  // Arrival goes from 0 to 1, eased.
  float Arrival() const;

  void OnEnabled() override { shownAt_.reset(); }
  void OnLate() override;

 private:
  std::optional<double> shownAt_;
};

}  // namespace engine::ui
