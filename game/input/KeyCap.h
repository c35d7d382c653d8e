// KeyCap labels a button on the screen with the key that does the same, according to the player's bindings. It shows
// nothing on a phone, nor if the player has bound that key to something else.
#pragma once

#include "game/framework/ui/kit/Node.h"
#include "game/input/KeyBindings.h"

namespace game {

class KeyCap : public Component {
 public:
  KeyBtn button{};  // None stands for KeyInput::OfferKey
  FIELDS(KeyCap, button)

  void Show();

  void OnCreated() override;
  void OnDestroyed() override;
};

void ShowKeyCap(kit::Node cap, KeyBtn button);
void ShowOfferKeyCap(kit::Node cap);

}  // namespace game
