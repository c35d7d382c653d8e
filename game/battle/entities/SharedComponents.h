// The components that more than one kind of entity has.
#pragma once

#include "engine/entity/Entity.h"
#include "game/battle/entities/Views.h"

namespace game {

struct AssetComponent {
  std::string value{};
  FIELDS(AssetComponent, value)
};

// The entity is finished, and goes at the end of this pass.
struct DestroyComponent {
  FIELDS(DestroyComponent)
};

// A player's actor number, a monster's serial number, a frame's number.
struct NumberComponent {
  int value = 0;
  FIELDS(NumberComponent, value)
};

// Absent in a battle that nobody watches.
struct ViewComponent {
  Ref<IView> value{};
  FIELDS(ViewComponent, value)
};

}  // namespace game
