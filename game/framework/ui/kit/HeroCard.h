// HeroCard and HeroRow are parts of the theme: `HeroCard` is upright, for choosing, and `HeroRow` is wide, for lists.
// Both show a portrait in a ring, with a badge, the name and a line of state. Both are buttons; Node::Select marks the
// chosen one.
#pragma once

#include "game/framework/ui/kit/Node.h"

namespace game::kit {

class HeroCard : public Component {
 public:
  Ref<Object> face, ring, badge, label, state;
  FIELDS(HeroCard, face, ring, badge, label, state)

  struct StateLine {
    std::string words{};
    std::string symbol{};  // on the badge: one of content/Icons, or none
    float progress = 0;    // of the ring
  };

  void Show(int heroId);
  void Show(int heroId, const StateLine& line);
};

}  // namespace game::kit
