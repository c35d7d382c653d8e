// StateLook stands on one of a building's state objects. While that state is shown, it tints the building's body and
// keeps a plume on its roof.
#pragma once

#include "engine/render/Model.h"
#include "game/Common.h"

namespace game {

class StateLook : public Component {
 public:
  Ref<Model> body;
  Color tint;
  Ref<Object> plume;
  FIELDS(StateLook, body, tint, plume)

  // The look is set in OnLate and not in OnEnabled, because the state before may be switched off after this one was
  // switched on.
  void OnLate() override;
  void OnDisabled() override;
};

}  // namespace game
