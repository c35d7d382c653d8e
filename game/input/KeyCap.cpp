#include "game/input/KeyCap.h"

#include "game/core/GlobalConfig.h"
#include "game/input/KeyInput.h"

namespace game {

void ShowKeyCap(kit::Node cap, KeyBtn button) {
  cap.Show(!GlobalConfig::IsOnPhone()).Text(KeyInput::Caption(button));
}

}  // namespace game
