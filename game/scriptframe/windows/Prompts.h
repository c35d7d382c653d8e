// Prompts asks the player the updater's questions, through the notice window.
#pragma once

#include <string>

#include "engine/core/Action.h"
#include "engine/scene/Routine.h"

namespace game::scriptframe {

struct Prompts {
  // Tip ends when the button has been pressed, or at once if there is no such tip. Code 2 shows `str` as the update's
  // size.
  static engine::Routine Tip(int tips, std::string str);

  // Download does not wait; the button runs `act`.
  static void Download(bool success, engine::Action<> act);
};

}  // namespace game::scriptframe
