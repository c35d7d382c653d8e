// A Cover stands on an object that covers the game: the theme's Shade, a black screen, a map that fills the picture.
// What lies under it hears no key.
#pragma once
#include "engine/scene/Component.h"

namespace engine::ui {

class Cover final : public Component {
 public:
  bool isPlace = false;  // the player stays there for long, so the menu opens above it
  FIELDS(Cover, isPlace)

  static const std::vector<Cover*>& All();

  void OnCreated() override;
  void OnDestroyed() override;
};

}  // namespace engine::ui
