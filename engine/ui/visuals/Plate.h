// A Plate is a rounded box in one of the theme's styles. It shows the state of the nearest control at or above it, and
// gives its ink to the text and icons on it. `color` tints it; a fill shortens it, which makes a bar.
#pragma once
#include "engine/ui/Theme.h"
#include "engine/ui/visuals/Image.h"

namespace engine::ui {

class Plate final : public Image {
 public:
  std::string style = "Flat";
  FIELDS(Plate, style)

  void Draw(Painter& painter, const Area& area) override;

 private:
  Look CurrentLook(const Control* control, bool stayedInView);

  std::string foundName_;
  const Style* found_ = nullptr;
  const Look* target_ = nullptr;
  Look from_;
  double changedAt_ = 0;
  float changeSeconds_ = 0;
};

}  // namespace engine::ui
