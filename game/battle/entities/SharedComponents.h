// The components that more than one kind of entity has.
#pragma once

#include "engine/entity/Entity.h"
#include "game/battle/entities/Views.h"

namespace game {

struct AssetComponent {
  std::string value{};
  FIELDS(AssetComponent, value)
};

// DestroyComponent marks an entity as finished: SceneSystem removes it at the end of this run.
struct DestroyComponent {
  FIELDS(DestroyComponent)
};

// NumberComponent holds a player's actor number, a monster's serial number or a frame's number.
struct NumberComponent {
  int value = 0;
  FIELDS(NumberComponent, value)
};

// ViewComponent holds the entity's figure. A battle that nobody watches has none.
struct ViewComponent {
  Ref<IView> value{};
  FIELDS(ViewComponent, value)
};

}  // namespace game
