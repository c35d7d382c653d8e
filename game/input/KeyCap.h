// The cap on a button of the screen: the key that does the same. It follows the player's bindings. A phone shows none,
// and nor does a button whose key the player has given to something else.
#pragma once

#include "game/framework/ui/kit/Node.h"
#include "game/input/KeyBindings.h"

namespace game {

class KeyCap : public Component {
 public:
  KeyBtn button{};  // None stands for the key that takes the motel's offers
  FIELDS(KeyCap, button)

  void Show();

  void OnCreated() override;
  void OnDestroyed() override;
};

void ShowKeyCap(kit::Node cap, KeyBtn button);
void ShowOfferKeyCap(kit::Node cap);

}  // namespace game
